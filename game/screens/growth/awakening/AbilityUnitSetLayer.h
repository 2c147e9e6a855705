/*
 * Declares the list of ability steps, which adds a callback for the row's button to what
 * EvolutionList does with touches. init() takes the place of the base's build() for callers.
 */
#pragma once

#include "game/screens/growth/awakening/AbilityStep.h"
#include "game/screens/growth/common/EvolutionList.h"

namespace korvan {

// The abilities of a unit that can still rise.
class AbilityUnitSetLayer : public EvolutionList<AbilityStep> {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Unit& unit);

    // Fills the scroll view.
    bool init(const AssetToken& granted, FastScrollView* view, const Unit& unit);

    // Set this before the player can tap, as calling an empty std::function throws.
    void setOnWakeupPressed(std::function<void(AbilityStep)> callback) { onWakeupPressed = std::move(callback); }

    bool hasItems() const { return getItemCount() > 0; }
    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;
    float getItemHeight() override;

private:
    void onTargetPressed(const AbilityStep& step) override { onWakeupPressed(step); }
    // Given null, the base list ignores a long press on the target and accepts a tap only if the
    // finger also lifts there.
    Unit getTargetUnit(const AbilityStep&) const override { return nullptr; } // it is a button

    std::function<void(AbilityStep)> onWakeupPressed;
};

}
