/*
 * Pays a member for a raid that is over and keeps the answer in the member's record, so that a
 * repeated request gets that answer and no second payment. Points come from the share of HP that
 * is gone and from the draws, are weighed by the member's attributes, and are then cut to what the
 * week still allows. sendRaids comes last, once the reward is stored.
 */
#include "server/game/raids/Rewards.h"

#include "server/game/answerAgain.h"
#include "server/game/goods/Goods.h"
#include "server/game/raids/Attributes.h"
#include "server/game/raids/Spots.h"

#include <algorithm>

namespace server {

namespace {

constexpr int NOT_OVER = 10650134;
constexpr std::time_t CLOCK_TOLERANCE = 5; // seconds by which the client's clock may be ahead

constexpr int POINTS_OF_A_BOSS = 600; // shared by nobody: each member gets those of the HP that is gone
constexpr int MOST_POINTS_A_WEEK = 10000;
constexpr int DRAWS_FOR_A_WIN = 3;

int givePoints(Call& call, int points)
{
    const Row held = openRaidPoints(call);
    const int weekly = held.integer("weekly");
    // With 9,800 earned this week, 450 points shrink to 200. The week's sum then grows by the
    // count that give returns, not by the one asked for.
    const int given = give(call, { Good::RaidPoint, std::min(points, MOST_POINTS_A_WEEK - weekly) }).count;
    held.set("weekly", weekly + given);
    return given;
}

// Returns the ids of the goods that were drawn. Drawn points are added to `points`.
korvan::JsonPtr drawGoods(Call& call, const Row& member, int draws, int& points)
{
    const double itemWeight = getAttributeWeight(call, member, "item_drop_rate_up");
    const std::vector<Row> rewards = call.tables.all("raid_reward_master");
    std::vector<int> rates;
    for (const Row& reward : rewards) {
        const double weight = reward.text("reward_type") == "raid_item" ? itemWeight : 1;
        // There is one rate per reward, in the same order, as the draw returns an index into the
        // rewards. Fractions are dropped: a rate of 5 at a weight of 1.5 becomes 7.
        rates.push_back(static_cast<int>(reward.integer("lottery_rate") * weight));
    }

    auto ids = json::array();
    while (draws-- > 0) {
        const auto drawn = call.random.drawByWeight(rates);
        if (!drawn)
            break;
        const Row& reward = rewards[*drawn];
        const int count = reward.integer("count");
        if (reward.text("reward_type") == "raid_point") {
            points += count;
            continue;
        }
        const bool isUnit = reward.text("reward_type") == "unit";
        give(call,
            { isUnit ? Good::Unit : Good::RaidItem, count,
                reward.text(isUnit ? "unit_master_id" : "raid_item_master_id") });
        json::append(ids, reward.text("id"));
    }
    return ids;
}

int noteDefeat(const Call& call, const Raid& raid)
{
    const Row notes = getRaidNotes(call.player);
    if (!raid.isBeaten())
        return notes.integer("defeats");
    // A spot is noted once, while the count below goes up with each victory that is collected.
    if (!notes.lists("defeated", raid.spot.text("id")))
        notes.append("defeated", raid.spot.text("id"));
    notes.set("defeats", notes.integer("defeats") + 1);
    return notes.integer("defeats");
}

}

void earnReward(Call& call, const Raid& raid)
{
    const Row member = raid.findMember(call.player.id);
    require(member, BAD_REQUEST, "not a member of the raid");
    // This comes before the time checks, so the answer can be had again even after the reward's
    // end.
    if (const Row first = member.object("reward")) {
        answerAgain(call, first);
        return call.send("raid_point");
    }
    require(raid.isOver(call.now + CLOCK_TOLERANCE), NOT_OVER, "the raid goes on");
    require(call.now < raid.getRewardEnd(), BAD_REQUEST, "the reward is lost");

    const int score = member.integer("score");
    const bool reachesBorder = score >= raid.boss.integer("reward_border_score");
    // A boss with 250 of 1,000 HP left gives 0.75, and so 450 points. The max keeps a full HP of 0
    // out of the division.
    const double shareGone = 1 - static_cast<double>(raid.getHp()) / std::max(raid.getFullHp(), 1);
    int points = static_cast<int>(POINTS_OF_A_BOSS * shareGone);
    const int draws = !reachesBorder ? 0 : raid.isBeaten() ? DRAWS_FOR_A_WIN : 1;
    // The draws come before the weighing, as they add to the points that are weighed.
    const auto goods = drawGoods(call, member, draws, points);
    points = static_cast<int>(points * getAttributeWeight(call, member, "raid_point_up"));
    const int defeats = noteDefeat(call, raid);
    const int gained = givePoints(call, points);

    const Row reward = json::object({
        { "score", score },
        { "total_defeat_num", defeats },
        { "gained_raid_point", gained },
        { "reward_master_id_list", goods },
        { "reaches_score_border", reachesBorder },
        { "raid_score_list", json::deepCopy(Row(raid.describeBattle(call)).value("raid_score_list")) },
    });
    // The member gets a separate copy, since the answer shares the values of `reward`. It has to
    // be stored before sendRaids, which drops rewarded raids from the battle list.
    member.set("reward", json::deepCopy(reward));
    json_object_update(call.answer, reward);
    sendRaids(call);
}

}
