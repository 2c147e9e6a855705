/*
 * Translates the profile book's orders into those of the unit list and finds the label for either.
 * Both lookups walk small constant tables and give nothing when no row matches. A book order is
 * named directly if only the book has it; otherwise it is first translated and then named through
 * the unit list's table, so shared orders have one label.
 */
#include "game/userdata/settings/UnitBoxSortType.h"

#include "game/base/StringResource.h"

namespace korvan {

namespace {

// An order without a row here has no name, so a new one in the enumeration needs a row too.
constexpr struct {
    UnitBoxSortType type;
    const char* key;
} NAMES[] = {
    { UnitBoxSortType::LEVEL, "dialog_sort_button_level" },
    { UnitBoxSortType::ATTACK, "dialog_sort_button_attack" },
    { UnitBoxSortType::HEAL, "dialog_sort_button_heal" },
    { UnitBoxSortType::ACQUIRE, "dialog_sort_button_acquire" },
    { UnitBoxSortType::ELEMENT, "dialog_sort_button_element" },
    { UnitBoxSortType::SKILL_LEVEL, "dialog_sort_button_skill_level" },
    { UnitBoxSortType::HP, "dialog_sort_button_hp" },
    { UnitBoxSortType::RARITY, "dialog_sort_button_rarity" },
    { UnitBoxSortType::FAVORITE, "dialog_sort_button_favorite" },
    { UnitBoxSortType::COST, "dialog_sort_button_cost" },
    { UnitBoxSortType::RACE, "dialog_sort_button_race" },
    { UnitBoxSortType::SKILL, "dialog_sort_button_skill" },
};

// The two enumerations number the same order differently, so a cast won't do: RARITY is 8 in the
// book, but 8 in the box is FAVORITE. ACQUIRE and FAVORITE have no partner in the book.
constexpr struct {
    UnitProfileBoxSortType ofBook;
    UnitBoxSortType ofBox;
} SHARED_TYPES[] = {
    { UnitProfileBoxSortType::LEVEL, UnitBoxSortType::LEVEL },
    { UnitProfileBoxSortType::ATTACK, UnitBoxSortType::ATTACK },
    { UnitProfileBoxSortType::HEAL, UnitBoxSortType::HEAL },
    { UnitProfileBoxSortType::ELEMENT, UnitBoxSortType::ELEMENT },
    { UnitProfileBoxSortType::SKILL_LEVEL, UnitBoxSortType::SKILL_LEVEL },
    { UnitProfileBoxSortType::HP, UnitBoxSortType::HP },
    { UnitProfileBoxSortType::RARITY, UnitBoxSortType::RARITY },
    { UnitProfileBoxSortType::COST, UnitBoxSortType::COST },
    { UnitProfileBoxSortType::RACE, UnitBoxSortType::RACE },
    { UnitProfileBoxSortType::SKILL, UnitBoxSortType::SKILL },
};

}

std::optional<UnitBoxSortType> toUnitBoxSortType(UnitProfileBoxSortType type)
{
    for (const auto& [ofBook, ofBox] : SHARED_TYPES) {
        if (ofBook == type)
            return ofBox;
    }
    return std::nullopt;
}

std::optional<std::string> getSortTypeName(UnitBoxSortType type)
{
    for (const auto& [named, key] : NAMES) {
        if (named == type)
            return tableText(key);
    }
    return std::nullopt;
}

std::optional<std::string> getSortTypeName(UnitProfileBoxSortType type)
{
    // ID and GAINED have no row in SHARED_TYPES, so they must be named before the translation,
    // which would give nothing for them.
    if (type == UnitProfileBoxSortType::ID)
        return tableText("dialog_sort_button_id");
    if (type == UnitProfileBoxSortType::GAINED)
        return tableText("dialog_sort_button_gained");
    auto shared = toUnitBoxSortType(type);
    return shared ? getSortTypeName(*shared) : std::nullopt;
}

}
