#pragma once

#include "game/master/elements/Element.h"
#include "game/ui/unitbox/ControlableUnitGrid.h"
#include "game/ui/unitbox/UnitBoxControlable.h"
#include "game/ui/unitbox/UnitBoxLayerBase.h"

namespace korvan {

// A list of units that can be sorted and filtered. It opens with the player's last choice.
class UnitBoxControlLayer : public ControlableUnitGrid<UnitBoxLayerBase, UnitBoxControlable> {
public:
    // With a slot of the units that the player lends to others, the list marks only the one that is lent there.
    using RentalSlot = std::optional<RentalUnitType>;

    static engine::Ref<UnitBoxControlLayer> create(
        const AssetToken& assets, FastScrollView* view, Units units, RentalSlot slot = {})
    {
        return engine::create<UnitBoxControlLayer>(assets, view, std::move(units), slot);
    }
    // The thumbnails alone: where units only are to be chosen, they don't speak.
    static void getRequiredContentAssets(AssetNames& files, const Units& units);
    bool init(const AssetToken& assets, FastScrollView* view, Units units, RentalSlot slot = {});

    // Shows a lesson's units after the player's own, unfiltered, under ids that begin with "dummy".
    void addTutorialUnits(const Units& units);

protected:
    void readAgain() override;
    void updateEachNodeVisibility(int index, UnitNode* node, const Unit& unit) override;
    void updateNodeLabel(UnitNode* node, const Unit& unit) override;

private:
    void readLentUnit();

    RentalSlot rentalSlot;
    std::string lentUnitId;
};

}
