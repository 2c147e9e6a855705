/*
 * Shows one shop offer in a row and leads a tap on it to the purchase. updateBikeParts() fills the
 * row and may be called again with another offer; the clock set up in init() keeps the remaining
 * time current in between. A purchase goes from onPurchaseClicked() through the gem check and the
 * count dialog to warnOrBuy(), which asks once more if no bike would gain from the part. The steps
 * after the tap work on copies of the token and the offer, not on the row.
 */
#include "game/screens/garage/shop/BikeShopPartsContentNode.h"

#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/garage/parts/BikePartsDetailDialog.h"
#include "game/screens/garage/shop/BikeShopPartsConfirmDialog.h"
#include "game/screens/garage/shop/BikeShopUtil.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/layout/setOptionalVisible.h"
#include "game/ui/widgets/showText.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/bikes/BikeShopItem.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    PICTURE = 1,
    PRICE = 3,
    BUY = 5,
    TIME_LEFT = 6,
    NAME = 7,
    BIKES = 9,
    SKILL = 10,
    DISCOUNT = 13,
    DISCOUNT_FRAME = 15,
    UNUSED = 16,
    TIME_FRAME = 19,
};
constexpr char CLOCK[] = "clock";

using Item = BikeShopPartsContentNode::Item;

std::vector<std::shared_ptr<BikeBox>> findBikesWith(const Item& item)
{
    const std::string partsId = item->getBikeMainPartsMaster()->getId();
    // This is a copy of the list, so erasing from it leaves the player's own list whole.
    auto bikes = UserData::getInstance()->getBikeBoxList();
    std::erase_if(bikes, [&](const auto& bike) { return bike->getBikeMainParts()->getMasterId() != partsId; });
    return bikes;
}

// A question keeps the offer that it is about: the row may show another one before it is answered.

void buy(const AssetToken& token, const Item& item, int copies, int total)
{
    BikeShopUtil::buy(token,
        { .item = item,
            .isSet = false,
            .price = total,
            .count = copies,
            .title = tableText("bike_shop_purchased_bike_parts.title"),
            .message = tableText(
                "bike_shop_purchased_bike_parts.message", item->getBikeMainPartsMaster()->getName(), copies) });
}

// More copies only strengthen the same part of a bike, until that is at its best.
bool canAnyBikeUse(const Item& item)
{
    // With no bike that carries the part the answer is false as well, so a part that isn't fitted
    // anywhere also brings up the question.
    return std::ranges::any_of(
        findBikesWith(item), [](const auto& bike) { return !bike->getBikeMainParts()->isMaxLevel(); });
}

void warnOrBuy(const AssetToken& token, const Item& item, int copies, int total)
{
    if (canAnyBikeUse(item))
        return buy(token, item, copies, total);
    const auto question = CommonDialog::createYesNo(token, tableText("bike_shop_purchase_confirm_dialog_not_set"));
    // The purchase starts through dismissAfter, which ties it to the closing of the question; the
    // lambda holds copies of all it needs.
    question->setYesCallback(question->dismissAfter([=] { buy(token, item, copies, total); }));
    question->show();
}

}

// Rows are filled again for other offers, so what they answer is set up once, here.
bool BikeShopPartsContentNode::init(const AssetToken& granted, std::function<bool()> isReachable)
{
    token = granted;
    canBePressed = std::move(isReachable);
    layout = addLayout(*this, token, Resources::Layout::ShopPartscontents);
    setOptionalVisible(*layout, { UNUSED }, false);
    layout->onTap(BUY, [this] { onPurchaseClicked(); });
    // The time left changes without a refill, so the row renews it on its own. The tap handlers
    // and this clock read the current item when they run, which is why they need no new setup for
    // another offer.
    schedule(CLOCK, 1, [this] { updateDueTimeStamp(); });
    return true;
}

void BikeShopPartsContentNode::updateBikeParts(const Item& shownItem)
{
    item = shownItem;
    // An offer is shown as a part of level 1, which is why the skill text below is that of level 1
    // and the picture hides its level.
    const PartsInfo parts = PartsInfo::forSale(item->getBikeMainPartsMaster());
    layout->write(NAME, tableText("bike_shop_shop_partscontents.7", parts.name));
    layout->write(SKILL, tableText("bike_shop_shop_partscontents.10", parts.name, parts.describeSkill(1)));
    const auto picture = BikePartsThumbnailNode::create(token, parts.thumbnail);
    picture->setLevelVisiblity(false);
    picture->setIsTouchSound(false);
    // The callback belongs to this picture, which is made anew for each offer, so it can keep its
    // own copy of the part.
    picture->setPressedCallback([this, parts](int) {
        if (!canBePressed())
            return;
        MenuSound::play(MenuSound::DECIDE01);
        BikePartsDetailDialog::open(parts, false);
    });
    UIUtil::fixScaleToNode(layout->child(PICTURE), picture);
    showPrice();
    showOwnedBikes();
    updateDueTimeStamp();
}

void BikeShopPartsContentNode::showPrice()
{
    const auto product = item->getBikeShopProductMaster();
    // The number already bought goes into the price, so the same product can cost something else
    // after a purchase.
    const BikeShopPrice offer(
        product->getBikeParts()->getPriceList(), UserData::getInstance()->getBikeShopPartsCount(product->getId()));
    // Kept for onPurchaseClicked(), so that the dialog starts from the price that the row shows.
    price = offer.price;
    layout->write(PRICE, tableText("bike_shop_shop_partscontents.3", price));
    layout->setChildrenVisible({ DISCOUNT, DISCOUNT_FRAME }, offer.isDiscounted());
    // Before the first purchase the text has only the rate. After 2 purchases it also names the
    // copy that the rate is for, the 3rd.
    layout->write(DISCOUNT,
        offer.boughtCount < 1
            ? tableText("bike_shop_shop_partscontents.13.first", offer.getDiscountRate())
            : tableText("bike_shop_shop_partscontents.13", offer.boughtCount + 1, offer.getDiscountRate()));
}

void BikeShopPartsContentNode::showOwnedBikes()
{
    const auto bikes = findBikesWith(item);
    // With three such bikes the text names the first and counts 2 more; the empty case comes first
    // because the others read bikes[0].
    const std::string text = bikes.empty() ? tableText("bike_shop_shop_partscontents.9.not_set")
        : bikes.size() == 1
        ? tableText("bike_shop_shop_partscontents.9.set", bikes[0]->getName())
        : tableText("bike_shop_shop_partscontents.9.set_more", bikes[0]->getName(), bikes.size() - 1);
    layout->write(BIKES, text);
}

// What has run out while the player looks can still be pressed: the server then says that it has gone.
void BikeShopPartsContentNode::updateDueTimeStamp()
{
    // The clock already runs from init(), before the row has been given an offer.
    if (!item)
        return;
    const BikeShopRestTime rest(item->getDueTimestamp());
    layout->setChildrenVisible({ TIME_LEFT, TIME_FRAME }, rest.restSeconds >= 1);
    // Only the largest unit that reaches 1 is told: 1 day and 5 hours reads as 1 day, and under an
    // hour the minutes are shown.
    const std::string text = rest.days >= 1 ? tableText("bike_shop_shop_partscontents.6.day", rest.days)
        : rest.hours >= 1                   ? tableText("bike_shop_shop_partscontents.6.hour", rest.hours)
                                            : tableText("bike_shop_shop_partscontents.6.minute", rest.minutes);
    layout->write(TIME_LEFT, text);
}

void BikeShopPartsContentNode::onPurchaseClicked()
{
    if (!canBePressed())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // Asks for the price of one copy, since the number of copies is chosen only in the dialog that
    // follows.
    if (!BikeShopUtil::checkGems(token, price))
        return;
    const auto dialog = BikeShopPartsConfirmDialog::create(token, item, price);
    dialog->setSelectedPurchaseCallback(
        [assets = token, offer = item](int copies, int total) { warnOrBuy(assets, offer, copies, total); });
    dialog->show();
}

}
