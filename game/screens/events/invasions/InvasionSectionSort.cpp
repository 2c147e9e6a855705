#include "game/screens/events/invasions/InvasionSectionSort.h"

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

struct Placed {
    Key key;
    Section section;
};

void sortByKey(InvasionSectionSort::Sections& sections, Key (*findKey)(const Section&), bool inReverse)
{
    std::vector<Placed> placed;
    for (const Section& section : sections)
        placed.push_back({ findKey(section), section });
    std::ranges::stable_sort(placed, [inReverse](const Placed& a, const Placed& b) {
        if (!a.key || !b.key)
            return a.key.has_value() && !b.key;
        return inReverse ? *a.key < *b.key : *a.key > *b.key;
    });
    std::ranges::transform(placed, sections.begin(), &Placed::section);
}

}

InvasionSectionSort::Sections InvasionSectionSort::sort(
    const Sections& sections, InvasionSectionSortType type, bool inReverse)
{
    Sections sorted = sections;
    if (const auto index = static_cast<size_t>(type); index < std::size(KEYS))
        sortByKey(sorted, KEYS[index], inReverse);
    std::ranges::stable_partition(sorted, [memories = UserData::getInstance()->getKioku()](const Section& section) {
        return section->getRequiredKioku() <= memories;
    });
    return sorted;
}

}
