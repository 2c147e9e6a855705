#pragma once

#include "game/ui/unitbox/dialogs/sortPanel.h"
#include "game/userdata/settings/UnitBoxSortType.h"

namespace korvan {

// The orders that the player can choose for a list of owned units.
inline const std::vector<SortChoice<UnitBoxSortType>> UNIT_ORDERS{
    { "dialog_common_modal04.4", UnitBoxSortType::FAVORITE },
    { "dialog_common_modal04.6", UnitBoxSortType::ACQUIRE },
    { "dialog_common_modal04.8", UnitBoxSortType::RARITY },
    { "dialog_common_modal04.10", UnitBoxSortType::ATTACK },
    { "dialog_common_modal04.12", UnitBoxSortType::HEAL },
    { "dialog_common_modal04.14", UnitBoxSortType::HP },
    { "dialog_common_modal04.16", UnitBoxSortType::COST },
    { "dialog_common_modal04.18", UnitBoxSortType::ELEMENT },
    { "dialog_common_modal04.20", UnitBoxSortType::SKILL_LEVEL },
    { "dialog_common_modal04.22", UnitBoxSortType::LEVEL },
    { "dialog_common_modal04.26", UnitBoxSortType::RACE },
    { "dialog_common_modal04.27", UnitBoxSortType::SKILL },
};

}
