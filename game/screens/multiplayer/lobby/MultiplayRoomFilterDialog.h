#pragma once

#include "game/screens/multiplayer/lobby/RoomFilters.h"
#include "game/ui/dialogs/AbsDialog.h"
#include "game/ui/unitbox/dialogs/filterSwitches.h"

namespace korvan {

class FastScrollView;

// Switches the lobby's filters on and off. Each switch is kept at once, so there is nothing to cancel.
class MultiplayRoomFilterDialog : public AbsDialog, public RoomFilters {
public:
    static void getRequiredAssets(AssetNames& files);
    // In a lobby for one quest there is nothing to choose but messages.
    static engine::Ref<MultiplayRoomFilterDialog> create(const AssetToken& token, bool isForOneQuest)
    {
        return engine::create<MultiplayRoomFilterDialog>(token, isForOneQuest);
    }
    bool init(const AssetToken& token, bool isForOneQuest);

    // Called on leaving, when a filter is set otherwise than before.
    void setNeedUpdateCallback(Callback callback) { needUpdateCallback = std::move(callback); }
    const Callback& getNeedUpdateCallback() const { return needUpdateCallback; }

    void dismiss() override;

private:
    using Types = std::vector<RoomFilterType>;

    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void chooseSwitches(LayoutLoaderNode& page);
    float fitPage(LayoutLoaderNode& page) const;
    void followFinger(FastScrollView& scroll);
    static Types getChosen();
    void store(const Types& chosen) const;

    bool isForOneQuest = false;
    bool isTapping = false; // a finger that scrolls or rests switches nothing
    FilterPanel<RoomFilterType> panel;
    Types chosenBefore;
    Callback needUpdateCallback;
};

}
