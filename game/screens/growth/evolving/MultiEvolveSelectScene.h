#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/ui/units/AbilityRow.h"

namespace korvan {

class MultiEvolveUnit;

// A unit that can't decide what to be: its picture and abilities, and the forms that it may choose from.
class MultiEvolveSelectScene : public SceneBase {
public:
    using Unit = std::shared_ptr<Unit2>;

    static void getRequiredAssets(AssetNames& files);
    // For the unit in MultiEvolveUnitSelection.
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& granted);
    void onEnter() override;

private:
    void showUnit();
    void addForms();
    void listenForFingers();
    bool beginTouch(engine::Point location);
    void endTouch();
    void goToCheck(std::shared_ptr<MultiEvolveUnit> form);

    AssetToken token;
    engine::Ref<LayoutLoaderNode> baseNode;
    AbilityRow abilities;
    Unit unit;
    bool isBusy = false;
};

}
