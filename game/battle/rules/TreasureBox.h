#pragma once

#include "game/base/Json.h"
#include "game/master/row/JsonFields.h"

namespace korvan {

// A box on the road, and what the server has put into it.
class TreasureBox {
public:
    TreasureBox(std::string type, int hc, int sc1, int sc2)
        : type(std::move(type))
        , hc(hc)
        , sc1(sc1)
        , sc2(sc2)
    {
    }

    explicit TreasureBox(json_t* box)
        : TreasureBox(JsonFields(box))
    {
    }

    // Its grade: "rainbow", "gold", "silver" or "bronze", in any case.
    const std::string& getType() const { return type; }
    int getHc() const { return hc; }
    int getSc1() const { return sc1; }
    int getSc2() const { return sc2; }

    JsonPtr toJson() const { return json::object({ { "type", type }, { "hc", hc }, { "sc1", sc1 }, { "sc2", sc2 } }); }

private:
    explicit TreasureBox(const JsonFields& box)
        : TreasureBox(box.text("type"), box.integer("hc"), box.integer("sc1"), box.integer("sc2"))
    {
    }

    std::string type;
    int hc;
    int sc1;
    int sc2;
};

}
