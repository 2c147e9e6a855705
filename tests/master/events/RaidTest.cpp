/*
 * Checks how the raid masters order their rows, choose one among several candidates and fall back
 * when a row or field is missing. Tables go in through Masters::put, the fixture's clock decides
 * which schedules run, and the last test also feeds player data through the device. A row with
 * "like" takes the fields of the row it names and overrides those it sets itself. Many expected
 * results depend on list order or on comparing IDs as numbers, so changing the order or an ID in
 * the data can change the answer.
 */
#include "game/master/raids/RaidAttributeMaster.h"
#include "game/master/raids/RaidCampaignMaster.h"
#include "game/master/raids/RaidCostRecoveryMaster.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/master/raids/RaidIdeaMaster.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/master/raids/goods/RaidIncubatorMaster.h"
#include "game/master/raids/goods/RaidIncubatorMaterialMaster.h"
#include "game/master/raids/goods/RaidRewardMaster.h"
#include "game/master/raids/goods/RaidShopItemMaster.h"
#include "game/master/raids/story/RaidStoryChapterMaster.h"
#include "game/master/raids/story/RaidStoryMaster.h"
#include "game/userdata/raids/RaidStoryBook.h"
#include "tests/master/events/Events.h"

namespace {

using namespace korvan;
using namespace support;
using testing::ElementsAre;
using Raids = Events;

constexpr auto POISON = SkillComponentType::DEBUFF_POISON;
constexpr auto SLOW = SkillComponentType::DEBUFF_SLOW;
constexpr auto DELAY = SkillComponentType::DEBUFF_DELAY;

TEST_F(Raids, ListEventsByNumberButRecoveriesByText)
{
    Masters::put("raid_event_master", R"([{ "id": "10" }, { "id": "9" }])");
    // A recovery time written as text reads as 0, a missing one as 600, and only a number is taken
    // as given. Schedule IDs that are not strings are dropped, so [7, null, "open"] keeps one
    // entry.
    Masters::put("raid_cost_recovery", R"([{ "id": "9", "recovery_time": "300" },
        { "id": "10", "schedule_ids": [7, null, "open"] }, { "id": "11", "recovery_time": 120 }])");

    // By number 9 comes before 10, but by text "10" and "11" come before "9".
    EXPECT_EQ(idsOf(RaidEventMaster::getAll()), "9 10");
    EXPECT_EQ(idsOf(RaidCostRecoveryMaster::getAll()), "10 11 9");
    EXPECT_THAT(RaidCostRecoveryMaster::get("10")->getScheduleMasterIdList(), ElementsAre("open"));
    for (auto [id, seconds] : { std::pair{ "9", 0 }, { "10", 600 }, { "11", 120 } })
        EXPECT_EQ(RaidCostRecoveryMaster::get(id)->getRecoveryTime(), seconds) << id;
}

TEST_F(Raids, ApplyTheRunningCampaignWithTheHighestNumber)
{
    // One running schedule is enough, so row 9 counts although "over" has ended, and an empty list
    // in row 10 means no time limit. Row 11 has not opened yet. Row 12 falls out because the
    // campaign type is matched with its case. Rows 7 and 07 have the same number, and 07 also
    // shows that "like" can pass through a row that uses it itself.
    Masters::put("raid_campaign_master", R"([
        { "id": "9", "type": "cost", "raid_event_id_list": ["1"], "schedule_id_list": ["over", "open"] },
        { "id": "10", "like": "9", "schedule_id_list": [] },
        { "id": "11", "like": "9", "schedule_id_list": ["soon"] },
        { "id": "12", "like": "9", "type": "Cost" },
        { "id": "7", "like": "9", "raid_event_id_list": ["2"] },
        { "id": "07", "like": "7" }])");

    EXPECT_EQ(idsOf(RaidCampaignMaster::getEnableCampaigns("1", RaidCampaignMaster::COST)), "10 9");
    EXPECT_EQ(idOf(RaidCampaignMaster::getEnableCampaign("2", RaidCampaignMaster::COST)), "07");
    EXPECT_FALSE(RaidCampaignMaster::getEnableCampaign("3", RaidCampaignMaster::COST));
    EXPECT_FALSE(RaidCampaignMaster::getEnableCampaign("1", RaidCampaignMaster::INCUBATOR));
}

TEST_F(Raids, HaveBoostTimeOnlyByASchedule)
{
    // Unlike a cost campaign with an empty schedule list, boost row 1 without a schedule does not
    // run. Row 2 is open but of another type, so nothing counts until 2000, when 9 and 10 open
    // together and the higher number wins.
    Masters::put("raid_campaign_master", R"([{ "id": "1", "type": "boost_time" },
        { "id": "2", "type": "cost", "schedule_id_list": ["open"] },
        { "id": "9", "type": "boost_time", "schedule_id_list": ["soon"] }, { "id": "10", "like": "9" }])");

    EXPECT_FALSE(RaidCampaignMaster::isBoostTime());
    setTime(2000);
    EXPECT_EQ(idOf(RaidCampaignMaster::getValidBoostTimeCampaign()), "10");
}

TEST_F(Raids, AreEnteredThroughTheNewestRunningIdea)
{
    EXPECT_FALSE(RaidIdeaMaster::get(""));
    Masters::put("raid_idea_master", R"([{ "id": "9", "schedule_id": "open" }, { "id": "10", "schedule_id": "open" },
        { "id": "11", "schedule_id": "soon" }, { "id": "12", "schedule_id": "over" }, { "id": "13" }])");

    // With true only running ideas are listed. With false the upcoming 11 joins them, but the
    // ended 12 and the unscheduled 13 stay out of both lists.
    EXPECT_EQ(idsOf(RaidIdeaMaster::getAll(true)), "10 9");
    EXPECT_EQ(idsOf(RaidIdeaMaster::getAll(false)), "11 10 9");
    // The default choice is the highest running number, so 10 wins over 11, which is not open yet.
    // Asking for 12 by its ID returns it even though its schedule is over.
    EXPECT_EQ(idOf(RaidIdeaMaster::get("")), "10");
    EXPECT_EQ(idOf(RaidIdeaMaster::get("12")), "12");
}

TEST_F(Raids, KeepTheNumbersOfTheirTypes)
{
    // The checks compare plain numbers, so inserting or reordering enum values makes them fail.
    // Names convert in lower, upper and mixed case alike.
    EXPECT_EQ(RaidAttributeMaster::convertToRaidAttributeType("damage_limit"), 2);
    EXPECT_EQ(RaidAttributeMaster::convertToRaidAttributeType("raid_point_up"), 4);
    EXPECT_EQ(RaidAttributeMaster::convertToRaidAttributeType("CHAIN_RATE"), 6);
    EXPECT_EQ(RaidRewardMaster::convertToRaidRewardType("raid_point"), 2);
    EXPECT_EQ(RaidRewardMaster::convertToRaidRewardType("Unit"), 3);
}

TEST_F(Raids, BossesResistAStackedDebuffByItsCount)
{
    Masters::put("raid_resist_master", R"([
        { "id": "1", "resist_type": "pile_resist", "debuff_skill_type": "debuff_poison", "count": 1, "value": 0.8 },
        { "id": "2", "like": "1", "count": 2, "value": 0.5 }, { "id": "3", "like": "1", "count": 4, "value": 0.2 },
        { "id": "4", "like": "1", "count": 4, "value": 0.1 },
        { "id": "5", "like": "1", "debuff_skill_type": "debuff_slow", "count": 0, "value": 0.9 }])");
    // The group's own order matters: rows 3 and 4 both have count 4, and 3 is listed first, so its
    // 0.2 wins. The ID without a row is skipped.
    Masters::put("raid_resist_group_master",
        R"([{ "id": "1", "raid_resist_master_id_list": ["3", "gone", "1", "4", "2", "5"] }])");

    // A row applies at exactly its count, so 3 poison stacks between the rows for 2 and 4 give 0.
    // Above the largest count that row still holds, and 5 stacks get the 0.2 of count 4. A largest
    // count of 0 does not extend this way: slow resists at 0 stacks but not at 1.
    const struct {
        SkillComponentType debuff;
        int stacks;
        float value;
    } cases[] = {
        { POISON, 0, 0 },
        { POISON, 2, 0.5 },
        { POISON, 3, 0 },
        { POISON, 4, 0.2 },
        { POISON, 5, 0.2 },
        { SLOW, 0, 0.9 },
        { SLOW, 1, 0 },
        { DELAY, 1, 0 },
    };
    for (const auto& [debuff, stacks, value] : cases)
        EXPECT_FLOAT_EQ(RaidResistGroupMaster::get("1")->getPileResistValue(debuff, stacks), value) << stacks;
}

TEST_F(Raids, BossesAnswerWithTheirFirstFittingRowEvenAfterAReload)
{
    // Rows 1 and 2 both limit slow, and the first gives 0.3. Row 3 has its type in another case
    // and does not match, which leaves poison at the default limit of 1, meaning no reduction.
    Masters::put("raid_resist_master", R"([
        { "id": "1", "resist_type": "debuff_limit", "debuff_skill_type": "debuff_slow", "value": 0.3 },
        { "id": "2", "like": "1", "value": 0.6 },
        { "id": "3", "resist_type": "Debuff_limit", "debuff_skill_type": "debuff_poison", "value": 0.1 },
        { "id": "4", "resist_type": "convert_skill", "debuff_skill_type": "debuff_poison",
          "convert_skill_type": "regen", "convert_skill_qav_path": "turn.qav" },
        { "id": "5", "like": "1", "resist_type": "rate_damage_cut", "value": 0.25 }])");
    Masters::put("raid_resist_group_master",
        R"([{ "id": "1", "raid_resist_master_id_list": ["1", "2", "3", "4", "5"] }, { "id": "2" }])");
    Masters::put("raid_score_master", R"([{ "id": "1", "debuff_skill_type": "debuff_slow", "score": 30 },
                                          { "id": "2", "like": "1", "score": 50 }])");
    Masters::put("raid_score_group_master", R"([{ "id": "1", "raid_score_master_id_list": ["gone", "1", "2"] }])");
    Masters::put(
        "raid_enemy_master", R"([{ "id": "1", "raid_resist_group_master_id": "1", "raid_score_group_master_id": "1" },
        { "id": "2", "raid_resist_group_master_id": "2", "raid_score_group_master_id": "gone" }])");
    const auto boss = RaidEnemyMaster::get("1");
    const auto plainBoss = RaidEnemyMaster::get("2");
    // Both bosses are fetched before this call and their groups are asked for after it, so the
    // answers must come from what the bosses already hold. A lookup by ID made only now would
    // break the checks below.
    Masters::loadEmpty();

    const auto resists = boss->getRaidResistGroupMaster();
    EXPECT_FLOAT_EQ(resists->getDebuffLimitValue(SLOW), 0.3);
    EXPECT_FLOAT_EQ(resists->getDebuffLimitValue(POISON), 1);
    EXPECT_FLOAT_EQ(resists->getRateDamageCutValue(), 0.25);
    EXPECT_EQ(resists->getConvertEnemySkillType(POISON), EnemySkillType::REGEN);
    EXPECT_EQ(resists->getConvertSkillQavPath(POISON), "turn.qav");
    EXPECT_EQ(resists->getConvertEnemySkillType(SLOW), EnemySkillType::UNKNOWN);
    EXPECT_TRUE(resists->haveResist(ResistType::CONVERT_SKILL));
    // With only a type, haveResist() accepts a row for any debuff. With a debuff as well, both
    // must match, and the conversion row is for poison.
    EXPECT_FALSE(resists->haveResist(SLOW, ResistType::CONVERT_SKILL));
    EXPECT_EQ(boss->getRaidScoreGroupMaster()->getScore(SLOW), 30);
    // A debuff without a score row gets 100, so haveScore() is needed to tell this default from a
    // stored score.
    EXPECT_EQ(boss->getRaidScoreGroupMaster()->getScore(POISON), 100);
    EXPECT_FALSE(boss->getRaidScoreGroupMaster()->haveScore(POISON));
    // Group 2 exists but lists no rows, so it answers with defaults, whereas a score group ID
    // without a row gives null.
    EXPECT_FLOAT_EQ(plainBoss->getRaidResistGroupMaster()->getRateDamageCutValue(), 1);
    EXPECT_FALSE(plainBoss->getRaidScoreGroupMaster());
}

TEST_F(Raids, IncubatorsChargeByTheFirstRowThatCoversALap)
{
    // A row covers laps up to its number, and -1 covers every lap. For incubator A, lap 2 is past
    // row 1 and lands on row 3, and lap 7 is left to row 4. B has no -1 row, so its lap 3 finds
    // nothing.
    Masters::put("raid_incubator_material_master", R"([
        { "id": "1", "raid_incubator_master_id": "A", "lap_number": 1 },
        { "id": "2", "raid_incubator_master_id": "B", "lap_number": 2 },
        { "id": "3", "like": "1", "lap_number": 3 }, { "id": "4", "like": "1", "lap_number": -1 }])");

    const struct {
        const char* incubator;
        int lap;
        const char* row;
    } cases[] = {
        { "A", 0, "1" },
        { "A", 1, "1" },
        { "A", 2, "3" },
        { "A", 3, "3" },
        { "A", 7, "4" },
        { "B", 2, "2" },
        { "B", 3, "none" },
        { "C", 1, "none" },
    };
    for (const auto& [incubator, lap, row] : cases)
        EXPECT_EQ(idOf(RaidIncubatorMaterialMaster::getByIncubatorIdAndLap(incubator, lap)), row) << incubator << lap;
}

TEST_F(Raids, GoodsGiveTheFirstOfEachKind)
{
    Masters::put("raid_shop_item_master", R"([{ "id": "1", "purchase_limit_type": "weekly", "gacha_ticket": [
        { "gacha_ticket_master_id": "2", "count": 3 }, { "gacha_ticket_master_id": "1", "count": 1 }] }])");
    Masters::put("raid_incubator_master", R"([{ "id": "1" }])");

    const auto offer = RaidShopItemMaster::get("1");
    EXPECT_EQ(offer->getPurchaseLimitType(), RaidShopItemMaster::WEEKLY);
    // Two tickets are on offer, and the getter gives only the first one listed, with count 3.
    EXPECT_EQ(offer->getGachaTicket()->getCount(), 3);
    EXPECT_FALSE(offer->getUnit());
    // A missing reward unit still comes back as an object that can be used, unlike the shop item's
    // missing unit, which is null.
    EXPECT_EQ(RaidIncubatorMaster::get("1")->getRewardUnit()->getUnitMasterId(), "");
}

TEST_F(Raids, StoriesStandInTheOrderOfTheirNumbers)
{
    Masters::put("raid_story_chapter_master", R"([{ "id": "a", "chapter": 2, "section_group": 5 },
        { "id": "b", "chapter": 1 }, { "id": "c", "chapter": 2 }])");
    Masters::put("raid_story_section_master", R"([{ "id": "a", "section_group": 5, "section": 3 },
        { "id": "b", "section_group": 5, "section": 1 }, { "id": "c", "like": "b" }, { "id": "d", "section_group": 6 }])");

    // Chapter numbers decide before IDs do, so b with chapter 1 leads, and a and c share chapter
    // 2. Sections sort the same way within group 5: b and c both have number 1, then a has 3.
    EXPECT_EQ(idsOf(RaidStoryChapterMaster::getAll()), "b a c");
    EXPECT_THAT(RaidStoryChapterMaster::get("a")->getSectionMasterIdList(), ElementsAre("b", "c", "a"));
    EXPECT_THAT(RaidStoryMaster::getStoryMasterIdList(5), ElementsAre());

    // The same group was asked for just above and was empty, so that empty answer must not be kept
    // once the table arrives.
    Masters::put("raid_story_master", R"([{ "id": "new", "story_group": 5 }])");
    EXPECT_THAT(RaidStoryMaster::getStoryMasterIdList(5), ElementsAre("new"));
}

TEST_F(Raids, AStoryIsNewFromWhenItOpensUntilItIsRead)
{
    Masters::put("raid_story_chapter_master", R"([
        { "id": "1", "section_group": 1, "schedule_master_id": "open", "required_raid_story_master_id": "prologue" },
        { "id": "unscheduled", "section_group": 1 }])");
    Masters::put("raid_story_section_master", R"([
        { "id": "1", "section_group": 1, "story_group": 1, "schedule_master_id": "open" },
        { "id": "2", "like": "1", "story_group": 2, "required_raid_event_master_id": "7", "required_raid_battle_count": 3 },
        { "id": "3", "like": "1", "story_group": 3, "schedule_master_id": "soon" }])");
    Masters::put("raid_story_master",
        R"([{ "id": "1", "story_group": 1 }, { "id": "2", "story_group": 2 }, { "id": "3", "story_group": 3 }])");
    EXPECT_FALSE(RaidStoryBook::hasReadStories());

    // The updates build on each other, so their order matters. Battles in event 8 change nothing,
    // reading the prologue unlocks the chapter and makes story 1 new, and reading story 1 clears
    // it. Story 2 then waits for 3 battles in event 7, so a count of 2 is not enough.
    const struct {
        const char* section;
        const char* row;
        bool isNew;
    } steps[] = {
        { "raid_battle_count", R"({ "raid_event_master_id": "8", "count": 9 })", false },
        { "raid_story_book", R"({ "raid_story_master_id": "prologue" })", true },
        { "raid_story_book", R"({ "raid_story_master_id": "1" })", false },
        { "raid_battle_count", R"({ "raid_event_master_id": "7", "count": 2 })", false },
        { "raid_battle_count", R"({ "raid_event_master_id": "7", "count": 3 })", true },
        { "raid_story_book", R"({ "raid_story_master_id": "2" })", false },
    };
    const auto chapter = RaidStoryChapterMaster::get("1");
    for (const auto& [section, row, isNew] : steps) {
        device.update(section, row);
        EXPECT_EQ(chapter->hasNewSectionStory(), isNew) << row;
    }

    // Section 3 opens now and its story is unread. The unscheduled chapter shares the same
    // sections but reports nothing new, because it has no schedule of its own.
    setTime(2000);
    EXPECT_TRUE(chapter->hasNewSectionStory());
    EXPECT_FALSE(RaidStoryChapterMaster::get("unscheduled")->hasNewSectionStory());
    EXPECT_TRUE(RaidStoryBook::hasReadStories());
}

}
