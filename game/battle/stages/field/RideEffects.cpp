/*
 * Keeps the effects around the bike in separate layers, so that each moves and is timed by its own
 * rule. Road effects slide with the road, barrier effects are moved onto the bike in every
 * update(), and trap hits are stepped only through updateTrapHit(). The speed lines fade by a
 * share that their update() drives towards the goal in isWanted.
 */
#include "game/battle/stages/field/RideEffects.h"

#include "game/assets/BikeAssetFeature.h"
#include "game/assets/assetPath.h"
#include "game/battle/stages/field/Depth.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/animation/movies.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using File = Resources::QAV;

namespace {

constexpr float FADE_SECONDS = 0.5f;

Ref<OneShotEffects> addEffects(const AssetToken& token, Node& parts, field::Depth depth)
{
    return parts.add(make<OneShotEffects>(token), depth);
}

}

RideEffects::SpeedLines::SpeedLines(const AssetToken& token, Node& parts, float scaleX)
    : node(createEffect(token, File::FlightBg))
{
    // With the file missing, node stays null, and play() and update() then do nothing.
    if (!node)
        return;
    node->setPosition({ ScreenResolution::WIDE_SCREEN_WIDTH / 2, visibleSize().height / 2 });
    node->setScaleX(scaleX);
    node->setVisible(false);
    parts.addChild(node, field::SPEED_LINES);
}

void RideEffects::SpeedLines::play()
{
    if (!node || node->isVisible() || UserSettings::isBattleLightweightMode())
        return;
    isWanted = true;
    share = 0;
    node->setOpacity(0);
    node->setVisible(true);
}

void RideEffects::SpeedLines::update(float dt)
{
    if (!node || !node->isVisible())
        return;
    // A full fade takes 0.5 seconds: from a share of 0, a dt of 0.1 leads to 0.2 and an opacity of
    // 51. The clamp ends the fade at 0 or 1.
    share = std::clamp(share + (isWanted ? dt : -dt) / FADE_SECONDS, 0.f, 1.f);
    node->update(dt);
    node->setOpacity(static_cast<int>(share * 255));
    // Wanted lines stay visible even at a share of 0, or a first step with a dt of 0 would hide
    // them again.
    node->setVisible(isWanted || share > 0);
}

void RideEffects::getRequiredAssets(AssetNames& names)
{
    addAssets(names, File::FlightBg, File::Landing, File::AerialJump);
}

void RideEffects::getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features)
{
    if (features.getTrapAvailable())
        addAssets(names, File::TrapHit);
    if (features.getFeatureAvailable(BikeAssetFeature::TRAP_LASER))
        addAssets(names, File::TrapLaserHit, File::InvincibleBreak);
    if (features.getItemAvailable())
        addAssets(names, File::ItemEffect);
}

RideEffects::RideEffects(const AssetToken& token, Node& parts)
    : flight(token, parts, 1)
    , knockBack(token, parts, -1)
    , roadEffects(addEffects(token, parts, field::ROAD_EFFECTS))
    , trapHits(addEffects(token, parts, field::BIKE_EFFECTS))
    , barrierBreaks(addEffects(token, parts, field::BIKE_EFFECTS))
    , deflection(addEffects(token, parts, field::BIKE_EFFECTS))
{
}

void RideEffects::playOnTheRoad(File file, Point position)
{
    if (!UserSettings::isBattleLightweightMode())
        roadEffects->play(file, position);
}

void RideEffects::playTrapHit(Point position)
{
    if (UserSettings::isBattleLightweightMode())
        return;
    // Hiding the running hit frees its node, so play() rewinds that one instead of loading a
    // second.
    trapHits->stopAll();
    trapHits->play(File::TrapHit, position);
}

void RideEffects::showBarrierBreak(Point bike)
{
    barrierBreaks->play(File::InvincibleBreak, bike);
}

// In a laser, each frame hides it and shows it again. It goes on where it was.
void RideEffects::setBarrierDeflectionVisible(bool isVisible, Point bike)
{
    // The layer has no child until the first successful play(), so the animation is started only
    // then. Later calls show or hide the whole layer and don't rewind it.
    if (isVisible && deflection->getChildren().empty())
        deflection->play(File::TrapLaserHit, bike);
    deflection->setVisible(isVisible);
}

void RideEffects::update(float dt, Point bike)
{
    flight.update(dt);
    knockBack.update(dt);
    roadEffects->update(dt);
    for (OneShotEffects* barrier : { barrierBreaks.get(), deflection.get() }) {
        barrier->update(dt);
        barrier->moveAllTo(bike);
    }
}

}
