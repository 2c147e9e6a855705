#include "game/screens/shop/UnfinishedPurchase.h"

#include "game/base/Json.h"
#include "game/master/row/JsonFields.h"
#include "game/userdata/settings/Setting.h"

#include <algorithm>

namespace korvan {

namespace {

// Installed copies know these keys, and one purchase. The others stand in a list beside it.
constexpr settings::Text UNFINISHED{ "unfinised_purchase", settings::AT_ONCE };
constexpr char HAS_UNFINISHED[] = "has_unfinised_purchase";
constexpr char IS_LATE[] = "is_late";
constexpr char OTHERS[] = "other_purchases";

UnfinishedPurchase read(const JsonFields& record)
{
    return {
        .receipt = record.text("product_receipt"),
        .transactionStatus = record.integer("transaction_status"),
        .productId = record.text("product_id"),
        .purchaseId = record.text("purchase_id"),
        .isLate = record.flag(IS_LATE),
    };
}

JsonPtr describe(const UnfinishedPurchase& purchase)
{
    return json::object({
        { HAS_UNFINISHED, true },
        { "product_receipt", purchase.receipt },
        { "transaction_status", purchase.transactionStatus },
        { "product_id", purchase.productId },
        { "purchase_id", purchase.purchaseId },
        { IS_LATE, purchase.isLate },
    });
}

std::vector<UnfinishedPurchase> getAllBut(const std::string& purchaseId)
{
    auto others = UnfinishedPurchase::getAll();
    std::erase_if(others, [&](const UnfinishedPurchase& other) { return other.purchaseId == purchaseId; });
    return others;
}

void write(const std::vector<UnfinishedPurchase>& purchases)
{
    if (purchases.empty())
        return UNFINISHED.set(json::dump(json::object({ { HAS_UNFINISHED, false } })));

    const JsonPtr others = json::array();
    std::for_each(purchases.begin() + 1, purchases.end(),
        [&](const UnfinishedPurchase& other) { json::append(others, describe(other)); });
    const JsonPtr record = describe(purchases.front());
    json::set(record, OTHERS, others);
    UNFINISHED.set(json::dump(record));
}

}

std::vector<UnfinishedPurchase> UnfinishedPurchase::getAll()
{
    const JsonFields stored(json::parse(UNFINISHED.get()));
    if (!stored.flag(HAS_UNFINISHED))
        return {};
    std::vector<UnfinishedPurchase> all{ read(stored) };
    for (const JsonFields& other : stored.objects(OTHERS))
        all.push_back(read(other));
    return all;
}

bool UnfinishedPurchase::isStored(const std::string& purchaseId)
{
    return std::ranges::count(getAll(), purchaseId, &UnfinishedPurchase::purchaseId) > 0;
}

void UnfinishedPurchase::store() const
{
    auto all = getAllBut(purchaseId);
    all.push_back(*this);
    write(all);
}

void UnfinishedPurchase::forget() const
{
    write(getAllBut(purchaseId));
}

}
