/*
 * Works out the name and count of what an offer gives, and whether the player's stock can take it.
 */
#include "game/screens/raid/shop/RaidShopReward.h"

#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/raids/RaidItemMaster.h"
#include "game/master/raids/goods/RaidShopItemMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/userdata/raids/RaidItem.h"

namespace korvan {

namespace {

template <class Master>
std::string getName(const std::string& masterId)
{
    // An id without a master gives an empty name.
    const auto master = getNamed<Master>(masterId);
    return master ? master->getName() : "";
}

}

// Only material comes in stacks, so any other unit has none that could overflow.
RaidShopReward RaidShopReward::of(const RaidShopItemMaster& offer)
{
    if (const auto item = offer.getRaidItem()) {
        const std::string id = item->getRaidItemMasterId();
        const auto held = RaidItem::get(id);
        // No record counts as nothing held. Holding 3 and getting 5 makes 8, which fits if
        // MAX_QUANTITY is 8 or more.
        const int total = item->getCount() + (held ? held->getQuantity() : 0);
        return { getName<RaidItemMaster>(id), item->getCount(), total <= RaidItem::MAX_QUANTITY };
    }
    if (const auto unit = offer.getUnit()) {
        const std::string id = unit->getUnitMasterId();
        const auto stack = MaterialUnit::get(id);
        const int total = unit->getCount() + (stack ? stack->getCount() : 0);
        return { getName<UnitMaster>(id), unit->getCount(), total <= MaterialUnit::MAX_LIMIT_COUNT };
    }
    // Tickets and the fallback leave fitsStock at its default of true; the fallback also leaves
    // count at 0.
    if (const auto ticket = offer.getGachaTicket())
        return { getName<GachaTicketMaster>(ticket->getGachaTicketMasterId()), ticket->getCount() };
    return { offer.getName() };
}

}
