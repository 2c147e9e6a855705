#pragma once

#include "game/base/Json.h"
#include "game/userdata/friends/UnitLender.h"
#include "game/userdata/friends/rentalSlots.h"

namespace korvan {

// Another player as the server describes them. Lists of them are long, so a unit is built when it is first asked for.
class OtherPlayer : public UnitLender {
public:
    explicit OtherPlayer(json_t* row);

    std::string getID() const override { return id; }
    void setID(std::string value) { id = std::move(value); }
    std::string getName() const override { return name; }
    void setName(std::string value) { name = std::move(value); }
    int getLevel() const override { return level; }
    void setLevel(int value) { level = value; }
    long getLastAccessedAt() const override { return lastAccessedAt; }
    void setLastAccessedAt(long value) { lastAccessedAt = value; }

    // Never null: a row without a leader gives a blank unit.
    std::shared_ptr<Unit2> getLeaderUnit() const override;
    std::shared_ptr<Unit2> getRentalUnit(RentalUnitType type) const override;
    bool hasRentalUnitByType(RentalUnitType type) const { return findRentalRow(type) != nullptr; }

    virtual JsonPtr toJson() const;

private:
    json_t* findRentalRow(RentalUnitType type) const;

    JsonPtr row;
    std::string id;
    std::string name;
    int level;
    long lastAccessedAt;
    mutable std::shared_ptr<Unit2> leaderUnit;
    mutable std::array<std::shared_ptr<Unit2>, RENTAL_SLOTS.size()> rentalUnits;
};

}
