#pragma once

#include "game/assets/AssetToken.h"
#include "game/screens/gacha/drawing/DrawingScene.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

// A ring gacha's page, with its one draw. A tap on its picture opens the news about it.
class RingShopGachaContentNode : public engine::Node {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Gacha2& gacha);
    RingShopGachaContentNode(AssetToken token, std::shared_ptr<Gacha2> gacha);

private:
    void addDrawButton();
    void showOffer(LayoutLoaderNode& panel);
    // At the price of now. Its `draw` is null when the gacha sells no single draw.
    DrawOrder getOffer() const;
    bool isCurrent() const;
    void onStartPressed();
    void openInfo();

    AssetToken token;
    std::shared_ptr<Gacha2> gacha;
    engine::Ref<LayoutLoaderNode> layout;
    DrawOrder offer; // as the button shows it
    bool isUnderMaintenance;
    bool isInfoOpen = false;
};

}
