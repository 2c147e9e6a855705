/*
 * A table of rows drives the menu: each has its title, its icon and the method that opens its
 * dialog. init picks the rows to show, and from then on an item's index counts these, both for
 * drawing and for taps. The ticket row is the special one: it may be left out, it can carry a sale
 * mark, and its dialog is remembered so that it hears when the game resumes.
 */
#include "game/screens/shop/ShopMenuLayer.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/shops/ProductMaster.h"
#include "game/screens/shop/ShopExpandFriendBoxDialog.h"
#include "game/screens/shop/ShopMonthlyTicketDialog.h"
#include "game/screens/shop/ShopStaminaRecoverConfirmDialog.h"
#include "game/screens/shop/ShopTierDialog.h"
#include "game/ui/UIUtil.h"
#include "game/ui/followUserData.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

using namespace engine;
using Image = Resources::Image;

namespace {
constexpr auto TITLE = Image::ListHeaderBtfShop;
}

struct ShopMenuLayer::Row {
    const char* title;
    Image icon;
    void (ShopMenuLayer::*open)();
    const char* campaignMessage = nullptr; // only tickets have one
};

const ShopMenuLayer::Row ShopMenuLayer::ROWS[] = {
    { "menu_shop_buy_brenholt", Image::HomeMenuiconBrenholt, &ShopMenuLayer::open<ShopTierDialog> },
    { "menu_shop_monthly_ticket", Image::HomeMenuiconPremiumpass, &ShopMenuLayer::openTickets,
        "menu_shop_monthly_ticket_message" },
    { "menu_shop_refuel_stamina", Image::HomeMenuiconFuel, &ShopMenuLayer::open<ShopStaminaRecoverConfirmDialog> },
    { "menu_shop_extend_unit_box", Image::HomeMenuiconTamashiiadd, &ShopMenuLayer::open<ShopExpandBoxDialog> },
    { "menu_shop_expand_friend_box", Image::HomeMenuiconFriendadd, &ShopMenuLayer::open<ShopExpandFriendBoxDialog> },
};

void ShopMenuLayer::getRequiredAssets(AssetNames& files)
{
    AbsMenuLayer::getRequiredAssets(files);
    ShopTierDialog::getRequiredAssets(files);
    ShopStaminaRecoverConfirmDialog::getRequiredAssets(files);
    ShopExpandBoxDialog::getRequiredAssets(files);
    ShopMonthlyTicketDialog::getRequiredAssets(files);
    addAssets(files, TITLE);
    // Takes the icons of all rows, since init decides only later whether tickets are shown. The
    // friend box needs no call of its own, as its dialog uses the files of ShopExpandBoxDialog.
    for (const Row& row : ROWS)
        addAssets(files, row.icon);
}

bool ShopMenuLayer::init(const AssetToken& granted, const std::string& ticketSaleIcon)
{
    saleIcon = ticketSaleIcon;
    const bool sellsTickets = !ProductMaster::getOnSale(Time::now()).empty();
    // Filled before the base's init, so that getItemCount is right whenever the base asks. Without
    // tickets four of the five rows remain, and index 2 means the unit box instead of stamina.
    for (const Row& row : ROWS) {
        if (!row.campaignMessage || sellsTickets)
            rows.push_back(&row);
    }
    if (!AbsMenuLayer::init(granted))
        return false;
    setTitleImage(TITLE);
    return true;
}

void ShopMenuLayer::updateSimpleItemNode(int index, MenuItemSimpleNode* item)
{
    const Row& row = *rows[index];
    item->setIconSprite(Resources::getPath(row.icon));
    item->setIconTitleLabel(tableText(row.title));
    if (!row.campaignMessage)
        return;
    item->setCampaignMessage(tableText(row.campaignMessage));
    markSale(*item);
}

// As high as the mark that it replaces, from the same left edge on.
void ShopMenuLayer::markSale(MenuItemSimpleNode& item) const
{
    auto* mark = dynamic_cast<Sprite*>(item.getSaleIcon());
    // Read before initWithFile, which gives the sprite the size of the new picture. If there is no
    // sprite, no picture or the file doesn't load, the mark is hidden.
    const Size place = mark ? mark->getContentSize() : Size();
    const bool isOnSale = mark && !saleIcon.empty() && mark->initWithFile(assetPath(token, saleIcon));
    item.getSaleIcon()->setVisible(isOnSale);
    if (!isOnSale)
        return;
    mark->setScale(UIUtil::getFixScale(place, mark->getContentSize()));
    // A mark 40 wide and centred at x = 100 moves to 80 and is anchored at its left edge, so a
    // wider picture grows to the right only.
    mark->setPosition(mark->getPosition() - Point(place.width / 2, 0));
    mark->setAnchorPoint({ 0, 0.5f });
    // Whoever buys a pass over the menu ends its sale.
    followUserData(
        *mark, [mark] { mark->setVisible(UserData::getInstance()->getAllMonthlyTicket(Time::now()).empty()); });
}

void ShopMenuLayer::onSelectedSimpleItem(int index, MenuItemSimpleNode*)
{
    playSelectSound();
    (this->*rows[index]->open)();
}

// Works for any class with a static create(token) whose result can be shown, whatever type that
// result has.
template <class Dialog>
void ShopMenuLayer::open()
{
    Dialog::create(token)->show();
}

void ShopMenuLayer::openTickets()
{
    const auto dialog = ShopMonthlyTicketDialog::create(token);
    ticketDialog = dialog;
    dialog->show();
}

void ShopMenuLayer::onResumed()
{
    // Empty when the tickets were never opened or their dialog is gone, and then there is nothing
    // to tell.
    if (const auto dialog = ticketDialog.lock())
        dialog->onResumed();
}

}
