#include "game/screens/shop/ShopMenuLayer.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/screens/shop/ShopTierDialog.h"
#include "game/screens/shop/boxes/ShopExpandFriendBoxDialog.h"
#include "game/screens/shop/stamina/ShopStaminaRecoverConfirmDialog.h"

namespace korvan {

namespace {

using Image = Resources::Image;

constexpr auto TITLE = Image::ListHeaderBtfShop;

template <class Dialog>
void show(const AssetToken& token)
{
    Dialog::create(token)->show();
}

constexpr struct {
    const char* title;
    Image icon;
    void (*open)(const AssetToken& token);
} ROWS[] = {
    { "menu_shop_buy_brenholt", Image::HomeMenuiconBrenholt, show<ShopTierDialog> },
    { "menu_shop_refuel_stamina", Image::HomeMenuiconFuel, show<ShopStaminaRecoverConfirmDialog> },
    { "menu_shop_extend_unit_box", Image::HomeMenuiconTamashiiadd, show<ShopExpandBoxDialog> },
    { "menu_shop_expand_friend_box", Image::HomeMenuiconFriendadd, show<ShopExpandFriendBoxDialog> },
};

}

void ShopMenuLayer::getRequiredAssets(AssetNames& files)
{
    AbsMenuLayer::getRequiredAssets(files);
    ShopTierDialog::getRequiredAssets(files);
    ShopStaminaRecoverConfirmDialog::getRequiredAssets(files);
    ShopExpandBoxDialog::getRequiredAssets(files);
    addAssets(files, TITLE);
    for (const auto& row : ROWS)
        addAssets(files, row.icon);
}

bool ShopMenuLayer::init(const AssetToken& granted)
{
    if (!AbsMenuLayer::init(granted))
        return false;
    setTitleImage(TITLE);
    return true;
}

int ShopMenuLayer::getItemCount()
{
    return std::size(ROWS);
}

void ShopMenuLayer::updateSimpleItemNode(int index, MenuItemSimpleNode* row)
{
    row->setIconSprite(Resources::getPath(ROWS[index].icon));
    row->setIconTitleLabel(tableText(ROWS[index].title));
}

void ShopMenuLayer::onSelectedSimpleItem(int index, MenuItemSimpleNode*)
{
    playSelectSound();
    ROWS[index].open(token);
}

}
