#pragma once

#include "game/base/callIfSet.h"
#include "game/ui/grid/GridOfItems.h"
#include "game/ui/grid/VerticalGrid.h"

namespace korvan {

// A vertically scrolling grid of any number of items. A screen derives from it and supplies getItem, the cell size and
// the column count. The grid sizes itself, but not its scroll view:
//
//     grid->setScroll(view);
//     grid->setData(units);
//     grid->prepare();
//     view->getScrollLayer()->addChild(grid);
//     grid->fitScrollSize();
template <class Item>
class GridViewLayer
    : public GridOfItems<VerticalGrid, Item, void(engine::Node* cell, engine::Point location, Item item)> {
public:
    using typename GridViewLayer::GridOfItems::TouchCallback;

    // Lifting the finger after a long press still counts as a tap.
    const TouchCallback& getOnLongTouchCallback() const { return onLongTouchCallback; }
    void setOnLongTouchCallback(TouchCallback callback) { onLongTouchCallback = std::move(callback); }

private:
    void reportTap(engine::Node* cell, engine::Point location, int index) final
    {
        callIfSet(this->onTouchCallback, cell, location, this->items[index]);
    }

    void reportLongPress(engine::Node* cell, engine::Point location, int index) final
    {
        callIfSet(onLongTouchCallback, cell, location, this->items[index]);
    }

    TouchCallback onLongTouchCallback;
};

// The grid of one column.
template <class Item>
class ListViewLayer : public GridViewLayer<Item> {
public:
    float getItemWidth() override { return 0; }
    int getColumnCount() override { return 1; }
};

}
