#include "desktop/host/TicketNotice.h"

#include "game/base/Deployment.h"
#include "game/master/row/JsonFields.h"
#include "game/net/Digest.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/parseDateTime.h"

namespace desktop {

using namespace korvan;

TicketNotice::TicketNotice(const JavaValue::List& tickets)
    : JsonRequest(Deployment::current().getBaseEndpoint() + "payment/tickets")
{
    const JsonPtr rows = json::array();
    for (const JavaValue& ticket : tickets) {
        const JsonFields fields(json::parse(ticket.text()));
        json::append(rows,
            json::object({
                { "amenity_label", fields.text("amenity_label") },
                { "ticket_start_datetime", parseDateTime(fields.text("ticket_start_datetime")) },
                { "ticket_end_datetime", parseDateTime(fields.text("ticket_end_datetime")) },
                { "valid_days", fields.integer("valid_days") },
            }));
    }
    addParam("user_id", UserData::getInstance()->getID());
    addParam("tickets", rows);
    init();
}

std::vector<std::string> TicketNotice::constructHeaders()
{
    return { "X-PAYMENT-SIGNATURE: " + sha1Hex(constructPostData() + Deployment::current().paymentAppSecret) };
}

}
