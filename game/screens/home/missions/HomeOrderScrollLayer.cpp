/*
 * Builds the sorted rows of one mission group and hands them to the list view as reusable nodes.
 * generateItemList decides content and order both for the list itself and for collecting files
 * before any layer exists. The selection is kept as an index: select marks the rows that have a
 * cell now, and getItem marks the selected row when it is given a node later.
 */
#include "game/screens/home/missions/HomeOrderScrollLayer.h"

#include "game/assets/AutoAsset.h"
#include "game/base/StringResource.h"
#include "game/base/leadingNumber.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/RichLabel.h"
#include "game/userdata/orders/HomeOrderGroup.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {
constexpr Color NO_ITEM_COLOR{ 48, 56, 66 };
constexpr float NO_ITEM_SCALE = 0.75f;
}

void HomeOrderScrollLayer::getRequiredAssets(AssetNames& files)
{
    HomeOrderContentNode::getRequiredAssets(files);
    files.insert(Resources::getPath(Resources::Font::UI));
}

void HomeOrderScrollLayer::getRequiredContentAssets(AssetNames& files)
{
    // Covers each group under way, not only the one listed first, because a tab can turn to the
    // others.
    for (const auto& group : HomeOrderGroup::getMastersUnderWay()) {
        for (const Order& order : generateItemList(group->getId()))
            HomeOrderContentNode::getRequiredContentAssets(files, order);
    }
}

// The row size is read from the layout with the member token, as the parameter has been moved from
// by then. So itemSize has to stay declared after token.
HomeOrderScrollLayer::HomeOrderScrollLayer(AssetToken granted, const std::string& groupId, GainCallback onGainClicked)
    : token(std::move(granted))
    , onGainClicked(std::move(onGainClicked))
    , itemSize(loadLayout(token, Resources::Layout::OrderListTemplate)->getContentSize())
{
    setCascadeOpacityEnabled(true);
    items = generateItemList(groupId);
    // Skips the whole-group entry. If that is the only row, index 1 lies past the end and
    // getSelected gives null.
    selectedIndex = !items.empty() && items.front()->getIsCompleteOrder() ? 1 : 0;
}

HomeOrderScrollLayer::Orders HomeOrderScrollLayer::generateItemList(const std::string& groupId)
{
    auto group = HomeOrderGroupMaster::get(groupId);
    if (!group)
        return {};

    Orders orders;
    for (const std::string& orderId : group->getHomeOrderMasterIds()) {
        // Missions without a record of the player or without master data are left out. The sort
        // below relies on this, as it reads the master of each order.
        if (auto order = HomeOrder::get(groupId, orderId); order && order->getHomeOrderMaster())
            orders.push_back(std::move(order));
    }
    // The negated priority puts high values first, and equal ones go by the number in their id.
    // Priorities 5, 9, 5 with ids 12, 3, 4 come out as ids 3, 4, 12.
    std::ranges::stable_sort(orders, {}, [](const Order& order) {
        return std::pair(-long{ order->getHomeOrderMaster()->getPriority() }, leadingNumber(order->getOrderId()));
    });
    // Inserted after the sort, so that it stays on top whatever the priorities are.
    if (!group->getCompleteCommonRewardMasterId().empty())
        orders.insert(orders.begin(), HomeOrder::createCompleteGroupOrder(group));
    return orders;
}

int HomeOrderScrollLayer::countAchieved(const Orders& orders)
{
    return static_cast<int>(std::ranges::count(orders, HomeOrder::ACHIEVED, &HomeOrder::getState));
}

size_t HomeOrderScrollLayer::indexOf(const Order& order) const
{
    // Gives items.size() for an order that isn't listed. updateItem then changes nothing, and
    // after select nothing is selected.
    return std::ranges::find(items, order->getOrderId(), &HomeOrder::getOrderId) - items.begin();
}

void HomeOrderScrollLayer::updateItem(const Order& fresh)
{
    if (size_t index = indexOf(fresh); index < items.size())
        items[index] = fresh;
}

void HomeOrderScrollLayer::select(const Order& order)
{
    selectedIndex = indexOf(order);
    // Only rows that have a cell are touched. Each one is stopped first, so the former selection
    // loses its mark without being remembered.
    for (const Cell& cell : getCells()) {
        auto* row = static_cast<HomeOrderContentNode*>(cell.node.get());
        row->stopSelectAction();
        if (std::cmp_equal(cell.index, selectedIndex))
            row->startSelectAction();
    }
}

void HomeOrderScrollLayer::prepareNoItemLabel(HomeOrderGroupCategory category)
{
    if (!items.empty())
        return;
    std::string text = category == HomeOrderGroupCategory::UNKNOWN
        ? tableText("order_no_order")
        : tableText("order_no_order_category", HomeOrder::categoryToString(category));
    auto label = RichLabel::create(
        text, autoasset::AutoAsset::getInstance()->getAssetPath(token, Resources::getPath(Resources::Font::UI)));
    label->setColor(NO_ITEM_COLOR);
    label->setAnchorPoint(ANCHOR_CENTER);
    label->setScale(NO_ITEM_SCALE);
    label->setPosition(scroll->getContentSize().center());
    addChild(label);
}

Ref<Node> HomeOrderScrollLayer::getItem(Node* reused, int index)
{
    Ref<HomeOrderContentNode> row = static_cast<HomeOrderContentNode*>(reused);
    // The list passes null when it has no old row to give back.
    if (!row)
        row = HomeOrderContentNode::create(token, onGainClicked);
    row->updateHomeOrderContentNode(items[index]);
    if (std::cmp_equal(index, selectedIndex))
        row->startSelectAction();
    return row;
}

}
