#pragma once

#include "game/assets/AssetToken.h"
#include "game/screens/shop/tiers/TierLook.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <functional>

namespace korvan {

// One card of the gem shop: what a product brings, its price, and how long it is still to be had.
class ShopTierNode : public engine::Node {
public:
    using Product = storvex::Product;

    static engine::Ref<ShopTierNode> create(const AssetToken& token) { return engine::create<ShopTierNode>(token); }
    static void getRequiredAssets(AssetNames& files);

    bool init(const AssetToken& token);
    void setupNode(const Product& newProduct);

    // For a tap anywhere on the card, of which its list knows that it is no drag.
    void onPressed();

    void setOnItemSelected(std::function<void(const Product&)> callback) { onItemSelected = std::move(callback); }
    // The player has read that the offer has ended.
    void setOnUnScheduleItemSelected(std::function<void()> callback) { onEndedItemSelected = std::move(callback); }

private:
    void setType(TierLook::Type type);
    void countDown(long end);

    AssetToken token;
    engine::Ref<LayoutLoaderNode> layout;
    std::optional<Product> product;
    std::function<void(const Product&)> onItemSelected;
    std::function<void()> onEndedItemSelected;
    bool available = true;
};

}
