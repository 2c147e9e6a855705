#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class ShopTierListLayer;

// The window through which the row of the gem shop's cards is seen.
class ShopTierListNode : public engine::Node {
public:
    static engine::Ref<ShopTierListNode> create(const AssetToken& token, engine::Size size)
    {
        return engine::create<ShopTierListNode>(token, size);
    }
    bool init(const AssetToken& token, engine::Size size);

    ShopTierListLayer* getTiers() const { return tiers; }

private:
    ShopTierListLayer* tiers = nullptr;
};

}
