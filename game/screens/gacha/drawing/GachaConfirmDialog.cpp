/*
 * Asks the player to agree to a draw, and shows its price beside what the player holds.
 * setupContent loads the layout and connects the buttons; setGachaInfo writes the draw into that
 * same layout, so it has to come later. Names, icons and amounts come from SpendUnit, which leaves
 * only the text on the button to depend on the currency.
 */
#include "game/screens/gacha/GachaConfirmDialog.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/gacha/Gacha2.h"
#include "game/screens/gacha/SpendUnit.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/layout/setOptionalVisible.h"

namespace korvan {

using namespace engine;

namespace {

// These are tags of nodes in the Modal27 layout, so they have to change along with it.
enum Tag {
    TITLE = 1,
    MESSAGE = 3,
    PRICE_CAPTION = 5,
    PRICE_ICON = 7,
    PRICE = 8,
    HOLDING_CAPTION = 10,
    HOLDING_ICON = 12,
    HOLDING = 13,
    HELP_FRAME = 21,
    HELP = 23,
    NO_BUTTON = 26,
    BUTTON_PRICE = 29,
    BUTTON_ICON = 31,
    YES_BUTTON = 33,
};
// Looked up inside the yes button, not in the whole layout, so it doesn't clash with TITLE.
constexpr int BUTTON_CAPTION = 1;

}

void GachaConfirmDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal27, Resources::Font::UI);
}

void GachaConfirmDialog::getRequiredContentAssets(AssetNames& files, const Gacha2& gacha)
{
    for (const auto& draw : { gacha.getSingleGacha(), gacha.getMultipleGacha() }) {
        // A gacha may offer only one of the two draws.
        if (draw)
            files.insert(SpendUnit(*draw).getIconPath());
    }
}

bool GachaConfirmDialog::init(const AssetToken& granted)
{
    if (!AbsDialog::init(granted, DIALOG_TYPE_CLOSE_ONLY))
        return false;
    setIsImportant(true);
    return true;
}

Ref<Node> GachaConfirmDialog::setupContent(LayoutLoader*)
{
    const auto loaded = loadLayout(token, Resources::Layout::Modal27);
    layout = loaded;
    layout->write(TITLE, tableText("dialog_confirm_title"));
    layout->onTap(YES_BUTTON, [this] { onYesClicked(); });
    layout->onTap(NO_BUTTON, [this] { onNoClicked(); });
    // The button shows the price and its icon through nodes of their own, so its built-in caption
    // is emptied.
    childOf<Label>(layout->child(YES_BUTTON), BUTTON_CAPTION)->setString("");
    setOptionalVisible(*layout, { HELP_FRAME, HELP }, false);
    return loaded;
}

// The price is for the whole order and isn't multiplied: ten draws for 50 show 50. The number of
// draws appears only in the message.
void GachaConfirmDialog::setGachaInfo(const Gacha2& gacha, const GachaContent& draw, long price, int numberOfDraws)
{
    const SpendUnit unit(draw);
    const std::string amount = unit.format(price);
    const bool isPaidCurrency = draw.getSpendUnit() == GachaSpendUnit::HC;

    const std::pair<int, std::string> texts[] = {
        { MESSAGE, tableText("gacha_confirm_dialog_text", gacha.getName(), numberOfDraws) },
        { PRICE_CAPTION, tableText("gacha_confirm_dialog_consume", unit.getName()) },
        { PRICE, amount },
        { BUTTON_PRICE, isPaidCurrency ? tableText("dialog_button_brenholtshop01.3", amount) : amount },
        { HOLDING_CAPTION, tableText("gacha_confirm_dialog_pocket", unit.getName()) },
        { HOLDING, unit.format(unit.getHolding()) },
    };
    for (const auto& [tag, text] : texts)
        layout->write(tag, text);
    // The three icons show the same picture, whose path getRequiredContentAssets has to have asked
    // for beforehand.
    for (int tag : { PRICE_ICON, HOLDING_ICON, BUTTON_ICON })
        layout->child<Sprite>(tag)->initWithFile(assetPath(token, unit.getIconPath()));
}

}
