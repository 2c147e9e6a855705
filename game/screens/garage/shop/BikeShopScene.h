#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class BikeShopPartsLayer;
class BikeShopSetLayer;
class LayoutLoaderNode;

// The bike shop: a tab with whole bikes and one with main parts.
class BikeShopScene : public SceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& granted);

    // After a purchase, on which prices may depend.
    void refresh();

    void onEnter() override;
    void didBecomeActive() override;

private:
    void showTab(bool sets);

    engine::Ref<LayoutLoaderNode> tabs;
    BikeShopSetLayer* setLayer = nullptr;
    BikeShopPartsLayer* partsLayer = nullptr;
};

}
