/*
 * Tells whether a unit is on the row's list of prohibited ids, by an exact comparison of text; the
 * list is read again at each question, and an empty one prohibits nothing.
 */
#pragma once

#include "game/master/row/JsonRow.h"

#include <algorithm>

namespace korvan {

// The units whose picture some screen may not show mirrored.
class FlipUnitProhibitionMaster : public JsonRow<FlipUnitProhibitionMaster, MasterTypes::TYPE_FLIP_UNIT_PROHIBITION> {
public:
    using JsonRow::JsonRow;

    std::string getId() const { return text("id"); }
    std::vector<std::string> getUnitIds() const { return texts("prohibited_units", ONLY_TEXTS); }
    bool isProhibited(const std::string& unitMasterId) const
    {
        return std::ranges::count(getUnitIds(), unitMasterId) > 0;
    }
};

}
