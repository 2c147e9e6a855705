// The getters of UserData that give units, stacks of material and entries of the unit book.
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/owned/UnitBook.h"
#include "game/userdata/UserData.h"

#include <algorithm>

namespace korvan {

// Rows for which Unit2::create gives null are left out, so the list can be shorter than the table.
UserData::List<Unit2> UserData::getUnitBox() const
{
    List<Unit2> units;
    for (const JsonPtr& row : findRows(TYPE_UNIT)) {
        if (auto unit = Unit2::create(row.get()))
            units.push_back(std::move(unit));
    }
    return units;
}

// Never null, even for an unknown id: the unit is then built from whatever pointer the lookup
// gives. To tell a missing unit apart, use getUnitByIdOrNull.
std::shared_ptr<Unit2> UserData::getUnitById(const std::string& id) const
{
    return std::make_shared<Unit2>(findByIdentifier(TYPE_UNIT, id).get());
}

std::shared_ptr<Unit2> UserData::getUnitByIdOrNull(const std::string& id) const
{
    return Unit2::create(findByIdentifier(TYPE_UNIT, id).get());
}

int UserData::getGainedUnitProfileCountFromUnits(const List<Unit2>& units) const
{
    // The projection calls getGainedProfileStatus through each pointer, so the list must hold no
    // null. Statuses of GAINED, GAINED and another give 2.
    return static_cast<int>(std::ranges::count(units, Unit2::GAINED, &Unit2::getGainedProfileStatus));
}

UserData::List<MaterialUnit> UserData::getMaterialBox(bool sorted) const
{
    return toRecords<MaterialUnit>(getMaterialRows(sorted));
}

std::shared_ptr<MaterialUnit> UserData::getMaterialUnitById(const std::string& id) const
{
    return toRecord<MaterialUnit>(findByIdentifier(TYPE_MATERIAL_UNIT, id));
}

UserData::List<Unit2> UserData::getMaterialUnits() const
{
    List<Unit2> units;
    // Each stack is asked once, so it adds at most one unit, whatever its number of pieces.
    for (const auto& stack : getMaterialBox(false)) {
        if (auto unit = stack->getUnit())
            units.push_back(std::move(unit));
    }
    return units;
}

std::shared_ptr<UnitBook> UserData::getUnitBookByUnitMasterId(const std::string& id) const
{
    return toRecord<UnitBook>(findByIdentifier(TYPE_UNIT_BOOK, id));
}

}
