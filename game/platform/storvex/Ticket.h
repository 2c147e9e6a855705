/*
 * Holds tickets as values that are put together by a Builder and then only read, and a list that
 * wraps them. The Builder and the Ticket share one Fields struct, so a new field needs a member
 * there, a setter and a getter, but no change to the copying. Nothing is checked on the way: a
 * setter that wasn't called leaves an empty text or a zero.
 */
#pragma once

#include <string>
#include <utility>
#include <vector>

namespace storvex {

// Has no named values, but its fixed underlying type lets it hold whatever int the service sends.
enum class AllowNextPurchaseType : int {};

// A monthly ticket as the payment service reports it. Its times are texts like "2026-06-10 12:00:00".
class Ticket {
    struct Fields {
        std::string amenityLabel;
        std::string ticketStartDatetime;
        std::string ticketEndDatetime;
        int validDays = 0;
        AllowNextPurchaseType allowNextPurchaseType{};
        std::string json;
    };

public:
    class Builder {
    public:
        // The comma makes the assignment happen first and then returns the builder, so that calls
        // can be chained.
        Builder& setAmenityLabel(std::string value) { return fields.amenityLabel = std::move(value), *this; }
        Builder& setTicketStartDatetime(std::string value)
        {
            return fields.ticketStartDatetime = std::move(value), *this;
        }
        Builder& setTicketEndDatetime(std::string value) { return fields.ticketEndDatetime = std::move(value), *this; }
        Builder& setValidDays(int value) { return fields.validDays = value, *this; }
        Builder& setAllowNextPurchase(AllowNextPurchaseType value)
        {
            return fields.allowNextPurchaseType = value, *this;
        }
        Builder& setJson(std::string value) { return fields.json = std::move(value), *this; }
        // Copies the fields, so the builder stays usable and can make further tickets.
        Ticket build() const { return Ticket(*this); }

    private:
        // Lets the constructor of Ticket read the builder's private fields.
        friend Ticket;
        Fields fields;
    };

    explicit Ticket(const Builder& builder)
        : fields(builder.fields)
    {
    }

    const std::string& amenityLabel() const { return fields.amenityLabel; }
    const std::string& ticketStartDatetime() const { return fields.ticketStartDatetime; }
    const std::string& ticketEndDatetime() const { return fields.ticketEndDatetime; }
    int validDays() const { return fields.validDays; }
    AllowNextPurchaseType allowNextPurchaseType() const { return fields.allowNextPurchaseType; }
    const std::string& json() const { return fields.json; }

private:
    Fields fields;
};

class TicketList {
public:
    TicketList() = default;
    explicit TicketList(std::vector<Ticket> tickets)
        : fields{ std::move(tickets) }
    {
    }

    // Lets the holder of a list change it in place.
    std::vector<Ticket>& tickets() { return fields.tickets; }
    const std::vector<Ticket>& tickets() const { return fields.tickets; }

private:
    struct Fields {
        std::vector<Ticket> tickets;
    };
    Fields fields;
};

}
