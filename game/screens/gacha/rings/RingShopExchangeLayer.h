#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class FastScrollView;
class RingShopExchangeScrollLayer;

// The ring shop's tab of goods: their list in its frame.
class RingShopExchangeLayer : public engine::Node {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::string& ringShopId);
    bool init(const AssetToken& token, const std::string& ringShopId);

    void scrollToTop();

private:
    FastScrollView* view = nullptr;
};

}
