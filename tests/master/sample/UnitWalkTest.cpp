/*
 * Reads the sample master data for units, their abilities, skills, profiles, voices and music, and
 * checks that linked tables fit together. As in a plain table walk, each<> passes rows to a lambda
 * that sorts getter results into ALWAYS, SOMETIMES and FILES. Much of the work lies in level
 * tables: a unit, ability or skill states its highest level, and the growth rows it links to are
 * looked up at that level. One test goes further and builds an owned Unit2 from each unit row, to
 * compare its computed stats with the master values.
 */
#include "game/master/abilities/AbilityDescriptionMaster.h"
#include "game/master/abilities/AbilityFunctionGrowthMaster.h"
#include "game/master/abilities/AbilityFunctionMaster.h"
#include "game/master/abilities/AbilityMaster.h"
#include "game/master/abilities/AbilityWakeupMaster.h"
#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/music/MusicMaster.h"
#include "game/master/music/MusicOptionMaster.h"
#include "game/master/owned/MaterialStock.h"
#include "game/master/owned/Unit2.h"
#include "game/master/profiles/ProfileVoiceMaster.h"
#include "game/master/profiles/SpecialVoiceBattleMaster.h"
#include "game/master/profiles/SpecialVoiceUIMaster.h"
#include "game/master/profiles/UnitNovelMaster.h"
#include "game/master/profiles/UnitNovelResolveReleaseConditionMaster.h"
#include "game/master/profiles/UnitProfileMaster.h"
#include "game/master/profiles/UnitVoiceMaster.h"
#include "game/master/skills/LeaderSkillComponentMaster.h"
#include "game/master/skills/LeaderSkillMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/skills/SkillProhibitionMaster.h"
#include "game/master/skills/conditions/LeaderSkillConditionMaster.h"
#include "game/master/skills/conditions/SkillConditionMaster.h"
#include "game/master/skills/growth/SkillGrowthMaster.h"
#include "game/master/skills/growth/SkillMaterialGrowthMaster.h"
#include "game/master/skills/growth/SkillPowerGrowthMaster.h"
#include "game/master/skills/growth/SkillWaitGrowthMaster.h"
#include "game/master/units/ArtifactMaster.h"
#include "game/master/units/FlipUnitProhibitionMaster.h"
#include "game/master/units/RaceMaster.h"
#include "game/master/units/UnitEvolveMaster.h"
#include "game/master/units/UnitGrowthMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/master/units/UnitMultiEvolveCompoundMaster.h"
#include "game/master/units/UnitMultiEvolveMaster.h"
#include "game/master/units/UnitTransformationMaster.h"
#include "game/userdata/UserData.h"
#include "tests/master/sample/Walk.h"

namespace {

using namespace korvan;

// A story that the index leaves out is never released.
template <class Index>
void expectListed(const std::string& story, const std::vector<std::string>& conditions, const Index& index)
{
    // The contains test must come first, because at would throw for an ID that isn't in the index.
    // A story without conditions of this kind passes with nothing to check. Each ID is reported on
    // its own, since EXPECT_TRUE lets the loop go on: with conditions 5 and 7 and the story listed
    // only under 5, the one failure names 7.
    for (const std::string& id : conditions)
        EXPECT_TRUE(index.contains(id) && std::ranges::count(index.at(id), story) > 0) << "not listed under " << id;
}

TEST_F(Walk, Units)
{
    // Skills, voices, abilities and limit breaks are optional for a unit, but race and growth rows
    // are not, and the growth row is dereferenced further down.
    each<UnitMaster>([&](auto& row) {
        ALWAYS(row.getName(), row.getRaceMaster(), row.getRaceShortName(), row.getUnitGrowthMaster(), row.canBecome(),
            row.getMaxHpAtLevel(1));
        SOMETIMES(row.getSkillMaster(), row.getMultiSkillMaster(), row.getLeaderSkillMaster(), row.getUnitVoiceMaster(),
            row.getAbilityMasterList(), row.getSubElements(), row.getMaxLimitBreak());
        FILES(assetsOf(row));
        // The highest level depends on the number of limit breaks, so the full number is passed in
        // to get the highest level the unit can ever reach.
        const int top = row.getMaxLevel(row.getMaxLimitBreak());
        // At least, not equal: limit breaks can carry the unit past the level that
        // getMaxLevelAttack stands for, and its attack may then be higher.
        EXPECT_GE(row.getAttackAtLevel(top), row.getMaxLevelAttack());
        // The highest level has no next one, so the experience is read one level below it: 79 for
        // a top of 80. A unit whose top is 1 would give 0, which isn't a level, so max keeps it at
        // 1.
        EXPECT_GT(row.getUnitGrowthMaster()->getNextExperienceByLevel(std::max(top - 1, 1)), 0);
    });
    each<RaceMaster>([&](auto& row) { ALWAYS(row.getName(), row.getNameShort(), row.getOrder()); });
    // Here too the last step of experience is the one from the level just below the highest.
    each<UnitGrowthMaster>(
        [&](auto& row) { ALWAYS(row.getMaxLevel(), row.getNextExperienceByLevel(row.getMaxLevel() - 1)); });
    each<UnitEvolveMaster>([&](auto& row) {
        ALWAYS(row.getBeforeUnitMaster(), row.getAfterUnitMaster(), row.getMaterialUnitMasterList(), row.getSc1());
    });
    each<UnitMultiEvolveMaster>(
        [&](auto& row) { ALWAYS(row.getUnitMaster(), row.getMaterialUnitMasterList(), row.getSc1()); });
    each<UnitMultiEvolveCompoundMaster>(
        [&](auto& row) { ALWAYS(row.getUnitMaster(), row.getAvailableUnitMultiEvolveMasterList()); });
    // Besides the linked rows, searchForAfterUnit has to find the unit again when given the row's
    // own target ID.
    each<UnitTransformationMaster>([&](auto& row) {
        ALWAYS(row.getAfterTransformationUnitMaster(), row.getTransformationSkillMaster(),
            row.getTransformationMultiSkillMaster(), row.searchForAfterUnit(row.getAfterTransformationUnitMasterId()));
    });
    // A row has to prohibit the units it lists. The first one stands for the rest, so the list
    // can't be empty.
    each<FlipUnitProhibitionMaster>([&](auto& row) { ALWAYS(row.isProhibited(row.getUnitIds().at(0))); });
    each<ArtifactMaster>([&](auto& row) {
        ALWAYS(row.getName(), row.getSkillMaster(), row.getRaceShortNameOne(), row.getMagicCirclePath().first);
        FILES(assetsOf(row));
    });
}

TEST_F(Walk, OwnedUnits)
{
    each<UnitMaster>([&](auto& row) {
        // The JSON holds nothing but the master ID, so the unit has no level, experience or
        // artifacts from a player. One field is enough to build it.
        const auto unit = Unit2::create(json::object({ { UserData::KEY_UNITBOX_UNIT_MASTER_ID, row.getID() } }).get());
        // Has to come before the checks, which compare the unit with the master's values for the
        // highest level. A freshly made unit would fall short of them.
        unit->setMaxStatus();
        // Works out from the player's stock of materials whether an ability can be awakened, so it
        // takes the unit and the stock together.
        unit->calcCanWakeupAbility(MaterialStock::ofPlayer());
        // The last check holds in both directions: a unit with a skill must have a wait above 0,
        // and one without a skill must not. Equal answers pass, so a unit with neither is fine,
        // while a skill with a wait of 0 fails.
        ALWAYS(unit->getMaxHp() >= row.getMaxLevelHp(), unit->getPrice(), unit->getMaterialExperience(),
            unit->isLevelMaxCompletelyLimitBroken(), (unit->getSkillWait() > 0) == (row.getSkillMaster() != nullptr));
        SOMETIMES(unit->getAbilities().size(), unit->isChangeSkillAbility(), unit->getArtifactSlot(),
            unit->getTotalExperience(), unit->getTotalSkillExperience(), unit->getMultiSkillWait(),
            unit->isMaterialUnit(), unit->getEvolveMaster(), unit->getMultiEvolveMaster(),
            unit->getMultiEvolveCompoundMaster(), unit->getUnitTransformationMaster());
    });
}

TEST_F(Walk, Abilities)
{
    each<AbilityMaster>([&](auto& row) {
        ALWAYS(row.getAbilityWakeupMaster(), row.getAbilityDescriptionMaster(), row.getAbilityFunctionMasterList());
        SOMETIMES(row.getExtraArtifactSlot(1));
        FILES(row.getIconPath());
        // Levels run from 1 up to and including the highest. Every one needs a row in the wakeup
        // table, in the description table and in the growth table of each function. An ability
        // with 3 levels and 2 functions therefore makes 4 lookups per level, 12 in all.
        for (int level = 1; level <= row.getMaxLevel(); ++level) {
            ALWAYS(row.getAbilityWakeupMaster()->findLevel(level), row.getAbilityDescriptionMaster()->findLevel(level));
            for (const auto& function : row.getAbilityFunctionMasterList())
                ALWAYS(function->getAbilityFunctionGrowthMaster()->findLevel(level));
        }
    });
    each<AbilityFunctionMaster>([&](auto& row) {
        ALWAYS(row.getType() != AbilityFunctionType::OTHER_FUNCTION, row.getPeriodType() != AbilityPeriodType::NONE);
    });
    // The value may be missing, but level 1 itself may not, because findLevel(1) is dereferenced
    // before SOMETIMES gets to see anything.
    each<AbilityFunctionGrowthMaster>(
        [&](auto& row) { SOMETIMES(row.findLevel(1)->getValue(), row.findLevel(1)->getSubValueStringList()); });
    each<AbilityDescriptionMaster>([&](auto& row) {
        for (const auto& [number, level] : row.getLevelTable())
            ALWAYS(level->getName(), level->getDescription());
    });
    // Covers each level that the table holds. Whether the table reaches far enough is checked from
    // the ability's side, where the highest level is known.
    each<AbilityWakeupMaster>([&](auto& row) {
        for (const auto& [number, level] : row.getLevelTable())
            ALWAYS(level->getSc1(), level->getMaterialUnitMasterList());
    });
}

TEST_F(Walk, Skills)
{
    each<SkillMaster>([&](auto& row) {
        ALWAYS(row.getSkillComponentMasterList());
        SOMETIMES(row.getSkillWaitGrowthMaster(), row.isMultiSkill());
        FILES(assetsOf(row));
        // Each component brings its own power table, but the highest level comes from the skill.
        // The table has to reach that level for every component, so raising a skill's limit means
        // extending all of them.
        for (const auto& effect : row.getSkillComponentMasterList()) {
            ALWAYS(effect->getType() != SkillComponentType::UNKNOWN,
                effect->getEffectType() != SkillEffectType::UNKNOWN,
                effect->getPeriodType() != SkillPeriodType::UNKNOWN,
                effect->getSkillPowerGrowthMaster()->findLevel(row.getMaxLevel()));
            SOMETIMES(effect->getSkillConditionMasterList(), effect->isNormalAttack());
        }
    });
    // The stored type goes through the conversion first, so a spelling or value that the
    // conversion doesn't know ends up as UNKNOWN and fails.
    each<SkillConditionMaster>([&](auto& row) {
        ALWAYS(row.convertToSkillConditionType(row.getType()) != SkillConditionType::UNKNOWN);
        SOMETIMES(row.getValue());
    });
    each<SkillGrowthMaster>([&](auto& row) { ALWAYS(row.getNextExperienceByLevel(1)); });
    each<SkillMaterialGrowthMaster>(
        [&](auto& row) { ALWAYS(row.findLevel(1)->getLevel(), row.findLevel(1)->getMaterialExperience()); });
    each<SkillPowerGrowthMaster>([&](auto& row) {
        ALWAYS(row.findLevel(1)->getValue());
        SOMETIMES(row.findLevel(1)->getPeriod());
    });
    each<SkillWaitGrowthMaster>([&](auto& row) { ALWAYS(row.findLevel(1)->getWait()); });
    // As with units that can't be flipped, the row is asked about the first skill it lists itself.
    each<SkillProhibitionMaster>([&](auto& row) { ALWAYS(row.getIsSkillProhibited(row.getSkillIds().at(0))); });
    each<LeaderSkillMaster>(
        [&](auto& row) { ALWAYS(row.getName(), row.getDescription(), row.getLeaderSkillComponentList()); });
    each<LeaderSkillComponentMaster>([&](auto& row) {
        ALWAYS(row.getType() != LeaderSkillType::UNKNOWN, row.getValue());
        SOMETIMES(row.getTargetElementList(), row.getTargetRaceList(), row.getTriggerType(),
            row.getLeaderSkillConditionMasterList());
    });
    // Leader skills have condition rows of their own, but these convert to the same
    // SkillConditionType as the others, so a new type has to be known to both conversions if both
    // tables use it.
    each<LeaderSkillConditionMaster>([&](auto& row) {
        ALWAYS(row.convertToSkillConditionType(row.getType()) != SkillConditionType::UNKNOWN);
        SOMETIMES(row.getValue());
    });
}

TEST_F(Walk, ProfilesAndMusic)
{
    // The rows come from getAll(true) instead of the default of each<>, so the flag decides which
    // profiles are walked.
    each<UnitProfileMaster>(
        [&](auto& row) {
            ALWAYS(row.getUnitMaster(), row.getProfile(), row.getDescription(), row.isAvailable());
            SOMETIMES(row.getRelationUnitMasterIdMap(), row.hasProfileVoice(), row.getUnitNovelMasterIds(),
                row.getFlipUnitMasterId());
        },
        UnitProfileMaster::getAll(true));
    each<UnitVoiceMaster>([&](auto& row) {
        FILES(row.getNormalAttacks(), row.getSkillExecutions(), row.getGachaAcquirements(), row.getFinishEvolutions());
    });
    each<ProfileVoiceMaster>([&](auto& row) {
        ALWAYS(row.getVoiceActor(), row.getVoiceCount());
        FILES(row.getCommentVoices(), row.getPassionVoices());
    });
    each<SpecialVoiceBattleMaster>([&](auto& row) { FILES(row.getJump(), row.getFever(), row.getQuestBossVanish()); });
    each<SpecialVoiceUIMaster>([&](auto& row) { FILES(row.getShowGacha(), row.getStartEnhance()); });
    // The reward may be empty, but the object returned by getReward has to be there, since all
    // three checks go through it.
    each<UnitNovelMaster>([&](auto& row) {
        ALWAYS(row.getTitle(), row.getNovelId());
        SOMETIMES(
            row.getReward()->getHasReward(), row.getReward()->getUnitMaster(), row.getReward()->getGachaTicketMaster());
        FILES(row.getThumbnailImagePath());
        // Release conditions are stored both ways round: a story lists the IDs it waits for, and
        // the index lists the stories waiting for each ID. The four checks below compare the two.
        // If a story waits for unit 5, the entry for 5 in unitMasterIdMap must contain that story.
        // Each kind of condition has a map of its own, so a new kind needs another line here.
        const auto index = UnitNovelResolveReleaseConditionMaster::get();
        expectListed(row.getId(), row.getReleaseCondition()->unitMasterIds, index->unitMasterIdMap);
        expectListed(row.getId(), row.getReleaseCondition()->artifactMasterIds, index->artifactMasterIdMap);
        expectListed(row.getId(), row.getReleaseCondition()->unitNovelMasterIds, index->unitNovelMasterIdMap);
        expectListed(row.getId(), row.getReleaseCondition()->questMasterIds, index->questMasterIdMap);
    });
    each<MusicMaster>([&](auto& row) {
        ALWAYS(row.getPath());
        FILES(assetsOf(row));
    });
    // A music option must name its track and have a current or future entry, and its images and
    // effects are checked as files.
    each<MusicOptionMaster>([&](auto& row) {
        ALWAYS(row.getMusicMasterId(), row.getCurrentAndFuture());
        FILES(row.getHomeImagePath(), row.getParticlePath1(), row.getCloudPath());
    });
}

}
