/*
 * Holds the scroll view and bar of one mission window and puts a new HomeOrderScrollLayer into
 * them for each group it lists. Taps in the list come back through two callbacks, which pass them
 * on to onRowTapped and onGainClicked after a check. scrollRefresh, in contrast, updates the rows
 * of the list that is already there.
 */
#include "game/screens/home/missions/HomeOrderLayer.h"

#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/VerticalScrollBar.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { SCROLL_VIEW = 1, SCROLL_BAR = 2, LIST = 4 };
}

Ref<HomeOrderLayer> HomeOrderLayer::create(const AssetToken& token, const std::string& groupId)
{
    return engine::create<HomeOrderLayer>(token, groupId);
}

void HomeOrderLayer::getRequiredAssets(AssetNames& files)
{
    HomeOrderScrollLayer::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    files.insert(Resources::getPath(Resources::Layout::OrderListWindowVer2));
}

bool HomeOrderLayer::init(const AssetToken& token, const std::string& firstGroupId)
{
    auto* layout = addLayout(*this, token, Resources::Layout::OrderListWindowVer2);
    scroll = childOf<FastScrollView>(layout->child(LIST), SCROLL_VIEW);
    scrollBar = childOf<VerticalScrollBar>(layout->child(LIST), SCROLL_BAR);

    groupId = firstGroupId;
    updateScrollLayer(token, firstGroupId);
    return true;
}

void HomeOrderLayer::updateScrollLayer(const AssetToken& token, const std::string& newGroupId)
{
    // Must be read before groupId changes: when the new id is "", the label for an empty list
    // still needs the category of the group listed until now.
    auto listedSoFar = HomeOrderGroupMaster::get(groupId);
    groupId = newGroupId;
    if (scrollLayer)
        scrollLayer->removeFromParent();

    scrollLayer = make<HomeOrderScrollLayer>(token, groupId, [this](Order order, Point place) {
        // A receive button can reach beyond the window's edge, and a tap out there doesn't count.
        if (scroll->getViewRect().contains(place))
            callIfSet(onGainClicked, order);
    });
    scrollLayer->setOnTouchCallback([this](Node*, Point, Order order) {
        // A tap on the selected row is dropped here, so onRowTapped means a change of selection.
        if (isVisible() && !scrollLayer->isSelected(order))
            callIfSet(onRowTapped, order);
    });
    fitIntoScrollView();
    scrollLayer->prepareNoItemLabel(listedSoFar ? listedSoFar->getCategory() : HomeOrderGroupCategory::UNKNOWN);
}

void HomeOrderLayer::fitIntoScrollView()
{
    float width = scroll->getContentSize().width;
    // Centres the rows: a view of 640 with rows of 600 gives 20, which also serves above and below
    // the list. Rows wider than the view give 0.
    float margin = std::max(0.f, (width - scrollLayer->getItemWidth()) / 2);
    scrollLayer->setOffsetX(margin);
    scrollLayer->setOffsetTop(margin);
    scrollLayer->setOffsetBottom(margin);
    scrollLayer->setScroll(scroll);
    scrollLayer->setData(getItemList()); // measures the list with its margins

    float height = scrollLayer->getContentSize().height;
    scroll->setScrollSize({ width, height });
    scroll->getScrollLayer()->addChild(scrollLayer);
    scrollToTop();
    scrollBar->setVisible(!getItemList().empty());
}

void HomeOrderLayer::scrollRefresh()
{
    for (const Order& fresh : HomeOrderScrollLayer::generateItemList(groupId))
        scrollLayer->updateItem(fresh);
    scrollLayer->refresh();
}

void HomeOrderLayer::setIsVisible(bool visible)
{
    setVisible(visible);
    scroll->setIsIgnoreTouch(!visible);
    scrollBar->setIsIgnoreTouch(!visible);
}

}
