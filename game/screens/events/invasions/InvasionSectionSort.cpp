/*
 * Sorts a copy of the sections in two passes: first by a key whose function is picked from a table
 * through the enumeration's value, then by a stable split that moves back what asks for more
 * memories than the player holds. The split keeps the order of the first pass within both groups,
 * so it has to run last.
 */
#include "game/screens/events/invasions/InvasionSectionSort.h"

#include "game/base/sortByKey.h"
#include "game/master/story/SectionMaster.h"
#include "game/screens/events/invasions/sectionTraits.h"
#include "game/userdata/UserData.h"
#include "game/userdata/events/invasions/InvasionUtil.h"

#include <algorithm>

namespace korvan {

namespace {

using Section = std::shared_ptr<SectionMaster>;
using Key = std::optional<long>; // the highest comes first; nothing for no place

Key findDifficulty(const Section& section)
{
    return section->getQuests().empty() ? Key() : getDifficultyNumber(getCategory(*section));
}

Key findOpening(const Section& section)
{
    const long openAt = InvasionUtil::getNearOpenAt(section);
    return openAt == 0 ? Key() : openAt;
}

Key findElement(const Section& section)
{
    const auto element = getBossElement(*section);
    return element ? Key(-static_cast<long>(*element)) : Key();
}

// In the order of the enumeration.
constexpr Key (*KEYS[])(const Section&) = { findDifficulty, findOpening, findElement };

}

InvasionSectionSort::Sections InvasionSectionSort::sort(
    const Sections& sections, InvasionSectionSortType type, bool inReverse)
{
    const auto isBefore = [inReverse](const Key& a, const Key& b) {
        // With keys 10 and 30, a > b puts 30 first and the reverse puts 10 first. An empty
        // optional is less than any value, so a > b by itself leaves it at the end.
        return a && b && inReverse ? *a < *b : a > b; // those without a place come last either way
    };
    Sections sorted = sections;
    if (const auto index = static_cast<size_t>(type); index < std::size(KEYS))
        sortByKey(sorted, KEYS[index], isBefore);
    std::ranges::stable_partition(sorted, [memories = UserData::getInstance()->getKioku()](const Section& section) {
        return section->getRequiredKioku() <= memories;
    });
    return sorted;
}

}
