/*
 * Feeds a scrolling list of detail rows and passes a touch on to the row under the finger. showIn
 * sets the scroll view and margins before the entries, and getItem fills one row for each index.
 * The row where a touch begins is kept until that touch ends or is cancelled.
 */
#include "game/screens/units/book/UnitProfileRowsLayer.h"

namespace korvan {

using namespace engine;

namespace {
constexpr float OFFSET = 5;
}

bool UnitProfileRowsLayer::init(const AssetToken& granted)
{
    token = granted;
    // Builds one row only to read its height, which getItemHeight then gives for all rows.
    rowHeight = UnitProfileDetailItemNode::create(token)->getContentSize().height;
    return ListViewLayer::init();
}

void UnitProfileRowsLayer::showIn(FastScrollView* view, std::vector<Entry> entries)
{
    setScroll(view);
    setOffsetTop(OFFSET);
    setOffsetBottom(OFFSET);
    setOffsetX(OFFSET);
    setData(std::move(entries));
}

Ref<Node> UnitProfileRowsLayer::getItem(Node* reused, int index)
{
    const Ref<UnitProfileDetailItemNode> row =
        reused ? Ref(static_cast<UnitProfileDetailItemNode*>(reused)) : UnitProfileDetailItemNode::create(token);
    row->setEntry(items[index]);
    return row;
}

bool UnitProfileRowsLayer::onTouchBeganItemNode(Point location)
{
    const int index = getTouchedIndex(location);
    if (index < 0)
        return false;
    touchedRow = static_cast<UnitProfileDetailItemNode*>(getCell(index));
    touchedRow->onTouchBegan();
    return true;
}

void UnitProfileRowsLayer::onTouchEndItemNode()
{
    // The exchange empties touchedRow first, so a row hears of one end or cancel per touch, and a
    // call without a touched row does nothing.
    if (const auto row = std::exchange(touchedRow, nullptr))
        row->onTouchEnd();
}

void UnitProfileRowsLayer::onTouchCancelledItemNode()
{
    if (const auto row = std::exchange(touchedRow, nullptr))
        row->onTouchCancelled();
}

}
