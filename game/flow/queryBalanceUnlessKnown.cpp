#include "game/flow/queryBalanceUnlessKnown.h"

#include "game/platform/storvex/Payment.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

void queryBalanceUnlessKnown()
{
    if (UserSettings::isSuccessQueryHardCurrency())
        return;

    auto onBalance = [](const storvex::Balance& balance) {
        UserData::getInstance()->setHC(balance.total());
        UserSettings::setSuccessQueryHardCurrency(true);
    };
    storvex::Payment::getInstance()->queryBalance(
        onBalance, [](int, const std::string&) { UserSettings::setSuccessQueryHardCurrency(false); });
}

}
