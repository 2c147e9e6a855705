#pragma once

#include "desktop/host/JavaValue.h"
#include "game/base/Json.h"

#include <mutex>

namespace desktop {

// The payment service as the desktop plays it. It takes no money, but keeps books in a file for each player who has
// been on the device, so that a purchase that was cut off is there to be finished after a restart, and is finished
// once. Products, tickets and entries of the deposit book are JSON texts, which is all that the host's Java objects
// hold. Safe on any thread.
class PretendShop {
public:
    // The service's codes for what it refuses.
    enum Outcome : int {
        DONE = 0,
        UNKNOWN_PRODUCT = 16001,
        TICKET_TOO_LONG = 16009,
        NOTHING_TO_FINISH = 17000,
        ALREADY_FINISHED = 17002,
        CONTRADICTING_AGE = 21001,
        MINOR_STAYS = 21004,
    };

    struct Age {
        int group = 0; // 0: not registered; 1 to 3: to 15, to 19, older
        std::string birthday;

        bool isMinor() const { return group == 1 || group == 2; }
    };

    struct Alert {
        bool isOn = false;
        double threshold = 0;
    };

    PretendShop(const std::string& projectFolder, std::string bookPath);

    JavaValue::List getProducts() const;

    // An order is made, paid, and then finished, which hands over what it has bought.
    Outcome order(const std::string& productId, std::string& purchaseId);
    Outcome pay(const std::string& purchaseId);
    // Finishes all that has been paid.
    Outcome finish();
    // The purchase that has been paid and not finished; null when there is none.
    korvan::JsonPtr findUnfinished() const;

    JavaValue::List getTickets() const;
    JavaValue::List getHistory() const; // newest first
    double getSpent() const;

    Outcome registerAge(bool isMinor, const std::string& birthday);
    Age getAge() const;

    Alert getAlert() const;
    void setAlert(const Alert& alert);

private:
    korvan::JsonPtr findProduct(const std::string& id) const;
    korvan::JsonPtr findOrdered(const korvan::JsonPtr& order) const;
    korvan::JsonPtr getBook() const; // of the present player
    json_t* open(const char* section, korvan::JsonPtr empty) const;
    void extendTicket(const json_t* product);
    void save() const;

    std::string productFolder;
    std::string bookPath;
    korvan::JsonPtr books;
    mutable std::recursive_mutex mutex;
};

}
