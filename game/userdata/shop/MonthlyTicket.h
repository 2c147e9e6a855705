#pragma once

#include "game/base/Json.h"

namespace storvex {
class Ticket;
}

namespace korvan {

// A monthly ticket that the player holds. It is valid up to and including its end. Times are epoch seconds.
class MonthlyTicket {
public:
    MonthlyTicket() = default;
    explicit MonthlyTicket(json_t* row);
    explicit MonthlyTicket(const storvex::Ticket& bought);

    static std::shared_ptr<MonthlyTicket> create(json_t* row) { return std::make_shared<MonthlyTicket>(row); }
    // Null for a ticket that the player doesn't hold.
    static std::shared_ptr<MonthlyTicket> get(const std::string& amenityLabel);
    JsonPtr toJson() const;
    bool save() const;

    // The id of its master row.
    const std::string& getAmenityLabel() const { return amenityLabel; }
    void setAmenityLabel(std::string label) { amenityLabel = std::move(label); }
    int getTicketStartDatetime() const { return startsAt; }
    void setTicketStartDatetime(int time) { startsAt = time; }
    int getTicketEndDatetime() const { return endsAt; }
    void setTicketEndDatetime(int time) { endsAt = time; }
    int getValidDays() const { return validDays; }
    void setValidDays(int days) { validDays = days; }
    // Which purchase the payment service allows next, by its own number.
    int getAllowNextPurchase() const { return allowNextPurchase; }
    void setAllowNextPurchase(int type) { allowNextPurchase = type; }

private:
    std::string amenityLabel;
    int startsAt = 0;
    int endsAt = 0;
    int validDays = 0;
    int allowNextPurchase = 0;
};

}
