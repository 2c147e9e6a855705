/*
 * Moves a small set of nodes along with the window. Each frame the range of lines near it is
 * compared with the one shown last; on a change, cells outside it go to the pool and the gaps are
 * filled through getItem. A touch keeps only an index, and its node is looked up again when the
 * tap or long press is reported, as the cell may have been recycled meanwhile.
 */
#include "game/ui/grid/GridBase.h"

#include "game/ui/scroll/ScrollViewBase.h"

namespace korvan {

using namespace engine;

GridBase::GridBase()
{
    addListener({
        .onBegan = [this](const Touch& touch) { return beginTouch(touch); },
        .onMoved =
            [this](const Touch& touch) {
                touchLocation = touch.location;
                press.move(touch);
            },
        .onEnded = [this](const Touch& touch) { endTouch(touch); },
        .onCancelled = [this](const Touch&) { press.end(); },
    });
}

void GridBase::onEnter()
{
    Layer::onEnter();
    // After the actions: a fling covers several lines in a frame, which would else be drawn empty.
    scheduleEveryFrame("cells", [this](float) { updateVisibleRect(); }, Phase::Bindings);
}

void GridBase::refresh()
{
    // No index lies between 0 and -1, so every cell is pooled. The reset range of -1 to -1 equals
    // no clamped one, which forces a new fill.
    recycleOutside(0, -1);
    shownLines = {};
}

void GridBase::updateVisibleRect()
{
    int lineCount = getLineCount();
    if (!getScrollView() || lineCount == 0)
        return refresh();

    Lines near = getLinesNearWindow();
    Lines lines{ std::clamp(near.first, 0, lineCount - 1), std::clamp(near.last, 0, lineCount - 1) };
    if (std::exchange(shownLines, lines) == lines)
        return;

    int slots = getColumnCount();
    recycleOutside(lines.first * slots - offsetIndex, (lines.last + 1) * slots - offsetIndex - 1);
    for (int line = lines.last; line >= lines.first; --line) {
        for (int slot = 0; slot < slots; ++slot)
            fillCell(line * slots + slot - offsetIndex, line, slot);
    }
}

Node* GridBase::getCell(int index) const
{
    auto cell = std::ranges::find(cells, index, &Cell::index);
    return cell == cells.end() ? nullptr : cell->node.get();
}

int GridBase::getTouchedIndex(Point location) const
{
    if (!getScrollView() || !getScrollView()->getWorldBoundingBox().contains(location))
        return -1;
    auto isTouched = [&](const Cell& cell) { return cell.node->getWorldBoundingBox().contains(location); };
    auto cell = std::ranges::find_if(cells, isTouched);
    return cell == cells.end() ? -1 : cell->index;
}

int GridBase::getLineCount()
{
    int slots = std::max(getColumnCount(), 1);
    // Rounds up: an offset of 1 and 6 items in 3 columns give (1 + 6 + 2) / 3 = 3 lines.
    return std::max(offsetIndex + getItemCount() + slots - 1, 0) / slots;
}

void GridBase::addToPool(Ref<Node> node)
{
    // A pooled node stays a child of the grid, so reusing it only takes making it visible.
    node->setVisible(false);
    if (!node->getParent())
        addChild(node);
    nodePool.push_back(std::move(node));
}

void GridBase::dropPool()
{
    for (auto& node : std::exchange(nodePool, {}))
        node->removeFromParent();
}

void GridBase::recycleOutside(int firstIndex, int lastIndex)
{
    auto isOutside = [=](const Cell& cell) { return cell.index < firstIndex || cell.index > lastIndex; };
    for (const Cell& cell : cells) {
        if (isOutside(cell))
            addToPool(cell.node);
    }
    std::erase_if(cells, isOutside);
}

void GridBase::fillCell(int index, int line, int slot)
{
    // The outer lines can have slots without an item, and a cell that stayed in range keeps its
    // node.
    if (index < 0 || index >= getItemCount() || getCell(index))
        return;

    Ref<Node> offered;
    if (!nodePool.empty()) {
        offered = nodePool.front();
        nodePool.erase(nodePool.begin());
    }
    Ref<Node> node = getItem(offered, index);
    if (offered && offered != node)
        offered->removeFromParent();

    node->setVisible(true);
    node->setPosition(getCellPosition(index, line, slot));
    if (!node->getParent())
        addChild(node);
    cells.push_back({ index, std::move(node) });
}

bool GridBase::beginTouch(const Touch& touch)
{
    dropTouch();
    touchedIndex = getTouchedIndex(touch.location);
    if (touchedIndex < 0)
        return false;

    touchLocation = touch.location;
    press.begin([this] {
        onLongPressed();
        return false;
    });
    return true;
}

void GridBase::endTouch(const Touch& touch)
{
    Ref<Node> cell = getTouchedCell();
    if (press.end() && cell)
        reportTap(cell, touch.location, touchedIndex);
}

void GridBase::onLongPressed()
{
    if (Ref<Node> cell = getTouchedCell())
        reportLongPress(cell, touchLocation, touchedIndex);
}

// A hidden list may lie under another one, and must not answer for it.
Ref<Node> GridBase::getTouchedCell() const
{
    bool isShown = getScrollView() && getScrollView()->isVisibleInTree();
    // The items may have become fewer since the finger went down, and a cell that was recycled
    // gives null; either way nothing is reported.
    return isShown && touchedIndex < getItemCount() ? getCell(touchedIndex) : nullptr;
}
}
