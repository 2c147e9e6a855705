/*
 * Presents one draw of a gacha as a button with its price, title and marks. Each call of show
 * looks up the draw for the panel's type, has DrawOffer price it against what the player holds,
 * and then either hides the panel or writes all its parts again. The resulting price and count are
 * kept, so getOrder hands on just what the player was shown. The scratch mark is set separately
 * and outlasts later calls of show.
 */
#include "game/screens/gacha/top/GachaDrawPanel.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/gacha/GachaUtil.h"
#include "game/screens/gacha/SpendUnit.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/Button.h"
#include "game/ui/widgets/showText.h"

namespace korvan {

using namespace engine;
using enum GachaSpendUnit;
using Image = Resources::Image;

namespace {

enum Tag {
    REST_COUNT = 1,
    BALLOON = 3,
    EXTRA_REWARD = 4,
    SCRATCH = 5,
    TITLE = 6,
    PRICE = 8,
    ICON = 10,
    START = 11,
    DESCRIPTION = 12,
};

struct PriceTexts {
    const char* regular;
    const char* discounted;
    const char* shortage; // none for gems: whoever lacks them is shown where they are sold
};

// The texts are static, so the returned reference stays valid. Any unit other than HC and SC2 is
// treated as a ticket.
const PriceTexts& getPriceTexts(GachaSpendUnit unit)
{
    static constexpr PriceTexts GEMS{ "gacha_Lottery_Contents2.8_brenholt",
        "gacha_Lottery_Contents2_brenholt_special_price", nullptr };
    static constexpr PriceTexts CHIPS{ "gacha_Lottery_Contents2.8_sc2", "gacha_Lottery_Contents2_sc2_special_price",
        "gacha_Lottery_Contents.2_disabled_chip" };
    static constexpr PriceTexts TICKETS{ "gacha_Lottery_Contents2.8_ticket",
        "gacha_Lottery_Contents2_ticket_special_price", "gacha_Lottery_Contents.2_disabled_ticket" };
    return unit == HC ? GEMS : unit == SC2 ? CHIPS : TICKETS;
}

}

void GachaDrawPanel::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::LotteryButton, Image::ButtonSell01Gray, Image::ButtonSell01Orange,
        Image::ButtonSell01Red, Image::Chip38, Image::Brenholt38);
}

GachaDrawPanel::GachaDrawPanel(AssetToken granted, GachaUiType type)
    : token(std::move(granted))
    , type(type)
    , layout(addLayout(*this, token, Resources::Layout::LotteryButton))
{
    setCascadeOpacityEnabled(true);
    setAnchorPoint(ANCHOR_CENTER);
    // Nothing is known about the draw yet, so the panel stays hidden until show finds one.
    setVisible(false);
}

void GachaDrawPanel::show(const std::shared_ptr<Gacha2>& shown, const GachaDrawPanel* beside)
{
    gacha = shown;
    draw = gacha->getContent(type);
    // Set to visible here already, as an earlier call may have hidden the panel; the count below
    // can still hide it again.
    setVisible(draw != nullptr);
    if (!draw)
        return;

    const int drawnBefore = GachaUtil::getDrewCountByUiType(gacha->getID(), type);
    const DrawOffer offer(*draw, drawnBefore, SpendUnit(*draw).getHolding());
    // With a purse of 500, a price of 300 and a limit of 10, the count is 1. Beside a visible
    // single draw that would be a second button for the same thing, so the panel hides; standing
    // alone it stays. After this return price and count still hold the values of an earlier call,
    // so getOrder is meaningful only for a visible panel.
    if (type == GachaUiType::MULTIPLE && offer.count < (beside && beside->isVisible() ? 2 : 1))
        return setVisible(false);

    // Both must be stored before the methods below, as showPrice reads price and showTitle reads
    // count.
    price = offer.price;
    count = offer.count;
    showPrice(offer);
    showTitle(offer, drawnBefore);
    showRestCount();
    showMarks();
    showTextUnlessEmpty(layout->child<Label>(DESCRIPTION), draw->getDescription());
}

void GachaDrawPanel::showPrice(const DrawOffer& offer)
{
    const PriceTexts& texts = getPriceTexts(draw->getSpendUnit());
    // The discounted text takes the percentage as a second argument. The price is that of the
    // whole draw, while the percentage was taken from the price before it was multiplied.
    const std::string text =
        offer.discount == 0 ? tableText(texts.regular, price) : tableText(texts.discounted, price, offer.discount);
    layout->write(PRICE, text);
    layout->child<Label>(PRICE)->setColor(gacha->getFontColor());
    layout->child<Label>(DESCRIPTION)->setColor(gacha->getFontColor());
    layout->child<Sprite>(ICON)->initWithFile(assetPath(token, SpendUnit(*draw).getIconPath()));
}

void GachaDrawPanel::showTitle(const DrawOffer& offer, int drawnBefore)
{
    // This one pointer decides the gray ground, the disabled button and the title. It stays null
    // for gems even when canPay is false, so a player with 100 gems can still tap a draw for 300.
    const char* shortage = offer.canPay ? nullptr : getPriceTexts(draw->getSpendUnit()).shortage;
    const Image ground = shortage ? Image::ButtonSell01Gray
        : offer.discount >= 1     ? Image::ButtonSell01Red
                                  : Image::ButtonSell01Orange;
    getStartButton()->setBackground(ControlState::Normal, NineSliceSprite::create(assetPath(token, ground)));
    getStartButton()->setEnabled(!shortage);

    const bool hasName = !draw->getName().empty();
    const std::string name = hasName ? draw->getName() : tableText("gacha_Lottery_Contents.12", count);
    // A draw made twice before is titled as the third. A multiple draw is numbered only under the
    // general title made from its count, not under a name of its own.
    const bool isNumbered = drawnBefore >= 1 && (type == GachaUiType::SINGLE || !hasName);
    layout->write(TITLE,
        shortage         ? tableText(shortage)
            : isNumbered ? tableText("gacha_Lottery_Contents2_gacha_title", name, drawnBefore + 1)
                         : name);
}

void GachaDrawPanel::showRestCount()
{
    // A hidden balloon counts as a rest of 0, which clears the number along with its ground.
    const int rest = gacha->getIsBalloonHidden() ? 0 : GachaUtil::getCountGachaRestCount(gacha->getRow());
    layout->write(REST_COUNT, rest > 0 ? std::to_string(rest) : "");
    layout->child(BALLOON)->setVisible(rest > 0);
}

void GachaDrawPanel::setScratchVisibility(bool visible)
{
    bringsScratches = visible;
    showMarks();
}

void GachaDrawPanel::showMarks()
{
    layout->child(SCRATCH)->setVisible(bringsScratches);
    // The scratch mark can be set before the first show, while draw is still null, hence the
    // check.
    layout->child(EXTRA_REWARD)->setVisible(!bringsScratches && draw && !draw->getExtraRewardCandidateIds().empty());
}

Button* GachaDrawPanel::getStartButton() const
{
    return layout->child<Button>(START);
}

DrawOrder GachaDrawPanel::getOrder() const
{
    // The order repeats the values from the last show and doesn't price the draw again, so a
    // change in the purse reaches it only through another show.
    return { gacha, draw, price, count, bringsScratches };
}

}
