// What a battle with a skill must prepare.
#include "game/master/row/FeatureTable.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/units/ArtifactMaster.h"

namespace korvan {

namespace {

using enum SkillComponentType;

// Several types may share one feature, as the two kinds of invincibility do.
constexpr FeatureOf<SkillComponentType> TYPE_FEATURES[] = {
    { BUFF_CRITICAL_RATIO, BikeAssetFeature::CRITICAL_ATTACK },
    { DEBUFF_CRITICAL_RATIO, BikeAssetFeature::CRITICAL_ATTACK },
    { SELF_BLIND, BikeAssetFeature::DODGE },
    { BLIND, BikeAssetFeature::DODGE },
    { SELF_POISON, BikeAssetFeature::POISON },
    { SELF_CHAIN_LOCK, BikeAssetFeature::CHAIN_LOCK },
    { SELF_DEATH_TIMER, BikeAssetFeature::DEATH_TIMER },
    { DEBUFF_LIGHTNING, BikeAssetFeature::LIGHTNING },
    { ITEM_MAGNET, BikeAssetFeature::ITEM_MAGNET },
    { ITEM_FLIGHT, BikeAssetFeature::ITEM_WING },
    { ITEM_FLIGHT_MINI, BikeAssetFeature::ITEM_MINI_WING },
    { ITEM_INVINCIBLE, BikeAssetFeature::ITEM_INVINCIBLE },
    { ITEM_INVINCIBLE2, BikeAssetFeature::ITEM_INVINCIBLE },
    { GENERATE_AF, BikeAssetFeature::GENERATE_AF },
};

// Looked up besides the type, so one component can match in both tables.
constexpr FeatureOf<SkillEffectType> EFFECT_FEATURES[] = {
    { SkillEffectType::FIELD, BikeAssetFeature::FIELD_SKILL },
    { SkillEffectType::ATTACK_BARRAGE, BikeAssetFeature::BARRAGE },
    { SkillEffectType::JUMP_ATTACK, BikeAssetFeature::JUMP_ATTACK },
    { SkillEffectType::CHARGE_AND_JUMP_ATTACK, BikeAssetFeature::JUMP_ATTACK },
};

// The sub-values of an effect that generates an artifact.
enum GeneratedId { ARTIFACT, ACCOMPANYING_COMPONENT };

// Reads the sub-values as ids for GENERATE_AF alone, and gives "" for other types or a list that
// is too short. With the one sub-value "12", ARTIFACT gives "12", while ACCOMPANYING_COMPONENT has
// index 1 and gives "".
std::string generatedId(const SkillComponentMaster& component, GeneratedId which)
{
    const auto& ids = component.getSubValueStringList();
    return component.getType() == GENERATE_AF && which < ids.size() ? ids[which] : "";
}

// Everything that can come to run through one skill. An artifact's skill may generate that artifact again.
struct Reach {
    // Begins with the skill's own effects and grows by those of the artifacts' skills. The same
    // component may stand here more than once.
    SkillMaster::Components components;
    // Keyed by id, so it also tells which artifacts have been followed already.
    std::map<std::string, std::shared_ptr<ArtifactMaster>> artifacts;
};

// Uses the growing list as its own queue. Say effect A generates artifact 7, whose skill has an
// effect X and an effect B that generates 7 again. A adds X and B, X adds nothing, and B finds 7
// in the map, which leaves three components and one artifact.
Reach reachOf(const SkillMaster& skill)
{
    // Copies the list, so the skill's own components don't grow with it.
    Reach reach{ skill.getSkillComponentMasterList() };
    // Goes by index and asks for the size each time, because the body appends. Iterators would not
    // survive a reallocation.
    for (size_t next = 0; next < reach.components.size(); ++next) {
        const auto artifact = getNamed<ArtifactMaster>(generatedId(*reach.components[next], ARTIFACT));
        // emplace reports false for an id that is already there. Without that test an artifact
        // that generates itself would keep the loop running for ever.
        if (!artifact || !reach.artifacts.emplace(artifact->getId(), artifact).second)
            continue;
        // An artifact without a skill stays in the map all the same, as its pictures are needed.
        if (const auto its = artifact->getSkillMaster())
            std::ranges::copy(its->getSkillComponentMasterList(), std::back_inserter(reach.components));
    }
    return reach;
}

}

// Adds to the set without clearing it, so one set can gather the assets of several skills. Paths
// that components share go in once.
void SkillMaster::getRequiredAssets(std::set<std::string>& assets) const
{
    const Reach reach = reachOf(*this);
    for (const auto& component : reach.components) {
        for (const auto* paths : { &component->getQavSubjectPathList(), &component->getQavBulletPathList(),
                 &component->getQavTargetPathList(), &component->getSoundSubjectPathList(),
                 &component->getSoundBulletPathList(), &component->getSoundTargetPathList() })
            assets.insert(paths->begin(), paths->end());
    }
    for (const auto& [id, artifact] : reach.artifacts)
        artifact->getPictureAssets(assets);
}

void SkillMaster::updateAssetFeature(const std::shared_ptr<BikeAssetFeature>& features) const
{
    // The loop binds to a member of the temporary Reach, which keeps the whole of it alive until
    // the loop ends.
    for (const auto& component : reachOf(*this).components) {
        enableFeatureOf(TYPE_FEATURES, component->getType(), *features);
        enableFeatureOf(EFFECT_FEATURES, component->getEffectType(), *features);

        // The accompanying component is not part of the reach, so it is looked up here, and just
        // to see whether it starts a combo.
        const auto accompanying = getNamed<SkillComponentMaster>(generatedId(*component, ACCOMPANYING_COMPONENT));
        if (accompanying && accompanying->getType() == BUFF_COMBO_START)
            features->enableFeature(BikeAssetFeature::COMBO);
    }
}

}
