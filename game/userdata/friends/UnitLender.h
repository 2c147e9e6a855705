#pragma once

#include "game/base/Json.h"
#include "game/master/elements/Element.h"

namespace korvan {

// Another player, who lends out a unit in some of the six rental slots.
class UnitLender {
public:
    explicit UnitLender(json_t* row);

    std::string getID() const;
    bool hasRentalUnitByType(RentalUnitType type) const;

private:
    JsonPtr row;
};

class Friend : public UnitLender {
public:
    using UnitLender::UnitLender;
    static std::shared_ptr<Friend> create(json_t* row) { return std::make_shared<Friend>(row); }
};

// A lender whom the server proposes, and who is no friend.
class Supporter : public UnitLender {
public:
    using UnitLender::UnitLender;
    static std::shared_ptr<Supporter> create(json_t* row) { return std::make_shared<Supporter>(row); }
};

}
