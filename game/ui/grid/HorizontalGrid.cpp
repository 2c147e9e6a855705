/*
 * Places columns leftwards from the right end by running sums of their widths. New items are all
 * measured first, then the layer and the scroll view are sized from the last sum. Finding the
 * columns near the window is a binary search in the sums.
 */
#include "game/ui/grid/HorizontalGrid.h"

namespace korvan {

using namespace engine;

void HorizontalGrid::setScroll(FastHorizontalScrollView* view)
{
    scroll = view;
    Size window = scroll->getContentSize();
    setContentSize({ std::max(getContentSize().width, window.width), window.height });
    refresh();
}

void HorizontalGrid::prepare()
{
    if (!scroll || getPoolSize() > 0)
        return;
    float room = scroll->getContentSize().width * static_cast<float>(getColumnCount());
    // The room is the window's width once per cell of a column: 300 points, 2 cells and items 100
    // wide make 6 nodes.
    for (int index = static_cast<int>(itemSizes.size()) - 1; index >= 0 && room > 0; --index) {
        addToPool(getItem(nullptr, index));
        room -= itemSizes[index].width;
    }
}

HorizontalGrid::MeasuredItem HorizontalGrid::getItemNodeSize(int index)
{
    Size size{ std::trunc(getItemWidth()), std::trunc(getItemHeight()) };
    if (getColumnCount() != 1)
        return { size, nullptr };

    Ref<Node> node = getItem(nullptr, index);
    if (size.width == 0)
        size.width = std::trunc(node->getContentSize().width);
    if (size.height == 0)
        size.height = std::trunc(node->getContentSize().height);
    return { size, node };
}

float HorizontalGrid::getTotalItemNodeWidth(int from, int to) const
{
    float total = 0;
    for (int index = std::max(from, 0); index < std::min(to, static_cast<int>(itemSizes.size())); ++index)
        total += itemSizes[index].width;
    return total;
}

void HorizontalGrid::onItemsReplaced()
{
    dropTouch();
    // This pools the shown cells, so that dropPool removes them as well. Both come before
    // measuring, which puts new nodes in the pool.
    refresh();
    dropPool();
    measureItems();

    float width = (columnEnds.empty() ? 0 : columnEnds.back()) + offsetLeft + getOffsetRight();
    if (scroll) {
        scroll->setScrollSize({ width, scroll->getContentSize().height });
        width = std::max(width, scroll->getContentSize().width);
    }
    setContentSize({ width, getContentSize().height });
}

void HorizontalGrid::measureItems()
{
    int count = getItemCount();
    itemSizes.assign(count, {});
    // Goes from last to first, as updateVisibleRect does. The pool is first in, first out, so when
    // all columns are in range each cell is offered the node that measured it.
    for (int index = count - 1; index >= 0; --index) {
        MeasuredItem item = getItemNodeSize(index);
        itemSizes[index] = item.size;
        if (item.node)
            addToPool(item.node);
    }

    columnEnds.clear();
    float end = 0;
    for (int column = 0; count > 0 && column < getLineCount(); ++column) {
        end += itemSizes[std::max(column * getColumnCount() - getOffsetIndex(), 0)].width;
        columnEnds.push_back(end);
    }
}

GridBase::Lines HorizontalGrid::getLinesNearWindow()
{
    // Both edges are distances from the right end. With that end at 1000, the scroll layer at -700
    // and a window of 300, they are 300 and 0; column ends of 100, 200, 300 and 400 then give
    // columns 0 to 2.
    float windowLeft = getRightEnd() + scroll->getScrollLayer()->getPositionX();
    float windowRight = windowLeft - scroll->getContentSize().width;
    auto first = static_cast<int>(std::ranges::upper_bound(columnEnds, windowRight) - columnEnds.begin());
    auto last = static_cast<int>(std::ranges::lower_bound(columnEnds, windowLeft) - columnEnds.begin());
    return { first - getPreloadNodeCount(), last + getPreloadNodeCount() };
}

Point HorizontalGrid::getCellPosition(int index, int column, int slot)
{
    float y = centering ? (getContentSize().height - itemSizes.at(index).height) / 2
                        : static_cast<float>(slot) * getItemHeight();
    return { getRightEnd() - columnEnds.at(column), offsetY + y };
}

}
