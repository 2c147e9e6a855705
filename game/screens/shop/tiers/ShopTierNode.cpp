/*
 * Draws one product as a card and answers taps on it. setupNode takes the look from TierLook,
 * shows the matching parts of the layout, writes the texts and, for an offer with an end, starts a
 * countdown each second. The countdown keeps the available flag up to date, and onPressed reads it
 * to choose between selecting the product and saying that the offer is over.
 */
#include "game/screens/shop/tiers/ShopTierNode.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/base/translated.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/clock/describeTimeLeft.h"
#include "game/userdata/clock/parseDateTime.h"

namespace korvan {

using namespace engine;

namespace {

using Image = Resources::Image;

enum Tag {
    BANNER = 1,
    BANNER_BUTTON,
    AMOUNT,
    CURRENCY = 5,
    PRICE = 7,
    ICON = 9,
    BUTTON,
    REMAINING_TIME,
    FIRST_TIME = 17,
    SPECIAL_PRICE = 21,
    SPECIAL_BUTTON = 23,
    LIMITED_COUNT,
    RIBBON = 31,
};

constexpr char COUNT_DOWN[] = "countDown";
constexpr char PASS_NAME[] = "通行证";

struct Look {
    Image icon;
    std::vector<int> shown;
};

// Indexed by TierLook::Type, so the rows must keep the order of its enumerators.
const Look LOOKS[] = {
    { Image::Brenholt3060, { CURRENCY, PRICE, BUTTON } },
    { Image::Brenholt3060, { CURRENCY, SPECIAL_PRICE, SPECIAL_BUTTON, FIRST_TIME } },
    { Image::Brenholt3060, { CURRENCY, SPECIAL_PRICE, SPECIAL_BUTTON } },
    { Image::Brenholt3060, { CURRENCY, SPECIAL_PRICE, SPECIAL_BUTTON } },
    { Image::Monthcard013050, { CURRENCY, SPECIAL_PRICE, SPECIAL_BUTTON } },
    { Image::Monthticket013070, { CURRENCY, SPECIAL_PRICE, SPECIAL_BUTTON } },
};

std::string describeAmount(const storvex::Product& product)
{
    if (product.productType() == MONTH_CARD_TYPE)
        return tableText("dialog_monthly_card_name");
    if (product.productType() == PASS_TYPE)
        return translated(PASS_NAME);
    return tableText("shop_brenholt_unit", product.total());
}

}

void ShopTierNode::getRequiredAssets(AssetNames& files)
{
    CommonDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::ButtonBrenholtshop01, Image::Brenholt3060, Image::Monthcard013050,
        Image::Monthticket013070);
}

bool ShopTierNode::init(const AssetToken& granted)
{
    token = granted;
    layout = addLayout(*this, token, Resources::Layout::ButtonBrenholtshop01);
    return true;
}

void ShopTierNode::setupNode(const Product& newProduct)
{
    product = newProduct;
    available = true;
    const TierLook look = TierLook::of(*product);
    layout->setVisible(!look.isHidden); // the card itself is shown and hidden by its row
    setType(look.type);

    // Drops trailing zeros: 6.0 is written as 6, and 4.99 stays 4.99.
    const std::string price = fmt::format("{:g}", product->price());
    layout->write(PRICE, price);
    layout->write(SPECIAL_PRICE, price);
    layout->write(AMOUNT, describeAmount(*product));
    layout->child(LIMITED_COUNT)->setVisible(look.isCounted);
    if (look.isCounted)
        layout->write(LIMITED_COUNT, tableText("shop_campaign_limited_count", product->limitedCount()));

    // A reused card may still be counting down for its former product, which would overwrite the
    // new texts.
    unschedule(COUNT_DOWN);
    const bool ends = !look.end.empty();
    layout->child(REMAINING_TIME)->setVisible(ends);
    layout->child(RIBBON)->setVisible(ends || look.type == TierLook::FIRST_PURCHASE); // the ground of either text
    if (!ends)
        return;
    const long end = parseDateTime(look.end);
    schedule(COUNT_DOWN, 1, [this, end] { countDown(end); });
    // Called directly as well, so that the text and the available flag are right before the first
    // tick.
    countDown(end);
}

void ShopTierNode::setType(TierLook::Type type)
{
    const Look& look = LOOKS[type];
    // Parts left visible by a former product must go first. A part added to LOOKS belongs in this
    // list too, or it would stay visible on a reused card.
    layout->hideChildren({ BANNER, BANNER_BUTTON, CURRENCY, PRICE, BUTTON, FIRST_TIME, SPECIAL_PRICE, SPECIAL_BUTTON });
    for (const int part : look.shown)
        layout->child(part)->setVisible(true);
    layout->child<Sprite>(ICON)->initWithFile(assetPath(token, look.icon));
}

void ShopTierNode::countDown(long end)
{
    const long seconds = end - Time::now();
    // The second in which the offer ends still counts: 0 is available, -1 isn't.
    available = seconds >= 0;
    if (!available)
        unschedule(COUNT_DOWN);
    layout->write(REMAINING_TIME, describeTimeLeft(seconds));
}

void ShopTierNode::onPressed()
{
    // A hidden card keeps its place in the row and can still receive a tap, which must not select
    // anything.
    if (!layout->isVisible())
        return;
    if (available)
        return callIfSet(onItemSelected, *product);
    const auto notice = CommonDialog::create(token, tableText("dialog_already_finished_item"));
    // The list hears of the ended offer only after the player has confirmed the notice.
    notice->setOkCallback(notice->dismissAfter(onEndedItemSelected));
    notice->show();
}

}
