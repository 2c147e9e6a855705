#pragma once

#include "game/ui/grid/GridBase.h"
#include "game/ui/scroll/FastHorizontalScrollView.h"

namespace korvan {

// The geometry of HorizontalGridViewLayer, whatever its items are: columns from the right, each as wide as its items.
// Where a column has one cell, an item width or height of 0 stands for that of the item's node.
class HorizontalGrid : public GridBase {
public:
    struct MeasuredItem {
        engine::Size size; // in whole points
        engine::Ref<engine::Node> node; // null unless one was built to measure it
    };

    void setScroll(FastHorizontalScrollView* view);
    FastHorizontalScrollView* getScroll() const { return scroll; }

    // Builds a screenful of hidden cells, unless measuring has left some.
    void prepare();

    // The columns that are kept on each side of the window.
    virtual int getPreloadNodeCount() = 0;
    virtual MeasuredItem getItemNodeSize(int index);

    // Of the items `from` up to, but without, `to`.
    float getTotalItemNodeWidth(int from, int to) const;

    float getOffsetY() const { return offsetY; }
    void setOffsetY(float offset) { offsetY = offset; }
    float getOffsetLeft() const { return offsetLeft; }
    void setOffsetLeft(float offset) { offsetLeft = offset; }
    // Centres each cell in the layer's height instead of stacking them from the bottom.
    bool getCentering() const { return centering; }
    void setCentering(bool centers) { centering = centers; }

protected:
    void onItemsReplaced();

    FastHorizontalScrollView* scroll = nullptr;
    std::vector<engine::Size> itemSizes;

private:
    ScrollViewBase* getScrollView() const override { return scroll; }
    Lines getLinesNearWindow() override;
    engine::Point getCellPosition(int index, int column, int slot) override;
    void measureItems();
    float getRightEnd() const { return getContentSize().width - getOffsetRight(); }

    std::vector<float> columnEnds; // how far the left edge of each column lies from the right end
    float offsetY = 0;
    float offsetLeft = 0;
    bool centering = false;
};

}
