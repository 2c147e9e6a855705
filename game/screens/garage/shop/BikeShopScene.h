#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class BikeShopPartsLayer;
class BikeShopSetLayer;
class HeaderNode;
class LayoutLoaderNode;

// The bike shop: a tab with whole bikes and one with main parts.
class BikeShopScene : public SceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& granted);

    // After a purchase: the player's gems, and prices that depend on what was bought.
    void refresh();

    void onEnter() override;
    void didBecomeActive() override;

private:
    void showTab(bool sets);

    AssetToken token;
    HeaderNode* header = nullptr;
    engine::Ref<LayoutLoaderNode> tabs;
    BikeShopSetLayer* setLayer = nullptr;
    BikeShopPartsLayer* partsLayer = nullptr;
};

}
