// The files that a unit needs in a run, and the voice that it speaks with.
#include "game/assets/BikeAssetFeature.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/music/MusicMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/profiles/UnitVoiceMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/units/UnitTransformationMaster.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"

#include <algorithm>

namespace korvan {

namespace {

using enum BikeUnit::BattleVoiceType;

// Gives no lines when voices are switched off, just as when there is no voice master, so callers
// need only test for an empty list. A transformation shares the lines of a skill's execution.
VoiceLines linesOf(const std::shared_ptr<UnitVoiceMaster>& voices, BikeUnit::BattleVoiceType type)
{
    if (!voices || !UnitVoiceEngine::getInstance()->isUnitVoiceEnabled())
        return {};

    switch (type) {
    case NORMAL_ATTACK: return voices->getNormalAttacks();
    case SKILL_EXECUTION:
    case TRANSFORMATION: return voices->getSkillExecutions();
    case DAMAGE: return voices->getDamages();
    case ENEMY_APPEARANCE: return voices->getEnemyAppearances();
    }
    // Reached only by a value outside the enum, as the switch names each type.
    return {};
}

void addSounds(const UnitTransformationMaster& transformation, AssetNames& assets)
{
    // A music row that can be found lists its own files, and the transformation's path is then
    // ignored. The path counts only when no row is found.
    if (const auto music = getNamed<MusicMaster>(transformation.getBgmMasterId()))
        music->getRequiredAssets(assets);
    else if (!transformation.getBgmPath().empty())
        assets.insert(transformation.getBgmPath());

    if (!transformation.getVoicePath().empty())
        assets.insert(transformation.getVoicePath());
}

}

std::vector<std::shared_ptr<SkillMaster>> BikeUnit::getReachableSkills() const
{
    std::vector<std::shared_ptr<SkillMaster>> skills;
    // Tells by id whether a skill is already listed, which ends the walk when a chain loops: A to
    // B and back to A gives A and B.
    auto isNew = [&](const SkillMaster& step) {
        return std::ranges::count(skills, step.getID(), &SkillMaster::getID) == 0;
    };
    // Starts from the current skill, so steps already left behind are not included.
    for (auto step = skill; step && isNew(*step);
        step = getNamed<SkillMaster>(step->getFbsSkillMaster().next_skill_master_id()))
        skills.push_back(step);

    // A transformed form also finds this skill, through its link to the earlier unit, so the
    // second test adds it only for a unit that has yet to transform. Whether it is the multi or
    // the single skill depends on the running quest.
    if (auto ofTransformation = getTransformationSkill(); ofTransformation && unit->getCanTransform())
        skills.push_back(std::move(ofTransformation));
    return skills;
}

void BikeUnit::getRequiredAssets(AssetNames& assets) const
{
    unit->getUnitMaster()->getRequiredAssets(assets);
    // This test guards the dereference, as a unit that can't transform may have no transformation
    // row.
    if (unit->getCanTransform())
        addSounds(*unit->getUnitTransformationMaster(), assets);
    for (const auto& reachable : getReachableSkills())
        reachable->getRequiredAssets(assets);
}

void BikeUnit::updateAssetFeature(const std::shared_ptr<BikeAssetFeature>& features) const
{
    unit->getUnitMaster()->updateAssetFeature(features);
    if (unit->getCanTransform())
        features->enableFeature(BikeAssetFeature::TRANSFORMATION);
    // Walks the same skills as getRequiredAssets, so that the features switched on match the files
    // asked for.
    for (const auto& reachable : getReachableSkills())
        reachable->updateAssetFeature(features);
}

bool BikeUnit::canSayChangeVoice(BattleVoiceType type) const
{
    // Looks only at the changed voice, so it is false when there is none, even if the unit has
    // lines of its own.
    return !linesOf(changeUnitVoiceMaster, type).empty();
}

void BikeUnit::sayChangeVoice(const AssetToken& token, BattleVoiceType type) const
{
    // Without lines for this type nothing is said.
    if (const VoiceLines lines = linesOf(changeUnitVoiceMaster, type); !lines.empty())
        UnitVoiceEngine::getInstance()->sayRandomly(token, lines);
}

void BikeUnit::say(const AssetToken& token, BattleVoiceType type, OwnVoice sayOwn) const
{
    // A changed voice replaces the unit's own completely. If it lacks lines for an event the unit
    // stays silent and doesn't fall back on its own.
    if (changeUnitVoiceMaster)
        sayChangeVoice(token, type);
    else
        std::invoke(sayOwn, unit, token);
}

bool BikeUnit::canSayNormalAttackVoice() const
{
    // Chooses between the two voices in the same way as say, so the answer fits what would be
    // spoken; the checks below do likewise.
    return changeUnitVoiceMaster ? canSayChangeVoice(NORMAL_ATTACK) : unit->canSayNormalAttackVoice();
}

bool BikeUnit::canSaySkillExecutionVoice() const
{
    return changeUnitVoiceMaster ? canSayChangeVoice(SKILL_EXECUTION) : unit->canSaySkillExecutionVoice();
}

bool BikeUnit::canSayDamageVoice() const
{
    return changeUnitVoiceMaster ? canSayChangeVoice(DAMAGE) : unit->canSayDamageVoice();
}

bool BikeUnit::canSayEnemyAppearanceVoice() const
{
    return changeUnitVoiceMaster ? canSayChangeVoice(ENEMY_APPEARANCE) : unit->canSayEnemyAppearanceVoice();
}

void BikeUnit::sayNormalAttackVoice(const AssetToken& token) const
{
    say(token, NORMAL_ATTACK, &Unit2::sayNormalAttackVoice);
}

void BikeUnit::saySkillExecutionVoice(const AssetToken& token) const
{
    say(token, SKILL_EXECUTION, &Unit2::saySkillExecutionVoice);
}

void BikeUnit::sayTransformationVoice(const AssetToken& token) const
{
    // With a changed voice this speaks a line for skill execution, since linesOf treats both types
    // alike.
    say(token, TRANSFORMATION, &Unit2::sayTransformationVoice);
}

void BikeUnit::sayDamageVoice(const AssetToken& token) const
{
    say(token, DAMAGE, &Unit2::sayDamageVoice);
}

void BikeUnit::sayEnemyAppearanceVoice(const AssetToken& token) const
{
    say(token, ENEMY_APPEARANCE, &Unit2::sayEnemyAppearanceVoice);
}

}
