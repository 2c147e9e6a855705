#pragma once

#include "game/userdata/rows/RowFields.h"

namespace korvan {

// A monthly ticket that the player holds. It is valid up to and including its end.
class MonthlyTicket {
public:
    explicit MonthlyTicket(JsonPtr row)
        : fields(std::move(row))
    {
    }

    // The id of its master row.
    std::string getAmenityLabel() const { return fields.text("amenity_label"); }
    long getTicketStartDatetime() const { return fields.integer("ticket_start_datetime"); }
    long getTicketEndDatetime() const { return fields.integer("ticket_end_datetime"); }

private:
    RowFields fields;
};

}
