// What a battle with a unit must prepare.
#include "game/assets/BikeAssetFeature.h"
#include "game/master/abilities/AbilityMaster.h"
#include "game/master/music/MusicMaster.h"
#include "game/master/row/FeatureTable.h"
#include "game/master/skills/LeaderSkillMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"

namespace korvan {

namespace {

// Abilities of other types have no entry here.
constexpr FeatureOf<AbilityFunctionType> ABILITY_FEATURES[] = {
    { AbilityFunctionType::BLOCK_ATTACK, BikeAssetFeature::BLOCK_ATTACK },
    { AbilityFunctionType::CRITICAL_ATTACK, BikeAssetFeature::CRITICAL_ATTACK },
    { AbilityFunctionType::CHAIN_GUARD, BikeAssetFeature::CHAIN_GUARD },
};

// Gives an empty list for a unit without a leader skill, so the loops over it need no null check.
LeaderSkillMaster::Components leaderEffectsOf(const UnitMaster& unit)
{
    const auto skill = unit.getLeaderSkillMaster();
    return skill ? skill->getLeaderSkillComponentList() : LeaderSkillMaster::Components();
}

}

void UnitMaster::getRequiredAssets(std::set<std::string>& assets) const
{
    assets.insert({ getFrameImagePath(), getImagePath() });
    // The voice may be null here, as a unit need not have one.
    UnitVoiceEngine::getRequiredContentAssets(assets, getUnitVoiceMaster());
    for (const auto& effect : leaderEffectsOf(*this)) {
        // Music is needed only when a leader effect changes it. The list is checked before
        // front(), which is undefined on an empty one; its first text is the music's id.
        if (effect->getType() == LeaderSkillType::CHANGE_BGM && !effect->getSubValueStringList().empty())
            MusicMaster::get(effect->getSubValueStringList().front())->getRequiredAssets(assets);
    }
    // Either skill may be missing. Both getters follow the current ids, so a unit with replaced
    // skills prepares the assets of those.
    for (const auto& skill : { getSkillMaster(), getMultiSkillMaster() }) {
        if (skill)
            skill->getRequiredAssets(assets);
    }
}

void UnitMaster::updateAssetFeature(const std::shared_ptr<BikeAssetFeature>& features) const
{
    // Walks the abilities resolved at construction, and each function of each one, as a single
    // ability can call for several features.
    for (const auto& ability : abilities) {
        for (const auto& function : ability->getAbilityFunctionMasterList())
            enableFeatureOf(ABILITY_FEATURES, function->getType(), *features);
    }
    for (const auto& effect : leaderEffectsOf(*this)) {
        // The trigger decides here, whatever the effect does; one combo effect is enough to switch
        // the feature on.
        if (effect->getTriggerType() == LeaderSkillTriggerType::COMBO)
            features->enableFeature(BikeAssetFeature::COMBO);
    }
    // The skills add their own features to the same object, after those of the abilities and the
    // leader skill.
    for (const auto& skill : { getSkillMaster(), getMultiSkillMaster() }) {
        if (skill)
            skill->updateAssetFeature(features);
    }
}

}
