/*
 * Shows the notice about missing gems in two forms. Both come from createNotice and differ in
 * their dimming and in how the shop is opened.
 */
#include "game/screens/shop/showGemShortage.h"

#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/screens/shop/ShopTierDialog.h"
#include "game/ui/dialogs/CommonDialog.h"

namespace korvan {

namespace {

engine::Ref<CommonDialog> createNotice(const AssetToken& token, std::function<void()> openShop)
{
    const auto notice = CommonDialog::create(token, tableText("dialog_error_hc_shortage"));
    notice->setOkCallback(notice->dismissAfter(std::move(openShop)));
    return notice;
}

void openShopWithoutDimming()
{
    // Makes the dialog itself, so that its background is already clear when openScreen receives
    // it.
    openScreen(filesOf<ShopTierDialog>(), [](const AssetToken& token) {
        const auto shop = ShopTierDialog::create(token);
        shop->setBackgroundOpacity(0);
        return shop;
    });
}

}

void showGemShortage(const AssetToken& token)
{
    createNotice(token, ShopTierDialog::open)->show();
}

void showGemShortageAfterQuestion(const AssetToken& token, std::function<void()> onClosed)
{
    const auto notice = createNotice(token, openShopWithoutDimming);
    notice->setBackgroundOpacity(0);
    // Tied to the dismissal and not to the OK button. It is an empty function if the caller gave
    // none.
    notice->setDismissedCallback(std::move(onClosed));
    notice->show();
}

}
