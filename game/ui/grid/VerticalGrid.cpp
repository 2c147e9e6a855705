/*
 * Stacks rows of equal height downwards from the layer's top edge. New items or a new extra node
 * lead to resize, which sets the height and then has the cells placed again, because their
 * positions depend on it. The scroll view learns of the height only through fitScrollSize.
 */
#include "game/ui/grid/VerticalGrid.h"

namespace korvan {

using namespace engine;

namespace {
int countFitting(float room, float cell)
{
    // A one-column list has a width of 0, which counts as one cell across.
    return cell > 0 ? static_cast<int>(room / cell) : 1;
}
}

void VerticalGrid::setScroll(FastScrollView* view)
{
    scroll = view;
    resize(getContentSize().height);
}

void VerticalGrid::fitScrollSize()
{
    scroll->setScrollSize({ scroll->getContentSize().width, getContentSize().height });
}

void VerticalGrid::prepare()
{
    if (!scroll || getItemCount() == 0)
        return;
    Size window = scroll->getContentSize();
    int screenful =
        countFitting(window.width - getOffsetRight(), getItemWidth()) * countFitting(window.height, getItemHeight());
    while (getPoolSize() < screenful)
        addToPool(getItem(nullptr, 0));
}

void VerticalGrid::setExtraFirstNode(Ref<Node> node)
{
    removeChild(extraFirstNode);
    extraFirstNode = std::move(node);
    setOffsetIndex(extraFirstNode ? 1 : 0);
    if (extraFirstNode)
        addChild(extraFirstNode);
    onItemsReplaced();
}

bool VerticalGrid::isOnExtraFirstNode(Point location) const
{
    return extraFirstNode && scroll && scroll->getViewRect().contains(location)
        && extraFirstNode->getWorldBoundingBox().contains(location);
}

void VerticalGrid::onItemsReplaced()
{
    dropTouch();
    resize(static_cast<float>(getLineCount()) * getItemHeight() + offsetTop + offsetBottom);
    if (extraFirstNode)
        extraFirstNode->setPosition(getCellPosition(0, 0, 0));
}

void VerticalGrid::resize(float height)
{
    if (scroll) {
        Size window = scroll->getContentSize();
        // A grid lower than the window is stretched to it, so that its rows start at the window's
        // top.
        setContentSize({ window.width + getOffsetRight(), std::max(height, window.height) });
    } else {
        setContentSize({ getContentSize().width, height });
    }
    refresh();
}

// The rows that the window touches, and the one above them.
GridBase::Lines VerticalGrid::getLinesNearWindow()
{
    float rowHeight = std::max(getItemHeight(), 1.f);
    // Both edges are distances down from the first row's top. A height of 1000, the scroll layer
    // at -700, a window of 300 and rows of 100 give edges 0 and 300, so rows -1 to 2; the caller
    // clamps the -1.
    float windowBottom = getContentSize().height - offsetTop + scroll->getScrollLayer()->getPositionY();
    float windowTop = windowBottom - scroll->getContentSize().height;
    return { static_cast<int>(std::floor(windowTop / rowHeight)) - 1,
        static_cast<int>(std::ceil(windowBottom / rowHeight)) - 1 };
}

Point VerticalGrid::getCellPosition(int, int row, int column)
{
    return { offsetX + static_cast<float>(column) * getItemWidth(),
        getContentSize().height - offsetTop - static_cast<float>(row + 1) * getItemHeight() };
}

}
