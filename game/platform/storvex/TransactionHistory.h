/*
 * Keeps the entries of a deposit book and the pages they come in. A Transaction is filled by its
 * constructor and then only read, whereas a page can be changed in place, both its entries and its
 * position. The position isn't derived from the entries, so whoever adds or removes some has to
 * set hasMore, offset and limit as well.
 */
#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace storvex {

// Without named values, but able to hold any int that it is cast from.
enum class TransactionType : int {};

// An entry of the player's deposit book.
class Transaction {
public:
    // As the only constructor declared, it leaves Transaction without a default one: a vector of
    // them can grow by push_back() but not by resize().
    Transaction(TransactionType type, std::string date, std::string reason, int64_t balanceCharge, int64_t balanceFree,
        double price, std::string chargeExpiredDate, std::string freeExpiredDate, std::string formattedPrice)
        : fields{ type, std::move(date), std::move(reason), balanceCharge, balanceFree, price,
            std::move(chargeExpiredDate), std::move(freeExpiredDate), std::move(formattedPrice) }
    {
    }

    TransactionType type() const { return fields.type; }
    const std::string& date() const { return fields.date; }
    const std::string& reason() const { return fields.reason; }
    int64_t balanceCharge() const { return fields.balanceCharge; }
    int64_t balanceFree() const { return fields.balanceFree; }
    double price() const { return fields.price; }
    const std::string& chargeExpiredDate() const { return fields.chargeExpiredDate; }
    const std::string& freeExpiredDate() const { return fields.freeExpiredDate; }
    const std::string& formattedPrice() const { return fields.formattedPrice; }

private:
    // Filled by position, so its order has to stay that of the constructor's parameters.
    struct Fields {
        TransactionType type{};
        std::string date;
        std::string reason;
        int64_t balanceCharge = 0;
        int64_t balanceFree = 0;
        double price = 0;
        std::string chargeExpiredDate;
        std::string freeExpiredDate;
        std::string formattedPrice;
    };
    Fields fields;
};

// A page of those entries.
class TransactionHistory {
public:
    TransactionHistory() = default;
    TransactionHistory(std::vector<Transaction> transactions, bool hasMore, int64_t offset, int64_t limit)
        : fields{ std::move(transactions), hasMore, offset, limit }
    {
    }

    // For changing the page in place. Appending 20 entries to a page of 20 leaves the limit at its
    // old value.
    std::vector<Transaction>& transactions() { return fields.transactions; }
    const std::vector<Transaction>& transactions() const { return fields.transactions; }
    bool hasMore() const { return fields.hasMore; }
    int64_t offset() const { return fields.offset; }
    int64_t limit() const { return fields.limit; }

    void setHasMore(bool value) { fields.hasMore = value; }
    void setOffset(int64_t value) { fields.offset = value; }
    void setLimit(int64_t value) { fields.limit = value; }

private:
    struct Fields {
        std::vector<Transaction> transactions;
        bool hasMore = false;
        int64_t offset = 0;
        int64_t limit = 0;
    };
    Fields fields;
};

}
