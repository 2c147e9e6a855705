#pragma once

#include "game/screens/units/book/UnitProfileBoxLayer.h"

namespace korvan {

// The units that can stand on the home, after a cell that gives the place back to the deck's leader.
class HomeUnitBoxLayer : public UnitProfileBoxLayer {
public:
    static engine::Ref<HomeUnitBoxLayer> create(const AssetToken& assets, FastScrollView* view, Units& units)
    {
        return engine::create<HomeUnitBoxLayer>(assets, view, units);
    }
    bool init(const AssetToken& assets, FastScrollView* view, Units& units);

protected:
    void updateEachNodeVisibility(int index, UnitNode* node, const Unit& unit) override;

private:
    void addShowLeaderNode();
    static void unlockHomeUnit();
};

}
