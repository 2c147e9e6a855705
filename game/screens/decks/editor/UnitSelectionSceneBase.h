#pragma once

#include "game/screens/decks/editor/UnitReplaceConfirmDialog.h"
#include "game/screens/decks/editor/selection.h"
#include "game/ui/unitbox/ControlableSceneBase.h"

namespace korvan {

class Unit2;
class UnitBoxControlLayer;

// What the screens share that ask which unit is to take a slot: the list with its sorting and filtering, a first place
// that empties the slot, and the question before a choice counts.
class UnitSelectionSceneBase : public ControlableSceneBase {
public:
    using Unit = std::shared_ptr<Unit2>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);

protected:
    // Where a subclass puts its list.
    struct Place {
        engine::Ref<LayoutLoaderNode> layout;
        engine::Ref<HeaderNode> header;
        FastScrollView* view;
    };
    Place build(const ScreenFrame& frame, const char* captionKey);
    // The last step of `init`.
    void showUnits(const Place& place, const engine::Ref<UnitBoxControlLayer>& units);
    // After `showUnits`.
    void offerToRemove(Callback remove);

    // The unit says a line when the player agrees, and then `take` runs.
    engine::Ref<UnitReplaceConfirmDialog> ask(
        const Unit& current, const Unit& next, bool showsMultiSkillIcon, bool showsCost, Callback take);

private:
    UnitBoxControlLayer* units = nullptr;
};

}
