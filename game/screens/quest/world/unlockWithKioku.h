#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// A section that the player wants to open with memories, and the node that shows it.
struct KiokuUnlock {
    AssetToken token;
    std::string sectionId;
    engine::Node* host;
    engine::Point place; // on the host, where the lock bursts
    bool returnsHome; // after a failure that has changed the game's tables
    std::function<void()> onUnlocked; // the lock is to go
    std::function<void(bool isOpen)> onEnded; // once, whatever has become of it
};

// Asks the server, and bursts the lock when it agrees. With too few memories, a dialog says how many are missing.
// Neither callback comes once the host has gone.
void unlockWithKioku(const KiokuUnlock& unlock);

void getUnlockAssets(AssetNames& files);

}
