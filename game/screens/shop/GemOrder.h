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
    std::string paymentId; // that it was credited for
    bool isNamed = false; // by the SDK, as the order of a payment that it has told of

    static std::vector<GemOrder> getAll(); // the last one first
    // One that isn't remembered has nothing but its id.
    static GemOrder get(const std::string& purchaseId);
    static bool isRemembered(const std::string& purchaseId);

    void store() const;
};

}
