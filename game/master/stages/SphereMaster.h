#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// The weights of the kinds of sphere on a quest's road.
class SphereMaster : public JsonRow<SphereMaster, MasterTypes::TYPE_SPHERE> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    int getFire() const { return integer("fire"); }
    int getWater() const { return integer("water"); }
    int getForest() const { return integer("forest"); }
    int getLight() const { return integer("light"); }
    int getDark() const { return integer("dark"); }
    int getHeal() const { return integer("heal"); }
};

}
