#pragma once

#include "game/base/sortByKey.h"

#include <cstdlib>
#include <string>

namespace korvan {

// In the order of a number that each has as a text, mostly its id: 9 before 10. Equals keep their order.
template <class Item, class GetText, class Compare = std::less<>>
std::vector<Item> sortedByNumber(std::vector<Item> items, GetText getText, Compare isBefore = {})
{
    const auto getNumber = [&](const Item& item) {
        const std::string& text = std::invoke(getText, item);
        return std::strtoll(text.c_str(), nullptr, 10);
    };
    sortByKey(items, getNumber, isBefore);
    return items;
}

}
