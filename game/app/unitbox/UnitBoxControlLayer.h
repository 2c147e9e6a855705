#pragma once

#include "game/app/unitbox/UnitBoxControlable.h"
#include "game/app/unitbox/UnitBoxLayerBase.h"
#include "game/master/elements/Element.h"
#include "game/ui/scroll/VerticalScrollBar.h"

namespace korvan {

// A list of units that can be sorted and filtered, beside its scroll bar. It opens with the player's last choice.
class UnitBoxControlLayer : public UnitBoxLayerBase, public UnitBoxControlable {
public:
    // With a slot of the units that the player lends to others, the list marks only the one that is lent there.
    using RentalSlot = std::optional<RentalUnitType>;

    static engine::Ref<UnitBoxControlLayer> create(
        const AssetToken& assets, FastScrollView* view, VerticalScrollBar* bar, Units units, RentalSlot slot = {})
    {
        return engine::create<UnitBoxControlLayer>(assets, view, bar, std::move(units), slot);
    }
    bool init(
        const AssetToken& assets, FastScrollView* view, VerticalScrollBar* bar, Units units, RentalSlot slot = {});
    void onEnter() override;

    void controlBy(FilterTypes types, UnitBoxSortType type, bool inReverse) override;
    // Also scrolls to the top.
    void filterBy(const FilterTypes& types) override;

    // Among all units, shown or not.
    Unit findUnitByUnitId(const std::string& id) const override;

    // Shows a lesson's units after the player's own, unfiltered, under ids that begin with "dummy".
    void addTutorialUnits(const Units& units);

protected:
    void updateEachNodeVisibility(int index, UnitNode* node, const Unit& unit) override;
    void updateNodeLabel(UnitNode* node, const Unit& unit) override;

    Units allUnits;

private:
    void readLentUnit();
    void fitScrolling();

    RentalSlot rentalSlot;
    std::string lentUnitId;
    VerticalScrollBar* scrollBar = nullptr;
};

}
