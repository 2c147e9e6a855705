#pragma once

#include "game/ui/unitbox/UnitBoxLayerBase.h"
#include "game/ui/unitbox/UnitBoxSortable.h"

namespace korvan {

// A list of units that can be sorted. It opens in the order that the player chose last.
class UnitBoxLayer : public UnitBoxLayerBase, public UnitBoxSortable {
public:
    bool init(const AssetToken& assets, FastScrollView* view, Units units);

    void sortBy(UnitBoxSortType type, bool inReverse) override;

protected:
    void readAgain() override;
    void updateNodeLabel(UnitNode* node, const Unit& unit) override;
};

}
