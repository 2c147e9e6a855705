/*
 * Decides which invasion sections pass the chosen types. isExclude sorts each type into its group,
 * notes per group whether the section matched one of them, and excludes it if an asked group had
 * no match; filter applies that to a copy of the list. The tests rely on the order of
 * InvasionSectionFilterType, as groups and numbers are reckoned from positions in it.
 */
#include "game/screens/events/invasions/InvasionSectionFilter.h"

#include "game/screens/events/invasions/sectionTraits.h"

#include <algorithm>
#include <array>

namespace korvan {

namespace {

using Type = InvasionSectionFilterType;

enum Group { KIND, ELEMENT, DIFFICULTY, GROUP_COUNT };

Group getGroup(Type type)
{
    if (type <= Type::TENSEI)
        return KIND;
    return type <= Type::ELEMENT_DARK ? ELEMENT : DIFFICULTY;
}

// The last type takes all that is harder too.
bool hasDifficulty(int number, Type type)
{
    // DIFFICULTY_3 has the value 9 and DIFFICULTY_1 the value 7, so 1 + 9 - 7 gives 3.
    const int wanted = 1 + static_cast<int>(type) - static_cast<int>(Type::DIFFICULTY_1);
    return type == Type::DIFFICULTY_9 ? number >= wanted : number == wanted;
}

bool hasElement(const SectionMaster& section, Type type)
{
    const auto element = getBossElement(section);
    // The boss's element has to count from 0 in the order that the filter types have from
    // ELEMENT_FIRE on.
    return element && static_cast<int>(*element) == static_cast<int>(type) - static_cast<int>(Type::ELEMENT_FIRE);
}

bool passes(const SectionMaster& section, Type type)
{
    switch (getGroup(type)) {
    case KIND: return getCategory(section).starts_with(type == Type::KOURIN ? "kourin_" : "tensei_");
    case ELEMENT: return hasElement(section, type);
    default: return hasDifficulty(getDifficultyNumber(getCategory(section)), type);
    }
}

}

bool InvasionSectionFilter::isExclude(const Section& section, const Types& types)
{
    std::array<std::optional<bool>, GROUP_COUNT> passed; // nothing for a group that wasn't asked for
    for (const Type type : types) {
        if (type < Type::KOURIN || type > Type::DIFFICULTY_9)
            continue;
        std::optional<bool>& group = passed[getGroup(type)];
        group = group.value_or(false) || passes(*section, type);
    }
    // With KOURIN and TENSEI chosen one match is enough, but adding ELEMENT_FIRE requires fire as
    // well. Without types nothing is false.
    return std::ranges::count(passed, std::optional(false)) > 0;
}

std::vector<InvasionSectionFilter::Section> InvasionSectionFilter::filter(
    const std::vector<Section>& sections, const Types& types)
{
    std::vector<Section> kept = sections;
    std::erase_if(kept, [&](const Section& section) { return isExclude(section, types); });
    return kept;
}

}
