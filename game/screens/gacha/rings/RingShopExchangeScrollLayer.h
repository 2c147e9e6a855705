#pragma once

#include "game/assets/AssetToken.h"
#include "game/master/shops/rings/RingShopItemMaster.h"
#include "game/ui/grid/GridViewLayer.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

// The goods that the player can have for rings. A tap on a button exchanges, one beside it tells more.
class RingShopExchangeScrollLayer : public ListViewLayer<std::shared_ptr<RingShopItemMaster>> {
public:
    using Item = std::shared_ptr<RingShopItemMaster>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::string& ringShopId);
    // In the order to show them.
    static std::vector<Item> getVisibleItemList(const std::string& ringShopId);

    // Fills the scroll view. From then on the player has seen what is listed.
    bool init(const AssetToken& granted, const std::string& id, FastScrollView* view);

    engine::Ref<engine::Node> getItem(engine::Node* reused, int index) override;
    float getItemWidth() override { return itemSize.width; }
    float getItemHeight() override { return itemSize.height; }

private:
    void showItems();
    void setUpItemNode(LayoutLoaderNode& cell, const RingShopItemMaster& item) const;
    void onExchangePressed(const Item& item);
    // Says so when there is none.
    bool checkRoom(const RingShopItemMaster& item) const;
    void confirm(const Item& item);
    void sendExchange(const Item& item);
    void showItemDialog(const RingShopItemMaster& item, const std::string& message) const;

    AssetToken token;
    std::string ringShopId;
    engine::Size itemSize;
    engine::Point touchedPlace; // a finger may slip before it is lifted
};

}
