/*
 * Keeps paid purchases in one JSON setting until they are settled, and works out which order each
 * payment is for. keep() turns a result of the SDK into a record with a list of candidate
 * purchases, getAll() hands out those of the present player, takeNext() moves on through the
 * candidates, and noteCredited() ends the matter. Records are told apart by paymentId alone.
 * store() and forget() read the whole list and write it back, while callers work on copies, which
 * readAgain() brings up to date.
 */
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
constexpr char PAYMENT_ID[] = "payment_id";
constexpr char OTHERS[] = "other_purchases";

std::string firstOf(std::initializer_list<std::string> texts)
{
    const auto* found = std::ranges::find_if_not(texts, &std::string::empty);
    return found != texts.end() ? *found : "";
}

// Those of the player who has paid come first. A number that no order has may be an order of theirs that isn't
// remembered any more.
void sortPurchases(UnfinishedPurchase& paid)
{
    // Stable, so the likeliest stays first within each group. With the ids A, B and C, where A is
    // another player's, B the payer's and C unknown, the result is B, C, A.
    std::ranges::stable_partition(paid.purchaseIds, [&](const std::string& id) {
        const std::string buyer = GemOrder::get(id).userId;
        return buyer.empty() || buyer == paid.userId;
    });
}

UnfinishedPurchase read(const JsonFields& record)
{
    // A record without a payment id is told apart by its receipt, or else by its purchase id.
    UnfinishedPurchase purchase{
        .receipt = record.text("product_receipt"),
        .transactionStatus = record.integer("transaction_status"),
        .isLate = record.flag(IS_LATE),
        .userId = record.text(USER_ID),
        .paymentId = firstOf({ record.text(PAYMENT_ID), record.text("product_receipt"), record.text("purchase_id") }),
        .purchaseIds = record.texts(OTHER_IDS),
    };
    // The first candidate is stored under its own key and goes back to the front here. It is
    // inserted even when it is empty, so the list has at least one entry, as getPurchaseId() and
    // describe() need.
    purchase.purchaseIds.insert(purchase.purchaseIds.begin(), record.text("purchase_id"));
    sortPurchases(purchase); // the last version didn't
    return purchase;
}

JsonPtr describe(const UnfinishedPurchase& purchase)
{
    const auto& ids = purchase.purchaseIds;
    // The position `taken` isn't written, so a record that is read back starts at its first
    // candidate again.
    return json::object({
        { HAS_UNFINISHED, true },
        { "product_receipt", purchase.receipt },
        { "transaction_status", purchase.transactionStatus },
        { "product_id", GemOrder::get(ids.front()).productId },
        { "purchase_id", ids.front() },
        { IS_LATE, purchase.isLate },
        { USER_ID, purchase.userId },
        { OTHER_IDS, std::vector(ids.begin() + 1, ids.end()) },
        { PAYMENT_ID, purchase.paymentId },
    });
}

std::vector<UnfinishedPurchase> readAll()
{
    const JsonFields stored(json::parse(UNFINISHED.get()));
    if (!stored.flag(HAS_UNFINISHED))
        return {};
    // The first record is the top-level object itself, and the others are nested in it. write()
    // lays them out the same way.
    std::vector<UnfinishedPurchase> all{ read(stored) };
    for (const JsonFields& other : stored.objects(OTHERS))
        all.push_back(read(other));
    return all;
}

std::vector<UnfinishedPurchase> getAllBut(const UnfinishedPurchase& purchase)
{
    auto others = readAll();
    std::erase_if(others, [&](const UnfinishedPurchase& other) { return other.paymentId == purchase.paymentId; });
    return others;
}

// The purchases that the SDK can mean by a number. Unless it names an order, it means the last one that waits for its
// payment, or else an earlier one. So it does where it first names one that is credited: a server that goes by the
// order alone has done that for another payment.
std::vector<std::string> findPurchases(const std::string& number)
{
    const GemOrder named = GemOrder::get(number);
    // A number that has been named before is believed even if its order is credited. One that is
    // named for the first time is believed only while its order is still open.
    if (GemOrder::isRemembered(number) && (named.isNamed || !named.isCredited))
        return { number };
    std::vector<std::string> ids;
    for (const GemOrder& order : GemOrder::getAll()) {
        if (!order.isCredited)
            ids.push_back(order.purchaseId);
    }
    // The number itself comes last, as the least likely. With P3 and P2 open, an unknown X9 gives
    // P3, P2, X9. Without a number it is just P3, P2. If nothing is open, the number goes in even
    // when it is empty, so that the list has an entry.
    if (!number.empty() || ids.empty())
        ids.push_back(number);
    return ids;
}

void noteNamed(const std::string& number)
{
    if (!GemOrder::isRemembered(number))
        return;
    GemOrder order = GemOrder::get(number);
    order.isNamed = true;
    order.store();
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

// While neither the SDK nor the server tells whose payment it is, each player's own orders are tried when they play.
void takeForPlayer(UnfinishedPurchase& purchase)
{
    const std::string player = UserData::getInstance()->getID();
    const auto isTheirs = [&](const std::string& id) {
        const GemOrder order = GemOrder::get(id);
        return order.userId == player && !order.isCredited;
    };
    // Payments that the server may still settle for their buyer are left alone, and so are those
    // with no open order of this player among their candidates.
    if (!purchase.isLate || std::ranges::none_of(purchase.purchaseIds, isTheirs))
        return;
    purchase.userId = player;
    // Example: a late payment with the candidates A of player 1 and B of player 2 is handed to
    // player 2 as B, A. This changes the copy, not the stored record.
    std::ranges::stable_partition(purchase.purchaseIds, isTheirs);
}

// A server that goes by the order alone may have credited this payment for an order that another one has paid. The
// other is then for one of the orders that are left.
void passOnOthers(const UnfinishedPurchase& credited)
{
    // The loop runs over its own copy of the list, so store() can rewrite the setting meanwhile.
    for (UnfinishedPurchase other : readAll()) {
        auto& ids = other.purchaseIds;
        if (std::ranges::count(ids, credited.getPurchaseId()) == 0)
            continue;
        for (const std::string& id : credited.purchaseIds) {
            // Example: a payment with the candidates P1 and P2 was credited for P1, and another
            // one had just P1. If P2 is open, the other one now has P1, P2.
            const bool isOpen = GemOrder::isRemembered(id) && !GemOrder::get(id).isCredited;
            if (isOpen && std::ranges::count(ids, id) == 0)
                ids.push_back(id);
        }
        other.store();
    }
}

}

std::vector<UnfinishedPurchase> UnfinishedPurchase::getAll()
{
    auto purchases = readAll();
    // This has to come before the filter, since it can make a late payment the present player's.
    std::ranges::for_each(purchases, takeForPlayer);
    std::erase_if(purchases, [](const UnfinishedPurchase& purchase) { return !purchase.isOfPlayer(); });
    return purchases;
}

std::optional<UnfinishedPurchase> UnfinishedPurchase::keep(const PayResult& result)
{
    UnfinishedPurchase paid{ .receipt = result.tradeId, .purchaseIds = findPurchases(result.orderId) };
    paid.userId = firstOf({ GemOrder::get(result.orderId).userId, GemOrder::get(paid.getPurchaseId()).userId });
    // Sorting needs the buyer from the line above, and the payment id below may fall back on the
    // candidate that sorting puts first.
    sortPurchases(paid);
    paid.paymentId = firstOf({ result.tradeId, result.orderId, paid.getPurchaseId() });
    const auto isCreditedFor = [&](const GemOrder& order) {
        return order.isCredited && order.paymentId == paid.paymentId;
    };
    // The SDK can report a payment again after it was settled and its record removed. The credited
    // order still has the payment id then, and gives it away.
    const bool isNew = !paid.isStored() && std::ranges::none_of(GemOrder::getAll(), isCreditedFor);
    if (isNew)
        paid.store();
    // Comes after findPurchases(), which must see whether the number had been named before this
    // result.
    noteNamed(result.orderId);
    return isNew ? std::optional(paid) : std::nullopt;
}

bool UnfinishedPurchase::isOfPlayer() const
{
    return userId.empty() || userId == UserData::getInstance()->getID();
}

bool UnfinishedPurchase::isStored() const
{
    return std::ranges::count(readAll(), paymentId, &UnfinishedPurchase::paymentId) > 0;
}

bool UnfinishedPurchase::readAgain()
{
    const auto all = readAll();
    const auto stored = std::ranges::find(all, paymentId, &UnfinishedPurchase::paymentId);
    if (stored == all.end())
        return false;
    // The stored list is taken over if its first candidate is the one this copy stands at. A copy
    // that has moved on keeps its own list.
    if (stored->getPurchaseId() == getPurchaseId())
        purchaseIds = stored->purchaseIds;
    return true;
}

bool UnfinishedPurchase::isContested() const
{
    return purchaseIds.size() > 1 && isClaimed(getPurchaseId(), paymentId);
}

bool UnfinishedPurchase::isClaimed(const std::string& purchaseId, const std::string& paymentId)
{
    const GemOrder order = GemOrder::get(purchaseId);
    // Being one of several candidates of another payment is enough for a claim, not just being its
    // first.
    return (order.isCredited && order.paymentId != paymentId)
        || std::ranges::any_of(readAll(), [&](const UnfinishedPurchase& other) {
               return other.paymentId != paymentId && std::ranges::count(other.purchaseIds, purchaseId) > 0;
           });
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
    GemOrder order = GemOrder::get(getPurchaseId());
    order.isCredited = true;
    order.paymentId = paymentId;
    // The order is marked before the record is removed. In between, keep() can recognise the
    // payment by either, so a repeated report isn't taken for a new one.
    order.store();
    forget();
    passOnOthers(*this);
}

void UnfinishedPurchase::setLate(bool isLateNow)
{
    isLate = isLateNow;
    store();
}

bool UnfinishedPurchase::takeNext(bool isOut)
{
    // At the last candidate nothing changes, even with `isOut`, so the list never runs empty.
    if (taken + 1 == purchaseIds.size())
        return false;
    // Example: from A, B, C at A, `isOut` leaves B, C with `taken` still 0, and otherwise the list
    // stays and `taken` becomes 1. Both now stand at B. The change isn't stored until store() is
    // called.
    if (isOut)
        purchaseIds.erase(purchaseIds.begin() + taken);
    else
        ++taken;
    const std::string buyer = GemOrder::get(getPurchaseId()).userId;
    if (!buyer.empty())
        userId = buyer;
    return true;
}

}
