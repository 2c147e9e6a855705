/*
 * Lays out the product cards inside a scroll view it is given, and passes taps on them to its
 * callbacks. showProducts replaces the cards and either restores the place or centres a short row,
 * while turn moves it by a page.
 */
#include "game/screens/shop/tiers/ShopTierListLayer.h"

#include "game/screens/shop/tiers/ShopTierNode.h"
#include "game/ui/UIUtil.h"

namespace korvan {

using namespace engine;

namespace {
constexpr int MOST_AT_REST = 6;
constexpr float TURN_SECONDS = 0.5f;
}

bool ShopTierListLayer::init(const AssetToken& granted, FastHorizontalScrollView* view)
{
    token = granted;
    setScroll(view);
    setCentering(true);
    setOnTouchCallback([this](Node* card, const Product&) {
        // Nobody means a card of which the row's edge hides the most.
        if (UIUtil::getGlobalBoundingRect(getScroll()).contains(UIUtil::getGlobalBoundingRect(card).center()))
            static_cast<ShopTierNode*>(card)->onPressed();
    });
    return true;
}

bool ShopTierListLayer::showProducts(std::vector<Product> products)
{
    const int count = static_cast<int>(products.size());
    const bool isScrolling = count > MOST_AT_REST;
    // Read before the data is replaced, so that the place the player left can be restored, limited
    // to the new row's length.
    const float place = getScroll()->getScrollLayer()->getPositionX();
    setData(std::move(products));
    getScroll()->setEnableScroll(isScrolling);
    if (isScrolling)
        getScroll()->scrollToPoint({ getScroll()->getLimitScrollPosX(place), 0 }, false);
    else
        getScroll()->scrollToCenter(0, getTotalItemNodeWidth(0, count));
    return isScrolling;
}

bool ShopTierListLayer::turn(bool toRight)
{
    const float place = getScroll()->getScrollLayer()->getPositionX();
    const float way = getTotalItemNodeWidth(0, MOST_AT_REST);
    // Moving right lowers the layer's position. With six cards 600 wide, a row at 0 aims for -600;
    // if the row ends at -200 the target becomes -200, and the next turn finds target equal to
    // place.
    const float target = getScroll()->getLimitScrollPosX(toRight ? place - way : place + way);
    if (getScroll()->isRushing() || target == place)
        return false;
    getScroll()->scrollToPoint({ target, 0 }, true, TURN_SECONDS);
    return true;
}

Ref<Node> ShopTierListLayer::getItem(Node* reused, int index)
{
    const Ref<ShopTierNode> card = reused ? Ref(static_cast<ShopTierNode*>(reused)) : ShopTierNode::create(token);
    // Runs for reused cards too, since they still carry another product.
    card->setupNode(getItems()[index]);
    card->setOnItemSelected([this](const Product& product) { callIfSet(onTierSelected, product); });
    card->setOnUnScheduleItemSelected([this] { callIfSet(onEndedTierSelected); });
    return card;
}

}
