/*
 * Keeps the tickets that haven't ended by `now` and picks from those the one that started last.
 */
#include "game/userdata/records/MonthlyTicket.h"

#include "game/userdata/UserData.h"

#include <algorithm>

namespace korvan {

UserData::List<MonthlyTicket> UserData::getAllMonthlyTicket(long now) const
{
    List<MonthlyTicket> valid;
    for (const JsonPtr& row : findRows(TYPE_MONTHLY_TICKET)) {
        // A ticket that ends exactly at `now` is still valid.
        if (auto ticket = std::make_shared<MonthlyTicket>(row); ticket->getTicketEndDatetime() >= now)
            valid.push_back(std::move(ticket));
    }
    return valid;
}

std::shared_ptr<MonthlyTicket> UserData::getLatestMonthlyTicket(long now) const
{
    List<MonthlyTicket> valid = getAllMonthlyTicket(now);
    // `max_element` of an empty list has nothing to dereference.
    return valid.empty() ? nullptr : *std::ranges::max_element(valid, {}, &MonthlyTicket::getTicketStartDatetime);
}

}
