#include "game/flow/showBalance.h"

#include "engine/text/Label.h"
#include "game/base/CurrencyUtil.h"
#include "game/flow/queryBalanceUnlessKnown.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {

constexpr float SECONDS_BETWEEN_QUERIES = 5;

}

void showBalance(engine::Label& label)
{
    label.setString(CurrencyUtil::getFormatedHc(0));
    queryBalanceUnlessKnown();
    label.schedule("query", SECONDS_BETWEEN_QUERIES, queryBalanceUnlessKnown);
    label.scheduleEveryFrame("balance", [&label, shown = -1L](float) mutable {
        const long owned = UserData::getInstance()->getHC();
        if (std::exchange(shown, owned) != owned)
            label.setString(CurrencyUtil::getFormatedHc(owned));
    });
}

}
