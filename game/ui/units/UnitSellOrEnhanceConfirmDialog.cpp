/*
 * Asks for a last yes or no, with pictures of the units, a message and two captioned amounts.
 * init() comes first, then setUnits(), which stores how many there are, then setMode(), which
 * passes that number to the message. The mode selects a row of texts and decides where the second
 * amount comes from.
 */
#include "game/ui/units/UnitSellOrEnhanceConfirmDialog.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/assetPath.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/ui/animation/loadTexture.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/unitPlaces.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { MESSAGE = 3, CAPTION = 5, AMOUNT = 8, SECOND_CAPTION = 10, SECOND_ICON = 12, SECOND_AMOUNT = 13 };

struct Texts {
    const char* message;
    const char* caption;
    // The default serves each row that names no second caption of its own. Only the SELL_RING row
    // does.
    const char* secondCaption = "dialog_common_modal03.10";
};

// Indexed by Mode, so the rows must stay in the order of the enum: ENHANCE, SELL, SELL_RING,
// WAKEUP, MULTI_EVOLVE.
constexpr Texts TEXTS[] = {
    { "dialog_confirm_enhance", "dialog_rare_enhance_sc1" },
    { "unit_sell_unit_message", "dialog_common_modal03.5" },
    { "unit_sell_unit_message", "dialog_common_modal03.5", "dialog_common_modal03.6" },
    { "dialog_confirm_wakeup", "dialog_rare_enhance_sc1" },
    { "dialog_multi_evolve_confirm", "dialog_rare_enhance_sc1" },
};

std::string toText(long amount)
{
    return tableText("common_number", CurrencyUtil::getFormatedSc1(amount));
}

}

void UnitSellOrEnhanceConfirmDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    UnitNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal03, Resources::Image::Karma38);
}

void UnitSellOrEnhanceConfirmDialog::getRequiredContentAssets(AssetNames& files, const Units& units)
{
    getUnitPlaceAssets(files, units);
}

bool UnitSellOrEnhanceConfirmDialog::init(const AssetToken& granted)
{
    if (!AbsDialog::init(granted, DIALOG_TYPE_YES_NO))
        return false;
    // Set only once the base dialog has been initialised. A failure there ends init() before this.
    setIsImportant(true);
    return true;
}

Ref<Node> UnitSellOrEnhanceConfirmDialog::setupContent(LayoutLoader* loader)
{
    // Kept with its own type as well, because setMode() needs write() and child(), which a plain
    // Node reference wouldn't offer.
    layout = loader->loadFromJson(token, Resources::Layout::Modal03);
    return layout;
}

void UnitSellOrEnhanceConfirmDialog::setUnits(const Units& units)
{
    count = units.size();
    showInUnitPlaces(contentNode, token, units);
}

void UnitSellOrEnhanceConfirmDialog::setMode(Mode mode, long amount, long secondAmount)
{
    const Texts& texts = TEXTS[mode];
    layout->write(MESSAGE, tableText(texts.message, count));
    layout->write(CAPTION, tableText(texts.caption));
    layout->write(SECOND_CAPTION, tableText(texts.secondCaption));
    layout->write(AMOUNT, toText(amount));
    // SELL with 500 shows 500 and the balance from UserData. SELL_RING with 500 and 20 shows 500
    // and 20, and the balance is not shown.
    layout->write(SECOND_AMOUNT, toText(mode == SELL_RING ? secondAmount : UserData::getInstance()->getSC()));
    // The other modes keep the picture that the layout has in this place.
    if (mode == SELL_RING)
        layout->child<Sprite>(SECOND_ICON)->setTexture(loadTexture(token, Resources::Image::Karma38));
}

}
