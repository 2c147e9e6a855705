#pragma once

#include "game/screens/home/missions/HomeOrderContentNode.h"
#include "game/ui/grid/GridViewLayer.h"

namespace korvan {

// The rows of one mission group, and which of them is selected: at first the first mission. Rows are reused, so the
// selection is an index and never a node.
class HomeOrderScrollLayer : public ListViewLayer<std::shared_ptr<HomeOrder>> {
public:
    using Order = std::shared_ptr<HomeOrder>;
    using Orders = std::vector<Order>;
    using GainCallback = HomeOrderContentNode::GainCallback;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    HomeOrderScrollLayer(AssetToken token, const std::string& groupId, GainCallback onGainClicked);

    // The whole-group entry if the group has a reward, then the player's missions by priority and id.
    static Orders generateItemList(const std::string& groupId);
    static int countAchieved(const Orders& orders);

    // Puts a fresh record in the place of its older self. The order of the list stays.
    void updateItem(const Order& fresh);

    // Null for a list without a mission, until a row is selected.
    Order getSelected() const { return selectedIndex < items.size() ? items[selectedIndex] : nullptr; }
    bool isSelected(const Order& order) const { return indexOf(order) == selectedIndex; }
    void select(const Order& order);

    // For an empty list, which names the category that it has listed before, if any.
    void prepareNoItemLabel(HomeOrderGroupCategory category);

    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;
    float getItemWidth() override { return itemSize.width; }
    float getItemHeight() override { return itemSize.height; }

private:
    size_t indexOf(const Order& order) const;

    AssetToken token;
    GainCallback onGainClicked;
    engine::Size itemSize;
    size_t selectedIndex = 0;
};

}
