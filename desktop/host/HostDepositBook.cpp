// The host's methods that the payment service's deposit book has on a phone.
#include "desktop/host/Host.h"
#include "desktop/host/PaymentRecords.h"
#include "desktop/host/serving.h"
#include "game/platform/storvex/ListenerEntries.h"
#include "game/userdata/UserData.h"

namespace desktop {

using namespace korvan;

namespace {

constexpr char CLASS_PATH[] = "net/olvane/storvex/payment/depositbook/DepositBook";

// The real service shares its books with the game server. Here the server's last word is all there is.
int getGems()
{
    return static_cast<int>(std::max(UserData::getInstance()->getHC(), 0L));
}

}

void Host::defineDepositBook()
{
    const auto tellBalance = [](const HostCall&) {
        return tell(STORVEX_DEPOSIT_ENTRY(QueryBalanceListener, nativeOnSuccess), 0, getGems(), getGems());
    };
    const auto listPortions = [](const HostCall& call) {
        const JsonPtr all = json::object({ { "free", getGems() }, { "total_amount", getGems() } });
        return tell(STORVEX_DEPOSIT_ENTRY(QueryBalanceListListener, nativeOnSuccess), getGems(),
            JavaArray{ paymentRecords::PORTION, { json::dump(all) } }, false, int(call.arguments[0].integer()),
            int(call.arguments[1].integer()));
    };
    const auto listHistory = [this](const HostCall& call) {
        const JavaValue::List all = shop.getHistory();
        const int64_t offset = std::clamp<int64_t>(call.arguments[0].integer(), 0, std::ssize(all));
        const int64_t limit = std::max<int64_t>(call.arguments[1].integer(), 0);
        const int64_t end = std::min<int64_t>(offset + limit, std::ssize(all));
        return tell(STORVEX_DEPOSIT_ENTRY(QueryHistoryListener, nativeOnSuccess),
            JavaArray{ paymentRecords::TRANSACTION, { all.begin() + offset, all.begin() + end } },
            end < std::ssize(all), int(offset), int(limit));
    };
    const auto tellRefund = [](const HostCall&) {
        return tell(STORVEX_DEPOSIT_ENTRY(QueryRefundBalanceListener, nativeOnSuccess), 0, 0, 0, "");
    };

    defineSingleton(CLASS_PATH, {});
    defineOperations(CLASS_PATH,
        {
            OPERATION(DEPOSIT, "queryBalance", "", QueryBalanceListener, tellBalance),
            OPERATION(DEPOSIT, "queryBalance", "I", QueryBalanceListener, tellBalance),
            OPERATION(DEPOSIT, "queryBalanceList", "II", QueryBalanceListListener, listPortions),
            OPERATION(DEPOSIT, "queryBalanceList", "III", QueryBalanceListListener, listPortions),
            OPERATION(DEPOSIT, "queryHistory", "II", QueryHistoryListener, listHistory),
            OPERATION(DEPOSIT, "queryRefundBalance", "", QueryRefundBalanceListener, tellRefund),
        });
}

}
