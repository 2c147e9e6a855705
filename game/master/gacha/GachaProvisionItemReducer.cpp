/*
 * Works out the rate text of each unit and artifact in a pool. The build goes through the rate
 * groups, splits the lots of each by kind and hands each kind to store, which merges lots by id
 * and files the results by count and group.
 */
#include "game/master/gacha/GachaProvisionItemReducer.h"

#include "game/master/gacha/GachaItem.h"

namespace korvan {

namespace {

// The lots share the group's rate evenly, and a thing has the shares of all its lots.
void store(
    GachaProvisions::ItemMap& items, const GachaRateGroup::RateGroup& group, std::vector<GachaProvisionItem> lots)
{
    // Counts lots, not distinct things. With 4 lots and a group rate of 300 (3%), a thing with 2
    // lots gets 2 * 7500 / 10 = 1500, shown as 1.500%. Without lots the second loop doesn't run,
    // so nothing is divided by 0.
    const int total = static_cast<int>(lots.size());
    std::map<std::string, GachaProvisionItem> byId;
    for (GachaProvisionItem& lot : lots) {
        // For an id already in the map, try_emplace changes nothing, and only the count grows.
        const auto [known, isNew] = byId.try_emplace(lot.id, std::move(lot));
        known->second.count += isNew ? 0 : 1;
    }
    for (auto& [id, item] : byId) {
        item.rateText = item.generateRateString(group.getRateInt(), total);
        items[item.count][group.getGroupId()].push_back(std::move(item));
    }
}

}

GachaProvisions GachaProvisionItemReducer::build(const std::string& gachaContentId)
{
    GachaProvisions provisions;
    const auto rates = GachaRateGroup::get(gachaContentId);
    if (!rates)
        return provisions;

    provisions.groups = rates->getGroupIDAscSortedGroups();
    for (const auto& group : provisions.groups) {
        std::vector<GachaProvisionItem> units;
        std::vector<GachaProvisionItem> artifacts;
        for (const auto& lot : GachaItem::getItems(gachaContentId, group->getGroupId())) {
            // A lot that yields no item is left out of the total as well, so the others share the
            // group's rate among themselves.
            if (auto item = lot->toProvisionItem())
                (item->type == GachaProvisionItem::UNIT ? units : artifacts).push_back(std::move(*item));
        }
        store(provisions.units, *group, std::move(units));
        store(provisions.artifacts, *group, std::move(artifacts));
    }
    return provisions;
}

}
