#include "game/app/unitbox/UnitBoxSortType.h"

#include "game/base/StringResource.h"

namespace korvan {

namespace {

// In the order of the enumeration.
constexpr const char* NAME_KEYS[] = {
    "dialog_sort_button_level",
    "dialog_sort_button_attack",
    "dialog_sort_button_heal",
    "dialog_sort_button_acquire",
    "dialog_sort_button_element",
    "dialog_sort_button_skill_level",
    "dialog_sort_button_hp",
    "dialog_sort_button_rarity",
    "dialog_sort_button_favorite",
    "dialog_sort_button_cost",
    "dialog_sort_button_race",
    "dialog_sort_button_skill",
};

}

std::optional<std::string> getSortTypeName(UnitBoxSortType type)
{
    auto index = static_cast<size_t>(type);
    if (index >= std::size(NAME_KEYS))
        return std::nullopt;
    return tableText(NAME_KEYS[index]);
}

}
