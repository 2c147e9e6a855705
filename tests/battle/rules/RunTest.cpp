// A run from its record to its report, without a server.
#include "game/assets/BikeAssetFeature.h"
#include "game/battle/room/RoomPropertyData.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/QuestStart.h"
#include "game/battle/rules/TreasureBox.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/decks/CyclicDeckRuleChecker.h"
#include "game/battle/rules/decks/DeckRuleView.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/schema/skills_rows.h"
#include "game/net/GameServerRequest.h"
#include "game/userdata/decks/Deck.h"
#include "game/userdata/events/EventPointManager.h"
#include "game/userdata/friends/Friend.h"
#include "game/userdata/opening/OpeningRun.h"
#include "game/userdata/quests/MissionData.h"
#include "game/userdata/quests/QuestSupporter.h"
#include "game/userdata/raids/RaidAttribute.h"
#include "tests/battle/rules/OfflineRun.h"

#include <fmt/ranges.h>
#include <gmock/gmock.h>

using namespace korvan;
using support::Masters;
using support::parseJson;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Plays runs from a quest record through battles, phases and continues to the requests that report
// them, and compares the outcome with figures worked out by hand. A test first puts in place the
// master rows, the deck and the device data that its run depends on, then builds a record, begins
// it and changes the shared state as a battle would. Rows and decks that a start reads have to be
// there before record() or begin(). The helpers turn the party and single request values into
// short strings, so that one comparison covers several facts. The last tests turn to the deck's
// totals, its rules and the result manager.
struct ARun : testing::Test, support::OfflineRun {
    // "kind@index/position" for each.
    std::string describeParty() const
    {
        std::vector<std::string> members;
        for (const auto& unit : state.getUnits())
            members.push_back(
                fmt::format("{}@{}/{}", unit->getUnit()->getUnitMasterId(), unit->getIndex(), unit->getDeckPosIndex()));
        return fmt::format("{}", fmt::join(members, " "));
    }

    // The rental unit is of the given kind while the leader is a 2, so a party that shows the
    // given kind has taken the rental. Doubled braces are fmt's escapes for single ones.
    static std::shared_ptr<QuestSupporter> friendWith(const std::string& kind)
    {
        const auto row = parseJson(fmt::format(
            R"({{"id":"77","leader_unit":{{"g":"2"}},"rental_unit":{{"rental_unit_free":{{"a":"x","g":"{}","b":1,"c":1}}}}}})",
            kind));
        return std::make_shared<QuestSupporter>(Friend::create(row.get()));
    }

    // Follows a dotted path into the parameters. The value is wrapped in an array before it is
    // dumped, which explains the extra brackets in the expectations: 1 reads "[1]", an empty list
    // "[[]]", and a missing value "absent".
    static std::string sent(const std::shared_ptr<GameServerRequest>& request, const char* path)
    {
        const JsonPtr value = json::share(JsonFields(request->getParams()).value(path));
        return value ? json::dump(json::array({ value })) : "absent";
    }
};

TEST_F(ARun, SeatsTheDeckAFixedPartyOrTheLessonsParty)
{
    ownDeck({ "1", "2", "", "4", "5" });
    ASSERT_TRUE(begin(record("10101", { "1" }, { .supporter = friendWith("11") })));
    // The empty third place uses up a position but no index: unit 4 has index 2 at position 3. The
    // supporter follows with the next index, at position 5.
    EXPECT_EQ(describeParty(), "1@0/0 2@1/1 4@2/3 5@3/4 11@4/5");
    EXPECT_EQ(state.getUnitPosition(state.getSupporterUnit()), 5);
    EXPECT_EQ(state.getHp(), state.getMaxHp());

    // The fixed party is JSON inside a JSON string, hence the escaped quotes.
    Masters::put("quest", R"([{ "id": "1", "default_supporter_unit_id": "3", "default_supporter_unit_level": 9,
        "specific_deck": "{\"units\":[{\"unit_master_id\":\"90\",\"level\":5,\"skill_level\":1}],\"artifacts\":[\"4\"]}" }])");
    ASSERT_TRUE(begin(record("1", { "1" })));
    // The deck owned since the first step is left out. The quest's default supporter sits at
    // position 5 even though it has index 1.
    EXPECT_EQ(describeParty(), "90@0/0 3@1/5");
    EXPECT_EQ(state.getAfs().size(), 1u);
    EXPECT_EQ(state.getMaxChainLimitCount(), 150);
    EXPECT_THAT(state.getQuest()->getBeforeUnits(), IsEmpty());

    ASSERT_TRUE(begin(record("1", { "1" }, { .isMultiplay = true })));
    EXPECT_EQ(describeParty(), "90@0/0") << "a room has no place for a sixth unit";

    ASSERT_TRUE(begin(record("70001", { "1" })));
    // The lesson brings five units of its own, again regardless of the owned deck.
    EXPECT_EQ(describeParty(), "89@0/0 6@1/1 16@2/2 26@3/3 31@4/4");
    EXPECT_EQ(state.getLeaderUnit()->getUnit()->getLevel(), 20);
    EXPECT_EQ(state.getMaxChainLimitCount(), 100);
}

TEST_F(ARun, IsRefusedWithoutAQuestAnEnemyOrAParty)
{
    EXPECT_FALSE(record("no such quest", { "1" }));
    // One unknown enemy is enough to refuse the record, although the other one exists.
    EXPECT_FALSE(record("10101", { "1", "no such enemy" }));
    ownDeck({});
    // Asks initializeQuest() directly, since its return value is what tells that an empty deck
    // cannot start.
    EXPECT_FALSE(state.initializeQuest(record("10101", { "1" }), false));
}

TEST_F(ARun, OfAnyOtherQuestEndsTheOpening)
{
    OpeningRun::getInstance()->setIsOpeningPlaying(true);
    EXPECT_EQ(record("800002", { "1" })->getEnemies()[0]->getMaxHp(), 500000);
    // Building this record is enough to clear the flag; neither quest is begun here.
    EXPECT_EQ(record("10101", { "1" })->getEnemies()[0]->getMaxHp(), 900);
    EXPECT_FALSE(OpeningRun::getInstance()->getIsOpeningPlaying());
}

TEST_F(ARun, BuildsEachFormOnceAndStrengthensEnemiesByItsLevel)
{
    // Enemy 27 can change into 28, so the record prepares 28 as a further form. When 28 is already
    // among the enemies, as in the next case, it is not prepared again.
    EXPECT_THAT(record("10101", { "27" })->getModeChangeEnemies(), ElementsAre(testing::Key("28")));
    EXPECT_THAT(record("10101", { "27", "28" })->getModeChangeEnemies(), IsEmpty());

    const auto hpOf = [](BikeQuest::Setup setup) { return record("410101", { "9" }, setup)->getEnemies()[0]->getHp(); };
    EXPECT_EQ(hpOf({}), 10000);
    // 2.7 times the 10000 of a run alone.
    EXPECT_EQ(hpOf({ .isMultiplay = true }), 27000);
    // Level 1 of a ranking leaves the HP as they are; the next level has to raise them.
    EXPECT_EQ(hpOf({ .rankingMaster = RankingMaster::get("1"), .difficulty = 1 }), 10000);
    EXPECT_GT(hpOf({ .rankingMaster = RankingMaster::get("1"), .difficulty = 2 }), 10000);
}

TEST_F(ARun, GoesThroughEveryPhaseOfABossAndThenForgetsThem)
{
    // The first battle has two phases, the second has none.
    Masters::put("quest", R"([{ "id": "1", "quest_battles": [{ "enemy_hp_phase_ids": ["1", "2"] }, {}] }])");
    ASSERT_TRUE(begin(record("1", { "11", "1" })));
    EXPECT_EQ(state.getCurrentEnemy()->getEnemyMasterId(), "11");
    state.getCurrentEnemy()->setHp(0);
    // The boss of the current phase is down, but the battle cannot be left before its last phase.
    EXPECT_FALSE(state.prepareNextBattle(false)) << "a phase is left";

    // Phases count down: the battle opened in phase 2 with enemy 11, and phase 1 is the last, with
    // enemy 12.
    state.setPhaseNum(1);
    EXPECT_EQ(state.getCurrentEnemy()->getEnemyMasterId(), "12");
    state.getCurrentEnemy()->setHp(0);
    // The last phase is won, yet a second battle remains, so the run is not clear.
    EXPECT_FALSE(state.isClear());
    ASSERT_TRUE(state.prepareNextBattle(false));
    EXPECT_EQ(state.getCurrentEnemy()->getEnemyMasterId(), "1");
    EXPECT_EQ(state.getSc1(), 10);

    state.getCurrentEnemy()->setHp(0);
    EXPECT_FALSE(state.prepareNextBattle(false));
    EXPECT_TRUE(state.isClear());
}

TEST_F(ARun, GoesOnAfterAContinueHealedAndCured)
{
    ASSERT_TRUE(begin(record("10101", { "1" })));
    state.addBuff(BikeBuff::createBikeBuffByEnemy(EnemySkillMaster::get("5"), state.getCurrentEnemy()));
    ASSERT_TRUE(state.haveBuff(EnemySkillType::POISON));
    // From here to the HP of 0, values are set that the continue has to undo or replace.
    state.setMaxChain(120);
    state.enableKnockBackDistanceOverride(999);
    state.getCurrentEnemy()->setWait(0.5f);
    state.setHp(0);

    state.retryQuest(false, 0);
    // Full HP, one continue counted, and a chain of 100 although the run had reached 120.
    EXPECT_EQ(
        std::tuple(state.getHp(), state.getChain(), state.getContinueCount()), std::tuple(state.getMaxHp(), 100, 1));
    EXPECT_FALSE(state.haveBuff(EnemySkillType::POISON));
    EXPECT_NE(state.getCurrentKnockBackDistance(), 999);
    // The wait starts again at 3 instead of going on from 0.5.
    EXPECT_EQ(state.getCurrentEnemy()->getWait(), 3);
}

TEST_F(ARun, SpreadsARaidsSharedHpOverThePhases)
{
    Masters::put("quest", R"([{ "id": "1", "quest_battles": [{ "enemy_hp_phase_ids": ["1", "2"] }] }])");
    // Shared HP fill the last phase first, up to its 78000, and the rest goes to phase 2. So
    // 100000 leaves 100000 - 78000 = 22000 for phase 2, which is then current. With 78000 or less
    // phase 2 is already over, and with 0 the phase number is 0.
    const struct {
        int shared, first, last, phase;
    } cases[] = { { 100000, 22000, 78000, 2 }, { 78000, 0, 78000, 1 }, { 500, 0, 500, 1 }, { 0, 0, 0, 0 } };
    for (auto [shared, first, last, phase] : cases) {
        const auto quest = record("1", { "11" }, {}, R"({ "raid": { "raid_id": "r" } })");
        state.initializeQuest(quest, false);
        // Applied after initializeQuest(), whose starting HP and phase it replaces.
        quest->updateRaidParam(
            { .hp = shared, .debuffHitCounts = { { SkillComponentType::DEBUFF_SLOW, { .count = 4 } } } });
        const auto& phases = quest->getHpPhaseEnemies();
        EXPECT_EQ(std::tuple(phases.at(2)->getHp(), phases.at(1)->getHp(), state.getPhaseNum()),
            std::tuple(first, last, phase));
        // No enemy belongs to phase 0, so for a beaten raid the count is read from phase 1.
        EXPECT_EQ(phases.at(std::max(phase, 1))->getDebuffHitCount(SkillComponentType::DEBUFF_SLOW), 4);
        EXPECT_FALSE(quest->canContinue());
    }
}

TEST_F(ARun, HandsOutEachBoxOnce)
{
    // With a rate of 100 each draw yields a box while one is left; the rate of 0 further down
    // yields none.
    Masters::put("treasure_box", R"([{ "id": "1", "treasure_box_rate": 100 }])");
    const auto quest =
        record("10101", { "1" }, {}, R"({ "treasure_box_list": [{ "type": "gold" }, null, { "sc1": 5 }] })");
    EXPECT_EQ(quest->drawTreasureBox().second->getType(), "gold");
    // Which boxes are out has to survive the way through JSON: the copy does not draw 0 again,
    // passes over the null at 1, draws 2 and then reports -1.
    const auto resumed = BikeQuest::createFromJson(quest->toJson().get());
    EXPECT_EQ(resumed->drawTreasureBox().first, 2);
    EXPECT_EQ(resumed->drawTreasureBox().first, -1);

    // -1 and 3 lie outside the list and 1 is the null entry, so 2 alone is gained. This quest had
    // drawn just box 0; the copy drew 2.
    for (int index : { -1, 1, 2, 3 })
        quest->gainTreasureBoxAt(index);
    EXPECT_THAT(quest->getGainedTreasureBoxIndexList(), ElementsAre(2));
    Masters::put("treasure_box", R"([{ "id": "1", "treasure_box_rate": 0 }])");
    EXPECT_EQ(quest->drawTreasureBox().first, -1);
}

TEST_F(ARun, AsksForTheFilesOfWhatItsRoadAndEnemiesCanShow)
{
    const auto needs = [](const char* questId, const char* enemyId, BikeAssetFeature::Feature feature) {
        const auto quest = record(questId, { enemyId });
        // Called twice on purpose: the list of fever masters must still hold one entry for each
        // battle, not two.
        quest->preloadStageMasters();
        quest->preloadStageMasters();
        EXPECT_EQ(quest->getStageFeverMasters().size(), quest->getQuestMaster()->getFbsQuest().quest_battles().size());
        // Comparing with a std::string compares the text; two const char* would compare addresses.
        EXPECT_EQ(quest->getCloseStageMaster()[0] != nullptr, enemyId == std::string("10"));
        return quest->getAssetFeature()->getFeatureAvailable(feature);
    };
    using enum BikeAssetFeature::Feature;
    // The first two features come from the quest, with the plain enemy 1, and the last two from
    // the enemy, in the plain quest 10101. The first element names std::tuple so that the others
    // can be bare braces.
    for (auto [questId, enemyId, feature] : { std::tuple("40604", "1", TIME_LIMIT), { "40102", "1", TRAP_LASER },
             { "10101", "10", LONG_DISTANCE }, { "10101", "27", ENEMY_REGEN } }) {
        EXPECT_TRUE(needs(questId, enemyId, feature)) << feature;
        // The counter-check: quest 10101 with enemy 1 needs none of the four.
        EXPECT_FALSE(needs("10101", "1", feature)) << feature;
    }
}

TEST_F(ARun, ReadsItsOutcomeFromTheEndsAnswer)
{
    // The chapter and section are given because the unlock checks at the end depend on where the
    // run was started.
    const auto quest = record("10101", { "1", "2" }, { .chapterId = "1", .sectionId = "101" });
    EXPECT_FALSE(quest->getRankingResultAvailable());
    // The second unit's id leads to no unit, one book entry is empty, and the old score does not
    // fit into 32 bits.
    quest->setQuestEndResponse(parseJson(R"({
        "drop_unit_list": [{ "id": "u1", "first_gained": true }, { "id": "sold" }],
        "quest_book": [{ "data": { "a": "played", "b": "10101" } }, {}, { "data": { "a": "not_played", "b": "10604" } }],
        "ranking": { "self": { "old_score": { "data": { "score": 5000000001 } } } } })"));

    EXPECT_EQ(quest->getTotalGainedSc1(), 20);
    // A dropped unit that cannot be found keeps its place as null, so whoever walks the list has
    // to expect null.
    ASSERT_THAT(quest->getDropUnits(), ElementsAre(testing::NotNull(), nullptr));
    EXPECT_TRUE(quest->isFirstGained(quest->getDropUnits()[0]));
    EXPECT_EQ(quest->getOldHighscore(), 5000000001);
    // The unplayed 10604 opens a new section, but within a chapter that was already open.
    EXPECT_TRUE(quest->isNewSectionUnlocked());
    EXPECT_FALSE(quest->isNewChapterUnlocked());
}

TEST_F(ARun, TellsWhomThePlayerHasPassedAndNobodyInTraining)
{
    const auto quest = record("410101", { "9" }, { .rankingMaster = RankingMaster::get("1") });
    int oldRank = 0, newRank = 0, ownRank = 0, otherRank = 0;
    std::string name, leader;
    int64_t score = 0;
    // getRankChange() returns whether somebody was passed and fills the seven variables by
    // reference, so they are compared after the call.
    const auto hasPassed = [&] {
        return quest->getRankChange(oldRank, newRank, ownRank, otherRank, name, leader, score);
    };

    // Training without a score leaves no ranking result. A score gives one, but still names nobody
    // as passed.
    quest->setQuestEndTrainingResponse();
    EXPECT_FALSE(quest->getRankingResultAvailable());
    quest->setQuestEndTrainingResponseFromScore(70);
    EXPECT_TRUE(quest->getRankingResultAvailable());
    EXPECT_FALSE(hasPassed());

    // The player climbs from rank 9 to 4 and so passes Ana at 5. Her score is written as 6e9 and
    // must come out as a whole number beyond 32 bits.
    quest->setQuestEndResponse(parseJson(R"({ "ranking": { "self": {
        "old_score": { "data": { "rank": 9 } }, "new_score": { "data": { "rank": 4 } },
        "other_score": { "data": { "rank": 5, "name": "Ana", "leader_unit_master_id": "2", "score": 6e9 } } } } })"));
    ASSERT_TRUE(hasPassed());
    EXPECT_EQ(std::tuple(oldRank, newRank, ownRank, otherRank, name, leader, score),
        std::tuple(9, 4, 4, 5, "Ana", "2", 6000000000));
}

TEST_F(ARun, KnowsTheStoriesOfTheBattleThatIsFought)
{
    // Battle numbers start at 0, so this row belongs to the second battle.
    Masters::put("quest_novel", R"([{ "id": "n", "battle_values": [{ "battle_number": 1,
        "after_enemy_appearance_novel_id": "met", "after_battle_novel_id": "won", "after_failed_battle_novel_id": "lost" }] }])");
    // The supporter's novel id leads to no novel and has to read as empty in both battles.
    Masters::put(
        "quest", R"([{ "id": "1", "quest_novel_master_id": "n", "strong_supporter_novel_master_id": "gone" }])");
    ASSERT_TRUE(begin(record("1", { "1", "2" })));
    const auto stories = [&] {
        return fmt::format("{}/{}/{}/{}", state.getAfterEnemyAppearanceNovelID(), state.getAfterBattleNovelID(),
            state.getAfterFailedBattleNovelID(), state.getStrongSupporterNovelID());
    };
    EXPECT_EQ(stories(), "///");
    // Winning the first battle moves the run on to the second, where the row applies.
    state.forceWin();
    EXPECT_EQ(stories(), "met/won/lost/");
}

TEST_F(ARun, JudgesItsMissions)
{
    // Refers to "m", which the composite case below defines in turn with "loop". The circle has to
    // end as a missed mission instead of recursing without end.
    Masters::put("quest_mission", R"([{ "id": "loop", "mission_type": "composite", "mission_value_extra": ["m"] }])");
    ASSERT_TRUE(begin(record("10101", { "1" }, { .difficulty = 2 })));
    state.setChain(12);
    // Counts as 59 whole seconds: a limit of 59 is kept and one of 58 is missed.
    state.setTotalPlayTime(59.9f);
    state.setMaxDamage(500);
    state.pushUsedSkillList("101");

    // The numeric pairs lie next to each other at the limit. With a chain of 12, CHAIN is met by
    // 12 and missed by 13, while LESS_CHAIN is met by 12 and missed by 11, so both include the
    // limit itself.
    const struct {
        MissionType type;
        const char* word;
        const char* met;
        const char* missed;
    } cases[] = {
        { MissionType::CHAIN, "chain", "12", "13" },
        { MissionType::LESS_CHAIN, "less_chain", "12", "11" },
        { MissionType::TIME, "time", "59", "58" },
        { MissionType::NUM_OF_UNITS, "num_of_units", "5", "4" },
        { MissionType::DIFFICULTY, "difficulty", "2", "3" },
        { MissionType::LIMIT_UNITCOST, "limit_unitcost", "4", "3" },
        { MissionType::LIMIT_TEAMCOST, "limit_teamcost", "20", "19" },
        { MissionType::MAX_DAMAGE, "max_damage", "500", "501" },
        { MissionType::LIMIT_TEAMRACE, "limit_teamrace", R"(["1","2","3"])", R"(["1","2"])" },
        { MissionType::LIMIT_TEAMELEMENT, "limit_teamelement", R"(["fire","water","forest","light","dark"])",
            R"(["fire"])" },
        { MissionType::UNUSED_SKILL, "unused_skill", R"(["102"])", R"(["101"])" },
        { MissionType::COMPOSITE, "composite", R"(["1","1","none"])", R"(["1","loop"])" },
        { MissionType::DECK_RULE, "deck_rule", R"(["2"])", R"(["1"])" },
    };
    for (auto [type, word, met, missed] : cases) {
        ASSERT_EQ(convertToMissionType(word), type) << word;
        for (const char* terms : { met, missed }) {
            // The row "m" is replaced for each term. A term that opens with a bracket is a list
            // and goes into mission_value_extra, a plain one into mission_value.
            Masters::put("quest_mission",
                fmt::format(R"([{{ "id": "m", "mission_type": "{}", "mission_value{}": {} }}])", word,
                    *terms == '[' ? "_extra" : "", terms));
            // Compares pointers, not text: terms is one of the two literals of this case, and
            // equality tells that it is the one to be met.
            EXPECT_EQ(state.isClearMission(QuestMissionMaster::get("m")), terms == met) << word << " " << terms;
        }
    }
}

// Its row names none, so the builder lists them.
TEST_F(ARun, MissesUseNoSkillWithAnySkillThatAPlayerCanHave)
{
    const auto mission = QuestMissionMaster::get("6");
    ASSERT_EQ(mission->getName(), "Use no skill");
    ASSERT_TRUE(begin(record("10604", { "1" })));
    EXPECT_TRUE(state.isClearMission(mission));
    const auto named = mission->getMissionValueExtra();
    for (const auto skill : rows::Skill::all()) {
        const std::string id(skill.id());
        // Ids 1 to 5 are the normal attacks, which the mission allows. std::stoi relies on numeric
        // ids in the skill rows. Each other skill has to be listed exactly once.
        const bool isNormalAttack = std::stoi(id) <= 5;
        EXPECT_EQ(std::ranges::count(named, id), isNormalAttack ? 0 : 1) << skill.name();
    }
    state.pushUsedSkillList("101");
    EXPECT_FALSE(state.isClearMission(mission));
}

TEST_F(ARun, ReportsOnlyNewMissionsAndTheSameEachTime)
{
    // The stored entry for this quest already holds mission 3, so the win below reports 2 without
    // it.
    device.update("quest_book", R"({ "a": "cleared", "b": "10101", "c": ["3"] })");
    ASSERT_TRUE(begin(record("10101", { "1", "2" }, { .supporter = friendWith("11") })));
    // No continue has been made yet; the request already counts the one it asks for.
    EXPECT_EQ(sent(state.getQuestRetryRequest(), "retry_count"), "[1]");

    // The run still stands at the first of its two battles. A loss therefore reports 1 and no
    // missions, while a win reports 2 battles.
    const auto loss = state.getQuestLoseRequest();
    EXPECT_EQ(sent(loss, "battle_count") + sent(loss, "cleared_mission_list") + sent(loss, "special_reward"),
        "[1][[]]absent");

    const auto win = state.getQuestWinRequest();
    EXPECT_EQ(
        sent(win, "battle_count") + sent(win, "cleared_mission_list") + sent(win, "difficulty"), R"([2][["2"]]absent)");
    EXPECT_EQ(sent(win, "supporter_id") + sent(win, "supporter_rental_unit_target") + sent(win, "supporter_is_friend"),
        R"(["77"]["free"][1])");
    // Building the request again must change neither its parameters nor the list of missions,
    // which stays at three instead of growing with each request.
    EXPECT_EQ(json::dump(state.getQuestWinRequest()->getParams()), json::dump(win->getParams()));
    EXPECT_EQ(BattleResultManager::getInstance()->getMissions().size(), 3u);
}

TEST_F(ARun, OfACampaignEarnsPointsInsteadOfMissions)
{
    device.signIn(R"({ "tutorial_progress": 999 })");
    device.update("quest_book", R"({ "a": "not_played", "b": "420101" })");
    EventPointManager* points = EventPointManager::getInstance();
    // Comes before the run, so that the points manager knows the quest when the win is reported.
    points->onQuestStart("420101", "4201");
    ASSERT_TRUE(begin(record("420101", { "1" }, { .sectionId = "4201" })));

    const auto win = state.getQuestWinRequest();
    // The mission goes into the event's own list, and the ordinary list stays empty.
    EXPECT_EQ(sent(win, "cleared_event_point_mission_list") + sent(win, "cleared_mission_list"), R"([["2"]][[]])");
    const auto& lines = BattleResultManager::getInstance()->getMissions();
    EXPECT_EQ(lines.at(0)->getMissionState(), MissionData::NOT_ACHIEVED);
    EXPECT_EQ(points->calcPointAtQuest({ lines.at(1) }), 30);
    // Moves the cleared mission into the history, which is kept by quest id. Asking with the
    // mission's id "2" finds nothing.
    points->onAfterQuestEnd();
    EXPECT_THAT(points->getClearedMissionHistory("420101"), ElementsAre("2"));
    EXPECT_THAT(points->getClearedMissionHistory("2"), IsEmpty());

    // Both times are long past, so the event has closed while its run was going on. The win then
    // reports no event missions.
    Masters::put("schedule", R"([{ "id": "400000", "open_at": 1, "close_at": 2 }])");
    EXPECT_EQ(sent(state.getQuestWinRequest(), "cleared_event_point_mission_list"), "[[]]");
    EXPECT_TRUE(points->getIsExpiredBetweenUpdate());
}

TEST_F(ARun, OfADuelIsNoEndOfItsChapterNotEvenInPractice)
{
    const auto isLast = [](const std::string& questId) {
        return QuestStart::of(questId)->train()->getIsLastOfChapter();
    };
    const auto chapter = QuestStart::of("10101")->chapter;
    // The last quest of the last section is the end of its chapter even as a training run, which
    // shows that the refusal for the duel does not come from train().
    EXPECT_TRUE(isLast(chapter->getSections().back()->getQuests().back()->getID()));
    EXPECT_FALSE(isLast("440101"));
}

TEST_F(ARun, OfARaidIsAskedForWithItsSupporterAndTakesOverTheBoss)
{
    const auto start = QuestStart::of("450101");
    start->supporter = friendWith("11");
    // The retry mark has to appear in the request as is_raid_retry.
    start->raid = { .id = "r", .isRetry = true };
    const auto request = start->buildRequest();
    EXPECT_EQ(
        sent(request, "section_id") + sent(request, "supporter_rental_unit_master_id") + sent(request, "is_raid_retry"),
        R"(["4501"]["11"][1])");
    EXPECT_EQ(JsonFields(request->getParams()).objects("deck_status_info.units").size(), 6u);

    // The second debuff names a component without a master; it is dropped, which leaves one buff
    // on the boss.
    const JsonPtr answer = parseJson(R"({ "enemy_list": [{ "enemy_master_id": "9" }], "raid": { "raid_id": "r",
        "enemy_hp": 70, "raid_score_list": [{ "user_id": "a", "score": 5 }], "enemy_debuff_list": [
            { "skill_component_id": "105", "skill_level": 1 }, { "skill_component_id": "gone" }] } })");
    const auto quest = start->accept(answer);
    ASSERT_TRUE(begin(quest));
    // Has to follow begin(), since it sets the 70 HP and the debuff on the enemy that is now being
    // fought.
    quest->updateRaidParam(QuestStart::readRaidEnemy(answer));
    EXPECT_EQ(state.getCurrentEnemy()->getHp(), 70);
    EXPECT_EQ(state.getCurrentEnemy()->getBuffs().size(), 1u);
    EXPECT_EQ(QuestStart::readRaidScores(answer).at("a").score, 5);
}

TEST_F(ARun, RanksThePlayerAmongARaidsFighters)
{
    ASSERT_TRUE(begin(record("10101", { "1" }, {}, R"({ "raid": { "raid_id": "r" } })")));
    const std::string own = support::Device::PLAYER_ID;
    // The rank is one more than the number of fighters with a higher score. At 100 the player
    // shares first place with a and b, at 95 two are ahead, and at 80 three.
    for (auto [score, rank] : { std::pair(100, "[1]"), { 95, "[3]" }, { 80, "[4]" } }) {
        state.setRaidScoreMap({ { "a", { "a", "", 100 } }, { "b", { "b", "", 100 } }, { "c", { "c", "", 90 } },
            { own, { own, "", score } } });
        EXPECT_EQ(sent(state.getQuestLoseRequest(), "raid.raid_rank"), rank);
    }
    state.setRaidScore(7);
    // A win reports the player's own entry alone, not the whole map, and the boss with 0 HP. A
    // loss leaves the boss's HP out.
    EXPECT_EQ(sent(state.getQuestWinRequest(), "raid.raid_score_list"), R"([[{"user_id":"100000001","score":7}]])");
    EXPECT_EQ(sent(state.getQuestWinRequest(), "raid.enemy_hp") + sent(state.getQuestLoseRequest(), "raid.enemy_hp"),
        "[0]absent");
}

TEST_F(ARun, OfARankingIsScoredAndFrozen)
{
    ASSERT_TRUE(begin(record("410101", { "9" }, { .rankingMaster = RankingMaster::get("1"), .difficulty = 2 })));
    BikeScore& score = *state.getBikeScore();
    score.updateEnemyHp(9000, 4995);
    score.setMaxChain(150);
    score.setMaxChain(160);
    // A tenth of the 4005 damage, cut to 400, and then 50 points times 1 + 2 + ... + 100 = 5050
    // for the chain. That makes 252500 and a total of 252900. The step from 150 to 160 adds
    // nothing.
    EXPECT_THAT(state.getScoreChanges(), ElementsAre(std::pair(400, 400), std::pair(50 * 5050, 252900)));

    score.setDamageReceived(true);
    state.setTotalPlayTime(30.5f);
    score.freezeScore();
    // Comes after the freeze, so it must change neither the score nor the damage reported below.
    score.updateEnemyHp(4995, 0);
    EXPECT_EQ(score.getFinalScore(), 252900 + 5000 + 303480 + 25290); // raw, level 2, 120% for time, 10% for no miss
    // The changes read above are not handed out again, and the frozen score adds none.
    EXPECT_THAT(state.getScoreChanges(), IsEmpty());
    // The time is cut to 30 seconds, and the longest chain is 160 even though its last ten earned
    // no points.
    EXPECT_EQ(sent(state.getQuestWinRequest(), "score"),
        R"([{"total_damage":400,"difficulty":2,"max_chain":160,)"
        R"("clear_time":30,"has_no_damage":false,"has_no_miss":true,"has_retried":false}])");

    const BikeScore great(parseJson(R"({ "scoreFrozen": true, "frozenFinalScore": 5000000001 })").get(), &state, {});
    // Goes through JSON once more, with a frozen score too large for 32 bits.
    EXPECT_EQ(BikeScore(great.toJson().get(), &state, {}).getFinalScore(), 5000000001);
    EXPECT_EQ(BikeScore(parseJson(R"({ "damage": 12.5 })").get(), &state, {}).getFinalScore(), 12)
        << "no master, no bonus";
}

TEST_F(ARun, OfADuelKnowsTheRivalsTimesAndPaysNoBonusWhenGivenUp)
{
    Masters::put("quest", R"([{ "id": "1", "quest_difficulty_master_id": "1" }])");
    // The duel under way is stored on the device, and the rival's times are read from there, so it
    // has to be there before the run begins.
    device.put(UserData::TYPE_DEATH_PARTY_CURRENT, support::Device::PLAYER_ID,
        R"({ "death_party_master_id": "d", "other_action_params": { "defeat_enemy_lap_time": [20, 45] } })");
    ASSERT_TRUE(begin(record("1", { "9" }, { .difficulty = 2, .scenarioId = "5" })));
    EXPECT_THAT(state.getDeathPartyLapTimes(), ElementsAre(20, 45));

    state.getBikeScore()->updateEnemyHp(1000, 0);
    // 100 is a tenth of the 1000 damage and the other four terms are bonuses. Giving up takes away
    // all four and leaves the 100.
    EXPECT_EQ(state.getBikeScore()->getFinalScore(), 100 + 4000 + 100 + 20 + 30);
    state.getBikeScore()->setGaveUp(true);
    EXPECT_EQ(state.getBikeScore()->getFinalScore(), 100);
    EXPECT_EQ(sent(state.getQuestLoseRequest(), "death_party_master_id"), R"(["d"])");
}

TEST_F(ARun, BeginsWithTheTotalsThatTheDeckShowed)
{
    ownDeck({ "21", "1", "2" }); // max HP times 1.3
    // The same deck is counted twice, once for the deck screen's totals and once by the run, and
    // both have to give the same HP.
    const Deck deck = UserData::getInstance()->getCurrentDeck();
    ASSERT_TRUE(begin(record("10101", { "1" })));
    EXPECT_EQ(DeckInfoUtil::getTotalMaxHpByLeaderSkill(deck, nullptr, state.getQuest()->getQuestMaster(), nullptr),
        state.getMaxHp());

    ownDeck({ "6", "2" }); // fire attacks 1.5 times as hard
    const Deck pair = UserData::getInstance()->getCurrentDeck();
    const int fire = pair.getUnit(0)->getAttack();
    const int water = pair.getUnit(1)->getAttack();
    Masters::put("quest", R"([{ "id": "1", "is_leader_skill_invalid": true }])");
    // Multiplying before dividing keeps the half: 3 / 2 alone would be 1 in whole numbers. An
    // attack of 101 gives 303 / 2 = 151.
    EXPECT_EQ(DeckInfoUtil::getTotalAttackByLeaderSkill(pair, nullptr, nullptr, nullptr), fire * 3 / 2 + water);
    // The quest switches the leader skill off, so the plain sum remains.
    EXPECT_EQ(DeckInfoUtil::getTotalAttackByLeaderSkill(pair, nullptr, QuestMaster::get("1"), nullptr), fire + water);
    // The leader raises attacks, which must not touch the healing.
    EXPECT_EQ(DeckInfoUtil::getTotalHealByLeaderSkill(pair, nullptr, nullptr, nullptr),
        pair.getUnit(0)->getHeal() + pair.getUnit(1)->getHeal());
    // A deck without units still has 1 HP, not 0.
    EXPECT_EQ(DeckInfoUtil::getTotalMaxHpByLeaderSkill({}, nullptr, nullptr, nullptr), 1);
}

// Six nodes, of which the third is empty.
struct MarkedDeck : DeckRuleView {
    int getUnitNodeCount() const override { return 6; }
    // Matches the empty third place of the decks used below; index 5 is the supporter.
    bool isSetUnitByUnitNodeIndex(int index) const override { return index != 2; }
    // Writes down the calls in their order instead of drawing: a digit for a node, "all" for the
    // whole deck, and a word for each label. "all cost" therefore means every node and then the
    // cost label.
    void setPenetrationSpriteVisibilityByUnitNode(int index, bool) override { marks += std::to_string(index); }
    void setPenetrationSpriteVisibilityByUnitNodeAll(bool) override { marks += "all"; }
    void setWarningColorByTotalCostLabel() override { marks += " cost"; }
    void setWarningColorByTotalHpLabel() override { marks += " hp"; }
    void setWarningColorByTotalHealLabel() override { marks += " heal"; }

    std::string marks;
};

// Without marks the rule has to be kept.
void expectMarks(int type, std::string_view terms, const char* marks)
{
    // Terms that open with a quote go into the list of strings, others into the list of numbers.
    // Empty terms make an empty list of numbers.
    Masters::put("deck_rule",
        fmt::format(R"([{{ "id": "r", "deck_rule_type": "{}", "deck_rule_{}values": [{}] }}])", type,
            terms.starts_with('"') ? "string_" : "", terms));
    // Depends on the quest row "1" naming the rule "r", which the calling test has to put first.
    const CyclicDeckRuleChecker checker(nullptr, QuestMaster::get("1"), ARun::friendWith("11"));
    MarkedDeck view;
    // A null marks stands for a rule that is kept. An empty string stands for one that is broken
    // without marking anything, so the two must not be confused.
    EXPECT_EQ(checker.processCheckAndUpdateView(0, &view), !marks) << type << ": " << terms;
    // Without a view the verdict has to be the same.
    EXPECT_EQ(checker.processCheckAndUpdateView(0, nullptr), !marks) << type << ": " << terms;
    EXPECT_EQ(view.marks, marks ? marks : "") << type << ": " << terms;
}

TEST_F(ARun, IsBarredByTheRulesThatItsDeckBreaks)
{
    ownDeck({ "1", "2", "", "1", "6" }); // and 11: costs 4, 4, 4, 8, 8; fire but for 2; 2 and 11 are beasts
    Masters::put("quest", R"([{ "id": "1", "deck_rule_master_id": "r" }])");
    // Each rule is broken and kept with close terms. For rule 7 the costs add up to 4 + 4 + 4 + 8
    // + 8 = 28, so 27 breaks it and 28 does not. For rule 21 a limit of 4 marks nodes 4 and 5,
    // which cost 8.
    const struct {
        int type;
        const char* brokenTerms;
        const char* marks;
        const char* keptTerms;
    } rules[] = {
        { 1, R"("2")", "034", R"("1","2")" },
        { 2, "3", "all", "2" },
        { 4, R"("6","11")", "45", R"("3")" },
        { 5, R"("103")", "1", R"("102")" },
        { 6, R"("1","3")", "all", R"("1","11")" },
        { 7, "27", "all cost", "28" },
        { 8, "4", "all", "5" },
        { 9, R"("2")", "0", R"("1")" },
        { 10, R"("1")", "5", R"("11")" },
        { 11, R"("fire")", "1", R"("fire","water")" },
        { 12, "4", "013", "3" },
        { 13, "3", "45", "4" },
        { 14, R"("1","2")", "45", R"("1","2","6","11")" },
        { 15, "100", "all hp", "99999" },
        { 17, "1", "all heal", "99999" },
        { 18, "1000", "14", "99999" },
        { 19, "500", "4", "99999" },
        { 20, "120", "4", "99999" },
        { 21, "4", "45", "8" },
        { 22, R"("101","102")", "all", R"("101","103")" },
        { 23, "", "all", R"("3","6")" },
        { 24, R"("102")", "all", R"("102","101")" },
    };
    for (const auto& rule : rules) {
        expectMarks(rule.type, rule.brokenTerms, rule.marks);
        expectMarks(rule.type, rule.keptTerms, nullptr);
    }
    expectMarks(7, "", nullptr); // a rule without its number is skipped
    expectMarks(16, "1", ""); // nobody can keep this one
    // Unit 1 stands at nodes 0 and 3, and both are marked. The next deck has no unit twice and
    // keeps the rule.
    expectMarks(3, "", "03");
    ownDeck({ "1", "2", "", "6", "3" });
    expectMarks(3, "", nullptr);
}

TEST_F(ARun, KeepsTheFirstRewardsOfEachPlayerUntilItsResultIsOver)
{
    BattleResultManager& result = *BattleResultManager::getInstance();
    const JsonPtr rewards = parseJson(R"([{ "type": "unit", "unit_master_id": "1", "level": 1 }, { "type": "new" }])");
    // The second push for the same player must not add to the first.
    result.pushQuestReward(1, rewards);
    result.pushQuestReward(1, rewards);
    for (int number : { 2, 3, 2 })
        result.addResultUser(0, number, "", "", "", 1, nullptr);
    result.setFreezeData(true);
    result.pushQuestReward(2, rewards);
    result.removeResultUser(3);
    result.setIsResultRunning(true);
    // While the result is running, this reset must leave the rewards and users in place.
    result.reset();

    // The two entries of one push: neither the repeated push for player 1 nor the one for player 2
    // after the freeze shows up here.
    EXPECT_EQ(result.getQuestRewards().size(), 2u);
    ASSERT_EQ(result.getResultUsers().size(), 2u);
    EXPECT_EQ(result.getResultUsers().back()->getPlayerNr(), 2);

    result.setIsResultRunning(false);
    result.setIsMultiplayLobby(true);
    // With the result over, rewards and the freeze are cleared, but the lobby mark survives. It
    // takes reset(true) to clear that as well.
    result.reset();
    EXPECT_THAT(result.getQuestRewards(), IsEmpty());
    EXPECT_FALSE(result.getFreezeData());
    EXPECT_TRUE(result.getIsMultiplayLobby()) << "whoever loses the run returns there";
    result.reset(true);
    EXPECT_FALSE(result.getIsMultiplayLobby());
}

}
