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
    bool isLate = false; // the server has not heard of the payment, however often it was asked, and may never do
    std::string userId; // who has paid; "" for an order that isn't remembered
    std::string paymentId; // tells payments apart, whichever purchase they are for
    std::vector<std::string> purchaseIds; // those that it may be, the likeliest first; one if the SDK has named it
    size_t taken = 0; // the one that it is taken for

    // The present player's.
    static std::vector<UnfinishedPurchase> getAll();
    // Stores what the SDK says is paid. Nothing when it has said so before.
    static std::optional<UnfinishedPurchase> keep(const PayResult& result);

    const std::string& getPurchaseId() const { return purchaseIds[taken]; }
    bool isOfPlayer() const;
    bool isStored() const;
    // Meanwhile another payment may have left it purchases that it can be for. False if it is settled.
    bool readAgain();
    // Whether another payment may be for the purchase that this one is taken for, and this one for another purchase.
    bool isContested() const;
    // Whether a payment is for that purchase, or may be; another one than `paymentId`.
    static bool isClaimed(const std::string& purchaseId, const std::string& paymentId = "");
    // Behind the others, so that one that can't be settled doesn't hold them up.
    void store() const;
    void forget() const;
    // Also remembers that its order needs no other payment.
    void noteCredited() const;
    void setLate(bool isLateNow);
    // Takes it for the next likeliest purchase, which may be another player's. False if there is none. With `isOut`,
    // the present one is out of the question from then on.
    bool takeNext(bool isOut);
};

}
