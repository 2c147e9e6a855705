#pragma once

#include "game/master/elements/Element.h"

#include <memory>
#include <string>

namespace korvan {

class Unit2;

// Somebody who shows a leader, and lends out a unit in some of the six rental slots. An empty slot gives null.
class UnitLender {
public:
    virtual ~UnitLender() = default;

    virtual std::string getID() const = 0;
    virtual std::string getName() const = 0;
    virtual int getLevel() const = 0;
    virtual long getLastAccessedAt() const = 0;
    virtual std::shared_ptr<Unit2> getLeaderUnit() const = 0;
    virtual std::shared_ptr<Unit2> getRentalUnit(RentalUnitType type) const = 0;

    auto getRentalUnitFire() const { return getRentalUnit(RentalUnitType::FIRE); }
    auto getRentalUnitWater() const { return getRentalUnit(RentalUnitType::WATER); }
    auto getRentalUnitForest() const { return getRentalUnit(RentalUnitType::FOREST); }
    auto getRentalUnitLight() const { return getRentalUnit(RentalUnitType::LIGHT); }
    auto getRentalUnitDark() const { return getRentalUnit(RentalUnitType::DARK); }
    auto getRentalUnitFree() const { return getRentalUnit(RentalUnitType::FREE); }
};

}
