/*
 * Asks the payment service for tickets and gem balance and puts the tickets into the user data.
 * Requests return at once and the answers come through callbacks, so reloadTickets reports its
 * outcome through onStored or onFailed, either of which may be unset. A caller can hand a failure
 * code on to showTicketFailure.
 */
#include "game/screens/shop/reloadTickets.h"

#include "game/Openers.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/flow/storingBalance.h"
#include "game/platform/storvex/Payment.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"

#include <algorithm>

namespace korvan {

namespace {
// Of the service's tickets alone: both say that the account has moved to another device.
constexpr int ACCOUNT_MOVED_CODES[] = { 28001, 28002 };
}

void reloadTickets(const std::function<void()>& onStored, const std::function<void(int)>& onFailed)
{
    // The player's ID is taken when the request is sent and compared when the answer comes,
    // because the account can change in between.
    const auto store = [onStored, id = UserData::getInstance()->getID()](const storvex::TicketList& list) {
        if (id != UserData::getInstance()->getID())
            return; // they are another player's
        for (const storvex::Ticket& ticket : list.tickets())
            UserData::getInstance()->setMonthlyTicket(ticket);
        callIfSet(onStored);
    };
    storvex::Payment::getInstance()->queryTicketStatus(
        store, [onFailed](int code, const std::string&) { callIfSet(onFailed, code); });
}

void reloadGems()
{
    storvex::Payment::getInstance()->queryBalance(0, storingBalance(), nullptr);
}

void showTicketFailure(const AssetToken& token, int code)
{
    const bool hasMoved = std::ranges::count(ACCOUNT_MOVED_CODES, code) > 0;
    const auto notice = CommonDialog::createWithTitle(token, tableText("dialog_refresh_failure_title"),
        tableText(hasMoved ? "dialog_migration_error_12" : "dialog_refresh_failure_message"));
    // Closing the notice leads back to the title screen, whichever code was given.
    notice->setDismissedCallback([] { openers::returnToTitle(); });
    notice->show();
}

}
