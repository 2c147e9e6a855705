#pragma once

#include "game/screens/growth/awakening/AbilityStep.h"
#include "game/screens/growth/common/GrowthCheckScene.h"
#include "game/ui/units/AbilityRow.h"

namespace korvan {

// The last screen before an ability wakes or rises: what it does now and will do. An ability that puts another skill in
// a skill's place shows the two skills, and any other the unit.
class AbilityConfirmScene : public GrowthCheckScene {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const AbilityStep& step);
    bool init(const AssetToken& granted, const AbilityStep& toTake);

private:
    const char* findObstacle() const override;
    UnitSellOrEnhanceConfirmDialog::Mode getRareQuestion() const override;
    void onMaterialsAgreed() override;
    Unit findUnitAt(engine::Point location) const override;
    void showDetails(const Unit& shown) const override;
    EvolveShow::Cast getCast() const override { return { step.unit, nullptr, costs.materials }; }
    void goToResult() override;
    void listenToAbilities();

    AbilityStep step;
    AbilityRow abilities;
    bool showsUnit = true;
};

}
