/*
 * Decides which offers the shop lists, in what order and with which record of the player.
 */
#include "game/screens/raid/shop/RaidShopScrollLayer.h"

#include "game/base/leadingNumber.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

void RaidShopScrollLayer::getRequiredContentAssets(AssetNames& files)
{
    for (const auto& offer : RaidShopItemMaster::getAll()) {
        if (Schedule::isCurrentOrFuture({ offer->getScheduleMasterId() }))
            RaidShopContentNode::getRequiredContentAssets(files, *RaidShopItem::create(offer->getId()));
    }
}

bool RaidShopScrollLayer::init(const AssetToken& granted, long time, Callback onReset)
{
    if (!RaidListLayer::init(granted, Resources::Layout::RaidShopInfo))
        return false;
    // makeRow hands the time and the callback to each row, so both have to be set before setData,
    // which may build rows.
    openedAt = time;
    updateCallback = std::move(onReset);
    setData(generateItemList());
    return true;
}

RaidShopScrollLayer::Items RaidShopScrollLayer::generateItemList()
{
    auto offers = RaidShopItemMaster::getAll();
    std::erase_if(offers, [](const auto& offer) { return !Schedule::canPlay(offer->getScheduleMasterId()); });
    // The sort is ascending, so the priority is negated: 5 and 2 become -5 and -2, and 5 comes
    // first. Ids compare as numbers, which puts 9 before 10.
    std::ranges::stable_sort(offers, {},
        [](const auto& offer) { return std::pair(-offer->getPriority(), leadingNumber<long>(offer->getId())); });

    Items listed;
    for (const auto& offer : offers) {
        // Where the player has no record of an offer, a newly created one is listed.
        const auto taken = RaidShopItem::get(offer->getId());
        listed.push_back(taken ? taken : RaidShopItem::create(offer->getId()));
    }
    return listed;
}

void RaidShopScrollLayer::updateItem(const std::shared_ptr<RaidShopItem>& item)
{
    const auto idOf = [](const auto& each) { return each->getRaidShopItemMaster()->getId(); };
    const auto old = std::ranges::find(items, idOf(item), idOf);
    // An offer that isn't listed is passed over, not added.
    if (old != items.end())
        *old = item;
}

}
