#pragma once

#include "game/ui/grid/GridBase.h"
#include "game/ui/scroll/FastScrollView.h"

namespace korvan {

// The geometry of GridViewLayer, whatever its items are: cells of one size in rows from the top.
class VerticalGrid : public GridBase {
public:
    void setScroll(FastScrollView* view);
    FastScrollView* getScroll() const { return scroll; }

    // Gives the scroll view the grid's height.
    void fitScrollSize();

    // Builds a screenful of hidden cells, so that scrolling needn't.
    void prepare();

    // A node in the first cell, ahead of the items, which keeps that place when they change; null for none. The scroll
    // view takes its new size afterwards, as after `setData`.
    void setExtraFirstNode(engine::Ref<engine::Node> node);
    engine::Node* getExtraFirstNode() const { return extraFirstNode; }
    // Whether a touch there would reach it through the scroll view's window.
    bool isOnExtraFirstNode(engine::Point location) const;

    float getOffsetX() const { return offsetX; }
    void setOffsetX(float offset) { offsetX = offset; }
    float getOffsetTop() const { return offsetTop; }
    void setOffsetTop(float offset) { offsetTop = offset; }
    float getOffsetBottom() const { return offsetBottom; }
    void setOffsetBottom(float offset) { offsetBottom = offset; }

protected:
    void onItemsReplaced();

    FastScrollView* scroll = nullptr;

private:
    ScrollViewBase* getScrollView() const override { return scroll; }
    Lines getLinesNearWindow() override;
    engine::Point getCellPosition(int index, int row, int column) override;
    void resize(float height);

    engine::Ref<engine::Node> extraFirstNode;
    float offsetX = 0;
    float offsetTop = 0;
    float offsetBottom = 0;
};

}
