// What is read straight from a row, without building its record.
#include "game/userdata/UserData.h"
#include "game/userdata/rows/RowFields.h"
#include "game/userdata/units/Books.h"

#include <algorithm>

namespace korvan {

// One row for each product carries both this count and the one for parts.
int UserData::getBikeShopSetCount(const std::string& productId) const
{
    return RowFields(findByIdentifier(TYPE_BIKE_SHOP_COUNT, productId)).integer("bike_set_count");
}

int UserData::getBikeShopPartsCount(const std::string& productId) const
{
    return RowFields(findByIdentifier(TYPE_BIKE_SHOP_COUNT, productId)).integer("bike_parts_count");
}

int UserData::getMultiQuestAssistBonusCurrentCount() const
{
    return RowFields(findOwnRow(TYPE_MULTI_QUEST_ASSIST_BONUS)).number("current_count");
}

int UserData::getMultiQuestAssistBonusMaxCount() const
{
    return RowFields(findOwnRow(TYPE_MULTI_QUEST_ASSIST_BONUS)).number("max_count");
}

int UserData::getRing() const
{
    return RowFields(findOwnRow(TYPE_RING)).number("amount");
}

int UserData::getRingShopPurchaseCount(const std::string& itemId) const
{
    return RowFields(findByIdentifier(TYPE_RING_SHOP_PURCHASE_COUNT, itemId)).integer("count");
}

// Comes from the same row as the point total below, so the two belong to the same event as long as
// the row isn't replaced between the calls.
std::string UserData::getCurrentEventPointId() const
{
    return RowFields(findOwnRow(TYPE_EVENT_POINT)).text("event_point_master_id");
}

int UserData::getCurretEventPointTotal() const
{
    return RowFields(findOwnRow(TYPE_EVENT_POINT)).number("point");
}

int UserData::getRaidTotalPoint() const
{
    return RowFields(findOwnRow(TYPE_RAID_POINT)).integer("total");
}

int UserData::getRaidFinishedCount() const
{
    return RowFields(findOwnRow(TYPE_RAID_FINISHED)).integer("raid_finished");
}

// The tutorial uses this to decide whether a step that waits for a quest is open.
bool UserData::isQuestCleared(const std::string& questId) const
{
    return books::isQuestCleared(findByIdentifier(TYPE_QUEST_BOOK, questId));
}

// The time is written as decimal text while the cost stays a number. The row is filed under the
// player's id, so the id has to be known before this is called.
bool UserData::setRaidCost(int cost, long updatedAt)
{
    JsonPtr row = json::object({ { "cost", cost }, { "cost_updated_at", std::to_string(updatedAt) } });
    return insertOrUpdateAndResize(TYPE_RAID_COST, getID(), row);
}

long UserData::getLatestMailReceivedAt() const
{
    int latest = 0;
    for (const JsonPtr& mail : findRows(TYPE_MAIL))
        latest = std::max(latest, RowFields(mail).time("can_read_at"));
    return latest;
}

// Refreshes the two stored counts, which don't follow the mail rows by themselves; call it after
// mails are added, read or removed. Both come from one list, so the unread count can't exceed the
// total.
void UserData::updateMailCount()
{
    std::vector<JsonPtr> mails = findRows(TYPE_MAIL);
    // Any status other than exactly "read" counts as unread.
    auto isUnread = [](const JsonPtr& mail) { return RowFields(mail).text("status") != "read"; };
    unreadMailCount = static_cast<int>(std::ranges::count_if(mails, isUnread));
    totalMailCount = static_cast<int>(mails.size());
}

}
