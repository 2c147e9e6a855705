/*
 * Fills a yes/no dialog with the texts of a warning and the end of the ticket that runs now.
 * getRequiredAssets must name the same layout that setupContent loads, and what Yes leads to is
 * set by whoever creates the dialog.
 */
#include "game/screens/shop/tickets/ShopMonthlyTicketWarningDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/shop/MonthlyTicket.h"

namespace korvan {

using namespace engine;

namespace {
// These numbers must match the tags of the text nodes in the Modal53 layout.
enum Tag { MESSAGE = 2, TITLE = 4, LIMIT = 8, LIMIT_TITLE = 10 };
}

void ShopMonthlyTicketWarningDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal53);
}

Ref<Node> ShopMonthlyTicketWarningDialog::setupContent(LayoutLoader*)
{
    setupButtons(DIALOG_TYPE_YES_NO);
    const auto latest = UserData::getInstance()->getLatestMonthlyTicket(Time::now());
    // Without a running ticket the date is left blank, and the limit text is written all the same.
    const std::string end = latest ? Time::getScheduledDateString(latest->getTicketEndDatetime()) : "";

    auto layout = loadLayout(token, Resources::Layout::Modal53);
    layout->write(TITLE, tableText("shop_dialog_overwrite_warning_title"));
    layout->write(MESSAGE, tableText("shop_dialog_overwrite_warning"));
    layout->write(LIMIT_TITLE, tableText("shop_dialog_overwrite_warning_limit_title"));
    layout->write(LIMIT, tableText("shop_dialog_overwrite_warning_limit", end));
    return layout;
}

}
