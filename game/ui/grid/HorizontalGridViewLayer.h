#pragma once

#include "game/base/callIfSet.h"
#include "game/ui/grid/GridOfItems.h"
#include "game/ui/grid/HorizontalGrid.h"

namespace korvan {

// A horizontally scrolling grid with item 0 at its right end. Scroll view and offsets are set before setData, which
// measures the items and also sets the view's scroll size.
template <class Item>
class HorizontalGridViewLayer : public GridOfItems<HorizontalGrid, Item, void(engine::Node* cell, Item item)> {
private:
    void reportTap(engine::Node* cell, engine::Point, int index) final
    {
        callIfSet(this->onTouchCallback, cell, this->items[index]);
    }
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
