/*
 * Queries the balance and stores it, unless the settings say that a query has succeeded; a failure
 * leaves that unset, so the next call asks again.
 */
#include "game/flow/queryBalanceUnlessKnown.h"

#include "game/flow/storingBalance.h"
#include "game/platform/storvex/Payment.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

void queryBalanceUnlessKnown()
{
    if (UserSettings::isSuccessQueryHardCurrency())
        return;

    auto onBalance = [store = storingBalance()](const storvex::Balance& balance) {
        store(balance);
        UserSettings::setSuccessQueryHardCurrency(true);
    };
    storvex::Payment::getInstance()->queryBalance(
        onBalance, [](int, const std::string&) { UserSettings::setSuccessQueryHardCurrency(false); });
}

}
