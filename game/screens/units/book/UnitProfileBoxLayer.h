#pragma once

#include "game/screens/units/book/UnitProfileBoxControlable.h"
#include "game/ui/unitbox/ControlableUnitGrid.h"
#include "game/ui/unitbox/UnitThumbnailGrid.h"

namespace korvan {

class UnitNode;

// The grid of the profile book: every kind of unit with a page in it, as far as the player knows it. It opens with the
// player's last choice of order and filter.
class UnitProfileBoxLayer : public ControlableUnitGrid<UnitThumbnailGrid, UnitProfileBoxControlable> {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Units& units);

    // Takes the forms that others transform into out of `units`, since they share those units' pages.
    static engine::Ref<UnitProfileBoxLayer> create(const AssetToken& assets, FastScrollView* view, Units& units)
    {
        return engine::create<UnitProfileBoxLayer>(assets, view, units);
    }
    bool init(const AssetToken& assets, FastScrollView* view, Units& units);

    void setOnUnitPressed(std::function<void(Unit)> callback) { onUnitPressed = std::move(callback); }
    // True uses the touch up, so that lifting the finger is no tap.
    void setOnUnitLongPressed(std::function<bool(Unit)> callback) { onUnitLongPressed = std::move(callback); }

    // Also scrolls to the top.
    void setExtraFirstNode(engine::Ref<engine::Node> node);

    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;
    int getColumnCount() override { return 8; }

protected:
    // How much of a unit its thumbnail shows.
    virtual void updateEachNodeVisibility(int index, UnitNode* node, const Unit& unit);

    // For a list with something of its own among the cells: gets every tap first, and true uses it up.
    std::function<bool(engine::Point location)> tapHook;

private:
    void onTapped(engine::Point location);

    std::function<void(Unit)> onUnitPressed;
    std::function<bool(Unit)> onUnitLongPressed;
};

}
