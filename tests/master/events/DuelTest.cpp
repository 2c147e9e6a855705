/*
 * Stores small JSON tables with Masters::put, reads them back through the death party masters, and
 * checks links, grade limits, reward texts and win-streak steps. The fixture sets the clock to
 * 1000 and supplies the schedules "over", "open" and "soon", while "gone" is an ID with no row.
 * Each test puts its tables before it fetches from them.
 */
#include "game/master/duels/DeathPartyMaster.h"
#include "tests/master/events/Events.h"

namespace {

using namespace korvan;
using namespace support;
using Duels = Events;

TEST_F(Duels, AndTheirSectionsMayNameEachOther)
{
    Masters::put("section", R"([{ "id": "5", "death_party_master_id": "1" }, { "id": "6" }])");
    Masters::put("death_party_campaign", R"([{ "id": "1" }, { "id": "3" }])");
    Masters::put("death_party", R"([{ "id": "1", "sections": ["5"], "grade_master_id": "gone",
        "sender_death_party_campaign_master_ids": ["1", "2", "3"] }])");

    // The walk goes from section to party and back. A campaign ID without a row keeps its place as
    // null, hence "1 none 3", so callers must check each element.
    const auto duel = SectionMaster::get("5")->getDeathPartyMaster();
    EXPECT_EQ(idsOf(duel->getSections()), "5");
    EXPECT_EQ(idsOf(duel->getSenderDeathPartyCampaignMasterList()), "1 none 3");
    EXPECT_FALSE(duel->getDeathPartyGradeMaster());
    EXPECT_FALSE(SectionMaster::get("6")->getDeathPartyMaster());
}

TEST_F(Duels, EndAtTheGradeWhoseNextIsNotOpen)
{
    Masters::put("death_party_grade", R"([{ "id": "1", "grades": [
        { "grade": 0, "condition": { "silver_medal": 3, "gold_medal": 1 } }, { "grade": 1, "schedule_id": "open" },
        { "grade": 2, "schedule_id": "gone" }, { "grade": 3 }, { "grade": 4, "schedule_id": "soon" }] }])");
    const auto table = DeathPartyGradeMaster::get("1");

    // Only the next grade decides. Grade 1 is the highest because grade 2's schedule has no row,
    // yet 2 itself is not, since 3 has no schedule and counts as open. INT_MAX guards the step to
    // the next grade against overflow.
    const std::pair<int, bool> cases[] = {
        { -2, true },
        { -1, false },
        { 0, false },
        { 1, true },
        { 2, false },
        { 3, true },
        { 4, true },
        { INT_MAX, true },
    };
    for (const auto& [grade, isHighest] : cases)
        EXPECT_EQ(table->isMaxGrade(grade), isHighest) << grade;
    // This is the very second "soon" opens, so grade 4 now follows 3 on the table fetched earlier.
    setTime(2000);
    EXPECT_FALSE(table->isMaxGrade(3));

    EXPECT_EQ(DeathPartyGradeMaster::getSilverMedalCondition("1", 0), 3);
    EXPECT_EQ(DeathPartyGradeMaster::getGoldMedalCondition("1", 0), 1);
    EXPECT_EQ(DeathPartyGradeMaster::getSilverMedalCondition("1", 9), 0);
    EXPECT_EQ(DeathPartyGradeMaster::getGoldMedalCondition("gone", 0), 0);
    EXPECT_EQ(table->getGrades()[1]->getCondition()->getSilverMedal(), 0);
}

TEST_F(Duels, DescribeEachPartOfAReward)
{
    Masters::put("death_party_grade_reward_description", R"([{ "id": "1", "description": "Five gems" }])");
    // Getters follow description IDs to their text. A ticket whose own master is missing stays in
    // the list and can still be described.
    Masters::put("death_party_grade_reward", R"([{ "id": "1", "hc_description_id": "1", "sc1_description_id": "gone",
        "gacha_tickets": [{ "gacha_ticket_master_id": "gone", "description_id": "1" }] }])");

    const auto reward = DeathPartyGradeRewardMaster::get("1");
    EXPECT_EQ(reward->getHcDescription(), "Five gems");
    EXPECT_EQ(reward->getSc1Description(), "");
    EXPECT_EQ(reward->getGachaTickets().at(0)->getDescription(), "Five gems");
    EXPECT_FALSE(reward->getGachaTickets().at(0)->getGachaTicketMaster());
}

TEST_F(Duels, RewardTheLongestStreakReached)
{
    // The search keeps the last step reached before the first one out of reach, so lists need
    // rising counts. In "falling", 3 wins stop at the leading 5 and give nothing, while 6 wins
    // pass both and end on 2.
    Masters::put("death_party_continuous_win_bonus", R"([{ "id": "empty" },
        { "id": "rising", "bonus_list": [{ "id": "2", "continuous_win_count": 2 },
            { "id": "5", "continuous_win_count": 5 }, { "id": "10", "continuous_win_count": 10 }] },
        { "id": "falling", "bonus_list": [{ "id": "5", "continuous_win_count": 5 },
            { "id": "2", "continuous_win_count": 2 }] }])");

    const struct {
        const char* table;
        int wins;
        const char* step;
    } cases[] = {
        { "rising", 1, "none" },
        { "rising", 2, "2" },
        { "rising", 4, "2" },
        { "rising", 5, "5" },
        { "rising", 7, "5" },
        { "rising", 10, "10" },
        { "rising", 25, "10" },
        { "falling", 3, "none" },
        { "falling", 6, "2" },
        { "empty", 3, "none" },
        { "gone", 3, "none" },
    };
    for (const auto& [table, wins, step] : cases)
        EXPECT_EQ(idOf(DeathPartyContinuousWinBonusMaster::getByContinuousWinCount(table, wins)), step)
            << table << wins;
}

}
