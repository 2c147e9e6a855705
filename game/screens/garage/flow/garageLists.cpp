/*
 * Turns the player's bikes and spare parts into the ordered lists that the garage shows. Each list
 * is a new vector made from UserData at the time of the call, so it has to be asked for again
 * after the data or the chosen order changes. The orders are stable sorts laid one over the other:
 * the last one decides, and the earlier ones settle its ties.
 */
#include "game/screens/garage/flow/garageLists.h"

#include "game/base/sortedByNumber.h"
#include "game/screens/garage/flow/GarageSort.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/bikes/BikePartsBox.h"
#include "game/userdata/decks/DeckBox.h"

#include <set>

namespace korvan::garageLists {

namespace {

// The two overloads let describe treat both kinds of box alike.
const std::shared_ptr<BikeMainParts>& partsOf(const BikeMainPartsBox& box)
{
    return box.getBikeMainParts();
}
const std::shared_ptr<BikeSubParts>& partsOf(const BikeSubPartsBox& box)
{
    return box.getBikeSubParts();
}

template <class Box>
Stock describe(const UserData::List<Box>& boxes)
{
    Stock stock;
    for (const auto& box : boxes)
        stock.push_back({ partsOf(*box), partsOf(*box)->getCount(), box->getUpdatedAt() });
    return stock;
}

void sortParts(Stock& stock, const GarageSort& sort)
{
    // Going by id first gives equal entries a fixed order, because the sort after it is stable:
    // two parts with a count of 5 each stay in the order of their ids.
    stock = sortedByNumber(std::move(stock), [](const StockedParts& entry) { return entry.parts.masterId; });
    sort.sort(stock, [](const StockedParts& entry, int type) {
        // The keys stand in the order of the types: COUNT is 1 and reads index 0, GET_ORDER is 3
        // and reads index 2. GarageSort::sort lets only 1 to 3 through, which keeps the index in
        // range.
        const int keys[] = { entry.count, entry.parts.thumbnail.rarity, entry.updatedAt };
        return keys[type - 1];
    });
}

}

void sortBikes(Bikes& bikes)
{
    BIKE_SORT.sort(bikes, [](const Bike& bike, int type) {
        const auto& mainParts = bike->getBikeMainParts();
        // Follows BikeBoxSortType in the same way. A bike without a main part counts as level 0.
        const long keys[] = { mainParts ? mainParts->getLevel() : 0, bike->getTotalPartsLevel(), bike->getCreatedAt() };
        return keys[type - 1];
    });
}

// A deck with the units of the current one counts as the current one.
Bikes listBikes()
{
    const UserData* player = UserData::getInstance();
    Bikes bikes = player->getBikeBoxList();
    sortBikes(bikes);

    using Party = std::map<int, std::string>;
    const Deck current = player->getCurrentDeck();
    std::set<std::string> ridden;
    if (const auto box = player->getDeckBox()) {
        for (const Deck& deck : box->getDecks()) {
            // Both decks are compared as the plain map they derive from, which leaves out the rest
            // of Deck.
            if (static_cast<const Party&>(deck) != static_cast<const Party&>(current))
                ridden.insert(deck.getBikeBoxId());
        }
    }
    // The current bike is tested first, so it gets 0 even if another deck has it too. With A, B,
    // C, D sorted, C current and D in another deck, the result is C, D, A, B.
    std::ranges::stable_sort(bikes, {}, [&](const Bike& bike) {
        return bike->getId() == current.getBikeBoxId() ? 0 : ridden.contains(bike->getId()) ? 1 : 2;
    });
    return bikes;
}

Stock listStock(bool isMain)
{
    const UserData* player = UserData::getInstance();
    Stock stock = isMain ? describe(player->getBikeMainPartsBoxList()) : describe(player->getBikeSubPartsBoxList());
    sortParts(stock, PARTS_LIST_SORT);
    return stock;
}

Stock listSubPartsFor(const BikeBox& bike)
{
    Stock stock = describe(UserData::getInstance()->getBikeSubPartsBoxList());
    sortParts(stock, PARTS_SELECT_SORT);

    Stock offered;
    // Fitted parts keep the bike's own order, whatever the chosen sort. One that the stock has no
    // entry for stays at a count of 0.
    for (const auto& part : bike.getBikeSubPartsList()) {
        offered.push_back({ .parts = part, .isFitted = true });
        for (const StockedParts& entry : stock) {
            if (entry.parts.masterId == part->getMasterId())
                offered.back().count = entry.count;
        }
    }
    const auto isFitted = [&](const StockedParts& entry) {
        return std::ranges::any_of(offered,
            [&](const StockedParts& other) { return other.isFitted && other.parts.masterId == entry.parts.masterId; });
    };
    // Only the stock is thinned out, so a fitted part remains in the list even with none left in
    // stock, and no part is listed a second time from the stock.
    std::erase_if(stock, [&](const StockedParts& entry) { return entry.count <= 0 || isFitted(entry); });
    offered.insert(offered.end(), stock.begin(), stock.end());
    return offered;
}

}
