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

    float offsetX = 0;
    float offsetTop = 0;
    float offsetBottom = 0;
};

}
