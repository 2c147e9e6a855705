/*
 * Gives read access to one race; each getter fetches its key from the JSON row at the time of the
 * call.
 */
#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// A race of units and enemies.
class RaceMaster : public JsonRow<RaceMaster, MasterTypes::TYPE_RACE> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::string getName() const { return text("name"); }
    std::string getNameShort() const { return text("name_short"); }
    int getOrder() const { return integer("order"); }
};

}
