/*
 * Draws a unit's picture with a shadow, white silhouettes and a magic circle, all children of one
 * node. The silhouettes stay at opacity 0 until playUnitFlash animates them, and stopUnitFlash
 * brings them back to that state. showLimitBreak replaces the lights of the circle apart from the
 * flash.
 */
#include "game/screens/growth/enhancing/FlashingPortrait.h"

#include "engine/actions/Actions.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/callIfSet.h"
#include "game/ui/shaders/Shaders.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

// From back to front: the flashes spread out behind the shadow and the picture, while the glow
// lies over the picture and whitens it.
enum Level { CIRCLE_Z, FLASH_Z, SHADOW_Z, PICTURE_Z, GLOW_Z, LIGHTS_Z };
constexpr CircleLevels CIRCLE_LEVELS{ .back = CIRCLE_Z, .front = LIGHTS_Z };

constexpr Point SHADOW_OFFSET{ 8, -8 };
constexpr int SHADOW_OPACITY = 100;
constexpr float SWELLING = 1.05f;
constexpr float SPREAD = 1.2f;

Ref<Action> swell()
{
    return sequence({ easeOut(scaleTo(0.2f, SWELLING), 1), delay(0.2f), easeIn(scaleTo(0.3f, 1), 1) });
}

}

void FlashingPortrait::getRequiredAssets(AssetNames& files)
{
    getCircleAssets(files);
}

// The picture is loaded from the members `token` and `unit`, not from the emptied parameters, so
// both must stay declared before it.
FlashingPortrait::FlashingPortrait(AssetToken granted, std::shared_ptr<UnitMaster> shown, Size frame)
    : token(std::move(granted))
    , unit(std::move(shown))
    , picture(AssetFileUtils::getSprite(token, unit->getImagePath()))
{
    setContentSize(frame);
    // The picture is placed before any silhouette is made, since addSilhouette copies its position
    // and texture.
    picture->setPosition(frame.center());
    addChild(picture, PICTURE_Z);
    addSilhouette(Color::BLACK, SHADOW_OPACITY, SHADOW_Z)->setPosition(frame.center() + SHADOW_OFFSET);
    for (auto& flash : flashes)
        flash = addSilhouette(Color::WHITE, 0, FLASH_Z);
    glow = addSilhouette(Color::WHITE, 0, GLOW_Z);
    addCircles(*this, frame.center(), token, *unit, 0, CIRCLE_LEVELS);
}

Ref<Sprite> FlashingPortrait::addSilhouette(Color color, int opacity, int z)
{
    const auto silhouette = Sprite::create();
    silhouette->showWholeTexture(picture->getTexture());
    silhouette->setProgram(getShader(Shader::KRVTextureFlatColorShader));
    silhouette->setColor(color);
    silhouette->setOpacity(opacity);
    silhouette->setPosition(picture->getPosition());
    return add(silhouette, z);
}

void FlashingPortrait::playUnitFlash(std::function<void()> onFaded)
{
    // The last run leaves the flashes at scale 1.2; without this reset a second one would start
    // from there.
    stopUnitFlash();
    picture->runAction(swell());
    glow->runAction(parallel({ swell(), sequence({ fadeIn(0.2f), delay(0.2f), fadeOut(0.3f) }) }));
    for (size_t index = 0; index < flashes.size(); ++index) {
        const bool isLast = index + 1 == flashes.size();
        // The three flashes start at 0, 0.1 and 0.2 seconds and take 0.3 each, so the last one
        // ends, and calls back, at 0.5. The swelling of picture and glow lasts 0.2 + 0.2 + 0.3 =
        // 0.7.
        flashes[index]->runAction(sequence({
            delay(0.1f * static_cast<float>(index)),
            call([flash = flashes[index].get()] { flash->setOpacity(255); }),
            parallel({ easeOut(scaleTo(0.3f, SPREAD), 1), fadeOut(0.3f) }),
            call([onDone = isLast ? onFaded : nullptr] { callIfSet(onDone); }),
        }));
    }
}

void FlashingPortrait::stopUnitFlash()
{
    auto rest = [](Node& node) {
        node.stopAllActions();
        node.setScale(1);
    };
    rest(*picture);
    for (const auto& light : { glow, flashes[0], flashes[1], flashes[2] }) {
        rest(*light);
        light->setOpacity(0);
    }
}

void FlashingPortrait::showLimitBreak(int rank)
{
    // After rank 3 a call with 2 or 3 changes nothing; since shownRank begins at 0, rank 0 adds no
    // lights.
    if (rank <= shownRank)
        return;
    shownRank = rank;
    for (const auto& light : lights)
        light->removeFromParent();
    lights = addLimitBreakLights(*this, picture->getPosition(), token, *unit, rank, CIRCLE_LEVELS);
}

}
