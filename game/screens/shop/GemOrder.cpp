/*
 * Keeps the gem orders as one JSON text in the device's settings. Nothing is cached: each lookup
 * parses the whole list, and store reads it, changes it and writes it back. The orders found are
 * copies, so a change lasts only once store is called on it.
 */
#include "game/screens/shop/GemOrder.h"

#include "game/base/Json.h"
#include "game/master/row/JsonFields.h"
#include "game/userdata/settings/Setting.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr settings::Text ORDERED{ "ordered_purchases", settings::AT_ONCE };
constexpr size_t MOST_REMEMBERED = 20;

JsonPtr describe(const GemOrder& order)
{
    // getAll reads these same keys, so both must change together. The payment's id goes under
    // "receipt".
    return json::object({
        { "purchase_id", order.purchaseId },
        { "product_id", order.productId },
        { "user_id", order.userId },
        { "yuan", order.yuan },
        { "is_credited", order.isCredited },
        { "receipt", order.paymentId },
        { "is_named", order.isNamed },
    });
}

}

std::vector<GemOrder> GemOrder::getAll()
{
    std::vector<GemOrder> orders;
    for (json_t* stored : json::items(json::parse(ORDERED.get()))) {
        const JsonFields record(stored);
        orders.push_back({
            .purchaseId = record.text("purchase_id"),
            .productId = record.text("product_id"),
            .userId = record.text("user_id"),
            .yuan = record.integer("yuan"),
            .isCredited = record.flag("is_credited"),
            .paymentId = record.text("receipt"),
            .isNamed = record.flag("is_named"),
        });
    }
    return orders;
}

GemOrder GemOrder::get(const std::string& purchaseId)
{
    const auto orders = getAll();
    const auto found = std::ranges::find(orders, purchaseId, &GemOrder::purchaseId);
    return found != orders.end() ? *found : GemOrder{ .purchaseId = purchaseId };
}

bool GemOrder::isRemembered(const std::string& purchaseId)
{
    return std::ranges::count(getAll(), purchaseId, &GemOrder::purchaseId) > 0;
}

// Replaces the whole record, so to change one field of a known order, start from what get returns.
void GemOrder::store() const
{
    auto orders = getAll();
    const auto known = std::ranges::find(orders, purchaseId, &GemOrder::purchaseId);
    if (known != orders.end())
        *known = *this;
    else
        orders.insert(orders.begin(), *this);
    // A 21st order pushes out the last in the list. Without the min, resize would pad a list of 3
    // with 17 empty orders.
    orders.resize(std::min(orders.size(), MOST_REMEMBERED));

    const JsonPtr records = json::array();
    for (const GemOrder& order : orders)
        json::append(records, describe(order));
    ORDERED.set(json::dump(records));
}

}
