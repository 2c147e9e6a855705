// What an owned unit says, and when.
#include "game/assets/AutoAsset.h"
#include "game/master/owned/RaidIncubator.h"
#include "game/master/owned/Unit2.h"
#include "game/master/profiles/UnitVoiceMaster.h"
#include "game/master/schema/raids_rows.h"
#include "game/master/units/UnitTransformationMaster.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"

namespace korvan {

namespace {

using Occasion = std::vector<std::string> (UnitVoiceMaster::*)() const;

// The occasion is a getter of UnitVoiceMaster, so one test serves all the public methods. The
// answer is yes only if voices are enabled, the unit has a voice master and that master lists
// something for the occasion.
bool canSay(const UnitMaster& unit, Occasion occasion)
{
    const auto voices = unit.getUnitVoiceMaster();
    return UnitVoiceEngine::getInstance()->isUnitVoiceEnabled() && voices && !std::invoke(occasion, voices).empty();
}

void say(const UnitMaster& unit, Occasion occasion, const AssetToken& token)
{
    // Only the voice master is checked here. Whether voices are enabled and whether the list is
    // empty are not tested, unlike in canSay, so callers that need to know must ask first.
    if (const auto voices = unit.getUnitVoiceMaster())
        UnitVoiceEngine::getInstance()->sayRandomly(token, std::invoke(occasion, voices));
}

}

bool Unit2::canSayNormalAttackVoice() const
{
    // Each canSay method must name the same getter as its say counterpart, or the answer would be
    // about other lines than those spoken.
    return canSay(master(), &UnitVoiceMaster::getNormalAttacks);
}

bool Unit2::canSaySkillExecutionVoice() const
{
    return canSay(master(), &UnitVoiceMaster::getSkillExecutions);
}

bool Unit2::canSayDamageVoice() const
{
    return canSay(master(), &UnitVoiceMaster::getDamages);
}

bool Unit2::canSayEnemyAppearanceVoice() const
{
    return canSay(master(), &UnitVoiceMaster::getEnemyAppearances);
}

bool Unit2::canSayGachaAppearanceVoice() const
{
    // Gacha appearance uses the acquirement lines, as does the say method below.
    return canSay(master(), &UnitVoiceMaster::getGachaAcquirements);
}

void Unit2::sayNormalAttackVoice(const AssetToken& token) const
{
    say(master(), &UnitVoiceMaster::getNormalAttacks, token);
}

void Unit2::saySkillExecutionVoice(const AssetToken& token) const
{
    say(master(), &UnitVoiceMaster::getSkillExecutions, token);
}

void Unit2::sayDamageVoice(const AssetToken& token) const
{
    say(master(), &UnitVoiceMaster::getDamages, token);
}

void Unit2::sayEnemyAppearanceVoice(const AssetToken& token) const
{
    say(master(), &UnitVoiceMaster::getEnemyAppearances, token);
}

void Unit2::sayEvolutionVoice(const AssetToken& token) const
{
    say(master(), &UnitVoiceMaster::getFinishEvolutions, token);
}

void Unit2::sayGachaAppearanceVoice(const AssetToken& token) const
{
    // sayIncubatorVoice picks from the same lines when there was no progress.
    say(master(), &UnitVoiceMaster::getGachaAcquirements, token);
}

void Unit2::sayDeckParticipationVoice(const AssetToken& token) const
{
    say(master(), &UnitVoiceMaster::getDeckParticipations, token);
}

void Unit2::sayTransformationVoice(const AssetToken& token) const
{
    // A unit that doesn't transform gets an empty path, just like a transformation without a voice
    // of its own, and both fall back to the skill execution lines.
    const std::string voice = transformation ? transformation->getVoicePath() : "";
    if (voice.empty())
        return saySkillExecutionVoice(token);

    // This plays one given file rather than a random pick, and doesn't go through the voice
    // master, so a unit without one can still speak here.
    UnitVoiceEngine::getInstance()->say(autoasset::AutoAsset::getInstance()->getAssetPath(token, voice));
}

// At most one line is said, the rarest event first. If the skill goes from 9 to its max of 10 and
// the level rises too, only the skill line is heard. If neither level rose and no cap was reached,
// the unit stays silent. `before` must be an earlier state held apart from this object, or no
// change would show.
void Unit2::sayEnhanceVoice(const AssetToken& token, const std::shared_ptr<Unit2>& before) const
{
    if (isSkillLevelMax() && !before->isSkillLevelMax())
        say(master(), &UnitVoiceMaster::getMaxSkillLevelAchievements, token);
    else if (reachesLevelMaxFrom(before))
        say(master(), &UnitVoiceMaster::getMaxLevelAchievements, token);
    else if (skillLevel > before->skillLevel || level > before->level)
        say(master(), &UnitVoiceMaster::getLevelUp, token);
}

void Unit2::sayIncubatorVoice(const AssetToken& token, const std::string& raidIncubatorId, bool hasProgressed) const
{
    // An unknown incubator means silence, not a fallback line.
    const auto incubator = RaidIncubator::get(raidIncubatorId);
    if (!incubator)
        return;

    // Without progress the progress value isn't looked at. Otherwise it is compared with the point
    // limit: with a limit of 100, 99 gives the level-up lines and 100 those for reaching the max
    // level.
    if (!hasProgressed)
        say(master(), &UnitVoiceMaster::getGachaAcquirements, token);
    else if (incubator->getProgress() < rows::RaidIncubator::find(raidIncubatorId).max_incubator_point())
        say(master(), &UnitVoiceMaster::getLevelUp, token);
    else
        say(master(), &UnitVoiceMaster::getMaxLevelAchievements, token);
}

}
