/*
 * Hands out one login bonus for each game day on which the player comes, and announces it. The
 * player's note holds the date and the number of days so far; the date bars a second reward, and
 * the number picks the place in the cycle of rewards. While the client hasn't heard of today's
 * bonus, it is announced again without being given again.
 */
#include "game/master/bonuses/LoginBonusReward2Master.h"
#include "server/game/Area.h"
#include "server/game/GameDay.h"
#include "server/game/news.h"

namespace server {

namespace {

// It runs for ever, and its cycle moves on with each day on which the player comes.
constexpr char CAMPAIGN_ID[] = "1";

using enum korvan::LoginRewardType;

// Ties each type of reward to the good it gives and to the key under which its amount is written,
// since that key differs by type.
constexpr struct {
    korvan::LoginRewardType type;
    Good good;
    const char* countKey;
} REWARD_TYPES[] = {
    { HC, Good::Hc, "amount" },
    { SC1, Good::Sc1, "amount" },
    { SC2, Good::Sc2, "amount" },
    { QUEST_OPEN_KEY, Good::QuestKey, "amount" },
    { GACHA_TICKET, Good::GachaTicket, "count" },
    { RAID_ITEM, Good::RaidItem, "quantity" },
    { UNIT, Good::Unit, "count" },
};

void giveReward(Call& call, const Row& reward)
{
    const std::string word = reward.text("type");
    // A word that isn't known becomes UNKNOWN, which has no row in the table, so nothing is given.
    const auto wanted = korvan::valueOf(korvan::LOGIN_REWARD_TYPES, word, UNKNOWN);
    for (const auto& [type, good, countKey] : REWARD_TYPES) {
        // The id's key is the type's own word with "_master_id" after it.
        if (type == wanted)
            giveOrPost(call, { good, reward.integer(countKey), reward.text(word + "_master_id") });
    }
}

void announce(Call& call, int days)
{
    call.send("login_bonus2",
        json::object({ { "login_bonus_campaign_id", CAMPAIGN_ID }, { "login_day_count", days },
            { "rest_login_bonus_count", nullptr } }));
}

// On the first "user_data" of a day. A client that must go to the store first would lose it.
void handOutLoginBonus(Call& call)
{
    const Row campaign = call.tables.find("login_bonus_campaign2", CAMPAIGN_ID);
    const auto rewardIds = call.tables.find("login_bonus_cycle2", campaign.text("cycle_id")).texts("reward_ids");
    const Row last = call.player.notes.object("login_bonus");
    const std::string today = GameDay::at(call.now).getText();
    if (last.text("date") == today && isUnheard(call, last))
        return announce(call, last.integer("days"));
    // A date later than today also stops here, so a clock set back brings no second bonus. When
    // the client must update, the note stays as it is and the day's bonus is still to be had
    // afterwards.
    if (rewardIds.empty() || last.text("date") >= today || call.outdatedCode == CLIENT_UPDATE_REQUIRED)
        return;

    const int earlierDays = last.integer("days");
    // With 7 rewards and 9 earlier days, 9 % 7 = 2 picks the third reward, announced as day 10.
    // Days on which the player stays away don't count.
    const std::string& rewardId = rewardIds[earlierDays % rewardIds.size()];
    giveReward(call, call.tables.find("login_bonus_reward2", rewardId).object("reward"));
    const Row bonus = json::object({ { "date", today }, { "days", earlierDays + 1 } });
    noteTold(call, bonus);
    call.player.notes.set("login_bonus", bonus.get());
    announce(call, earlierDays + 1);
}

}

Area areaOfLoginBonus()
{
    return { .onUserData = handOutLoginBonus };
}

}
