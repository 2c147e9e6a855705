/*
 * Keeps a label at the player's balance by querying now and every 5 seconds, and rewriting the
 * text from the user data.
 */
#include "game/flow/showBalance.h"

#include "engine/text/Label.h"
#include "game/base/CurrencyUtil.h"
#include "game/flow/queryBalanceUnlessKnown.h"
#include "game/ui/followUserData.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {

constexpr float SECONDS_BETWEEN_QUERIES = 5;

}

void showBalance(engine::Label& label)
{
    queryBalanceUnlessKnown();
    // Once the balance is known, these calls return without a query.
    label.schedule("query", SECONDS_BETWEEN_QUERIES, queryBalanceUnlessKnown);
    followUserData(
        label, [&label] { label.setString(CurrencyUtil::getFormatedHcBalance(UserData::getInstance()->getHC())); });
}

}
