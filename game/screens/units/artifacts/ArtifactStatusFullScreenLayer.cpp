/*
 * Shows the artifact's picture large under the common heading, and reports a tap through onClosed.
 */
#include "game/screens/units/artifacts/ArtifactStatusFullScreenLayer.h"

#include "game/base/callIfSet.h"
#include "game/screens/units/artifacts/artifactTags.h"

namespace korvan {

using namespace engine;

bool ArtifactStatusFullScreenLayer::init(const AssetToken& assets, const Shown& shown)
{
    if (!ArtifactPageLayer::init(assets, shown))
        return false;
    showPicture(artifactTags::FULL_SCREEN_PICTURE);
    // The exchange sets the flag and returns its old value: the first finger finds false and is
    // accepted, a second finds true and is refused. A cancelled touch frees it again.
    addListener({
        .swallows = true,
        .onBegan = [this](const Touch&) { return !std::exchange(isTouching, true); },
        .onEnded = [this](const Touch&) { callIfSet(onClosed); }, // still touching: a second tap closes nothing more
        .onCancelled = [this](const Touch&) { isTouching = false; },
    });
    return true;
}

}
