#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"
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
    bool isCurrent() const;
    void onStartPressed();
    void openInfo();

    AssetToken token;
    std::shared_ptr<Gacha2> gacha;
    engine::Ref<LayoutLoaderNode> layout;
    DrawOrder offer;
    bool isUnderMaintenance;
    Lock reading; // the news
};

}
