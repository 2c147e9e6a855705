#pragma once

#include "engine/scene/Layer.h"
#include "game/ui/Press.h"

namespace korvan {

class ScrollViewBase;

// What the grids of both directions share: nodes only for the cells near the scroll view's window, a pool of hidden
// nodes for the others, and taps and long presses on cells. A line is a row of a vertical grid, a column of a
// horizontal one. The grid lies at (0, 0) of its scroll view's scroll layer.
class GridBase : public engine::Layer {
public:
    struct Cell {
        int index;
        engine::Ref<engine::Node> node;
    };

    bool init() { return true; }

    // The node that shows an item, never null: `reused`, filled afresh, or a new one when that is null. A node that is
    // offered and not taken is dropped.
    virtual engine::Ref<engine::Node> getItem(engine::Node* reused, int index) = 0;
    virtual float getItemWidth() = 0;
    virtual float getItemHeight() = 0;
    // The cells of one line.
    virtual int getColumnCount() = 0;
    virtual int getItemCount() const = 0;

    // Has every cell filled again before the next drawing: for items that were changed or sorted in place.
    void refresh();

    // Brings the cells in line with the window. It runs every frame, after the scroll view has moved.
    void updateVisibleRect();

    const std::vector<Cell>& getCells() const { return cells; }
    // Null while the item is out of sight.
    engine::Node* getCell(int index) const;
    // The item under a point of the window; -1 for none.
    int getTouchedIndex(engine::Point location) const;

    // The empty cells ahead of item 0.
    int getOffsetIndex() const { return offsetIndex; }
    void setOffsetIndex(int count) { offsetIndex = count; }
    float getOffsetRight() const { return offsetRight; }
    void setOffsetRight(float offset) { offsetRight = offset; }

    void onEnter() override;

protected:
    struct Lines {
        int first = -1;
        int last = -1;

        bool operator==(const Lines&) const = default;
    };

    GridBase();

    int getLineCount();
    int getPoolSize() const { return static_cast<int>(nodePool.size()); }
    void addToPool(engine::Ref<engine::Node> node);
    void dropPool();
    // The finger that is down no longer means the item that it touched: for new items, and where a long press is no
    // tap.
    void dropTouch() { press.spoil(); }

private:
    virtual ScrollViewBase* getScrollView() const = 0;
    // May reach past both ends.
    virtual Lines getLinesNearWindow() = 0;
    virtual engine::Point getCellPosition(int index, int line, int slot) = 0;
    virtual void reportTap(engine::Node* cell, engine::Point location, int index) = 0;
    virtual void reportLongPress(engine::Node*, engine::Point, int) {}

    void recycleOutside(int firstIndex, int lastIndex);
    void fillCell(int index, int line, int slot);

    bool beginTouch(const engine::Touch& touch);
    void endTouch(const engine::Touch& touch);
    void onLongPressed();
    engine::Ref<engine::Node> getTouchedCell() const;

    // Both hold a screenful, and as plain vectors they stop allocating once they have grown to that.
    std::vector<Cell> cells;
    std::vector<engine::Ref<engine::Node>> nodePool; // first in, first out
    Lines shownLines;
    int offsetIndex = 0;
    float offsetRight = 0;
    Press press{ *this };
    int touchedIndex = -1;
    engine::Point touchLocation;
};

}
