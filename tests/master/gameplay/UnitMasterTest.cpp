/*
 * Checks what the master objects make of raw table rows: stats and level caps worked out from a
 * few given points, references to other tables resolved, and lists cut down to what exists and is
 * in schedule. The tests put rows, fetch masters by id and compare the results, with little or no
 * user data involved. References that lead nowhere are put in often, since each getter has its own
 * way of dealing with them: leaving the entry out, returning null, or giving a blank object. Where
 * schedules matter, a ScheduledDevice comes first and supplies the schedules named past, open and
 * future.
 */
#include "game/master/abilities/AbilityMaster.h"
#include "game/master/music/MusicOptionMaster.h"
#include "game/master/profiles/UnitNovelMaster.h"
#include "game/master/profiles/UnitNovelResolveReleaseConditionMaster.h"
#include "game/master/profiles/UnitProfileMaster.h"
#include "game/master/units/UnitGrowthMaster.h"
#include "game/master/units/UnitMultiEvolveCompoundMaster.h"
#include "game/master/units/UnitTransformationMaster.h"
#include "tests/master/gameplay/Gameplay.h"

namespace {

using namespace korvan;

void putCurves()
{
    // "like" takes over the fields of another row, and the fields written beside it win. So 47 has
    // the HP of 50 but its own max level.
    Masters::put("unit", R"([{ "id": "50", "max_level": 50, "min_level_hp": 1000, "max_level_hp": 5000 },
        { "id": "47", "like": "50", "max_level": 47 }, { "id": "1", "like": "50", "max_level": 1 }])");
    // Kind 1 gets no row here and therefore has no ranks beyond its max level.
    Masters::put("limitbreak_unit_stat", R"([{ "id": "50", "steps": [{ "hp": 6000, "heal": 70 }, { "hp": 6500 }] },
        { "id": "47", "like": "50" }])");
}

TEST(UnitMaster, StatsRunInStraightLinesThroughTheLimitBreakRanks)
{
    putCurves();
    // Level 25 lies 24 of 49 steps along the first line: 1000 + 4000 * 24 / 49 = 2959, rounded
    // down. Past 50, the line runs to 6000 at 60, then to 6500 at 65, so 63 gives 6000 + 500 * 3 /
    // 5 = 6300. For kind 47 the second line spans 47 to 55, and level 49 gives 5000 + 1000 * 2 / 8
    // = 5250. Levels outside the range, such as 0 and 66, yield 1. Kind 1 starts and ends at level
    // 1, where a line would have no length to divide by.
    for (auto [id, level, hp] : { std::tuple{ "50", 0, 1 }, { "50", 1, 1000 }, { "50", 25, 2959 }, { "50", 50, 5000 },
             { "50", 55, 5500 }, { "50", 60, 6000 }, { "50", 63, 6300 }, { "50", 66, 1 }, { "47", 49, 5250 },
             { "47", 55, 6000 }, { "1", 1, 1000 }, { "1", 2, 1 } })
        EXPECT_EQ(UnitMaster::get(id)->getMaxHpAtLevel(level), hp) << id << " at " << level;
    EXPECT_EQ(UnitMaster::get("50")->getHealAtLevel(60), 70);
}

TEST(UnitMaster, TheFirstRankRoundsTheMaxLevelUpAndTheLastOneCaps)
{
    putCurves();
    // Rank 1 takes 50 to 60 but 47 to 55, which puts an odd cap back on a multiple of five; rank 2
    // then adds 5 to either. Ranks below 0 count as 0, and those above the last step stay at its
    // cap, so rank 9 gives 65.
    for (auto [id, rank, level] : { std::tuple{ "50", -1, 50 }, { "50", 0, 50 }, { "50", 1, 60 }, { "50", 2, 65 },
             { "50", 9, 65 }, { "47", 0, 47 }, { "47", 1, 55 }, { "47", 2, 60 }, { "1", 3, 1 } })
        EXPECT_EQ(UnitMaster::get(id)->getMaxLevel(rank), level) << id << " at " << rank;
}

TEST(UnitMaster, ChargesByItsElementsAndMoreByADoubledOne)
{
    // sub_elements holds stored numbers, in which 2 is WATER and 1 is FIRE. The first unit
    // therefore has Fire twice.
    Masters::put(
        "unit", R"([{ "id": "1", "element": "Fire", "sub_elements": [2, 1] }, { "id": "2", "element": "Dark" }])");
    const auto agilities = [](const char* id) {
        return each(std::views::iota(0, 8),
            [&](int sphere) { return UnitMaster::get(id)->getAgilityByElement(Element(sphere)); });
    };
    // Positions are Element values. The doubled Fire gives 1.2, the sub element Water 0.5, and
    // position 6 takes the best value the unit has: 1.2 here, 1 for the plain Dark unit below.
    EXPECT_THAT(agilities("1"), ElementsAre(1.2f, 0.5f, 0, 0, 0, 0, 1.2f, 0));
    EXPECT_THAT(agilities("2"), ElementsAre(0, 0, 0, 0, 1, 0, 1, 0));
}

TEST(UnitMaster, PadsItsIdForScreensAndPaths)
{
    Masters::put("unit", R"([{ "id": "7" }, { "id": "42" }, { "id": "1234" }])");
    // The ids are sorted as text, not as numbers, so 1234 comes before 42 and 7. Padding fills up
    // to three digits and cuts nothing off; the image path below pads to four.
    EXPECT_THAT(each(UnitMaster::getAll(), &UnitMaster::getIdForViewFormat), ElementsAre("1234", "042", "007"));
    EXPECT_EQ(UnitMaster::get("7")->getFlyingImagePath(), "unit/image/big/big0007_fly.png");
}

TEST(UnitMaster, IsSharedUntilTheTablesChangeAndOutlivesThem)
{
    putCurves();
    const auto old = UnitMaster::get("50");
    EXPECT_EQ(UnitMaster::get("50"), old);

    Masters::loadEmpty();
    EXPECT_FALSE(UnitMaster::get("50"));
    // The old object still finds its limit-break data after the tables are gone: rank 1 caps at
    // 60, where HP is 6000. Holders of a master may go on using it across a reload.
    EXPECT_EQ(old->getMaxHpAtLevel(old->getMaxLevel(1)), 6000);
    EXPECT_EQ(old->getID(), "50");
}

TEST(UnitMaster, NeedsTheAssetsOfItsVoicesSkillsAndLeadersMusic)
{
    Masters::put("music", R"([{ "id": "m", "path": "m.ogg" }])");
    // Only component 1 names a track that exists. The lost track and the component without one
    // must add no file and must not stop the collection.
    Masters::put("leader_skill_component", R"([{ "id": "1", "type": "change_bgm", "sub_value_string_list": ["m"] },
        { "id": "2", "type": "change_bgm", "sub_value_string_list": ["lost"] }, { "id": "3",
            "type": "change_bgm", "trigger_type": "combo" }])");
    Masters::put("leader_skill", R"([{ "id": "l", "leader_skill_component_list": ["1", "2", "3"] }])");
    Masters::put("skill", R"([{ "id": "s", "type": "item_magnet", "qav_subject_path_list": ["s.qav"] }])");
    Masters::put("ability_function", R"([{ "id": "f", "type": "block_attack" }])");
    Masters::put("ability", R"([{ "id": "a", "ability_function_master_id_list": ["f"] }])");
    Masters::put("unit_voice", R"([{ "id": "v", "damages": ["v.ogg"] }])");
    Masters::put(
        "unit", R"([{ "id": "7", "leader_skill_master_id": "l", "multi_skill_master_id": "s", "unit_voice_id": "v",
        "ability_master_id_list": ["a"] }])");

    // The unit's own two images need no row of their own, as their paths are built from the id 7.
    EXPECT_THAT(assetsOf(UnitMaster::get("7")),
        ElementsAre("m.ogg", "s.qav", "unit/image/big/big0007.png", "unit/image/frame/face0007.png", "v.ogg"));
    EXPECT_THAT(featuresOf(UnitMaster::get("7")), ElementsAre(12, 38, 42));
}

TEST(Abilities, AWakeupMayAskForTheUnitThatHasIt)
{
    // The tables form a loop: unit 1 has ability a, whose wakeup asks for unit 1. Following every
    // reference up front would not come to an end.
    Masters::put("unit", R"([{ "id": "1", "ability_master_id_list": ["a", "lost"] }])");
    Masters::put("ability", R"([{ "id": "a", "ability_wakeup_master_id": "w" }])");
    Masters::put(
        "ability_wakeup", R"([{ "id": "w", "level_table": { "1": { "material_unit_master_id_list": ["1", "9"] } } }])");

    const auto unit = UnitMaster::get("1");
    // An ability that is not in the table keeps its place as a blank object with an empty id, so
    // positions still match the row's list.
    EXPECT_THAT(each(unit->getAbilityMasterList(), &AbilityMaster::getID), ElementsAre("a", ""));
    const auto steps = unit->getAbilityMasterList().front()->getAbilityWakeupMaster();
    // The material is the very same object as the unit, while the missing 9 stays in the list as
    // null. Callers have to check for it.
    EXPECT_THAT(steps->findLevel(1)->getMaterialUnitMasterList(), ElementsAre(unit, nullptr));
}

TEST(UnitGrowth, FindsOnlyLevelsInPlainDecimals)
{
    // The key "01" is not the text of level 1, so that level counts as absent and yields 0
    // experience instead of an error.
    Masters::put("unit_growth",
        R"([{ "id": "1", "level_table": { "01": { "next_experience": 100 }, "2": { "next_experience": 250 } } }])");
    EXPECT_EQ(UnitGrowthMaster::get("1")->getNextExperienceByLevel(1), 0);
    EXPECT_EQ(UnitGrowthMaster::get("1")->getNextExperienceByLevel(2), 250);
}

TEST(MultiEvolutions, AreOfferedOnlyWhileTheirResultCanBeHad)
{
    ScheduledDevice device;
    Masters::put("unit",
        R"([{ "id": "2", "become_schedule_id": "past" }, { "id": "3" }, { "id": "4", "become_schedule_id": "open" }])");
    Masters::put("unit_multi_evolve", R"([{ "id": "2" }, { "id": "3" }, { "id": "4" }, { "id": "5" }])");
    Masters::put(
        "unit_multi_evolve_compound", R"([{ "id": "1", "unit_multi_evolve_master_ids": ["4", "2", "9", "5", "3"] }])");
    // 2 has closed, 9 has no evolution row and 5 has no unit row. The rest keep the order of the
    // compound's list, so 4 stays ahead of 3.
    EXPECT_THAT(each(UnitMultiEvolveCompoundMaster::get("1")->getAvailableUnitMultiEvolveMasterList(),
                    &UnitMultiEvolveMaster::getId),
        ElementsAre("4", "3"));
}

TEST(Transformations, AreFoundByTheirResult)
{
    Masters::put("unit_transformation",
        R"([{ "id": "2", "after_transformation_unit_master_id": "9" }, { "id": "1", "like": "2" }])");
    // Two units turn into 9. The search settles on id 1 although row 2 was put first, and the list
    // of results below names 9 just once.
    EXPECT_EQ(UnitTransformationMaster::searchForAfterUnit("9")->getId(), "1");
    EXPECT_FALSE(UnitTransformationMaster::searchForAfterUnit("1"));
    EXPECT_THAT(UnitTransformationMaster::getAfterTransformationUnitIds(), ElementsAre("9"));
}

TEST(Profiles, AndTheirStoriesAreOfferedOnlyInTheirSchedules)
{
    ScheduledDevice device;
    Masters::put("unit_novel", R"([{ "id": "a" }, { "id": "b", "schedule_id": "future" }])");
    Masters::put("profile_voice", R"([{ "id": "mute" }, { "id": "loud", "passion_voices": ["x.ogg"] }])");
    Masters::put("unit", R"([{ "id": "1" }, { "id": "2" }])");
    Masters::put("unit_profile", R"([{ "id": "2", "schedule_id": "past", "profile_voice_id": "loud" }, { "id": "3" },
        { "id": "1", "unit_novel_master_ids": ["b", "lost", "a"], "profile_voice_id": "mute",
            "relation_unit_master_id_map":
          [{ "unit_master_id": "2", "relation": "rival" }, { "unit_master_id": "2", "relation": "friend" }] }])");

    // The flag tells whether profiles outside their schedule are included: the past one is refused
    // with false and found with true.
    EXPECT_FALSE(UnitProfileMaster::get("2", false));
    EXPECT_TRUE(UnitProfileMaster::get("2", true)->hasProfileVoice());
    // Profile 2 is past and profile 3 has no unit in the unit table, which leaves only 1.
    EXPECT_EQ(UnitProfileMaster::getAll(false).size(), 1u);

    const auto profile = UnitProfileMaster::get("1", false);
    EXPECT_FALSE(profile->hasProfileVoice());
    // Of the three stories, b lies in the future and "lost" does not exist. The filter belongs to
    // the profile: a direct get of b, at the end, still finds it.
    EXPECT_THAT(profile->getUnitNovelMasterIds(), ElementsAre("a"));
    // Both entries name unit 2, and the later one wins.
    EXPECT_THAT(profile->getRelationUnitMasterIdMap(), ElementsAre(Pair("2", "friend")));
    EXPECT_TRUE(UnitNovelMaster::get("b"));
}

TEST(UnitStories, RewardOnlyWhatExists)
{
    Masters::put("gacha_ticket", R"([{ "id": "t", "name": "Day Pass" }])");
    Masters::put(
        "unit_novel", R"([{ "id": "1", "reward": { "hc": 100, "gacha_ticket": { "gacha_ticket_master_id": "t" } } },
        { "id": "2", "reward": { "unit": { "unit_master_id": "9" },
            "gacha_ticket": { "gacha_ticket_master_id": "lost" } } },
        { "id": "3" }])");

    using enum UnitNovelReward::RewardType;
    EXPECT_THAT(UnitNovelMaster::get("1")->getReward()->getRewardTypeList(), ElementsAre(HC, GACHA_TICKET));
    EXPECT_EQ(UnitNovelMaster::get("1")->getReward()->getGachaTicektName(), "Day Pass");
    // The raw id stays readable although unit 9 does not exist. Whether there is a reward is
    // decided by what can be found, so this story has none.
    EXPECT_EQ(UnitNovelMaster::get("2")->getReward()->getUnitMasterId(), "9");
    EXPECT_FALSE(UnitNovelMaster::get("2")->getReward()->getHasReward());
    // A story without reward or condition still hands out objects for both, so callers can read
    // through them without a null check.
    EXPECT_FALSE(UnitNovelMaster::get("3")->getReward()->getHasReward());
    EXPECT_THAT(UnitNovelMaster::get("3")->getReleaseCondition()->questMasterIds, IsEmpty());
}

TEST(UnitStories, TheReverseIndexJoinsEntriesOfOneKey)
{
    // The list may repeat a key. Overwriting would lose story a, so the entries are joined in
    // their order.
    Masters::put("unit_novel_resolve_release_condition", R"([{ "id": "1", "quest_master_id_map":
        [{ "key": "7", "unit_novel_master_ids": ["a"] }, { "key": "7", "unit_novel_master_ids": ["b"] }] }])");
    EXPECT_THAT(
        UnitNovelResolveReleaseConditionMaster::get()->questMasterIdMap, ElementsAre(Pair("7", ElementsAre("a", "b"))));
}

TEST(MusicOptions, FollowTheirSchedules)
{
    ScheduledDevice device;
    Masters::put("music_option",
        R"([{ "id": "1" }, { "id": "2", "schedule_ids": ["past"] }, { "id": "3", "schedule_ids": ["future"] }])");
    // getCurrent is asked for a given moment, and an option without schedules counts as open at
    // any time. The second call adds what is still to come but not what is past.
    EXPECT_THAT(each(MusicOptionMaster::getCurrent(device.NOW), &MusicOptionMaster::getId), ElementsAre("1"));
    EXPECT_THAT(each(MusicOptionMaster::getCurrentAndFuture(), &MusicOptionMaster::getId), ElementsAre("1", "3"));
}

}
