#include "server/game/Paths.h"

namespace server {

void sendFriends(Call& call)
{
    call.send("friend_box");
    call.send("friend_request_box");
}

void sendSupporters(Call& call)
{
    call.send("friend_box");
    call.send("supporter_box");
}

void sendRentalFrame(Call& call)
{
    for (std::string box : { "friend_box", "supporter_box" }) {
        for (json_t* row : korvan::json::items(call.player->rows(box)))
            call.send("elemental_" + box, row);
    }
}

}
