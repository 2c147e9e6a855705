/*
 * Checks how ranking rows turn play time and score into bonuses and rewards, and how event point
 * rows read their missions and units. The fixture fills three linked tables, so that one ranking
 * reaches its own time curve, the curves of its difficulties and two lists of reward ids. The
 * tests enter through a section or by ranking id and compare worked results, and one of them swaps
 * the tables out under objects still in use. The event point tests do without the fixture and
 * write the rows they read.
 */
#include "game/master/MasterData.h"
#include "game/master/events/points/EventPointMissionMaster.h"
#include "game/master/events/points/EventPointRewardMaster.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/story/SectionMaster.h"
#include "tests/master/events/Events.h"

namespace {

using namespace korvan;
using namespace support;
using testing::ElementsAre;

// The reward borders stand out of order and rank 3 occurs twice, so sorting and duplicates both
// show. The id "gone" in the score list has no reward row and must drop out of the sorted scores.
struct Rankings : Events {
    Rankings()
    {
        Masters::put("ranking_reward", R"([{ "id": "a", "border": 1000 }, { "id": "b", "border": 5000, "hc": 7 },
            { "id": "c", "border": 3000 }, { "id": "r10", "border": 10 }, { "id": "r1", "border": 1 },
            { "id": "r3", "border": 3 }, { "id": "again", "border": 3 }])");
        // This bonus point is above 4294967295, so it survives only if it is carried in 64 bits
        // all the way.
        Masters::put("ranking_difficulty", R"([{ "id": "1", "details": [{ "difficulty": 1 }, {
            "difficulty": 3, "bonus_point": 5000000000, "enemies": [{ "id": "7", "ranking_enemy_master_id": "70" }],
            "time_bonus_reduction_start_time": 10, "time_bonus_reduction_start_ratio": 200,
            "time_bonus_reduction_end_time": 20, "time_bonus_reduction_end_ratio": 100 }] }])");
        Masters::put("ranking", R"([{ "id": "1", "ranking_difficulty_master_id": "1",
            "time_bonus_reduction_start_time": 60, "time_bonus_reduction_start_ratio": 100,
            "time_bonus_reduction_end_time": 120, "time_bonus_reduction_end_ratio": 20,
            "score_reward_master_id_list": ["a", "b", "gone", "c"],
            "ranking_reward_master_id_list": ["r10", "r1", "r3", "again"] }])");
    }
};

// The curve holds its first ratio up to the start and its last ratio from the end on. At 61 s, one
// of 60 seconds has passed, so 98.33 % of 10000 is cut to 9833; 90.7 counts as 90 and gives half.
// The cliff starts and ends at 60, which must not divide by zero, and 1e20 is far beyond what an
// integer of seconds can hold.
TEST(TimeBonus, FallsInAStraightLineByWholeSeconds)
{
    const TimeBonusCurve toNothing{ 60, 100, 120, 0 };
    const TimeBonusCurve cliff{ 60, 100, 60, 10 };
    const struct {
        TimeBonusCurve curve;
        float playTime;
        long long bonus;
    } cases[] = {
        { toNothing, 59.9, 10000 },
        { toNothing, 60, 10000 },
        { toNothing, 61, 9833 },
        { toNothing, 90.7, 5000 },
        { toNothing, 120, 0 },
        { toNothing, 500, 0 },
        { toNothing, 1e20, 0 },
        { cliff, 60.9, 10000 },
        { cliff, 61, 1000 },
    };
    for (const auto& [curve, playTime, bonus] : cases)
        EXPECT_EQ(curve.getBonus(playTime, 10000), bonus) << playTime;
}

TEST_F(Rankings, HaveACurveOfTheirOwnAndOneForEachDifficulty)
{
    Masters::put("section", R"([{ "id": "5", "ranking_master_id": "1" }, { "id": "6" }])");
    EXPECT_FALSE(SectionMaster::get("6")->getRanking());
    const auto ranking = SectionMaster::get("5")->getRanking();
    // 15 of the 60 seconds have passed, so the ratio has dropped 20 of its 80 points: 80 % of
    // 10000.
    EXPECT_EQ(ranking->getTimeBonus(75, 10000), 8000);

    const auto difficulties = ranking->getRankingDifficulty();
    EXPECT_THAT(difficulties->getDifficultyList(), ElementsAre(1, 3));
    // Halfway from 200 to 100 the ratio is 150, so a bonus may exceed its base. Difficulty 2 has
    // no entry and yields 0 below.
    EXPECT_EQ(difficulties->getTimeBonusByDifficulty(3, 15, 10000), 15000);
    EXPECT_EQ(difficulties->getBonusPointBy(3), 5000000000);
    EXPECT_EQ(difficulties->getDifficultyDetailMasterByDifficulty(3)->getRankingEnemyMasterId("7"), "70");
    EXPECT_EQ(difficulties->getTimeBonusByDifficulty(2, 15, 10000), 0);
    EXPECT_EQ(difficulties->getBonusPointBy(2), 0);
}

TEST_F(Rankings, RewardScoresAndRanksInSteps)
{
    const auto ranking = RankingMaster::get("1");
    EXPECT_THAT(ranking->getSortedScoreList(), ElementsAre(5000, 3000, 1000));
    EXPECT_THAT(ranking->getSortedRankingList(), ElementsAre(1, 3, 3, 10));
    EXPECT_EQ(ranking->getRankingRewards().at(3), "again");
    EXPECT_EQ(idOf(ranking->getScoreRewardByScore(3000)), "c");
    // A reward is found by its exact border; a score just short of one finds none.
    EXPECT_FALSE(ranking->getScoreRewardByScore(2999));

    // The result is the next border itself, not the distance to it, and a border already reached
    // no longer counts. Cut to 32 bits, the last score would become 0 and wrongly give 1000.
    const std::pair<long long, long long> cases[] = { { 0, 1000 }, { 1000, 3000 }, { 4999, 5000 }, { 5000, 0 },
        { 1LL << 32, 0 } };
    for (const auto& [score, next] : cases)
        EXPECT_EQ(ranking->getScoreToNextReward(score), next) << score;
    EXPECT_EQ(RankingMaster::get("gone")->getScoreToNextReward(0), 0);
}

TEST_F(Rankings, ThatAScreenHoldsOutliveTheirTables)
{
    const auto ranking = RankingMaster::get("1");
    const auto detail = ranking->getRankingDifficulty()->getDifficultyDetailMasterByDifficulty(3);
    // The objects above must keep their rows alive by themselves, since both the tables and their
    // replaced copies are let go here.
    Masters::loadEmpty();
    MasterData::getInstance()->releaseReplacedTables();

    EXPECT_EQ(ranking->getScoreRewardByScore(5000)->getRow().hc(), 7);
    EXPECT_EQ(detail->getRankingEnemyMasterId("7"), "70");
    EXPECT_EQ(RankingMaster::get("1")->getId(), "");
}

TEST(EventPoints, TakeAnUnknownMissionForNoneOfTheKnown)
{
    Masters::put(
        "event_point_mission", R"([{ "id": "0", "mission_type": "chain" }, { "id": "16", "mission_type": "Chain" },
        { "id": "7", "mission_type": "limit_teamcost" }, { "id": "15", "mission_type": "deck_rule" }])");

    // Each id doubles as the expected enum number. "chain" and "Chain" give different numbers, so
    // the match heeds case.
    for (const char* type : { "0", "7", "15", "16" })
        EXPECT_EQ(EventPointMissionMaster::get(type)->getMissionType(), MissionType{ std::stoi(type) });
}

TEST(EventPoints, GiveEachUnitWithItsOwnLevels)
{
    Masters::put(
        "event_point_reward", R"([{ "id": "1", "gacha_tickets": [{ "gacha_ticket_master_id": "3", "count": 2 }],
        "units": [{ "unit_master_id": "4", "level": 1 }, { "unit_master_id": "5", "level": 30, "skill_level": 2 }] }])");

    const auto unit = EventPointRewardMaster::get("1")->getRewardUnitList().at(1);
    EXPECT_EQ(std::tuple(unit->getUnitMasterId(), unit->getLevel(), unit->getSkillLevel()), std::tuple("5", 30, 2));
    EXPECT_EQ(EventPointRewardMaster::get("1")->getRewardGachaTicketList().at(0)->getCount(), 2);
}

}
