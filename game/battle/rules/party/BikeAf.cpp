/*
 * Tracks how many uses an artifact's skill has left, and carries that count through JSON patches.
 * skillUses holds the rules for the start, a use and a refund.
 */
#include "game/battle/rules/party/BikeAf.h"

#include "game/base/LazyJSON.h"
#include "game/base/saturatingInt.h"
#include "game/battle/rules/party/skillUses.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

// The skill is read from the stored artifact and the count from the skill, so the members must
// stay declared in this order. Without a skill the count starts at 0.
BikeAf::BikeAf(std::shared_ptr<Artifact> artifact, int index)
    : af(std::move(artifact))
    , index(index)
    , skill(af->getArtifactMaster() ? af->getArtifactMaster()->getSkillMaster() : nullptr)
    , remainingSkillCount(skill ? skillUses::atStart(*skill) : 0)
{
}

void BikeAf::incrementRemainingSkillCount()
{
    remainingSkillCount = skillUses::afterRefund(remainingSkillCount, skill);
}

void BikeAf::decrementRemainingSkillCount()
{
    remainingSkillCount = skillUses::afterUse(remainingSkillCount);
}

JsonPtr BikeAf::toStatePatchJson() const
{
    JsonPtr patch = json::object(
        { { "remainingSkillCount", static_cast<double>(remainingSkillCount) }, { "isGenerateAf", isGenerateAf } });
    if (isGenerateAf)
        json::set(patch, GENERATED_FROM, af->getArtifactMasterId());
    return patch;
}

bool BikeAf::applyStatePatchJson(json_t* patch)
{
    // A missing patch changes nothing, and false tells the caller so.
    if (!patch || json_is_null(patch))
        return false;

    remainingSkillCount = saturatingInt(LazyJSON::getFloatByPath(patch, "remainingSkillCount"));
    isGenerateAf = LazyJSON::getBoolByPath(patch, "isGenerateAf");
    return true;
}

}
