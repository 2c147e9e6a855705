#pragma once

#include <string>
#include <vector>

namespace korvan {

// An order of gems whose payment the SDK has been asked for. The device remembers the last ones, also over a restart:
// the SDK may tell of a payment late, twice, by a number of its own, or when somebody else has the device.
struct GemOrder {
    std::string purchaseId;
    std::string productId;
    std::string userId;
    int yuan = 0;
    bool isCredited = false;
    std::string receipt; // of the payment that it was credited for

    static std::vector<GemOrder> getAll(); // the last one first
    // One that isn't remembered has nothing but its id.
    static GemOrder get(const std::string& purchaseId);
    // The purchases that the SDK can mean by a number, the likeliest first. One that isn't known stands for the last
    // order, or else for an earlier one.
    static std::vector<std::string> findPurchases(const std::string& number);

    void store() const;
};

}
