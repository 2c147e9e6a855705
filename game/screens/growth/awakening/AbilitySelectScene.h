#pragma once

#include "game/screens/growth/common/UnitChoiceScene.h"

namespace korvan {

struct AbilityStep;

// A unit whose abilities can rise. One that transforms shows either form, each with abilities of its own.
class AbilitySelectScene : public UnitChoiceScene {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Unit& shown);
    bool init(const AssetToken& granted, const Unit& shown, bool slidesIn = true);

private:
    void showSwitch();
    Unit getOtherForm() const;
    void goToConfirm(const AbilityStep& step);
};

}
