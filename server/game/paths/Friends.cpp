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

}
