/*
 * Narrows the packed rows to those whose schedules can be played at the time of the call.
 */
#include "game/master/story/QuestStoryRecommendOrderMaster.h"

#include "game/base/sortedByNumber.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

std::shared_ptr<QuestStoryRecommendOrderMaster> QuestStoryRecommendOrderMaster::get(const std::string& id)
{
    auto order = PackedRow::get(id);
    // A closed row gives null just as an unknown id does, so callers can't tell them apart.
    return order && Schedule::canPlay(order->getScheduleIds()) ? order : nullptr;
}

std::vector<std::shared_ptr<QuestStoryRecommendOrderMaster>> QuestStoryRecommendOrderMaster::getAllOrderByAsc()
{
    auto orders = getAll();
    std::erase_if(orders, [](const auto& order) { return !Schedule::canPlay(order->getScheduleIds()); });
    // By number, "9" comes before "10", which a comparison as text would reverse.
    return sortedByNumber(std::move(orders), &QuestStoryRecommendOrderMaster::getId);
}

}
