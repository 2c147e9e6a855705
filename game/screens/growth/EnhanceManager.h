#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"
#include "game/platform/Singleton.h"

namespace korvan {

// Leads between the screens of enhancing: whom to enhance, the check with its request, what to use up, and the result.
// A move is made in the next frame, and of several only the last: whoever has locked itself for another is freed.
//
//     EnhanceManager::getInstance()->showEnhanceTopScene(); // from any screen of any area
class EnhanceManager : public Singleton<EnhanceManager> {
public:
    // Takes the place of all scenes but the first.
    void showEnhanceTopScene(const Hold& free = Hold());
    static void addTopAssets(AssetNames& files);
    // For the unit in EnhanceUnitSelection.
    void showEnhanceCheckScene(const Hold& free = Hold());
    void showEnhanceMaterialScene(const Hold& free = Hold());
    void showEnhanceResultScene();
    // On to the next check of the same unit, or back to the choice when it can't grow any more.
    void endEnhanceResultScene(const Hold& free);
};

}
