#pragma once

#include "engine/frame/Agenda.h"
#include "game/assets/AssetToken.h"
#include "game/platform/Singleton.h"

#include <functional>

namespace korvan {

// Leads between the screens of enhancing: whom to enhance, the check with its request, what to use up, and the result.
// Screens ask for one move at a time: it is made in the next frame, and of several only the last.
//
//     EnhanceManager::getInstance()->showEnhanceTopScene(); // from any screen of any area
class EnhanceManager : public Singleton<EnhanceManager> {
public:
    // Takes the place of all scenes but the first.
    void showEnhanceTopScene();
    static void addTopAssets(AssetNames& files);
    // For the unit in EnhanceUnitSelection.
    void showEnhanceCheckScene();
    void showEnhanceMaterialScene();
    void showEnhanceResultScene();
    // On to the next check of the same unit, or back to the choice when it can't grow any more.
    void endEnhanceResultScene();

private:
    void moveInNextFrame(std::function<void()> move);

    engine::Agenda agenda;
    std::function<void()> nextMove;
};

}
