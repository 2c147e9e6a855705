/*
 * Holds one page of a player's paid currency, split into portions with their own expiry dates.
 * Both classes keep their data in a private Fields struct that the constructor fills and the
 * getters read. Totals are stored as they were handed in: nothing here sums the portions or checks
 * them against a total.
 */
#pragma once

#include <cstdint>
#include <string>
#include <utility>
#include <vector>

namespace storvex {

// A portion of the paid currency that expires together.
class FixedTermBalance {
public:
    // The three amounts share a type, and so do the two dates, so swapped arguments still compile.
    // Given 300, 50 and 350, totalAmount is 350 because it was passed, not because it was added
    // up.
    FixedTermBalance(
        int64_t charge, int64_t free, int64_t totalAmount, std::string chargeExpiredDate, std::string freeExpiredDate)
        : fields{ charge, free, totalAmount, std::move(chargeExpiredDate), std::move(freeExpiredDate) }
    {
    }

    int64_t charge() const { return fields.charge; }
    int64_t free() const { return fields.free; }
    int64_t totalAmount() const { return fields.totalAmount; }
    const std::string& chargeExpiredDate() const { return fields.chargeExpiredDate; }
    const std::string& freeExpiredDate() const { return fields.freeExpiredDate; }

private:
    // The constructor's braces fill these by position, so moving a member past another of its type
    // would silently swap their values.
    struct Fields {
        int64_t charge = 0;
        int64_t free = 0;
        int64_t totalAmount = 0;
        std::string chargeExpiredDate;
        std::string freeExpiredDate;
    };
    Fields fields;
};

// A page of those portions.
class BalanceList {
public:
    BalanceList() = default;
    BalanceList(int64_t totalBalance, std::vector<FixedTermBalance> fixedTermBalances, bool hasMore, int64_t offset,
        int64_t limit)
        : fields{ totalBalance, std::move(fixedTermBalances), hasMore, offset, limit }
    {
    }

    int64_t totalBalance() const { return fields.totalBalance; }
    // Hands out the list itself, so portions can be added to a page in place; totalBalance doesn't
    // follow such changes.
    std::vector<FixedTermBalance>& fixedTermBalances() { return fields.fixedTermBalances; }
    const std::vector<FixedTermBalance>& fixedTermBalances() const { return fields.fixedTermBalances; }
    bool hasMore() const { return fields.hasMore; }
    int64_t offset() const { return fields.offset; }
    int64_t limit() const { return fields.limit; }

    void setTotalBalance(int64_t value) { fields.totalBalance = value; }
    void setHasMore(bool value) { fields.hasMore = value; }
    void setOffset(int64_t value) { fields.offset = value; }
    void setLimit(int64_t value) { fields.limit = value; }

private:
    struct Fields {
        int64_t totalBalance = 0;
        std::vector<FixedTermBalance> fixedTermBalances;
        bool hasMore = false;
        int64_t offset = 0;
        int64_t limit = 0;
    };
    Fields fields;
};

}
