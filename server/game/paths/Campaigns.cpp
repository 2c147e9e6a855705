#include "server/game/Area.h"

namespace server {

namespace {

constexpr int UNKNOWN_SERIAL_CODE = 10490101;

void creditCollaborations(Call& call)
{
    for (const std::string& id : call.params.texts("collaboration_master_ids"))
        call.player.open("collaboration", "collaboration_master_id", id).set("count", 1);
    call.send("collaboration");
}

// This server has handed out no codes.
void exchangeSerialCode(Call&)
{
    refuse(UNKNOWN_SERIAL_CODE, "no such code");
}

}

Area areaOfCampaigns()
{
    return { {
        { "collaboration", creditCollaborations },
        { "exchange_serial_code", exchangeSerialCode },
    } };
}

}
