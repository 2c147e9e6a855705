/*
 * Maps the type of a bike part's skill to the asset feature that goes with it.
 */
#include "game/master/bikes/BikePartsSkillMaster.h"

#include "game/master/row/FeatureTable.h"

namespace korvan {

namespace {

// Two types may share a feature: both kinds of critical attack lead to `CRITICAL_ATTACK`.
constexpr FeatureOf<BikePartsSkillType> TYPE_FEATURES[] = {
    { BikePartsSkillType::CHAIN_GUARD, BikeAssetFeature::CHAIN_GUARD },
    { BikePartsSkillType::ITEM_RUBMAGNET, BikeAssetFeature::RUB_MAGNET },
    { BikePartsSkillType::CRITICAL_ATTACK, BikeAssetFeature::CRITICAL_ATTACK },
    { BikePartsSkillType::SKILL_CRITICAL_ATTACK, BikeAssetFeature::CRITICAL_ATTACK },
    { BikePartsSkillType::ITEM_MAGNET, BikeAssetFeature::ITEM_MAGNET },
    { BikePartsSkillType::ITEM_FLIGHT, BikeAssetFeature::ITEM_WING },
};

}

void BikePartsSkillMaster::updateAssetFeature(const std::shared_ptr<BikeAssetFeature>& features) const
{
    // `features` is dereferenced unchecked, so it must not be null.
    enableFeatureOf(TYPE_FEATURES, getType(), *features);
}

}
