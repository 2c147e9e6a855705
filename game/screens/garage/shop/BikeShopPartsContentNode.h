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

    // `canBePressed` says whether the list shows what the finger is on.
    static engine::Ref<BikeShopPartsContentNode> create(const AssetToken& token, std::function<bool()> canBePressed)
    {
        return engine::create<BikeShopPartsContentNode>(token, canBePressed);
    }
    bool init(const AssetToken& granted, std::function<bool()> isReachable);

    void updateBikeParts(const Item& shownItem);

private:
    void showPrice();
    void showOwnedBikes();
    void updateDueTimeStamp();
    void onPurchaseClicked();

    AssetToken token;
    std::function<bool()> canBePressed;
    engine::Ref<LayoutLoaderNode> layout;
    Item item;
    int price = 0;
};

}
