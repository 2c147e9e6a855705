#pragma once

#include "engine/text/Label.h"
#include "game/assets/AssetToken.h"
#include "game/screens/social/friends/FriendBoxControlable.h"
#include "game/ui/layers/ModalLayer.h"

namespace korvan {

// The base of the screens that list friends or supporters: two labels that tell how the list is sorted and filtered,
// and the dialog that changes it. The subclass finds the labels in its layout, and fills its list by `showChoice`.
class ControlableFriendLayerBase : public ModalLayer, public FriendBoxControlable {
public:
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    // What the button for sorting does. `onClosed` follows the dialog's end.
    void onControlPressed(Callback onClosed = {});

protected:
    // Shows the stored choice, which the list starts with.
    void setUpLabels(engine::Label* sort, engine::Label* filter);
    void updateSortLabel(FriendBoxSortType type);
    void updateFilterLabel(bool isFiltered);

    AssetToken token;

private:
    engine::Label* sortLabel = nullptr;
    engine::Label* filterLabel = nullptr;
};

}
