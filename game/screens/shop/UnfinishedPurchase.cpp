#include "game/screens/shop/UnfinishedPurchase.h"

#include "game/base/Json.h"
#include "game/master/row/JsonFields.h"
#include "game/platform/sdk/SdkRecords.h"
#include "game/screens/shop/GemOrder.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/Setting.h"

#include <algorithm>

namespace korvan {

namespace {

// Installed copies know these keys, and one purchase. The others stand in a list beside it.
constexpr settings::Text UNFINISHED{ "unfinised_purchase", settings::AT_ONCE };
constexpr char HAS_UNFINISHED[] = "has_unfinised_purchase";
constexpr char IS_LATE[] = "is_late";
constexpr char USER_ID[] = "user_id";
constexpr char OTHER_IDS[] = "other_ids";
constexpr char OTHERS[] = "other_purchases";

UnfinishedPurchase read(const JsonFields& record)
{
    return {
        .receipt = record.text("product_receipt"),
        .transactionStatus = record.integer("transaction_status"),
        .productId = record.text("product_id"),
        .purchaseId = record.text("purchase_id"),
        .isLate = record.flag(IS_LATE),
        .userId = record.text(USER_ID),
        .otherIds = record.texts(OTHER_IDS),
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
        { USER_ID, purchase.userId },
        { OTHER_IDS, purchase.otherIds },
    });
}

std::vector<UnfinishedPurchase> readAll()
{
    const JsonFields stored(json::parse(UNFINISHED.get()));
    if (!stored.flag(HAS_UNFINISHED))
        return {};
    std::vector<UnfinishedPurchase> all{ read(stored) };
    for (const JsonFields& other : stored.objects(OTHERS))
        all.push_back(read(other));
    return all;
}

// The receipt tells them apart, or the order if the SDK gives none.
bool isSamePayment(const auto& one, const UnfinishedPurchase& other)
{
    return one.receipt == other.receipt && (!one.receipt.empty() || one.purchaseId == other.purchaseId);
}

std::vector<UnfinishedPurchase> getAllBut(const UnfinishedPurchase& purchase)
{
    auto others = readAll();
    std::erase_if(others, [&](const UnfinishedPurchase& other) { return isSamePayment(other, purchase); });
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
    auto purchases = readAll();
    std::erase_if(purchases, [](const UnfinishedPurchase& purchase) { return !purchase.isOfPlayer(); });
    return purchases;
}

std::optional<UnfinishedPurchase> UnfinishedPurchase::keep(const PayResult& result)
{
    UnfinishedPurchase paid{ .receipt = result.tradeId, .purchaseId = result.orderId };
    const auto isCreditedFor = [&](const GemOrder& order) { return order.isCredited && isSamePayment(order, paid); };
    if (paid.isStored() || std::ranges::any_of(GemOrder::getAll(), isCreditedFor))
        return std::nullopt;

    // Two payments that aren't named are hardly for the same order.
    paid.otherIds = GemOrder::findPurchases(result.orderId);
    std::ranges::stable_partition(paid.otherIds,
        [](const std::string& id) { return std::ranges::count(readAll(), id, &UnfinishedPurchase::purchaseId) == 0; });
    paid.becomeNext();
    return paid;
}

bool UnfinishedPurchase::isOfPlayer() const
{
    return userId.empty() || userId == UserData::getInstance()->getID();
}

bool UnfinishedPurchase::isStored() const
{
    return std::ranges::any_of(
        readAll(), [this](const UnfinishedPurchase& other) { return isSamePayment(other, *this); });
}

void UnfinishedPurchase::store() const
{
    auto all = getAllBut(*this);
    all.push_back(*this);
    write(all);
}

void UnfinishedPurchase::forget() const
{
    write(getAllBut(*this));
}

void UnfinishedPurchase::noteCredited() const
{
    GemOrder order = GemOrder::get(purchaseId);
    order.isCredited = true;
    order.receipt = receipt;
    order.store();
    forget();
}

void UnfinishedPurchase::setLate(bool isLateNow)
{
    isLate = isLateNow;
    store();
}

// With another player's order it would be hidden from the one who may well have paid.
void UnfinishedPurchase::becomeNextLater()
{
    const auto next = std::ranges::find_if(otherIds, [this](const std::string& id) {
        const std::string buyer = GemOrder::get(id).userId;
        return buyer.empty() || buyer == userId;
    });
    if (next == otherIds.end())
        return;
    std::rotate(otherIds.begin(), next, otherIds.end());
    otherIds.push_back(purchaseId);
    becomeNext();
}

void UnfinishedPurchase::becomeNext()
{
    auto purchases = getAllBut(*this); // while it still has the id by which it may be stored
    const GemOrder order = GemOrder::get(otherIds.front());
    otherIds.erase(otherIds.begin());
    purchaseId = order.purchaseId;
    productId = order.productId;
    if (!order.userId.empty())
        userId = order.userId;
    purchases.push_back(*this);
    write(purchases);
}

}
