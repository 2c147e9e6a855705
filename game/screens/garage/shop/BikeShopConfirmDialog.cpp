/*
 * Gives the shop's questions their shared wiring. A subclass loads its layout and then calls
 * setUp() with its tags, as the texts and taps go straight to that layout. The buy button leads to
 * the subclass's buy(), which can finish through agree().
 */
#include "game/screens/garage/shop/BikeShopConfirmDialog.h"

#include "game/app/web/WebViewLayer.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/thumbnails/BikePartsThumbnailNode.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

void BikeShopConfirmDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
    BikePartsThumbnailNode::getRequiredAssets(files);
}

bool BikeShopConfirmDialog::init(const AssetToken& assets, const Item& offered, int unitPrice)
{
    item = offered;
    price = unitPrice;
    if (!AbsDialog::init(assets, DIALOG_TYPE_CLOSE_ONLY))
        return false;
    setIsImportant(true);
    return true;
}

void BikeShopConfirmDialog::setUp(const Tags& tags)
{
    showPrice(tags.price, price);
    showPrice(tags.gems, static_cast<int>(UserData::getInstance()->getHC()));
    // The check for a dismissal matters because agree() closes the dialog before it calls back: a
    // second tap during the closing would buy twice.
    layout->onTap(tags.buy, [this] {
        if (!lock.isHeld() && !isDismissing)
            buy();
    });
    layout->onTap(tags.cancel, [this] {
        if (!lock.isHeld())
            onNoClicked();
    });
    layout->onTap(tags.law, [this] { showLaw(); });
}

void BikeShopConfirmDialog::showPrice(int tag, int total)
{
    layout->write(tag, std::to_string(total));
}

void BikeShopConfirmDialog::agree(const Callback& onYes)
{
    dismiss();
    onYes();
}

void BikeShopConfirmDialog::showLaw()
{
    if (isDismissing || lock.isHeld())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // The lock is held from here until the page's dismissal calls what hold() returned.
    WebViewLayer::showPage(token, WebViewLayer::SPECIFIED_COMMERCE)->setOnDismissedCallback(lock.hold());
}

}
