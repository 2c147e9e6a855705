/*
 * Builds the yes-or-no question that stands between a tap on a good and the spending of rings.
 * setupContent loads the layout and keeps a pointer to it, and setParts writes the good's texts
 * and picture through that pointer, so setParts may be called only once the content has been set
 * up.
 */
#include "game/screens/gacha/rings/RingShopExchangeConfirmDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/master/shops/rings/RingShopItemMaster.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { TITLE = 1, MESSAGE = 3, PRICE = 8, RINGS = 13, PICTURE = 20 };
}

void RingShopExchangeConfirmDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal52);
}

bool RingShopExchangeConfirmDialog::init(const AssetToken& granted)
{
    if (!AbsDialog::init(granted, DIALOG_TYPE_YES_NO))
        return false;
    setIsImportant(true);
    return true;
}

Ref<Node> RingShopExchangeConfirmDialog::setupContent(LayoutLoader* loader)
{
    auto loaded = loader->loadFromJson(token, Resources::Layout::Modal52);
    layout = loaded;
    return loaded;
}

void RingShopExchangeConfirmDialog::setParts(const RingShopItemMaster& item, int rings)
{
    const auto& row = item.getRow();
    // PRICE is what the good costs and RINGS what the caller passes as held: a good for 50 and 120
    // rings fill them with 50 and 120, not with the 70 that would be left.
    const std::pair<int, std::string> texts[] = {
        { TITLE, row.name() },
        { MESSAGE, tableText("gacha_ring_shop_exchange_confirm") },
        { PRICE, CurrencyUtil::getFormatedSc1(row.price()) },
        { RINGS, CurrencyUtil::getFormatedSc1(rings) },
    };
    for (const auto& [tag, text] : texts)
        layout->write(tag, text);
    centerPictureIn(layout->child(PICTURE), token, row.image_path());
}

}
