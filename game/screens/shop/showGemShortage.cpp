#include "game/screens/shop/showGemShortage.h"

#include "game/base/StringResource.h"
#include "game/screens/shop/ShopTierDialog.h"
#include "game/ui/dialogs/CommonDialog.h"

namespace korvan {

void showGemShortage(const AssetToken& token)
{
    const auto notice = CommonDialog::create(token, tableText("dialog_error_hc_shortage"));
    notice->setOkCallback(notice->dismissAfter(ShopTierDialog::open));
    notice->show();
}

}
