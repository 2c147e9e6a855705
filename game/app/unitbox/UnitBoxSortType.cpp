#include "game/app/unitbox/UnitBoxSortType.h"

#include "game/base/StringResource.h"

#include <span>

namespace korvan {

namespace {

// Both in the order of their enumeration.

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

constexpr const char* PROFILE_NAME_KEYS[] = {
    "dialog_sort_button_id",
    "dialog_sort_button_gained",
    "dialog_sort_button_level",
    "dialog_sort_button_attack",
    "dialog_sort_button_heal",
    "dialog_sort_button_element",
    "dialog_sort_button_skill_level",
    "dialog_sort_button_hp",
    "dialog_sort_button_rarity",
    "dialog_sort_button_cost",
    "dialog_sort_button_race",
    "dialog_sort_button_skill",
};

std::optional<std::string> getName(std::span<const char* const> keys, int type)
{
    auto index = static_cast<size_t>(type);
    if (index >= keys.size())
        return std::nullopt;
    return tableText(keys[index]);
}

}

std::optional<std::string> getSortTypeName(UnitBoxSortType type)
{
    return getName(NAME_KEYS, static_cast<int>(type));
}

std::optional<std::string> getSortTypeName(UnitProfileBoxSortType type)
{
    return getName(PROFILE_NAME_KEYS, static_cast<int>(type));
}

}
