/*
 * Checks how quests and what surrounds them are read from their tables: missions, difficulties,
 * continues, deck rules and the tree of scenario, chapter, section and quest. Tests store small
 * rows, fetch the object by id and look mainly at odd input, such as names that lead nowhere,
 * numbers out of range and values of the wrong kind. Depending on the getter, a missing relation
 * is null, skipped or replaced by a blank object, and callers have to know which. Two tests need
 * ScheduledDevice, because their lists depend on the clock.
 */
#include "game/master/enemies/EnemyHpPhaseMaster.h"
#include "game/master/quests/QuestMemoryMaster.h"
#include "game/master/quests/difficulty/QuestDifficultyScoreMaster.h"
#include "game/master/story/QuestStoryRecommendOrderMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "tests/master/gameplay/Gameplay.h"

namespace {

using namespace korvan;

template <class Value>
std::shared_ptr<QuestMaster> questWith(const char* field, Value value)
{
    // The row holds just the id and this one field, so other getters see defaults. A further call
    // replaces quest "1".
    Masters::put("quest", json::dump(json::array({ json::object({ { "id", "1" }, { field, value } }) })));
    return QuestMaster::get("1");
}

TEST(QuestMaster, ReadsItsCategoryPlayTypeAndRentalSlot)
{
    // The first element names std::pair and the bare braces after it take that type. Matching is
    // exact: "Story" with a capital falls to 0, while an empty text has a category of its own.
    for (auto [text, category] : { std::pair{ "story", 1 }, { "side_story", 2 }, { "", 3 }, { "kourin_tensei_1", 4 },
             { "kourin_2", 5 }, { "kourin_5", 6 }, { "kourin_9", 7 }, { "Story", 0 } })
        EXPECT_EQ(int(questWith("category_value", text)->getCategoryType()), category) << text;
    // Text that is not recognised, here "MULTI" in capitals, falls back to 1.
    for (auto [text, type] : { std::pair{ "multi", 2 }, { "both", 3 }, { "MULTI", 1 } })
        EXPECT_EQ(int(questWith("play_type", text)->getPlayType()), type) << text;
    // Stored numbers count from 1 and slots from 0, so 1 to 5 become 0 to 4. Values outside that
    // range, such as 0 and 6, give 5.
    for (auto [stored, slot] : { std::pair{ -1, 5 }, { 0, 5 }, { 1, 0 }, { 5, 4 }, { 6, 5 } })
        EXPECT_EQ(int(questWith("rental_unit_type", stored)->getRentalUnitType()), slot) << stored;
    EXPECT_EQ(questWith("default_supporter_unit_level", 30)->getDefaultSupporterUnitLevel(), 0);
}

TEST(QuestMaster, HasNoRelationWhereItNamesNoneOrTheTablesLackIt)
{
    // The quest has no field that names this row; it is found because both share the id "1".
    Masters::put("quest_open", R"([{ "id": "1", "key": 2 }])");
    const auto quest = questWith("quest_difficulty_master_id", "lost");
    EXPECT_FALSE(quest->getQuestDifficultyMaster());
    EXPECT_FALSE(quest->getTreasureBoxMaster());
    EXPECT_FALSE(quest->getFirstClearGachaTicketMaster());
    EXPECT_EQ(quest->getQuestOpenMaster()->getKey(), 2);
    EXPECT_FALSE(questWith("deck_rule_master_id", "lost")->getDeckRuleMaster());
}

TEST(QuestMaster, FindsHpPhasesInAnyOfItsBattles)
{
    Masters::put("enemy_hp_phase",
        R"([{ "id": "early", "phase_num": 1 }, { "id": "late", "phase_num": 1 }, { "id": "last", "phase_num": 2 }])");
    // The battles have no phases, one known phase and two phases, in that order. The id "lost" has
    // no row and is passed over.
    const auto quest = questWith("quest_battles",
        parseJson(R"([{}, { "enemy_hp_phase_ids": ["lost", "early"] }, { "enemy_hp_phase_ids": ["late", "last"] }])"));
    // The view runs over battles -1 to 3, so an index before the first or after the last battle
    // gives false and needs no check by the caller.
    EXPECT_THAT(each(std::views::iota(-1, 4), [&](int battle) { return quest->haveEnemyHpPhase(battle); }),
        ElementsAre(false, false, true, true, false));
    // The argument here is a phase number, not a battle. "early" and "late" both have number 1,
    // and the one from the earlier battle wins.
    EXPECT_EQ(quest->getEnemyHpPhaseMaster(1)->getId(), "early");
    EXPECT_EQ(quest->getEnemyHpPhaseMaster(2)->getId(), "last");
    EXPECT_FALSE(quest->getEnemyHpPhaseMaster(3));
}

TEST(QuestMissions, CountOnlyInTheirSchedules)
{
    ScheduledDevice device;
    Masters::put(
        "quest_mission", R"([{ "id": "old", "schedule_ids": ["past"] }, { "id": "always", "mission_type": "no_miss",
        "unit_list": [{ "unit_master_id": "7", "level": 5 }] }])");
    Masters::put("questmemory", R"([{ "id": "1", "quest_mission_master_ids": ["old", "always"] }])");

    const auto memory = QuestMemoryMaster::get("1");
    // The time 1500 lies between the opening at 1000 and the closing at 2000 of "past", so both
    // missions count. A mission without schedules is not limited.
    EXPECT_THAT(
        each(memory->getQuestMissionMasterList(1500), &QuestMissionMaster::getID), ElementsAre("old", "always"));
    // Without an argument the device clock decides, and at NOW "past" is over.
    const auto now = memory->getQuestMissionMasterList();
    ASSERT_EQ(now.size(), 1u);
    EXPECT_EQ(int(now[0]->getMissionType()), 8);
    EXPECT_EQ(now[0]->getUnits().at(0)->getLevel(), 5);
    // A mission that the table lacks still yields an object, whose type is 16.
    EXPECT_EQ(int(QuestMissionMaster::get("lost")->getMissionType()), 16);
}

TEST(QuestDifficulties, AreSortedAndEnhanceOnlyTheEnemiesTheyName)
{
    // 16777217 is 2^24 + 1, the first whole number that a float cannot hold. The exact result
    // below shows that the value is not passed through a float, and that the .9 is cut off.
    Masters::put("enhance_enemy", R"([{ "id": "hard", "max_hp": 16777217.9 }])");
    Masters::put(
        "quest_difficulty", R"([{ "id": "1", "difficulty": { "a": { "difficulty": 3 }, "b": { "difficulty": 1 },
        "c": { "difficulty": 3, "enemies": { "7": { "enhance_enemy_master_id": "hard" },
            "8": { "enhance_enemy_master_id": "" } } } } }])");

    const auto levels = QuestDifficultyMaster::get("1");
    // Sorted by number, with the repeated 3 kept.
    EXPECT_THAT(levels->getDifficultyList(), ElementsAre(1, 3, 3));
    EXPECT_FALSE(levels->getDifficultyDetailMasterByDifficulty(2));
    // Both "a" and "c" have difficulty 3. The enemies found below show that the detail of "c" is
    // returned.
    const auto hard = levels->getDifficultyDetailMasterByDifficulty(3);
    EXPECT_EQ(hard->getEnhanceEnemyMasterByEnemyMasterId("7")->getMaxHp(), 16777217);
    EXPECT_FALSE(hard->getEnhanceEnemyMasterByEnemyMasterId("8"));
    EXPECT_FALSE(hard->getEnhanceEnemyMasterByEnemyMasterId("9"));
}

TEST(QuestDifficulties, TheTimeBonusFallsByWholeSeconds)
{
    // "cliff" names just its end time and takes the rest from "slope". Its fall starts and ends at
    // 60, so the span is zero and must not be divided by.
    Masters::put("quest_difficulty_score", R"([{ "id": "slope", "time_bonus_reduction_start_time": 60,
        "time_bonus_reduction_end_time": 120, "time_bonus_reduction_start_ratio": 100,
            "time_bonus_reduction_end_ratio": 50 },
        { "id": "cliff", "like": "slope", "time_bonus_reduction_end_time": 60 }])");
    // Seconds are cut to whole ones first. 90.7 counts as 90, halfway from 60 to 120, so the ratio
    // is 75 and the bonus 750. 119.99 counts as 119: 100 - 50 x 59 / 60 is 50.83, which gives 508.
    // For "cliff", 60.9 still counts as 60 and keeps the full 1000.
    for (auto [id, seconds, bonus] :
        { std::tuple{ "slope", 59.9f, 1000 }, { "slope", 60.f, 1000 }, { "slope", 90.7f, 750 },
            { "slope", 119.99f, 508 }, { "slope", 120.f, 500 }, { "cliff", 60.9f, 1000 }, { "cliff", 61.f, 500 } })
        EXPECT_EQ(QuestDifficultyScoreMaster::get(id)->getTimeBonus(seconds, 1000), bonus) << id << " " << seconds;
}

TEST(FreeContinues, RepeatTheLastTextButNotTheLastStory)
{
    Masters::put("quest_free_continue",
        R"([{ "id": "1", "descliptions": ["A", "B"], "novel_master_ids": ["N1", "N2"] }, { "id": "2" }])");
    const auto continues = QuestFreeContinueMaster::get("1");
    // Past the end, and for -1 as well, the text stays at the last entry "B" while the story
    // becomes empty.
    for (auto [index, text, novel] :
        { std::tuple{ 0, "A", "N1" }, { 1, "B", "N2" }, { 2, "B", "" }, { -1, "B", "" } }) {
        EXPECT_EQ(continues->getDescription(index), text);
        EXPECT_EQ(continues->getNovelMasterID(index), novel);
    }
    EXPECT_EQ(QuestFreeContinueMaster::get("2")->getDescription(0), "");
}

TEST(DeckRules, ReadTheirTypeFromTextAndTheirValuesFromIntegers)
{
    // Leading space is skipped and reading stops at the first character that is no digit. Text
    // without digits gives 0, and a number too large for an int is held at INT_MAX.
    for (auto [text, type] : { std::pair{ " 12x", 12 }, { "x", 0 }, { "99999999999", INT_MAX } })
        EXPECT_EQ(DeckRuleMaster(json::object({ { "deck_rule_type", text } })).getDeckRuleTypeEnum(), type);
    // Entries that are not integers become 0 and keep their place, so the positions of the others
    // do not shift.
    EXPECT_THAT(DeckRuleMaster(parseJson(R"({ "deck_rule_values": [1, 2.5, "3"] })")).getDeckRuleValues(),
        ElementsAre(1, 0, 0));
}

TEST(StoryTree, SkipsWhatNamesNothingAndIsSharedUntilTheTablesChange)
{
    Masters::put("quest", R"([{ "id": "1" }, { "id": "2", "play_type": "both" }])");
    // Of the five entries two name quests: the empty text, the number 1 and "lost" do not.
    Masters::put("section",
        R"([{ "id": "s", "quest_list": ["2", "", 1, "lost", "1"] }, { "id": "solo", "quest_list": ["1"] }])");
    Masters::put("chapter", R"([{ "id": "c", "section_list": ["s", "lost", "solo"] }, { "id": "d" }])");
    // Asked before the scenario row exists, the flag is false. It is true further down, so it
    // depends on the scenario and the first answer must not be kept.
    EXPECT_FALSE(ChapterMaster::get("c")->latestQuestDeckEnabled());
    Masters::put("scenario", R"([{ "id": "4", "chapter_list": ["lost", "c", "d"] }])");

    const auto chapter = ChapterMaster::getInvasionQuestChapter();
    const auto& sections = chapter->getSections();
    // A missing section is not dropped like a missing quest: it stays as a blank with an empty id,
    // so sections keep their positions.
    EXPECT_THAT(each(sections, &SectionMaster::getID), ElementsAre("s", "", "solo"));
    EXPECT_THAT(each(sections, &SectionMaster::isExistMultiplayQuest), ElementsAre(true, false, false));
    EXPECT_THAT(sections[0]->getQuestMasterIds(), ElementsAre("2", "1"));
    EXPECT_TRUE(chapter->latestQuestDeckEnabled());
    EXPECT_FALSE(ChapterMaster::get("d")->latestQuestDeckEnabled());
    EXPECT_FALSE(ChapterMaster::getSpecialQuestChapter());

    // Unchanged tables give the very same object again, not an equal copy.
    EXPECT_EQ(ChapterMaster::getInvasionQuestChapter(), chapter);
    // Storing the missing quest makes the next lookup build the tree anew, so section "s" now has
    // three quests: "2", "lost" and "1".
    Masters::put("quest", R"([{ "id": "lost" }])");
    EXPECT_EQ(ChapterMaster::getInvasionQuestChapter()->getSections()[0]->getQuests().size(), 3u);
}

TEST(StoryRecommendations, ComeInNumericOrderWhileOpen)
{
    ScheduledDevice device;
    Masters::put(
        "quest_story_recommend_order", R"([{ "id": "10" }, { "id": "9" }, { "id": "2", "schedule_ids": ["past"] }])");
    // As text "10" would come before "9"; as numbers 9 comes first. "2" is left out because its
    // schedule has closed, and the lookup by id hides it as well.
    EXPECT_THAT(each(QuestStoryRecommendOrderMaster::getAllOrderByAsc(), &QuestStoryRecommendOrderMaster::getId),
        ElementsAre("9", "10"));
    EXPECT_FALSE(QuestStoryRecommendOrderMaster::get("2"));
}

}
