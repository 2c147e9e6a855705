#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"
#include "game/battle/rules/road/BikeMapSphereGroupInstance.h"

namespace korvan {

class ProgressBarNode;
class SphereSetMaster;

// Announces a group of spheres at the right edge: its element, and how full the gauge is that it would feed.
class BikeWarningSign : public engine::Node {
public:
    using Group = std::shared_ptr<BikeMapSphereGroupInstance>;

    // By Element; null where there is none.
    struct Pictures {
        std::array<engine::Ref<engine::Texture>, 8> icons;
        std::array<engine::Ref<engine::Texture>, 8> gauges;

        static Pictures load(const AssetToken& token, const SphereSetMaster& sphereSet);
    };

    static void getRequiredAssets(AssetNames& names);

    BikeWarningSign(const AssetToken& token, const Pictures& pictures);

    // Shows the sign for a group whose first sphere lies that high.
    void announce(Group newGroup, float y);
    const Group& getSphereGroupInstance() const { return group; }

    // Follows the group's element and the gauge, and keeps the sign on the screen at that height of the camera.
    void refresh(float cameraY);

private:
    void setImages();

    Pictures pictures;
    Group group;
    engine::Sprite* icon = nullptr;
    engine::Node* gaugeFrame = nullptr;
    ProgressBarNode* gauge = nullptr;
    Element element = Element::FIRE; // that is shown
    float originalPositionY = 0;
};

}
