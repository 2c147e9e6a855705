#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/animation/StampPlace.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class Button;

// The tray from which the player sends a stamp to the room, and the three places where stamps appear.
class Stamps {
public:
    enum class Place { OWN, UPPER, LOWER };

    static void getRequiredAssets(AssetNames& names);
    Stamps(const AssetToken& token, LayoutLoaderNode& root);

    void update(float seconds);

    // With its sound. False while the place shows another, and for a stamp that doesn't exist.
    bool createStampQav(const std::string& stampId, Place place);
    // For good: nobody is left to send one to.
    void hideTray();

    // Points are in the centre panel. A press on a stamp of the open tray sends it.
    bool press(engine::Point point);
    bool isOnButton(engine::Point point) const;

    std::function<bool()> isBlocked; // the tray then stays as it is

private:
    void setOpen(bool open);
    void forceEnableStampButton(bool isForced);

    AssetToken token;
    engine::Node* tray;
    engine::Node* buttonFrame;
    Button* openButton;
    Button* closeButton;
    std::vector<engine::Node*> stampNodes;
    std::array<StampPlace, 3> places; // by Place
    bool wasForced = false;
};

}
