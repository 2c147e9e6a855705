/*
 * Draws one ticket's card and decides what a touch on it does. init loads the layout, sets the
 * pictures and adds the listeners. A press of the button reaches onItemPressed, which starts the
 * purchase, and a tap on the banner reaches openInfo, which opens the ticket's news. Both are
 * checked against a band of the screen through getTouchDepth. touchBeganX carries the finger's
 * first position from the touch listener to the button's handler.
 */
#include "game/screens/shop/tickets/ShopMonthlyTicketListNode.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/assetPath.h"
#include "game/master/shops/ProductMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/shop/ShopMonthlyTicketDialog.h"
#include "game/screens/shop/ShopTierPurchaseConfirmDialog.h"
#include "game/screens/shop/age/BirthdayinputDialog.h"
#include "game/screens/shop/age/ShopAgeSelectDialog.h"
#include "game/screens/shop/age/ShopBillingLimitDialog.h"
#include "game/screens/shop/age/ShopUnderAgeDialog.h"
#include "game/screens/shop/tickets/ShopMonthlyTicketWarningDialog.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"
#include "game/ui/followUserData.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/setButtonPicture.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {

enum Tag { BUTTON = 1, BANNER = 2, GRAY_OUT = 3 };

// Where taps count, so that the cut cards at the edges of the row can't be bought.
constexpr float TOUCH_AREA_LEFT = 100;
constexpr float TOUCH_AREA_RIGHT = 1030;
// A longer move sideways on the banner counts as a swipe.
constexpr float LONGEST_TAP_MOVE = 50;

std::string getBannerPath(const storvex::Product& product)
{
    return ProductMaster::get(product.identifier())->getBannerPath();
}

}

void ShopMonthlyTicketListNode::getRequiredAssets(AssetNames& files)
{
    CommonDialog::getRequiredAssets(files);
    // The dialogs that a purchase can open are listed with the card, so that their files are there
    // before the first tap.
    BirthdayinputDialog::getRequiredAssets(files);
    ShopUnderAgeDialog::getRequiredAssets(files);
    ShopAgeSelectDialog::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
    ShopBillingLimitDialog::getRequiredAssets(files);
    ShopMonthlyTicketWarningDialog::getRequiredAssets(files);
    ShopTierPurchaseConfirmDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal49Parts, Resources::Sound::CurrencyGet);
}

void ShopMonthlyTicketListNode::getRequiredContentAssets(AssetNames& files, const std::vector<ProductPtr>& products)
{
    for (const ProductPtr& product : products) {
        for (const std::string& path : { product->thumbnail(), getBannerPath(*product) }) {
            files.insert(path);
        }
    }
    WebViewLayer::getRequiredContentAssets(files);
}

bool ShopMonthlyTicketListNode::init(
    const AssetToken& granted, const ProductPtr& offered, ShopMonthlyTicketDialog* dialog)
{
    // These are stored first, because the steps below read the token and the product.
    token = granted;
    product = offered;
    shopMonthlyTicketDialog = dialog;

    node = addLayout(*this, token, Resources::Layout::Modal49Parts);
    itemButton = node->child<Button>(BUTTON);
    itemButton->addTapHandler([this] { onItemPressed(); });
    // Without a thumbnail the button keeps the picture from the layout.
    if (!product->thumbnail().empty())
        setButtonSkin(assetPath(token, product->thumbnail()));
    if (const std::string banner = assetPath(token, getBannerPath(*product)); !banner.empty())
        node->child<Sprite>(BANNER)->initWithFile(banner);

    // "Refresh" may bring a pass while the cards are shown.
    followUserData(*node, [shade = node->child(GRAY_OUT)] {
        shade->setVisible(!UserData::getInstance()->getAllMonthlyTicket(Time::now()).empty());
    });
    setUpTouchListener();
    return true;
}

void ShopMonthlyTicketListNode::setButtonSkin(const std::string& path)
{
    setButtonPicture(*itemButton, path);
}

void ShopMonthlyTicketListNode::setUpTouchListener()
{
    // The button itself lets go of a finger that swipes.
    itemButton->addListener({ .onBegan = [this](const Touch& touch) {
        if (itemButton->isTouchInside(touch))
            touchBeganX = touch.location.x;
        // The listener only notes the position for onItemPressed and doesn't claim the touch.
        return false;
    } });
    Node* banner = node->child(BANNER);
    const auto isOnBanner = [banner](const Touch& touch) { return UIUtil::containLocation(banner, touch.location); };
    banner->addListener({
        .onBegan = isOnBanner,
        .onEnded =
            [=, this](const Touch& touch) {
                // Only the sideways distance counts: from 400 to 450 is a tap, to 451 a swipe. Up
                // and down, the finger just has to end on the banner.
                const bool isTap = std::abs(touch.startLocation.x - touch.location.x) <= LONGEST_TAP_MOVE;
                if (isTap && isOnBanner(touch) && getTouchDepth(touch.location.x) > 0)
                    openInfo();
            },
    });
}

// 0 on the very edge, where a tap buys a pass but opens no news.
float ShopMonthlyTicketListNode::getTouchDepth(float x) const
{
    const float offset = ScreenResolution::getOffsetXForSuperWideScreen();
    // The distance to the nearer edge of the band, negative outside it. With an offset of 0, an x
    // of 150 gives min(50, 880) = 50, 100 gives 0, and 1050 gives -20.
    return std::min(x - std::trunc(offset + TOUCH_AREA_LEFT), std::trunc(offset + TOUCH_AREA_RIGHT) - x);
}

void ShopMonthlyTicketListNode::onItemPressed()
{
    // The exchange has to stay last: it disables the card only if the other checks have passed,
    // and a second press then finds it disabled. The position is where the finger came down, not
    // where it was lifted.
    if (getTouchDepth(touchBeganX) >= 0 && isUsable() && !std::exchange(itemDisabled, true))
        onTierSelected();
}

void ShopMonthlyTicketListNode::openInfo()
{
    const auto master = ProductMaster::get(product->identifier());
    // No news opens while the card is disabled by a press of its button, or if the ticket has
    // none.
    if (itemDisabled || !isUsable() || master->getNewsId().empty())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    WebViewLayer::showNews(token, master->getNewsId(), WebViewLayer::MONTHLY_TICKET);
}

}
