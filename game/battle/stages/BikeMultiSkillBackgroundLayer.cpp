/*
 * Plays a one-off backdrop, one animation for skills and another for transformations, in an effect
 * slot that moves on only when updateMultiSkillBackground is called.
 */
#include "game/battle/stages/BikeMultiSkillBackgroundLayer.h"

#include "game/assets/BikeAssetFeature.h"
#include "game/assets/assetPath.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/animation/movies.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

void BikeMultiSkillBackgroundLayer::getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features)
{
    // The animations are listed only for battles with the multiplayer feature, so
    // showMultiSkillBackground relies on that feature having been set when the assets were
    // gathered.
    if (features.getFeatureAvailable(BikeAssetFeature::MULTIPLAYER))
        addAssets(names, Resources::QAV::MultiSkillBg, Resources::QAV::MultiTransformationBg);
}

engine::Ref<BikeMultiSkillBackgroundLayer> BikeMultiSkillBackgroundLayer::create(const AssetToken& token)
{
    return engine::create<BikeMultiSkillBackgroundLayer>(token);
}

bool BikeMultiSkillBackgroundLayer::init(const AssetToken& assets)
{
    token = assets;
    return true;
}

void BikeMultiSkillBackgroundLayer::showMultiSkillBackground(bool transformation)
{
    // Nothing is put in the slot in the lightweight mode, though the update still steps it.
    if (UserSettings::isBattleLightweightMode())
        return;
    // The backdrop is placed from the top edge of the visible area, moved sideways by the offset
    // for very wide screens.
    const engine::Point topLeft{ ScreenResolution::getOffsetXForSuperWideScreen(), engine::visibleSize().height };
    backgroundNode.play(*this,
        createEffect(token, transformation ? Resources::QAV::MultiTransformationBg : Resources::QAV::MultiSkillBg),
        topLeft);
}

void BikeMultiSkillBackgroundLayer::updateMultiSkillBackground(float dt)
{
    backgroundNode.step(dt);
}

}
