/*
 * Declares the tab that shows a ring shop's gachas, or a note when there are none.
 */
#pragma once

#include "game/assets/AssetToken.h"
#include "game/master/gacha/Gacha2.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class CyclicHorizontalScroll;

// The ring shop's tab of gachas: a page for each.
class RingShopGachaLayer : public engine::Node {
public:
    static void getRequiredAssets(AssetNames& files);
    // The time must be the one later given to init; with another, a page could be built whose
    // pictures were never asked for.
    static void getRequiredContentAssets(AssetNames& files, const std::string& ringShopId, long time);
    static std::vector<std::shared_ptr<Gacha2>> getAvailableGachas(const std::string& ringShopId, long time);
    // The gachaId names the gacha whose page should come first.
    bool init(const AssetToken& granted, const std::string& ringShopId, long time, const std::string& gachaId);

    // Brings the row back to its current page, and does nothing without one.
    void onResumed();

private:
    void addPages(const std::vector<std::shared_ptr<Gacha2>>& gachas, const std::string& gachaId);
    void showNoGacha();

    AssetToken token;
    engine::Ref<LayoutLoaderNode> layout;
    CyclicHorizontalScroll* carousel = nullptr; // null without a gacha
};

}
