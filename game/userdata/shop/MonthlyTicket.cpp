#include "game/userdata/shop/MonthlyTicket.h"

#include "game/base/LazyJSON.h"
#include "game/platform/storvex/Ticket.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/parseDateTime.h"

#include <algorithm>

namespace korvan {

MonthlyTicket::MonthlyTicket(json_t* row)
    : amenityLabel(LazyJSON::getStringByPath(row, "amenity_label"))
    , startsAt(LazyJSON::getIntegerByPath(row, "ticket_start_datetime"))
    , endsAt(LazyJSON::getIntegerByPath(row, "ticket_end_datetime"))
    , validDays(LazyJSON::getIntegerByPath(row, "valid_days"))
    , allowNextPurchase(LazyJSON::getIntegerByPath(row, "allow_next_purchase"))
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
    return UserData::getInstance()->saveRecord(UserData::TYPE_MONTHLY_TICKET, amenityLabel, toJson());
}

UserData::List<MonthlyTicket> UserData::getAllMonthlyTicket(long now) const
{
    auto tickets = toRecords<MonthlyTicket>(findRows(TYPE_MONTHLY_TICKET));
    std::erase_if(tickets, [now](const auto& ticket) { return ticket->getTicketEndDatetime() < now; });
    return tickets;
}

std::shared_ptr<MonthlyTicket> UserData::getLatestMonthlyTicket(long now) const
{
    List<MonthlyTicket> valid = getAllMonthlyTicket(now);
    return valid.empty() ? nullptr : *std::ranges::max_element(valid, {}, &MonthlyTicket::getTicketStartDatetime);
}

std::shared_ptr<MonthlyTicket> UserData::getMonthlyTicket(const std::string& label) const
{
    return toRecord<MonthlyTicket>(findByIdentifier(TYPE_MONTHLY_TICKET, label));
}

bool UserData::setMonthlyTicket(const storvex::Ticket& ticket)
{
    MonthlyTicket record;
    record.setAmenityLabel(ticket.amenityLabel());
    record.setTicketStartDatetime(static_cast<int>(parseDateTime(ticket.ticketStartDatetime())));
    record.setTicketEndDatetime(static_cast<int>(parseDateTime(ticket.ticketEndDatetime())));
    record.setValidDays(ticket.validDays());
    record.setAllowNextPurchase(static_cast<int>(ticket.allowNextPurchaseType()));

    const JsonPtr known = findByIdentifier(TYPE_MONTHLY_TICKET, ticket.amenityLabel());
    const JsonPtr row = known ? json::deepCopy(known.get()) : json::object();
    json_object_update(row.get(), record.toJson().get());
    return insertOrUpdateAndResize(TYPE_MONTHLY_TICKET, ticket.amenityLabel(), row);
}

}
