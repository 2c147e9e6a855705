/*
 * Builds a ticket from a stored JSON row or from a purchase that the payment service reports, and
 * turns it back into a row for the player's data. toJson() writes the same five keys that the row
 * constructor reads, so a key must be changed in both or saved tickets lose that value.
 */
#include "game/userdata/shop/MonthlyTicket.h"

#include "game/base/LazyJSON.h"
#include "game/platform/storvex/Ticket.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/parseDateTime.h"

namespace korvan {

MonthlyTicket::MonthlyTicket(json_t* row)
    : amenityLabel(LazyJSON::getStringByPath(row, "amenity_label"))
    , startsAt(LazyJSON::getIntegerByPath(row, "ticket_start_datetime"))
    , endsAt(LazyJSON::getIntegerByPath(row, "ticket_end_datetime"))
    , validDays(LazyJSON::getIntegerByPath(row, "valid_days"))
    , allowNextPurchase(LazyJSON::getIntegerByPath(row, "allow_next_purchase"))
{
}

// The dates are parsed into the integer times that a row holds, so that both constructors leave
// the same kind of values.
MonthlyTicket::MonthlyTicket(const storvex::Ticket& bought)
    : amenityLabel(bought.amenityLabel())
    , startsAt(static_cast<int>(parseDateTime(bought.ticketStartDatetime())))
    , endsAt(static_cast<int>(parseDateTime(bought.ticketEndDatetime())))
    , validDays(bought.validDays())
    , allowNextPurchase(static_cast<int>(bought.allowNextPurchaseType()))
{
}

std::shared_ptr<MonthlyTicket> MonthlyTicket::get(const std::string& amenityLabel)
{
    return UserData::getInstance()->getMonthlyTicket(amenityLabel);
}

JsonPtr MonthlyTicket::toJson() const
{
    return json::object({
        { "amenity_label", amenityLabel },
        { "ticket_start_datetime", startsAt },
        { "ticket_end_datetime", endsAt },
        { "valid_days", validDays },
        { "allow_next_purchase", allowNextPurchase },
    });
}

bool MonthlyTicket::save() const
{
    // The label is the record's key, the same one that get() looks a ticket up by.
    return UserData::getInstance()->saveRecord(UserData::TYPE_MONTHLY_TICKET, amenityLabel, toJson());
}

}
