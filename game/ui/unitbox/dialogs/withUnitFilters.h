#pragma once

#include "game/ui/unitbox/dialogs/filterSwitches.h"

namespace korvan {

// Puts the switches that every list of units offers, for elements, rarities and races, after a list's own.
// The two highest rarities share one.
template <class Filter>
std::vector<FilterSwitch<Filter>> withUnitFilters(std::vector<FilterSwitch<Filter>> own)
{
    const FilterSwitch<Filter> SHARED[] = {
        { 31, 26, { Filter::ELEMENT_FIRE } },
        { 27, 22, { Filter::ELEMENT_WATER } },
        { 28, 23, { Filter::ELEMENT_FOREST } },
        { 29, 24, { Filter::ELEMENT_LIGHT } },
        { 30, 25, { Filter::ELEMENT_DARK } },
        { 37, 73, { Filter::RARE7, Filter::RARE6 } },
        { 38, 74, { Filter::RARE5 } },
        { 39, 75, { Filter::RARE4 } },
        { 40, 76, { Filter::RARE3 } },
        { 41, 77, { Filter::RARE2 } },
        { 42, 78, { Filter::RARE1 } },
        { 64, 82, { Filter::RACE_ID2 } },
        { 65, 83, { Filter::RACE_ID3 } },
        { 66, 84, { Filter::RACE_ID4 } },
        { 61, 79, { Filter::RACE_ID5 } },
        { 63, 81, { Filter::RACE_ID6 } },
        { 62, 80, { Filter::RACE_ID7 } },
    };
    own.insert(own.end(), std::begin(SHARED), std::end(SHARED));
    return own;
}

}
