#include "game/userdata/shop/MonthlyTicket.h"

#include "game/userdata/UserData.h"

#include <algorithm>

namespace korvan {

UserData::List<MonthlyTicket> UserData::getAllMonthlyTicket(long now) const
{
    List<MonthlyTicket> valid;
    for (const JsonPtr& row : findRows(TYPE_MONTHLY_TICKET)) {
        if (auto ticket = std::make_shared<MonthlyTicket>(row); ticket->getTicketEndDatetime() >= now)
            valid.push_back(std::move(ticket));
    }
    return valid;
}

std::shared_ptr<MonthlyTicket> UserData::getLatestMonthlyTicket(long now) const
{
    List<MonthlyTicket> valid = getAllMonthlyTicket(now);
    return valid.empty() ? nullptr : *std::ranges::max_element(valid, {}, &MonthlyTicket::getTicketStartDatetime);
}

std::shared_ptr<MonthlyTicket> UserData::getMonthlyTicket(const std::string& label) const
{
    JsonPtr row = findByIdentifier(TYPE_MONTHLY_TICKET, label);
    return row ? std::make_shared<MonthlyTicket>(row) : nullptr;
}

}
