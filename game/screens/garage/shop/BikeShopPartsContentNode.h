#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class BikeShopItem;
struct PartsInfo;

// One offer of the parts tab, with the way to buy it.
class BikeShopPartsContentNode : public engine::Node {
public:
    using Item = std::shared_ptr<BikeShopItem>;

    // `canBePressed` says whether the list shows the middle of a node.
    static engine::Ref<BikeShopPartsContentNode> create(
        const AssetToken& token, std::function<bool(engine::Node&)> canBePressed)
    {
        return engine::create<BikeShopPartsContentNode>(token, canBePressed);
    }
    bool init(const AssetToken& granted, std::function<bool(engine::Node&)> isReachable);

    void updateBikeParts(const Item& shownItem);

private:
    void showPrice();
    void showOwnedBikes();
    void updateDueTimeStamp();
    void onPurchaseClicked();

    AssetToken token;
    std::function<bool(engine::Node&)> canBePressed;
    engine::Ref<LayoutLoaderNode> layout;
    Item item;
    int price = 0;
};

}
