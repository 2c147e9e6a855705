#pragma once

#include "desktop/host/Host.h"
#include "game/base/Json.h"
#include "game/master/row/JsonFields.h"
#include "game/platform/sdk/SdkEntries.h"

namespace support {

// The order of the payment that the SDK was asked for last; "" before the first one.
inline std::string getPaidOrder(const desktop::Host& host)
{
    const auto calls = host.calls("SdkJniHelper.pay");
    return calls.empty() ? ""
                         : korvan::JsonFields(korvan::json::parse(calls.back().arguments[0].text())).text("orderId");
}

// What the SDK says of a payment, for a host that is scripted not to answer.
inline void tellPaid(const std::string& orderId)
{
    desktop::callNative(KORVAN_SDK_ENTRY(payResult),
        korvan::json::dump(korvan::json::object(
            { { "isSuccessful", "true" }, { "orderId", orderId }, { "tradeId", "trade-" + orderId } })));
}

}
