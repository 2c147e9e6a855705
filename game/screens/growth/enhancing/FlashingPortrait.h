#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/ui/units/circles.h"

#include <array>

namespace korvan {

// A unit on its magic circle, which pulses in white when something has grown. It stands in the middle of its frame.
class FlashingPortrait : public engine::Node {
public:
    static void getRequiredAssets(AssetNames& files);
    FlashingPortrait(AssetToken token, std::shared_ptr<UnitMaster> unit, engine::Size frame);

    // The callback comes when the last of the light has faded, unless the flash is stopped or begins anew.
    void playUnitFlash(std::function<void()> onFaded = {});
    void stopUnitFlash();

    // Its lights join the circle, which goes on turning. Those of the highest rank so far stay.
    void showLimitBreak(int rank);

private:
    engine::Ref<engine::Sprite> addSilhouette(engine::Color color, int opacity, int z);

    AssetToken token;
    std::shared_ptr<UnitMaster> unit;
    engine::Ref<engine::Sprite> picture;
    engine::Ref<engine::Sprite> glow;
    std::array<engine::Ref<engine::Sprite>, 3> flashes;
    Circles lights;
    int shownRank = 0;
};

}
