#pragma once

#include "game/ui/menu/AbsMenuLayer.h"

namespace korvan {

class BikeShopItem;

// The garage's entrance: a banner of the bike shop with something on sale, one of the garage with the bike that the
// player rides, and the spare parts.
class BikeGarageMenuLayer : public AbsMenuLayer {
public:
    using Item = std::shared_ptr<BikeShopItem>;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    // Fetches its files and shows it. The featured item may be null.
    static void open(const Item& featured);

    bool init(const AssetToken& granted, const Item& featuredItem);

    int getItemCount() override { return ROW_COUNT; }
    void updateSimpleItemNode(int index, MenuItemSimpleNode* row) override;
    void onSelectedSimpleItem(int index, MenuItemSimpleNode* row) override;

private:
    enum Row { SHOP, GARAGE, PARTS_LIST, ROW_COUNT };

    engine::Ref<engine::Node> createShopBanner() const;
    engine::Ref<engine::Node> createGarageBanner() const;

    Item featured;
};

}
