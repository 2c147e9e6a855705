/*
 * Declares a list whose entries are forms instead of units from the box. A press hands on the
 * whole form, so the receiver gets the evolving unit, the grown one and the evolution's master
 * together.
 */
#pragma once

#include "game/screens/growth/common/EvolutionList.h"

namespace korvan {

class MultiEvolveUnit;

// The forms that the unit in MultiEvolveUnitSelection may choose from.
class MultiEvolveUnitSetLayer : public EvolutionList<std::shared_ptr<MultiEvolveUnit>> {
public:
    using Form = std::shared_ptr<MultiEvolveUnit>;
    using FormCallback = std::function<void(Form)>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Unit& evolving);

    // Fills the scroll view.
    bool init(const AssetToken& granted, FastScrollView* view);

    void setOnMultiEvolveUnitPressed(FormCallback callback) { onMultiEvolveUnitPressed = std::move(callback); }

    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;

private:
    // The callback has to be set before a row can be pressed, since calling an empty std::function
    // throws.
    void onTargetPressed(const Form& form) override { onMultiEvolveUnitPressed(form); }
    Unit getTargetUnit(const Form& form) const override;

    FormCallback onMultiEvolveUnitPressed;
};

}
