/*
 * Supplies the shared check screen with what to show, what stands in the way and where to go
 * afterwards.
 */
#pragma once

#include "game/screens/growth/evolving/EvolveCheckSceneBase.h"

namespace korvan {

// Confirms the form that was chosen in MultiEvolveUnitSelection.
class MultiEvolveCheckScene : public EvolveCheckSceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);

private:
    // Static, so that the assets can be requested before a scene exists.
    static Evolution readSelection();

    Evolution getEvolution() const override { return readSelection(); }
    const char* findObstacle() const override;
    void goToResult() override;
};

}
