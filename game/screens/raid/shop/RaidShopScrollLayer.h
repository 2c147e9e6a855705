#pragma once

#include "game/screens/raid/shared/RaidListLayer.h"
#include "game/screens/raid/shop/RaidShopContentNode.h"

namespace korvan {

// The offers of the raid shop that are open now: the higher priority first, and then the lower id.
class RaidShopScrollLayer : public RaidListLayer<RaidShopContentNode, RaidShopItem> {
public:
    using Callback = RaidShopContentNode::Callback;

    static void getRequiredAssets(AssetNames& files) { RaidShopContentNode::getRequiredAssets(files); }
    // Also of the offers that open later.
    static void getRequiredContentAssets(AssetNames& files);

    static engine::Ref<RaidShopScrollLayer> create(const AssetToken& token, long openedAt, Callback onReset)
    {
        return engine::create<RaidShopScrollLayer>(token, openedAt, std::move(onReset));
    }
    bool init(const AssetToken& token, long openedAt, Callback onReset);

    static Items generateItemList();
    // Takes the place of the old record of the same offer.
    void updateItem(const std::shared_ptr<RaidShopItem>& item);

private:
    engine::Ref<RaidShopContentNode> makeRow() override
    {
        return RaidShopContentNode::create(token, openedAt, updateCallback);
    }

    long openedAt = 0;
    Callback updateCallback;
};

}
