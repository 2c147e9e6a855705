#pragma once

#include "game/base/callIfSet.h"
#include "game/ui/grid/HorizontalGrid.h"

namespace korvan {

// A horizontally scrolling grid with item 0 at its right end. Scroll view and offsets are set before setData, which
// measures the items and also sets the view's scroll size.
template <class Item>
class HorizontalGridViewLayer : public HorizontalGrid {
public:
    using TouchCallback = std::function<void(engine::Node* cell, Item item)>;

    void setData(std::vector<Item> newItems)
    {
        items = std::move(newItems);
        onItemsReplaced();
    }

    const std::vector<Item>& getItems() const { return items; }
    int getItemCount() const final { return static_cast<int>(items.size()); }

    const TouchCallback& getOnTouchCallback() const { return onTouchCallback; }
    void setOnTouchCallback(TouchCallback callback) { onTouchCallback = std::move(callback); }

protected:
    std::vector<Item> items;

private:
    void reportTap(engine::Node* cell, engine::Point, int index) final
    {
        callIfSet(onTouchCallback, cell, items[index]);
    }

    TouchCallback onTouchCallback;
};

// The grid of one row. It builds a node for every item to measure it, so it is for short strips.
template <class Item>
class HorizontalListViewLayer : public HorizontalGridViewLayer<Item> {
public:
    float getItemHeight() override { return 0; }
    int getColumnCount() override { return 1; }
    int getPreloadNodeCount() override { return 0; }
};

}
