/*
 * Does the sums and steps that both tabs of the shop share. The two structs work out a price and a
 * remaining time once, in their constructors. buy() sends the request, reports the result in a
 * dialog and refreshes the shop when that dialog closes.
 */
#include "game/screens/garage/shop/BikeShopUtil.h"

#include "game/app/web/WebViewLayer.h"
#include "game/base/StringResource.h"
#include "game/base/leadingNumber.h"
#include "game/master/bikes/shop/BikeShopInformationMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/garage/shop/BikeShopScene.h"
#include "game/screens/shop/ShopTierDialog.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/UserData.h"
#include "game/userdata/bikes/BikeShopItem.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"

#include <cmath>

namespace korvan {

using namespace engine;

BikeShopPrice::BikeShopPrice(const std::vector<int>& prices, int bought)
    : boughtCount(bought)
{
    // Without prices all amounts stay 0 and nothing counts as discounted.
    if (prices.empty())
        return;
    regular = prices.back();
    // With prices 100, 200 and 300, the first purchase costs 100, the second 200, and each from
    // the third on 300. A negative count is treated as 0.
    isEarly = bought + 1 < std::ssize(prices);
    price = isEarly ? prices[std::max(bought, 0)] : regular;
}

int BikeShopPrice::getDiscountRate() const
{
    // Rounded down, so the discount is never overstated: 200 instead of 300 gives 33. A regular
    // price of 0 would be a division by zero.
    return regular > 0 ? static_cast<int>(std::floor(100 - price * 100.0f / regular)) : 0;
}

BikeShopRestTime::BikeShopRestTime(long dueTime)
    : restSeconds(dueTime - Time::now())
{
    if (restSeconds < 1)
        return;
    days = restSeconds / Time::DAY;
    // Not reduced by the days: 90000 seconds give 1 day and 25 hours. Minutes and seconds are
    // remainders.
    hours = restSeconds / Time::HOUR;
    minutes = restSeconds % Time::HOUR / Time::MINUTE;
    seconds = restSeconds % Time::MINUTE;
}

std::string BikeShopUtil::getNewsId()
{
    std::string latest;
    for (const auto& row : BikeShopInformationMaster::getAll()) {
        // Compared as numbers, because as text "9" would come after "10". Of equal numbers the
        // earlier row stays.
        const bool isNewer = latest.empty() || leadingNumber(row->getNewsId()) > leadingNumber(latest);
        if (isNewer && Schedule::canPlay(row->getScheduleIds()))
            latest = row->getNewsId();
    }
    return latest;
}

void BikeShopUtil::setUpNewsButton(const AssetToken& token, Button& button)
{
    const std::string newsId = getNewsId();
    button.setVisible(!newsId.empty());
    button.setZoomOnTouchDown(false);
    button.addTapHandler([token, newsId] {
        MenuSound::play(MenuSound::DECIDE01);
        WebViewLayer::showNews(token, newsId, WebViewLayer::BIKE_SHOP);
    });
}

bool BikeShopUtil::checkGems(const AssetToken& token, int price)
{
    const long gems = UserData::getInstance()->getHC();
    // Having exactly the price is enough.
    if (gems >= price)
        return true;
    const auto dialog = CommonDialog::create(token, tableText("dialog_error_hc_shortage2", price, gems));
    dialog->setOkCallback(dialog->dismissAfter(ShopTierDialog::open));
    dialog->show();
    return false;
}

void BikeShopUtil::buy(const AssetToken& token, const Purchase& purchase)
{
    MenuSound::play(MenuSound::BIKE_PURCHASE);
    auto request = std::make_shared<GameServerRequest>("bike/shop/buy");
    request->addParam("bike_shop_item_id", purchase.item->getId());
    // A set is named by its skin and main parts, while single parts are sent with a count instead.
    if (purchase.isSet) {
        request->addParam("bike_skin_master_id", purchase.item->getBikeSkinMaster()->getId());
        request->addParam("bike_main_parts_master_id", purchase.item->getBikeMainPartsMaster()->getId());
    }
    request->addParam("type", purchase.isSet ? "bike_set" : "bike_parts");
    request->addParam("price", purchase.price);
    if (!purchase.isSet)
        request->addParam("count", purchase.count);
    // The answer and the closing of the dialog both come later, when the scene may be gone, so
    // each callback is bound to its life.
    auto* shop = runningSceneAs<BikeShopScene>();
    LoadingLayer::send(request, whileAlive(shop, [=](GameServerRequest&) {
        const auto result = CommonDialog::createWithTitle(token, purchase.title, purchase.message);
        result->setWillDismissCallback(whileAlive(shop, [shop] { shop->refresh(); }));
        result->show();
    }));
}

}
