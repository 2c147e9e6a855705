#pragma once

#include "game/assets/AssetToken.h"
#include "game/screens/raid/shared/RaidPanelLayer.h"

namespace korvan {

class LayoutLoaderNode;
class RaidShopContentNode;
class RaidShopItem;
class RaidShopScrollLayer;

// Where raid points buy raid items, units and tickets. It opens after "raid/shop/histories", and when the counts of an
// offer begin anew meanwhile, it says so and asks for them again.
class RaidShopLayer : public RaidPanelLayer {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentsAssets(AssetNames& files);
    static engine::Ref<RaidShopLayer> create(const AssetToken& token) { return engine::create<RaidShopLayer>(token); }
    bool init(const AssetToken& token);

private:
    using Item = std::shared_ptr<RaidShopItem>;

    void setupContents(const AssetToken& token);
    void refresh();

    void onCellTouched(const RaidShopContentNode& cell, engine::Point location, const Item& item);
    bool showHintDialog(const RaidShopContentNode& cell, engine::Point location);
    bool validateQuantity(const Item& item);
    void confirmExchange(const Item& item);
    void sendExchangeRequest(const Item& item);
    void successExchange(const std::string& itemId);

    // Says why the list is out of date, and makes a new one.
    void updateContents(const char* reasonKey);
    void rebuild();
    void fetchAgain();

    AssetToken token;
    LayoutLoaderNode* layout = nullptr;
    RaidShopScrollLayer* list = nullptr;
    long openedAt = 0;
};
}
