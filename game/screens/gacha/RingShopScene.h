#pragma once

#include "game/screens/gacha/drawing/DrawingScene.h"

namespace korvan {

class LayoutLoaderNode;
class RingShopExchangeLayer;
class RingShopGachaLayer;

// The shop that takes rings: draws on one tab, goods on the other.
class RingShopScene : public DrawingScene {
public:
    enum Tab { GACHA, EXCHANGE };

    // From the gacha menu, unless the day is over. The callback, if any, runs just before the shop opens.
    static void enter(const std::string& ringShopId, const Callback& onEntering);
    // After a draw, on that gacha's page, in place of the running scene.
    static void returnTo(const std::string& ringShopId, const std::string& gachaId);

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::string& ringShopId, long time);
    bool init(const AssetToken& granted, const std::string& id, long time, const std::string& gachaId);

    void selectTab(Tab tab);

    void onEnter() override;
    void didBecomeActive() override;

private:
    GachaNextSceneParameters getWayBack() const override;
    void onRefused(const std::string& gachaId) override;

    std::string ringShopId;
    engine::Ref<LayoutLoaderNode> tabs;
    RingShopExchangeLayer* exchange = nullptr;
    RingShopGachaLayer* gachas = nullptr;
};

}
