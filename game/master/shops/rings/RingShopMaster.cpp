/*
 * Finds the ring shop to show, by schedule and by the player's quest book.
 */
#include "game/master/shops/rings/RingShopMaster.h"

#include "game/userdata/UserData.h"
#include "game/userdata/clock/Schedule.h"

#include <algorithm>

namespace korvan {

// An entry in the quest book is enough, cleared or not. A shop that lists no quests passes.
bool RingShopMaster::meetQuestCondition() const
{
    return std::ranges::all_of(getVisibleQuestMasterIdList(), [](const std::string& questId) {
        return UserData::getInstance()->findByIdentifier(UserData::TYPE_QUEST_BOOK, questId) != nullptr;
    });
}

// Skips the quest condition, so this can be true while `getOpenRingShop` returns null.
bool RingShopMaster::isRingOpen()
{
    return std::ranges::any_of(getAll(), [](const auto& shop) { return Schedule::canPlay(shop->getScheduleIds()); });
}

std::shared_ptr<RingShopMaster> RingShopMaster::getOpenRingShop()
{
    for (const auto& shop : getAll()) {
        if (Schedule::canPlay(shop->getScheduleIds()) && shop->meetQuestCondition())
            return shop;
    }
    return nullptr;
}

}
