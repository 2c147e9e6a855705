/*
 * Translates elements between names, stored numbers, rental slots and the enum, and compares them
 * in fights. The conversions go through small tables with fire as the fallback. Choosing the best
 * attacking element builds on the same ratios that getElementRatio gives.
 */
#include "game/master/elements/ElementUtil.h"

#include "game/master/elements/ElementWords.h"

#include <iterator>

namespace korvan::ElementUtil {

namespace {

using enum Element;

// Counted from 1. Rainbow stands before heal here, unlike in Element.
constexpr Element STORED_ORDER[] = { FIRE, WATER, FOREST, LIGHT, DARK, RAINBOW, HEAL, DAMAGE };
// The sixth slot, FREE, maps to rainbow. Casting the slot straight to Element would give heal
// instead.
constexpr Element RENTAL_ORDER[] = { FIRE, WATER, FOREST, LIGHT, DARK, RAINBOW };

struct Affinity {
    Element attacker;
    Element defender;
    float ratio;
};

// Pairs not listed count as 1. Light and dark each double against the other, so neither has a weak
// row.
constexpr Affinity AFFINITIES[] = {
    { FIRE, FOREST, 2 },
    { FIRE, WATER, 0.5f },
    { WATER, FIRE, 2 },
    { WATER, FOREST, 0.5f },
    { FOREST, WATER, 2 },
    { FOREST, FIRE, 0.5f },
    { LIGHT, DARK, 2 },
    { DARK, LIGHT, 2 },
};

}

Element getElementFromString(std::string_view name)
{
    return valueOf(NAMES, name, FIRE);
}

// Unknown names become fire rather than being dropped, so the result keeps the length and order of
// the input.
std::vector<Element> getElementsFromStrings(const std::vector<std::string>& names)
{
    std::vector<Element> elements;
    for (const auto& name : names)
        elements.push_back(getElementFromString(name));
    return elements;
}

std::string getStringFromElement(Element element)
{
    return std::string(textOf(NAMES, element, "fire"));
}

Element getElementFromFbsElement(int stored)
{
    // Stored 6 reads index 5, rainbow; 0 and 9 fall outside and give fire.
    return stored >= 1 && stored <= std::ssize(STORED_ORDER) ? STORED_ORDER[stored - 1] : FIRE;
}

std::vector<Element> getElementsFromFbsElements(const std::vector<int>& stored)
{
    std::vector<Element> elements;
    for (int number : stored)
        elements.push_back(getElementFromFbsElement(number));
    return elements;
}

Element getElementFromRentalUnitType(RentalUnitType slot)
{
    const auto index = static_cast<size_t>(slot);
    // A negative slot turns into a huge unsigned index, so this one test covers both ends.
    return index < std::size(RENTAL_ORDER) ? RENTAL_ORDER[index] : FIRE;
}

float getElementRatio(Element attacker, Element defender)
{
    for (const auto& affinity : AFFINITIES) {
        if (affinity.attacker == attacker && affinity.defender == defender)
            return affinity.ratio;
    }
    return 1;
}

Element getEnemyWeakElement(Element main, const std::vector<Element>& subElements, Element enemy)
{
    Element best = main;
    for (Element element : subElements) {
        // The strict comparison lets the main element win ties, and the earlier of two equal
        // sub-elements.
        if (getElementRatio(element, enemy) > getElementRatio(best, enemy))
            best = element;
    }
    return best;
}

}
