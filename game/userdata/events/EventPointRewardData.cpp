/*
 * Turns one reward of a campaign into rows for display. The amounts, the bike skin, the tickets
 * and the units are first gathered as reward lines, each with the text of its own description id,
 * or "" if the tables lack it. Every line then becomes a row that carries the reward's point
 * total.
 */
#include "game/userdata/events/EventPointRewardData.h"

#include "game/master/events/points/EventPointDescriptionMaster.h"
#include "game/master/events/points/EventPointRewardMaster.h"

namespace korvan {

std::vector<EventPointRewardData> EventPointRewardData::rowsOf(const EventPointRewardMaster& reward)
{
    std::vector<RewardLine> lines;
    const auto add = [&](Kind kind, long long count, const std::string& descriptionId, const std::string& id = "") {
        const auto description = EventPointDescriptionMaster::get(descriptionId);
        append(lines, kind, count, description ? description->getDescription() : "", id);
    };

    add(SC1, reward.getSC1(), reward.getSC1DescriptionID());
    add(SC2, reward.getSC2(), reward.getSC2DescriptionID());
    add(HC, reward.getHC(), reward.getHCDescriptionID());
    add(BIKE_SKIN, 1, reward.getBikeSkinDescriptionID(), reward.getBikeSkinID());
    for (const auto& tickets : reward.getRewardGachaTicketList())
        add(GACHA_TICKET, tickets->getCount(), reward.getGachaTicketDescriptionID(), tickets->getGachaTicketMasterId());
    // Units share one line: three of them give a count of 3 and the id of the first. The check for
    // an empty list must come before front().
    if (const auto units = reward.getRewardUnitList(); !units.empty())
        add(UNIT, std::ssize(units), reward.getUnitDescriptionID(), units.front()->getUnitMasterId());
    add(QUEST_KEY, reward.getQuestKey(), reward.getQuestKeyDescriptionID());

    std::vector<EventPointRewardData> rows;
    for (RewardLine& line : lines)
        rows.push_back({ std::move(line), reward.getPoint() });
    return rows;
}

}
