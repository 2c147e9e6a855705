#pragma once

#include "game/screens/growth/common/UnitChoiceScene.h"

namespace korvan {

class MultiEvolveUnit;

// A unit that can't decide what to be, with the forms that it may choose from.
class MultiEvolveSelectScene : public UnitChoiceScene {
public:
    static void getRequiredAssets(AssetNames& files);
    // For the unit in MultiEvolveUnitSelection.
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& granted);

private:
    void goToCheck(std::shared_ptr<MultiEvolveUnit> form);
};

}
