/*
 * Turns the result of checkTicketPurchase into a dialog that refuses, an immediate call of buy, or
 * a warning whose Yes button calls it.
 */
#include "game/screens/shop/tickets/buyTicketIfAllowed.h"

#include "game/base/StringResource.h"
#include "game/screens/shop/tickets/ShopMonthlyTicketWarningDialog.h"
#include "game/screens/shop/tickets/checkTicketPurchase.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

void buyTicketIfAllowed(const AssetToken& token, const storvex::Product& ticket, std::function<void()> buy)
{
    const TicketCheck check = checkTicketPurchase(ticket, Time::now());
    // A refusal comes first; joinsAnotherTicket has a meaning only when there is no message.
    if (check.message)
        return CommonDialog::createWithTitle(token, tableText(check.title), tableText(check.message))->show();
    if (!check.joinsAnotherTicket)
        return buy();
    const auto warning = ShopMonthlyTicketWarningDialog::create(token);
    warning->setYesCallback(warning->dismissAfter(std::move(buy)));
    warning->show();
}

}
