// The host's methods that the payment service's deposit book has on a phone.
#include "desktop/host/Host.h"
#include "desktop/host/PaymentRecords.h"
#include "desktop/host/serving.h"
#include "game/master/row/JsonFields.h"
#include "game/platform/storvex/ListenerEntries.h"
#include "game/userdata/UserData.h"

namespace desktop {

using namespace korvan;

namespace {

constexpr char CLASS_PATH[] = "net/olvane/storvex/payment/depositbook/DepositBook";

struct Gems {
    int bought;
    int given;
    int total;
};

// The real service shares its books with the game server. Here the server's last word is all there is, so the given
// gems count as spent first.
Gems countGems(const JavaValue::List& history)
{
    const int total = static_cast<int>(std::max(UserData::getInstance()->getHC(), 0L));
    int bought = 0;
    for (const JavaValue& booking : history)
        bought += JsonFields(json::parse(booking.text())).integer("charge");
    bought = std::min(bought, total);
    return { bought, total - bought, total };
}

}

void Host::defineDepositBook()
{
    const auto tellBalance = [this](const HostCall&) {
        const auto [bought, given, total] = countGems(shop.getHistory());
        return tell(STORVEX_DEPOSIT_ENTRY(QueryBalanceListener, nativeOnSuccess), bought, given, total);
    };
    const auto listPortions = [this](const HostCall& call) {
        const auto [bought, given, total] = countGems(shop.getHistory());
        const JsonPtr all = json::object({ { "charge", bought }, { "free", given }, { "total_amount", total } });
        return tell(STORVEX_DEPOSIT_ENTRY(QueryBalanceListListener, nativeOnSuccess), total,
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
