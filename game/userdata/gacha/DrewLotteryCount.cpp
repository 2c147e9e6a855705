/*
 * Turns a user's row of draw counts into a list with one entry for each element of
 * "lottery_count", and answers questions by gacha id from it. The group total goes through the
 * same lookup as a single count, so a gacha without an entry adds 0.
 */
#include "game/userdata/gacha/DrewLotteryCount.h"

#include "game/base/LazyJSON.h"
#include "game/master/schema/gacha_rows.h"

#include <algorithm>
#include <set>

namespace korvan {

DrewLotteryCount::DrewLotteryCount(json_t* row)
    : userId(LazyJSON::getStringByPath(row, "user_id"))
{
    for (json_t* entry : json::items(json_object_get(row, "lottery_count")))
        entries.push_back(std::make_shared<DrewLotteryData>(entry));
}

std::shared_ptr<DrewLotteryData> DrewLotteryCount::getByGachaMasterId(const std::string& id) const
{
    auto found = std::ranges::find(entries, id, &DrewLotteryData::getGachaMasterId);
    return found == entries.end() ? nullptr : *found;
}

int DrewLotteryCount::getMultipleCountByGachaMasterId(const std::string& id) const
{
    auto entry = getByGachaMasterId(id);
    return entry ? entry->getMultipleCount() : 0;
}

int DrewLotteryCount::getLoopGachaCount(const std::string& gachaId) const
{
    std::vector<std::string> group = rows::Gacha2::find(gachaId).loop_gacha_master_ids();
    int count = 0;
    // The set drops repeated ids, so a gacha listed twice is counted once: a group of a, b, a with
    // counts 3 and 2 gives 5, not 8.
    for (const std::string& id : std::set(group.begin(), group.end()))
        count += getMultipleCountByGachaMasterId(id);
    return count;
}

}
