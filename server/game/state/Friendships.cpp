#include "server/game/state/Friendships.h"

namespace server {

void befriend(const Player& one, const Player& other, std::time_t now)
{
    getFriendships(one).open(other.id).setTime("created_at", now);
    getFriendships(other).open(one.id).setTime("created_at", now);
}

bool areFriends(const Player& one, const std::string& otherId)
{
    return json_object_get(getFriendships(one), otherId.c_str()) != nullptr;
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
