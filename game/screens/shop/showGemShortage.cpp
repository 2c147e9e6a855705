#include "game/screens/shop/showGemShortage.h"

#include "game/Openers.h"
#include "game/base/StringResource.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/openArea.h"

namespace korvan {

void showGemShortage(const AssetToken& token)
{
    const auto notice = CommonDialog::create(token, tableText("dialog_error_hc_shortage"));
    notice->setOkCallback(notice->dismissAfter([token] { openArea<openers::openShopTierDialog>(token); }));
    notice->show();
}

}
