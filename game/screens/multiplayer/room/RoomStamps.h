#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/animation/StampPlace.h"

namespace korvan {

class LayoutLoaderNode;

// The room's stamps: the tray from which the player sends one, and the place of each seat where they appear.
class RoomStamps {
public:
    static void getRequiredAssets(AssetNames& files);
    RoomStamps(const AssetToken& token, LayoutLoaderNode& layout);

    void update(float seconds);

    bool isSending() const { return seats[0].isPlaying(); }
    // By seat, from 1. A stamp is dropped while the seat shows another.
    void show(const std::string& stampId, int seat);

private:
    void setOpen(bool open);
    void press(engine::Point location);

    AssetToken token;
    LayoutLoaderNode& layout;
    std::array<StampPlace, 3> seats;
    std::vector<std::string> offered; // ids, in the order of the slots
    bool isOpen = false;
};

}
