#pragma once

#include "game/base/leadingNumber.h"
#include "game/base/sortByKey.h"

namespace korvan {

// In the order of a number that each has as a text, mostly its id: 9 before 10. Equals keep their order.
template <class Item, class GetText, class Compare = std::less<>>
std::vector<Item> sortedByNumber(std::vector<Item> items, GetText getText, Compare isBefore = {})
{
    const auto getNumber = [&](const Item& item) { return leadingNumber<long long>(std::invoke(getText, item)); };
    sortByKey(items, getNumber, isBefore);
    return items;
}

}
