#pragma once

#include <functional>
#include <vector>

namespace korvan {

// Gives the geometry of a grid its items, and the callback for a tap on one.
template <class Geometry, class Item, class Callback>
class GridOfItems : public Geometry {
public:
    using TouchCallback = std::function<Callback>;

    void setData(std::vector<Item> newItems)
    {
        items = std::move(newItems);
        Geometry::onItemsReplaced();
    }

    const std::vector<Item>& getItems() const { return items; }
    int getItemCount() const final { return static_cast<int>(items.size()); }

    const TouchCallback& getOnTouchCallback() const { return onTouchCallback; }
    void setOnTouchCallback(TouchCallback callback) { onTouchCallback = std::move(callback); }

protected:
    std::vector<Item> items;
    TouchCallback onTouchCallback;
};

}
