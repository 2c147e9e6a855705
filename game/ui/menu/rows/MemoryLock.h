#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class SectionMaster;

// The part of a row that says how many memories its section asks for, while the player has fewer.
struct MemoryLock {
    static void getRequiredAssets(AssetNames& files);

    // Shows or hides it, and says whether the section is locked. No section is never locked.
    bool update(LayoutLoaderNode& frame, const AssetToken& token, const SectionMaster* section) const;
    void setVisible(LayoutLoaderNode& frame, bool visible) const;

    int baseTag;
    int iconHolderTag;
    int countTag;
};

}
