#pragma once

#include "game/master/elements/Element.h"
#include "game/userdata/rows/UserRow.h"

namespace korvan {

class Unit2;
class UnitMaster;

// The six of their own units that the player lends to others. A slot without a unit gives null.
class RentalUnit : public UserRow<RentalUnit, UserData::TYPE_RENTAL_UNIT> {
public:
    using UserRow::UserRow;

    static std::shared_ptr<RentalUnit> get() { return getOwn(); }
    // Whether a unit of that kind has the slot's element.
    static bool canBeLentIn(RentalUnitType slot, const UnitMaster& kind);
    // Makes these the player's, on the device alone. A unit that has gone is left out.
    void putOnDevice() const;

    std::shared_ptr<Unit2> getRentalUnit(RentalUnitType type) const;
    void setRentalUnit(const std::shared_ptr<Unit2>& unit, RentalUnitType type);

    auto getRentalUnitFire() const { return getRentalUnit(RentalUnitType::FIRE); }
    auto getRentalUnitWater() const { return getRentalUnit(RentalUnitType::WATER); }
    auto getRentalUnitForest() const { return getRentalUnit(RentalUnitType::FOREST); }
    auto getRentalUnitLight() const { return getRentalUnit(RentalUnitType::LIGHT); }
    auto getRentalUnitDark() const { return getRentalUnit(RentalUnitType::DARK); }
    auto getRentalUnitFree() const { return getRentalUnit(RentalUnitType::FREE); }
};

}
