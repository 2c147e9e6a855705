/*
 * Settles in the constructor which campaigns apply to a section, and answers of() from that. A
 * duel campaign on schedule ends the constructor early and leaves the list of quest campaigns
 * empty; otherwise that list is filtered by section and schedule, then ordered. of() reads one
 * source or the other and doesn't mix them.
 */
#include "server/game/quests/CampaignWeights.h"

#include "server/game/Schedules.h"

namespace server {

using korvan::QuestCampaign;

// A duel has campaigns of its own, one list for each side. While one of them runs, it alone counts.
CampaignWeights::CampaignWeights(const Call& call, const Row& section)
{
    const Row duel = call.tables.find("death_party", section.text("death_party_master_id"));
    const Row current = duel ? call.player.find("dp_current", "id", call.player.id) : Row();
    const bool isGuest = current.integer("matching_status") != 0 && current.integer("host") == 0;
    const std::string side = isGuest ? "receiver" : "sender";
    for (const std::string& id : duel.texts(side + "_death_party_campaign_master_ids")) {
        const Row row = call.tables.find("death_party_campaign", id);
        if (!row || !isOnSchedule(call.tables, row, call.now))
            continue;
        duelCampaign = row;
        // A later campaign replaces an earlier one, but a negative stamina weight leaves
        // duelStamina alone: after 0.5 and then -1, the second campaign counts and stamina stays
        // at 0.5.
        if (const double weight = row.number("stamina_weight"); weight >= 0)
            duelStamina = static_cast<float>(weight);
    }
    if (duelCampaign)
        return;

    for (const Row& row : call.tables.all("quest_campaign")) {
        if (row.lists("section_master_ids", section.text("id")) && isOnSchedule(call.tables, row, call.now))
            campaigns.push_back(std::make_shared<QuestCampaign>(row.getSource()));
    }
    campaigns = QuestCampaign::withoutStacking(QuestCampaign::highestIdFirst(campaigns));
}

float CampaignWeights::of(const std::string& bonus) const
{
    if (duelCampaign) {
        const double weight = duelCampaign.number(bonus + "_weight");
        // For stamina 0 is a real weight; for the others 0 or less becomes 1.
        return bonus == "stamina" ? duelStamina : weight > 0 ? static_cast<float>(weight) : 1;
    }
    const std::string key = (bonus == "silver_hc" ? "sliver_hc" : bonus) + "_weight";
    for (const auto& campaign : campaigns) {
        // The order made in the constructor decides: the first weight other than 1 wins, and
        // weights aren't multiplied together.
        if (campaign->weight(key) != 1)
            return campaign->weight(key);
    }
    return 1;
}

}
