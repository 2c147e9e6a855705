/*
 * Fixes a run's cost and its possible gains by chance and by campaign weight. drawEnemies picks
 * the enemies and their yields; its list is then handed to drawRewards, which adds drops, boxes,
 * special rewards and the terms of a first clear. What is drawn here is only named, not given: the
 * payout reads it back from the run's record. CampaignWeights is built once for each draw and
 * passed down to the helpers that need it.
 */
#include "server/game/quests/Draws.h"

#include "game/base/saturatingInt.h"
#include "server/game/Schedules.h"
#include "server/game/goods/Units.h"
#include "server/game/quests/CampaignWeights.h"
#include "server/game/quests/QuestBooks.h"

#include <cmath>

namespace server {

using korvan::saturatingInt;

namespace {

// Multiplied by the campaign's weight before the draw, so a weight of 2 makes it 70.
constexpr double DROP_PERCENT = 35;
constexpr int FIRST_CLEAR_GEMS = 1;
constexpr const char* BOX_GRADES[] = { "rainbow", "gold", "silver", "bronze" };

// The tables don't say what an enemy yields. Here it is so much times the root of its HP.
constexpr struct {
    // The field of the enemy's entry that takes the amount, which the payout later sums up by the
    // same name.
    const char* key;
    // The name by which CampaignWeights::of is asked.
    const char* weight;
    float perRoot;
} YIELDS[] = {
    { "sc1", "enemy_sc1", 4 },
    { "user_experience", "user_exp", 0.6f },
    { "unit_experience", "unit_exp", 3 },
};

Row drawEnemy(const Call& call, const Row& battle)
{
    const Row chances = call.tables.find("enemy_group", battle.text("enemy_group_master_id")).object("enemy_map");
    // The two lists run in parallel, so that the index drawn from the weights also finds the id.
    std::vector<std::string> ids;
    std::vector<int> weights;
    for (auto [id, weight] : json::members(chances)) {
        ids.emplace_back(id);
        weights.push_back(int(json_integer_value(weight)));
    }
    const auto drawn = call.random.drawByWeight(weights);
    // An empty group, or one in which no enemy has a chance, stops the request here, before the
    // index is used.
    require(drawn.has_value(), BAD_REQUEST, "a battle of the quest has no enemy");
    return call.tables.find("enemy", ids[*drawn]);
}

// Takes the larger of the enemy's own HP and that of its enhanced form at the run's difficulty, so
// an enhanced form can raise the yields but not lower them.
double getStrength(const Call& call, const Run& run, const Row& enemy)
{
    const std::string enhancedId =
        run.findDifficulty(call.tables).text("enemies." + enemy.text("id") + ".enhance_enemy_master_id");
    return std::max(enemy.number("max_hp"), call.tables.find("enhance_enemy", enhancedId).number("max_hp"));
}

korvan::JsonPtr drawDrops(const Call& call, const CampaignWeights& weights, const json_t* enemies)
{
    // The drops go into a copy, because the same enemies may serve several players, each with
    // drops of their own.
    korvan::JsonPtr withDrops = json::deepCopy(enemies);
    for (const Row entry : json::items(withDrops)) {
        const std::string kind = call.tables.find("enemy", entry.text("enemy_master_id")).text("drop_unit_master_id");
        if (!kind.empty() && call.chance(DROP_PERCENT * weights.of("unit_drop")))
            entry.set(
                "drop_unit", json::object({ { unit::MASTER_ID, kind }, { unit::LEVEL, 1 }, { unit::SKILL_LEVEL, 1 } }));
    }
    return withDrops;
}

// Null when no grade has a chance.
korvan::JsonPtr drawBox(const Call& call, const CampaignWeights& weights, const Row& boxes)
{
    std::vector<int> rates;
    // The draw takes whole numbers, so the factor of 100 keeps two decimals of the weight: a rate
    // of 15 at a weight of 1.25 becomes 1875, against 1500 without a campaign.
    for (std::string grade : BOX_GRADES)
        rates.push_back(saturatingInt(100.0f * float(boxes.integer(grade + "_rate")) * weights.of(grade)));
    const auto drawn = call.random.drawByWeight(rates);
    if (!drawn)
        return nullptr;

    const std::string grade = BOX_GRADES[*drawn];
    auto box = json::object({ { "type", grade } });
    for (std::string currency : { "hc", "sc1", "sc2" }) {
        // One key names both the column of the table and the campaign weight, as in "gold_sc1".
        const std::string key = grade + "_" + currency;
        json::set(box, currency, saturatingInt(float(boxes.integer(key)) * weights.of(key)));
    }
    return box;
}

void drawSpecialRewards(const Call& call, const Run& run, const Row& drawn)
{
    for (const std::string& id : run.findDifficulty(call.tables).texts("special_reward_unit_master_ids")) {
        const Row reward = call.tables.find("special_reward_unit", id);
        const auto campaignIds = reward.texts("campaign_schedule_ids");
        // A reward without campaigns keeps its plain rate. With several, one that is running now
        // is enough to raise it.
        const bool isRaised = !campaignIds.empty() && findWindow(call.tables, campaignIds, call.now);
        // Each reward is drawn on its own, so a run may bring several or none. The rates are in
        // hundredths of a percent: 2500 gives a chance of 25.
        if (call.chance(reward.integer(isRaised ? "campaign_drop_rate" : "drop_rate") / 100.0))
            drawn.append("special_reward",
                json::object({ { "unit_master_id", reward.text("master_id") }, { "level", reward.integer("level") },
                    { "skill_level", reward.integer("skill_level") } }));
    }
}

// Writes the "clear_" fields that payFirstClear reads. Apart from the gems, a reward that the
// terms don't name leaves its field out.
void nameFirstClearRewards(const Row& terms, const Row& drawn)
{
    drawn.set("clear_hc", FIRST_CLEAR_GEMS);
    if (const std::string id = terms.text("first_clear_unit_master_id"); !id.empty())
        drawn.set("clear_unit", json::object({ { "unit_master_id", id }, { "level", 1 }, { "skill_level", 1 } }));
    if (const std::string id = terms.text("first_clear_gacha_ticket_master_id"); !id.empty())
        drawn.set("clear_gacha_ticket", json::object({ { "gacha_ticket_master_id", id }, { "count", 1 } }));
    if (const int memories = terms.integer("first_clear_kioku"); memories > 0)
        drawn.set("clear_kioku", memories);
    if (const auto skinIds = terms.texts("first_clear_bike_skin_master_ids"); !skinIds.empty())
        drawn.set("clear_bike_skin_master_ids", skinIds);
}

}

int getStaminaCost(const Call& call, const Run& run)
{
    const int stamina = run.findTerms(call.tables).integer("stamina");
    // A memory costs its full stamina, whatever campaign is running.
    const float weight = run.place.isMemory() ? 1 : CampaignWeights(call, run.place.section).of("stamina");
    // Rounds a part up: 15 at a weight of 0.5 is 7.5 and costs 8, while a weight of 0 still costs
    // nothing.
    return saturatingInt(std::ceil(float(stamina) * weight));
}

korvan::JsonPtr drawEnemies(const Call& call, const Run& run)
{
    const CampaignWeights weights(call, run.place.section);
    auto enemies = json::array();
    for (const Row& battle : run.place.quest.list("quest_battles")) {
        const Row enemy = drawEnemy(call, battle);
        const float root = std::sqrt(float(getStrength(call, run, enemy)));
        auto entry = json::object({ { "enemy_master_id", enemy.text("id") } });
        // The base is rounded before the weight is applied. With 10000 HP the root is 100, which
        // makes 400 sc1, 60 user experience and 300 unit experience at a weight of 1.
        for (const auto& [key, weight, perRoot] : YIELDS)
            json::set(entry, key, saturatingInt(std::round(root * perRoot) * weights.of(weight)));
        json::append(enemies, entry);
    }
    return enemies;
}

korvan::JsonPtr drawRewards(const Call& call, const Run& run, const json_t* enemies)
{
    const CampaignWeights weights(call, run.place.section);
    const Row drawn =
        json::object({ { "enemy_list", drawDrops(call, weights, enemies) }, { "treasure_box_list", json::array() } });

    const Row boxes = call.tables.find("treasure_box", run.place.quest.text("treasure_box_master_id"));
    for (int count = 0; count < boxes.integer("max_treasure_box_count"); ++count)
        drawn.append("treasure_box_list", drawBox(call, weights, boxes));

    drawSpecialRewards(call, run, drawn);
    // A player without a book for the quest, such as a guest riding ahead, is promised nothing for
    // a first clear. As a memory the quest has a first clear of its own.
    if (findBook(call.player, run.getQuestId()) && !isCleared(call.player, run.place))
        nameFirstClearRewards(run.findTerms(call.tables), drawn);
    return drawn.getSource();
}

}
