#include "game/master/row/JsonFields.h"
#include "server/game/GameDay.h"
#include "server/game/Grants.h"
#include "server/game/Paths.h"

namespace server {

namespace json = korvan::json;
using korvan::JsonFields;

namespace {

// It runs for ever, and its cycle moves on with each day on which the player comes.
constexpr char CAMPAIGN_ID[] = "1";

void grant(Call& call, const JsonFields& reward)
{
    const std::string type = reward.text("type");
    if (type == "hc")
        grantHc(call, reward.integer("amount"));
    else if (type == "sc1")
        grantSc1(call, reward.integer("amount"));
    else if (type == "sc2")
        grantSc2(call, reward.integer("amount"));
    else if (type == "quest_open_key")
        grantQuestKeys(call, reward.integer("amount"));
    else if (type == "gacha_ticket")
        grantGachaTickets(call, reward.text("gacha_ticket_master_id"), reward.integer("count"));
    else if (type == "raid_item")
        grantRaidItems(call, reward.text("raid_item_master_id"), reward.integer("quantity"));
    else if (type == "unit")
        grantUnits(call, reward.text("unit_master_id"), reward.integer("count"));
}

}

void handOutLoginBonus(Call& call)
{
    const JsonFields campaign(call.tables.find("login_bonus_campaign2", CAMPAIGN_ID));
    const auto rewardIds =
        JsonFields(call.tables.find("login_bonus_cycle2", campaign.text("cycle_id"))).texts("reward_ids");
    const JsonFields last = JsonFields(call.player->notes).object("login_bonus");
    const std::string today = GameDay::at(call.now).getText();
    if (rewardIds.empty() || last.text("date") >= today)
        return;

    const int earlierDays = last.integer("days");
    const JsonFields row(call.tables.find("login_bonus_reward2", rewardIds[earlierDays % rewardIds.size()]));
    grant(call, row.object("reward"));
    json::set(call.player->notes, "login_bonus", json::object({ { "date", today }, { "days", earlierDays + 1 } }));

    auto record = json::object({ { "login_bonus_campaign_id", CAMPAIGN_ID }, { "login_day_count", earlierDays + 1 },
        { "rest_login_bonus_count", nullptr } });
    call.send("login_bonus2", record.get());
}

}
