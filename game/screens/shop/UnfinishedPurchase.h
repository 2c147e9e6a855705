#pragma once

#include <optional>
#include <string>
#include <vector>

struct PayResult;

namespace korvan {

// A purchase that has been paid, and that the game server hasn't settled yet. The device keeps each of them until then,
// and until the player who has paid is back.
struct UnfinishedPurchase {
    std::string receipt;
    int transactionStatus = 0;
    std::string productId; // "" for an order that isn't remembered
    std::string purchaseId;
    bool isLate = false; // the server has not heard of the payment, however often it was asked, and may never do
    std::string userId; // who has paid; "" for an order that isn't remembered
    std::vector<std::string> otherIds; // of the purchases that it may be instead, if the SDK hasn't named it

    // The present player's.
    static std::vector<UnfinishedPurchase> getAll();
    // Stores what the SDK says is paid. Nothing when it has said so before.
    static std::optional<UnfinishedPurchase> keep(const PayResult& result);

    bool isOfPlayer() const;
    bool isStored() const;
    // Behind the others, so that one that can't be settled doesn't hold them up.
    void store() const;
    void forget() const;
    // Also remembers that its order needs no other payment.
    void noteCredited() const;
    void setLate(bool isLateNow);
    // Takes another of the ids, and stores that: for good, or for the next attempt, if it is one of the same player's.
    void becomeNext();
    void becomeNextLater();
};

}
