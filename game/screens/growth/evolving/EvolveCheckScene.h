#pragma once

#include "game/screens/growth/evolving/EvolveCheckSceneBase.h"

namespace korvan {

// Confirms the evolution that was chosen in EvolveUnitSelection. The lesson in evolving leads through it.
class EvolveCheckScene : public EvolveCheckSceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);

    bool shouldStartTutorial() override;
    void startTutorial() override;

private:
    static Evolution readSelection();

    Evolution getEvolution() const override { return readSelection(); }
    const char* findObstacle() const override;
    void goToResult() override;
    void onStartPressed() override;
    void sendTutorialRequest();
};

}
