/*
 * Checks a mission condition by looking for the mission's id in the cleared list of the player's
 * quest book entry for that quest; an empty list fails.
 */
#include "game/master/shops/rings/RingShopItemMissionCondition.h"

#include "game/master/row/JsonFields.h"
#include "game/userdata/UserData.h"

#include <algorithm>

namespace korvan {

bool RingShopItemMissionCondition::isMet() const
{
    const JsonFields book(UserData::getInstance()->findByIdentifier(UserData::TYPE_QUEST_BOOK, row.quest_master_id()));
    const std::vector<std::string> achieved = book.texts(UserData::KEY_QUESTBOOK_CLEARED_MISSION_LIST, ONLY_TEXTS);
    return std::ranges::count(achieved, row.quest_mission_master_id()) > 0;
}

}
