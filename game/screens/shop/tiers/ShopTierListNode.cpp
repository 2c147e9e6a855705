/*
 * Puts a scroll view of the given size into the node and the card list, which steers that view,
 * into its scrolling layer.
 */
#include "game/screens/shop/tiers/ShopTierListNode.h"

#include "game/screens/shop/tiers/ShopTierListLayer.h"

namespace korvan {

bool ShopTierListNode::init(const AssetToken& token, engine::Size size)
{
    const auto view = FastHorizontalScrollView::create();
    view->setAnchorPoint({});
    view->setContentSize(size);
    addChild(view);

    tiers = view->getScrollLayer()->add(ShopTierListLayer::create(token, view));
    return true;
}

}
