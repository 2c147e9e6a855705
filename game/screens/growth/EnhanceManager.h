#pragma once

#include "game/assets/AssetToken.h"
#include "game/platform/Singleton.h"

#include <functional>

namespace korvan {

// Leads between the screens of enhancing: whom to enhance, the check with its request, what to use up, and the result.
// A move is made in the next frame, and of several only the last: whoever has locked itself for another is freed.
//
//     EnhanceManager::getInstance()->showEnhanceTopScene(); // from any screen of any area
class EnhanceManager : public Singleton<EnhanceManager> {
public:
    // Takes the place of all scenes but the first.
    void showEnhanceTopScene(std::function<void()> free = {});
    static void addTopAssets(AssetNames& files);
    // For the unit in EnhanceUnitSelection.
    void showEnhanceCheckScene(std::function<void()> free = {});
    void showEnhanceMaterialScene(std::function<void()> free = {});
    void showEnhanceResultScene();
    // On to the next check of the same unit, or back to the choice when it can't grow any more.
    void endEnhanceResultScene(std::function<void()> free);
};

}
