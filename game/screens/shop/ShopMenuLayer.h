#pragma once

#include "game/ui/menu/AbsMenuLayer.h"

namespace korvan {

// The home's shop menu: gems, and what they buy.
class ShopMenuLayer : public AbsMenuLayer {
public:
    static engine::Ref<ShopMenuLayer> create(const AssetToken& token) { return engine::create<ShopMenuLayer>(token); }
    static void getRequiredAssets(AssetNames& files);

    bool init(const AssetToken& token);
    int getItemCount() override;
    void updateSimpleItemNode(int index, MenuItemSimpleNode* row) override;
    void onSelectedSimpleItem(int index, MenuItemSimpleNode* row) override;
    void onLongPressedSimpleItem(int, MenuItemSimpleNode*) override {}
};

}
