#include "server/game/Paths.h"

namespace server {

namespace json = korvan::json;

namespace {
constexpr int UNKNOWN_SERIAL_CODE = 10490101;
}

void creditCollaborations(Call& call)
{
    for (json_t* id : json::items(json_object_get(call.params, "collaboration_master_ids"))) {
        const auto row = json::object({ { "collaboration_master_id", std::string(json::text(id)) }, { "count", 1 } });
        call.player->put("collaboration", "collaboration_master_id", row);
    }
    call.send("collaboration");
}

// This server has handed out no codes.
void exchangeSerialCode(Call& call)
{
    call.refuse(UNKNOWN_SERIAL_CODE, "no such code");
}

}
