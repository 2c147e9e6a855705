/*
 * Checks the order in which enemies use their skills, and what their rows ask for in assets,
 * strength and battle groups. The flow tests share small helpers that turn letters into skills,
 * groups and cycles, store them in the master tables and play the flow at given HP. A flow keeps
 * its queue and spent groups between calls, so successive plays on one object continue where the
 * last stopped. The remaining tests read enemies, groups and battles straight from their rows.
 */
#include "game/Openers.h"
#include "game/master/enemies/EnemyGroupMaster.h"
#include "game/master/enemies/flow/EnemySkillFlow.h"
#include "game/master/quests/BattleMaster.h"
#include "game/userdata/opening/OpeningRun.h"
#include "tests/master/gameplay/Gameplay.h"

namespace {

using namespace korvan;

// With a maximum of 100, an HP value in these tests is also its percentage, which is what the
// thresholds are given in.
constexpr int MAX_HP = 100;

// A group with one skill for each letter. A capital is an interrupt, and a leading "1" makes the group once-only.
JsonPtr groupOf(std::string_view letters)
{
    const JsonPtr components = json::array();
    // The bool serves as an offset of 0 or 1 and cuts off the "1" that marks a once-only group.
    for (char letter : letters.substr(letters.starts_with('1'))) {
        const std::string id(1, letter);
        Masters::put("enemy_skill", fmt::format(R"([{{ "id": "{}" }}])", id));
        // Capitals come before small letters in ASCII, so comparing with 'Z' tells an interrupt.
        json::append(
            components, json::object({ { "enemy_skill_id", id }, { "weight", 1 }, { "is_interrupt", letter <= 'Z' } }));
    }
    return json::object({ { "components", components }, { "is_once", letters.starts_with('1') } });
}

using Groups = std::vector<std::string_view>;

// Takes the place of the random draw and makes it predictable: the last candidate is chosen, so
// "zb" gives "b". The list must not be empty, or the index would be -1.
int drawLast(const std::vector<int>& weights)
{
    return static_cast<int>(weights.size()) - 1;
}

EnemySkillFlow flowOf(const Groups& firstStrike, const std::vector<std::pair<int, Groups>>& cycles)
{
    const auto main = each(cycles, [](const auto& cycle) {
        return json::object({ { "hp_threshold", cycle.first }, { "groups", each(cycle.second, groupOf) } });
    });
    const auto row = json::object({ { "id", "f" }, { "first_strike", each(firstStrike, groupOf) }, { "main", main } });
    Masters::put("enemy_skill_flow", json::dump(json::array({ row })));
    return { EnemySkillFlowMaster::get("f"), drawLast };
}

// The skills used at each HP in turn, as an enemy asks for them; "-" for none.
std::string play(EnemySkillFlow& flow, std::initializer_list<int> hps)
{
    std::string used;
    for (int hp : hps) {
        // An interrupt is forced when the next cycle has one and this HP has reached its
        // threshold. Without that, a large drop in HP could jump straight over the cycle.
        const bool force = flow.getIsNextCycleInterrupt() && flow.checkHpThresholdForInterrupt(hp, MAX_HP);
        const auto skill = flow.getNextSkill(hp, MAX_HP, force).getEnemySkill();
        used += skill ? skill->getId() : "-";
    }
    return used;
}

TEST(EnemySkillFlow, StrikesFirstThenRepeatsTheCycleOfItsHp)
{
    auto flow =
        flowOf({ "x", "y" }, { { 100, { "1o", "a", "zb" } }, { 50, { "c" } }, { 50, { "z" } }, { 7, { "d" } } });
    EXPECT_EQ(play(flow, { 100 }), "x");
    EXPECT_TRUE(flow.hasFirstStrikeSkillsRemaining());
    EXPECT_EQ(play(flow, { 100 }), "y");
    EXPECT_FALSE(flow.hasFirstStrikeSkillsRemaining());
    // The once-only "o" opens the first round and is missing from the second, so 60 brings "a"
    // again. At 45 the rest of that round is dropped for "c"; the second cycle at 50 is never
    // used. HP 7 still plays "c", and "d" starts at 6.
    EXPECT_EQ(play(flow, { 90, 90, 90, 60, 45, 7, 6 }), "oabaccd");
}

TEST(EnemySkillFlow, AnInterruptIsNotSkippedByABigBlow)
{
    auto flow = flowOf({}, { { 100, { "a" } }, { 70, { "1I", "b" } }, { 60, { "JK" } }, { 40, { "c" } } });
    // From 80 to 30 the HP passes three thresholds. The interrupt at 70 is still played, but its
    // "b" and the cycle at 60 are passed over, and the next call goes to "c".
    EXPECT_EQ(play(flow, { 80, 30, 30 }), "aIc");
    // The same flow goes on with its HP back at 100. "I" was once-only, so this time the drop
    // leads directly to "c".
    EXPECT_EQ(play(flow, { 100, 30 }), "ac") << "the interrupt is spent";
}

TEST(EnemySkillFlow, GoesOnFromItsSnapshot)
{
    auto flow = flowOf({ "x" }, { { 100, { "1o", "a", "B" } }, { 50, { "I" } } });
    EXPECT_EQ(play(flow, { 100, 100 }), "xo");
    const JsonPtr snapshot = flow.toJson();
    // The exact text matters because saved snapshots are read back by these keys, including the
    // spelling "skill_is_insterrupt". The queue, its group ids and its interrupt flags run in
    // parallel, one entry per waiting skill.
    EXPECT_EQ(json::dump(snapshot),
        R"({"flow_master_id":"f","state":1,"current_cycle":1,"skill_queue":["a","B"],"skill_queue_group_id":[3,4],)"
        R"("skill_is_insterrupt":[false,true],"used_skill_group_ids":[0,2]})");

    EnemySkillFlow resumed(snapshot.get(), drawLast);
    EXPECT_EQ(json::dump(resumed.toJson()), json::dump(snapshot));
    EXPECT_TRUE(resumed.getIsNextCycleInterrupt());
    // The queue yields "a" and "B", then the round restarts without the spent "o", and at 10 the
    // interrupt of the next cycle comes.
    EXPECT_EQ(play(resumed, { 100, 100, 100, 10 }), "aBaI");

    // This changes the snapshot itself, so the comparison above has to come first. One unknown
    // skill in the queue discards the saved progress and the flow starts over with its first
    // strike; an unknown flow, below, leaves nothing to play.
    json::set(snapshot, "skill_queue", json::array({ "a", "lost" }));
    EnemySkillFlow afresh(snapshot.get(), drawLast);
    EXPECT_EQ(play(afresh, { 100, 100 }), "xo");

    json::set(snapshot, "flow_master_id", "lost");
    EnemySkillFlow gone(snapshot.get(), drawLast);
    EXPECT_EQ(play(gone, { 100 }), "-");
}

TEST(EnemySkillFlow, WaitsWhenItHasNothingToUse)
{
    auto flow = flowOf({ "" }, { { 50, { "1a" } } });
    // At 100 the first strike is empty and the only cycle is not reached yet. At 50 the threshold
    // counts as reached and "a" is used, after which the once-only group is spent.
    EXPECT_EQ(play(flow, { 100, 50, 50 }), "-a-");

    Masters::put("enemy_skill_flow", R"([{ "id": "weightless", "first_strike":
        [{ "components": [{ "enemy_skill_id": "a" }, { "enemy_skill_id": "lost", "weight": -3 }] }] }])");
    EnemySkillFlow weightless(EnemySkillFlowMaster::get("weightless"), drawLast);
    // The unknown skill with weight -3 must be left out of the draw, since drawLast would
    // otherwise pick it. A skill without a weight can still be drawn.
    EXPECT_EQ(play(weightless, { 100 }), "a");
}

TEST(EnemyMaster, NeedsTheAssetsOfBothFlowsAndItsMusic)
{
    // This has to run before the next table is written: it stores a bare skill "a", which the
    // fuller row then replaces. Flow "f" stays in place when "close" is added.
    flowOf({ "a" }, { { 100, { "B" } } });
    Masters::put(
        "enemy_skill", R"([{ "id": "a", "type": "poison", "particle_target_path_list": ["a.plist"], "novel_id": "n" },
        { "id": "c", "effect_type": "jump_stage", "sub_value_string_list": ["gap"], "enemy_voice_path": "c.ogg" }])");
    Masters::put("enemy_skill_flow",
        R"([{ "id": "close", "first_strike": [{ "components": [{ "enemy_skill_id": "c" }, {}] }] }])");
    Masters::put("music", R"([{ "id": "m", "path": "m.ogg" }])");
    Masters::put("unit", R"([{ "id": "7" }])");
    Masters::put(
        "enemy", R"([{ "id": "1", "unit_master_id": "7", "max_distance": 0.5, "enemy_skill_flow_master_id": "f",
        "close_enemy_skill_flow_master_id": "close", "bgm_master_id": "m", "close_bgm_master_id": "lost" },
            { "id": "2" }])");
    openers::addNovelAssets = [](auto& assets, const auto& id) { assets.insert("story " + id); };

    const auto enemy = EnemyMaster::get("1");
    EXPECT_THAT(assetsOf(enemy),
        UnorderedElementsAre("a.plist", "c.ogg", "m.ogg", "unit/image/big/big0007.png",
            "unit/image/big/big0007_fly.png", "unit/image/frame/face0007.png"));
    EXPECT_THAT(featuresOf(enemy), ElementsAre(30, 35, 37));
    EXPECT_THAT(assetsOf(EnemyMaster::get("2")), IsEmpty());

    // Both calls add to the same set and neither clears it, so a caller can gather from several
    // sources.
    std::set<std::string> others;
    enemy->getRequiredMiscAssets(others);
    enemy->getCloseEnemySkillFlowMaster()->getExtraStagePartIDs(others);
    EXPECT_THAT(others, ElementsAre("gap", "story n"));
}

TEST(EnemyMaster, TakesTheOpeningsStrengthWhileItPlays)
{
    Masters::put("enemy", R"([{ "id": "1", "max_hp": 500, "attack": 20, "defense": 3, "multi_max_hp": 900 }])");
    // Fetched before the opening starts, this object keeps its 500 HP. The stronger values are
    // fixed when a master is made, not when it is read, and they replace HP and attack but leave
    // defense and the multiplayer HP.
    const auto before = EnemyMaster::get("1");
    OpeningRun::getInstance()->setIsOpeningPlaying(true);

    const auto enemy = EnemyMaster::get("1");
    EXPECT_EQ(std::tuple(enemy->getMaxHp(), enemy->getAttack(), enemy->getDefense(), enemy->getMultiMaxHp()),
        std::tuple(500000, 5000, 3, 900));
    EXPECT_EQ(before->getMaxHp(), 500);
}

TEST(EnemyGroups, DrawByWeight)
{
    Masters::put("enemy", R"([{ "id": "e1" }, { "id": "e2" }, { "id": "e3" }])");
    Masters::put("enemy_group", R"([{ "id": "1", "enemy_map": { "e3": "x", "e1": 3, "e2": 1 } }])");
    // A fixed seed makes the run repeatable. Weights 3 and 1 promise 3000 of 4000 draws for "e1",
    // with a standard deviation of about 27, so a margin of 100 is wide enough. The weight "x" is
    // no number and never wins.
    srand48(1);
    std::map<std::string, int> counts;
    for (int draw = 0; draw < 4000; ++draw)
        ++counts[EnemyGroupMaster::get("1")->getRandomEnemy()->getID()];
    EXPECT_NEAR(counts["e1"], 3000, 100);
    EXPECT_EQ(counts["e3"], 0);
    EXPECT_FALSE(EnemyGroupMaster::get("lost")->getRandomEnemy());
}

TEST(BattleMaster, AlwaysHasAGroupButMusicOnlyWhenItNamesOne)
{
    Masters::put("enemy", R"([{ "id": "e1" }])");
    Masters::put("enemy_group", R"([{ "id": "1", "enemy_map": { "e1": 1 } }])");
    Masters::put("music", R"([{ "id": "5" }])");
    const auto boss = BattleMaster::create(
        json::parse(R"({ "enemy_group_master_id": "1", "is_boss": true, "bgm_master_id": "5" })").get());
    EXPECT_TRUE(boss->getIsBoss());
    EXPECT_EQ(boss->getEnemyGroupMaster()->getRandomEnemy()->getID(), "e1");
    EXPECT_TRUE(boss->getMusicMaster());

    const auto bare = BattleMaster::create(json::object().get());
    // An empty battle still returns a group object, which has no enemy to give, so callers may ask
    // it without a null check. Music may be null and has to be checked.
    EXPECT_FALSE(bare->getEnemyGroupMaster()->getRandomEnemy());
    EXPECT_FALSE(bare->getMusicMaster());
}

}
