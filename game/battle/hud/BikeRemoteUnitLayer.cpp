/*
 * Plays a cut-in in which a unit's still picture follows a hidden movie, with an extra effect
 * above it when the unit transforms. createMultiCutinQav starts it, updateRemoteUnitLayer steps
 * both animations, and syncMultiSkillCutinQav brings the picture to where the movie now is.
 * Stepping alone doesn't move the picture, so the sync has to follow it.
 */
#include "game/battle/hud/BikeRemoteUnitLayer.h"

#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/battle/hud/cutin/createMultiCutIn.h"
#include "game/battle/hud/designArea.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitTransformationMaster.h"
#include "game/ui/removeAndForget.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using enum Resources::QAV;

namespace {

enum Z { PICTURE_Z = 4, EFFECT_Z };

std::shared_ptr<UnitMaster> getTransformedForm(const BikeUnit& unit)
{
    const auto transformation = unit.getUnit()->getUnitTransformationMaster();
    return transformation ? transformation->getAfterTransformationUnitMaster() : nullptr;
}

}

void BikeRemoteUnitLayer::getRequiredAssets(AssetNames& files)
{
    addAssets(files, MultiSkill, TransformationMulti, TransformationMultiEffect);
}

bool BikeRemoteUnitLayer::init(const AssetToken& assets)
{
    token = assets;
    coverDesignArea(*this);
    return true;
}

void BikeRemoteUnitLayer::updateRemoteUnitLayer(float seconds)
{
    cutIn.step(seconds);
    transformationEffect.step(seconds);
}

void BikeRemoteUnitLayer::createMultiCutinQav(
    const std::shared_ptr<BikeUnit>& unit, std::function<void()> onFinished, bool isTransformation)
{
    showPicture(unit->getUnit()->getUnitMaster()->getImagePath());
    // While a cut-in runs, another call changes just the picture; the running one goes on with the
    // callback it was given.
    if (cutIn.isPlaying())
        return;

    // Shared by both animations. If the cut-in ends first, the picture goes but `onFinished` waits
    // for the effect's end. Without an effect, the end of the cut-in does both.
    const auto end = [this, onFinished] {
        if (!cutIn.isPlaying())
            removeAndForget(unitSprite);
        if (!cutIn.isPlaying() && !transformationEffect.isPlaying())
            callIfSet(onFinished);
    };
    if (QAVNode* animation = cutIn.play(*this, createMultiCutIn(token, isTransformation), {}, 0, end)) {
        animation->setVisible(false);
        // The movie's event gives the moment of the change. A unit that has no transformed form
        // keeps its first picture.
        if (const auto form = isTransformation ? getTransformedForm(*unit) : nullptr)
            animation->getAnimation().AddEventHandler(
                "transformation", [this, form] { showPicture(form->getImagePath()); });
    }
    if (isTransformation && !UserSettings::isBattleLightweightMode())
        playLabel(transformationEffect.play(*this, createEffect(token, TransformationMultiEffect), {}, EFFECT_Z, end),
            "scene", "start");
}

void BikeRemoteUnitLayer::syncMultiSkillCutinQav()
{
    syncSpriteWithQAVMovie(
        unitSprite, cutIn.findMovie("otherUnit"), { 0, getDesignArea().height }, { .takesColor = true });
}

void BikeRemoteUnitLayer::showPicture(const std::string& picture)
{
    removeAndForget(unitSprite);
    unitSprite = add(AssetFileUtils::getSprite(token, picture), PICTURE_Z);
    // Synced at once, so that a picture swapped in midway takes the movie's current place without
    // waiting for the next sync.
    syncMultiSkillCutinQav();
}

}
