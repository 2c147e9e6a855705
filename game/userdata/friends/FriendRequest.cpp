/*
 * Extends the other player's row with the app link and the time of creation, and writes that time
 * as text.
 */
#include "game/userdata/friends/FriendRequest.h"

#include "game/userdata/rows/RowFields.h"

namespace korvan {

FriendRequest::FriendRequest(json_t* row)
    : OtherPlayer(row)
    , davozi(Davozi::create(json_object_get(row, "davozi")))
    , createdAt(RowFields(json::share(row)).time("created_at"))
{
}

JsonPtr FriendRequest::toJson() const
{
    JsonPtr player = OtherPlayer::toJson();
    json::set(player, "davozi", davozi->toJson());
    json::set(player, "created_at", std::to_string(createdAt));
    return player;
}

}
