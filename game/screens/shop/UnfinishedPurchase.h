#pragma once

#include <string>
#include <vector>

namespace korvan {

// A purchase that has been paid, and that the game server hasn't settled yet. The device keeps each of them until then.
struct UnfinishedPurchase {
    std::string receipt;
    int transactionStatus = 0;
    std::string productId; // "" when the payment was begun before the last restart
    std::string purchaseId;
    bool isLate = false; // the server has not heard of the payment, however often it was asked, and may never do

    static std::vector<UnfinishedPurchase> getAll();
    static bool isStored(const std::string& purchaseId);

    // Behind the others, so that one that can't be settled doesn't hold them up.
    void store() const;
    void forget() const;
};

}
