#pragma once

#include "game/master/elements/ElementUtil.h"

namespace korvan {

class SphereMaster;
class Unit2;

// The rules of ElementUtil that need an owned unit or a row.
namespace ElementUtil {

// The ratio of an attack of that element, raised by the unit's abilities of weakness or resistance. Goes to the
// battle's log.
float getElementRatioWithAbility(const Unit2& unit, Element attacker, Element defender);

// The same for the best of the elements that the unit has in the battle, and without a log entry.
float getElementRatioWithAbility(
    const Unit2& unit, Element main, const std::vector<Element>& subElements, Element defender);

// One of the five elements or heal, drawn by the row's weights. Fire for a row without any.
Element getRandomElement(const SphereMaster& spheres);

}

}
