#include "game/screens/shop/tiers/ShopTierListNode.h"

#include "game/screens/shop/tiers/ShopTierListLayer.h"

namespace korvan {

bool ShopTierListNode::init(const AssetToken& token, engine::Size size)
{
    const auto view = FastHorizontalScrollView::create();
    view->setAnchorPoint({});
    view->setContentSize(size);
    addChild(view);

    const auto layer = ShopTierListLayer::create(token, view);
    view->getScrollLayer()->addChild(layer);
    tiers = layer;
    return true;
}

}
