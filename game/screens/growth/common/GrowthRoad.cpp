/*
 * Picks the units that pass `isFor`, and has a list do so anew at each update, where every chosen
 * unit first learns through `findOut` whether it can go.
 */
#include "game/screens/growth/common/GrowthRoad.h"

#include "game/master/owned/MaterialStock.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/unitbox/UnitBoxLayerBase.h"
#include "game/userdata/UserData.h"

namespace korvan {

GrowthRoad::Units GrowthRoad::findUnits() const
{
    return choose(UserData::getInstance()->getUnitBox());
}

GrowthRoad::Units GrowthRoad::choose(Units units) const
{
    std::erase_if(units, [this](const Unit& unit) { return !isFor(*unit); });
    return units;
}

void GrowthRoad::fill(
    UnitBoxLayerBase& list, engine::Node* notice, const std::function<void(const Unit&)>& onChosen) const
{
    list.setShouldUpdateOnEnter(true);
    // The road is copied, as the callback outlives this call; the notice is a bare pointer and
    // must live as long as the list uses it.
    list.setCalcBaseUnitsCallback([road = *this, notice] {
        const Units box = UserData::getInstance()->getUnitBox();
        // Counted from the whole box, since units that aren't for this road can still be
        // materials.
        const auto stock = MaterialStock::ofPlayer(box);
        const Units units = road.choose(box);
        for (const Unit& unit : units)
            (unit.get()->*road.findOut)(stock);
        notice->setVisible(units.empty());
        return units;
    });
    list.setOnUnitPressed([onChosen](const Unit& unit, bool) { onChosen(unit); });
    list.setOnGrayUnitPressed(onChosen);
}

}
