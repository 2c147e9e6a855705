#include "server/game/state/Friendships.h"

#include "server/game/goods/Rank.h"
#include "server/game/state/Riders.h"

namespace server {

void befriend(const Player& one, const Player& other, std::time_t now)
{
    getFriendships(one).open(other.id).setTime("created_at", now);
    getFriendships(other).open(one.id).setTime("created_at", now);
}

void unfriend(const Player& one, const Player& other)
{
    getFriendships(one).erase(other.id);
    getFriendships(other).erase(one.id);
    one.remove(FRIEND_BOX, "id", other.id);
    other.remove(FRIEND_BOX, "id", one.id);
}

bool areFriends(const Player& one, const std::string& otherId)
{
    return json_object_get(getFriendships(one), otherId.c_str()) != nullptr;
}

bool hasRoomForFriend(const Call& call)
{
    const int added = call.player.find("user_setting", "setting_id", ADDED_FRIEND_SLOTS_SETTING).integer("status");
    return int(json_object_size(getFriendships(call.player)))
        < getLimits(call).integer("max_number_of_friends") + added;
}

void requireRoomForFriend(const Call& call, const Player& other)
{
    require(hasRoomForFriend(call), OWN_BOX_IS_FULL, "no room for a friend");
    require(hasRoomForFriend(call.onBehalfOf(other)), THEIR_BOX_IS_FULL, "the other has no room for a friend");
}

Row describeFriend(const Call& call, const Player& other)
{
    const Row row = describeLender(call, other);
    json_object_update(row, getFriendships(call.player).object(other.id));
    return row;
}

void updateFriends(Call& call)
{
    for (auto [id, friendship] : json::members(getFriendships(call.player))) {
        if (const Player other = call.findPlayer(std::string(id)))
            call.player.put(FRIEND_BOX, "id", describeFriend(call, other));
    }
}

int getTip(const Player& player, const std::string& otherId)
{
    constexpr int FOR_A_FRIEND = 10;
    constexpr int FOR_A_STRANGER = 5;
    return areFriends(player, otherId) ? FOR_A_FRIEND : FOR_A_STRANGER;
}

Row getFriendships(const Player& player)
{
    return player.notes.open("friends");
}

}
