/*
 * Carries the amounts and the payback code of a refund answer as one value, filled by its
 * constructor and read through getters.
 */
#pragma once

#include <cstdint>
#include <string>
#include <utility>

namespace storvex {

// What a refund takes back.
class RefundBalance {
public:
    RefundBalance() = default;
    RefundBalance(int64_t charge, int64_t free, int64_t total, std::string paybackCode)
        : fields{ charge, free, total, std::move(paybackCode) }
    {
    }

    int64_t charge() const { return fields.charge; }
    int64_t free() const { return fields.free; }
    int64_t total() const { return fields.total; }
    const std::string& paybackCode() const { return fields.paybackCode; }

private:
    // The constructor fills this by position. The three amounts share a type, so swapping two
    // would still compile.
    struct Fields {
        int64_t charge = 0;
        int64_t free = 0;
        int64_t total = 0;
        std::string paybackCode;
    };
    Fields fields;
};

}
