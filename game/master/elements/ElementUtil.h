#pragma once

#include "game/master/elements/Element.h"

#include <string>
#include <string_view>
#include <vector>

// The names of the elements and which beats which. No conversion fails: whatever is unknown counts as fire.
namespace korvan::ElementUtil {

Element getElementFromString(std::string_view name);
std::vector<Element> getElementsFromStrings(const std::vector<std::string>& names);
std::string getStringFromElement(Element element);
Element getElementFromFbsElement(int stored);
std::vector<Element> getElementsFromFbsElements(const std::vector<int>& stored);
Element getElementFromRentalUnitType(RentalUnitType slot);

// The factor on damage: 2 for a strong attacker, 0.5 for a weak one, else 1.
float getElementRatio(Element attacker, Element defender);

// The element a unit attacks with: its own, unless a sub-element does strictly better against the enemy.
Element getEnemyWeakElement(Element main, const std::vector<Element>& subElements, Element enemy);

}
