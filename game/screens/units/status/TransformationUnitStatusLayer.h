#pragma once

#include "game/screens/units/status/UnitStatusLayer.h"

namespace korvan {

class UnitTransformationMaster;

// The page about one form of a unit that transforms: it also tells of the skill that goes with the change, and has
// the switch to the other form's page.
class TransformationUnitStatusLayer : public UnitStatusLayer {
public:
    static engine::Ref<TransformationUnitStatusLayer> create(const AssetToken& token, bool isOther, bool isUnknownView);
    static void getRequiredAssets(AssetNames& files);
    // What the other form needs; nothing for a unit that doesn't transform.
    static void getRequiredContentAssets(AssetNames& files, const Unit& unit);

    void setSwitchTransformationCallback(Callback callback) { switchTransformationCallback = std::move(callback); }
    void updateSkillSection() override;

protected:
    Resources::Layout getLayout() const override { return Resources::Layout::UnitInfoTrance; }
    void setupUnitDescription() override;
    bool onTouchBeganLayer(engine::Point location) override;

private:
    void showTransformationSkill(const SkillMaster* skill);
    bool touchInsideOfTransformButton(engine::Point location) const;
    void switchTransformation();

    Callback switchTransformationCallback;
};

}
