/*
 * Keeps each friendship as an entry in the notes of both players, under the other's id, and
 * derives the rows of the friend list from it. `befriend` and `unfriend` change both sides at once
 * and note the id as news for the second player only. `tellFriendNews` later turns those ids into
 * rows or deletions, going by how things stand then.
 */
#include "server/game/state/Friendships.h"

#include "server/game/goods/Rank.h"
#include "server/game/news.h"
#include "server/game/state/Riders.h"

#include <algorithm>

namespace server {

namespace {

constexpr char NEWS[] = "friend_news"; // of a player's notes: whose friendship has begun or ended

// What was told before is told once more.
void noteNews(const Player& player, const Player& other)
{
    std::vector<std::string> ids = player.notes.object(NEWS).texts("ids");
    if (!std::ranges::count(ids, other.id))
        ids.push_back(other.id);
    player.notes.set(NEWS, json::object({ { "ids", ids } }));
}

void tellOfFriendship(Call& call, const std::string& id)
{
    // Opened even for a friendship that has ended, so that there is a row with the id to send as a
    // deletion. It is taken out of the list again below.
    const Row row = call.player.open(FRIEND_BOX, "id", id);
    if (const Player other = areFriends(call.player, id) ? call.findPlayer(id) : Player()) {
        json_object_update(row, describeFriend(call, other));
        call.send(FRIEND_BOX, row);
        call.sendDeletion(REQUEST_BOX, row); // both may have asked
    } else {
        call.sendDeletion(FRIEND_BOX, row);
        call.player.remove(FRIEND_BOX, "id", id);
    }
}

}

void befriend(const Player& one, const Player& other, std::time_t now)
{
    // `open` keeps an entry that is there, so befriending again renews "created_at" and leaves the
    // other notes on the friend alone.
    getFriendships(one).open(other.id).setTime("created_at", now);
    getFriendships(other).open(one.id).setTime("created_at", now);
    noteNews(other, one);
}

void unfriend(const Player& one, const Player& other)
{
    getFriendships(one).erase(other.id);
    getFriendships(other).erase(one.id);
    one.remove(FRIEND_BOX, "id", other.id);
    other.remove(FRIEND_BOX, "id", one.id);
    noteNews(other, one);
}

void tellFriendNews(Call& call)
{
    tellUntilHeard(call, NEWS, [&](const Row& news) {
        for (const std::string& id : news.texts("ids"))
            tellOfFriendship(call, id);
    });
}

bool areFriends(const Player& one, const std::string& otherId)
{
    return json_object_get(getFriendships(one), otherId.c_str()) != nullptr;
}

bool hasRoomForFriend(const Call& call)
{
    const int added = call.player.find("user_setting", "setting_id", ADDED_FRIEND_SLOTS_SETTING).integer("status");
    // With a limit of 50 and 5 added places, 54 friends leave room for one more and 55 don't.
    return int(json_object_size(getFriendships(call.player)))
        < getLimits(call).integer("max_number_of_friends") + added;
}

void requireRoomForFriend(const Call& call, const Player& other)
{
    // The caller's own list comes first, so its error is the one reported when both are full.
    require(hasRoomForFriend(call), OWN_BOX_IS_FULL, "no room for a friend");
    require(hasRoomForFriend(call.onBehalfOf(other)), THEIR_BOX_IS_FULL, "the other has no room for a friend");
}

Row describeFriend(const Call& call, const Player& other)
{
    const Row row = describeLender(call, other);
    // Goes over the lender's description, so a member of the friendship wins where both have the
    // same name.
    json_object_update(row, getFriendships(call.player).object(other.id));
    return row;
}

void updateFriends(Call& call)
{
    for (auto [id, friendship] : json::members(getFriendships(call.player))) {
        // A friend who can't be found is passed over, and a row already in the list stays as it
        // is.
        if (const Player other = call.findPlayer(std::string(id)))
            call.player.put(FRIEND_BOX, "id", describeFriend(call, other));
    }
}

int getTip(const Player& player, const std::string& otherId)
{
    constexpr int FROM_A_FRIEND = 10;
    // Only the notes of `player` are asked, which is enough because a friendship is always entered
    // and erased on both sides.
    return areFriends(player, otherId) ? FROM_A_FRIEND : TIP_FROM_A_STRANGER;
}

Row getFriendships(const Player& player)
{
    return player.notes.open("friends");
}

}
