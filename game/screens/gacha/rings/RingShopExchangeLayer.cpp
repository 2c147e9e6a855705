/*
 * Sets up the frame around the goods: the screen's layout, its help button and the scroll view
 * inside it, which is handed to a RingShopExchangeScrollLayer to be filled. The view's pointer is
 * kept for scrollToTop, so init must have run before that is called.
 */
#include "game/screens/gacha/rings/RingShopExchangeLayer.h"

#include "game/assets/assetPath.h"
#include "game/screens/gacha/rings/RingShopExchangeScrollLayer.h"
#include "game/screens/gacha/rings/RingShopUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/VerticalScrollBar.h"

namespace korvan {

namespace {
enum Tag { SCROLL_VIEW = 1, HELP = 8, LIST = 21 };
}

void RingShopExchangeLayer::getRequiredAssets(AssetNames& files)
{
    RingShopExchangeScrollLayer::getRequiredAssets(files);
    RingShopUtil::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    addAssets(files, Resources::Layout::KakeraExchange);
}

void RingShopExchangeLayer::getRequiredContentAssets(AssetNames& files, const std::string& ringShopId)
{
    RingShopExchangeScrollLayer::getRequiredContentAssets(files, ringShopId);
}

bool RingShopExchangeLayer::init(const AssetToken& token, const std::string& ringShopId)
{
    auto* layout = addScreenLayout(*this, token, Resources::Layout::KakeraExchange);
    RingShopUtil::listenForHelp(*layout->child(HELP), token, ringShopId);

    engine::Node* holder = layout->child(LIST);
    view = childOf<FastScrollView>(holder, SCROLL_VIEW);
    // The result can be dropped, because the list adds itself to the view's scroll layer in its
    // own init and lives on there.
    engine::create<RingShopExchangeScrollLayer>(token, ringShopId, view);
    scrollToTop();
    return true;
}

void RingShopExchangeLayer::scrollToTop()
{
    view->scrollToTop();
}

}
