#pragma once

#include <algorithm>
#include <functional>
#include <utility>
#include <vector>

namespace korvan {

// Sorts by a key that is worked out once for each item, and not for each comparison. Equals keep their order.
template <class Item, class GetKey, class Compare = std::less<>>
void sortByKey(std::vector<Item>& items, GetKey getKey, Compare isBefore = {})
{
    using Key = std::decay_t<std::invoke_result_t<GetKey&, const Item&>>;
    std::vector<std::pair<Key, Item>> keyed;
    keyed.reserve(items.size());
    for (Item& item : items) {
        Key key = std::invoke(getKey, std::as_const(item));
        keyed.emplace_back(std::move(key), std::move(item));
    }
    std::ranges::stable_sort(keyed, isBefore, &std::pair<Key, Item>::first);
    std::ranges::transform(keyed, items.begin(), [](auto& pair) { return std::move(pair.second); });
}

}
