/*
 * Handles requests for friendship from asking to accepting or denying. A request is a row in the
 * box of the player who was asked, under the asker's id, and becoming friends clears it from both
 * sides. Sample riders can't answer, so their ids are kept in the player's notes until
 * letRidersAccept answers for them.
 */
#include "server/game/Area.h"
#include "server/game/news.h"
#include "server/game/state/Friendships.h"
#include "server/game/state/Riders.h"

namespace server {

namespace {

constexpr char ASKED_RIDERS[] = "asked_riders"; // of the player's notes

void putRequest(const Call& call, const Player& from, const Player& to)
{
    const Row row = describeLender(call, from);
    row.setTime("created_at", call.now);
    to.put(REQUEST_BOX, "id", row);
}

void updateRequests(const Call& call)
{
    for (const Row& row : call.player.rows(REQUEST_BOX)) {
        // Overwrites what the new description has and keeps the row's other keys. A request whose
        // sender isn't found stays as it was.
        if (const Player from = call.findPlayer(row.text("id")))
            json_object_update(row, describeLender(call, from));
    }
}

void makeFriends(const Call& call, const Player& other)
{
    befriend(call.player, other, call.now);
    // Either side may have been the one who asked: in accept the request lies with the player, in
    // letRidersAccept with the rider. So both boxes are cleared.
    call.player.remove(REQUEST_BOX, "id", other.id);
    other.remove(REQUEST_BOX, "id", call.player.id);
}

void befriendAsker(Call& call, const Player& asker)
{
    makeFriends(call, asker);
    const Row row = describeFriend(call, asker);
    call.player.put(FRIEND_BOX, "id", row);
    call.send(FRIEND_BOX, row);
    // The request itself has been removed by now, so the friend's row, which has the same id,
    // tells the client what to delete.
    call.sendDeletion(REQUEST_BOX, row);
}

// Nobody plays the sample riders: they say yes by the next time that the player asks for news and has room for them.
void letRidersAccept(const Call& call)
{
    std::vector<std::string> waiting;
    for (const std::string& id : call.player.notes.texts(ASKED_RIDERS)) {
        const Player rider = call.findPlayer(id);
        // The request is gone, so there is nothing left to accept, and the id drops out of the
        // notes.
        if (!rider.find(REQUEST_BOX, "id", call.player.id))
            continue;
        // Asked anew for each rider, since every new friend takes up room. With one place left and
        // two riders waiting, the first becomes a friend and the second stays in the notes.
        if (hasRoomForFriend(call))
            makeFriends(call, rider);
        else
            waiting.push_back(id);
    }
    call.player.notes.set(ASKED_RIDERS, waiting);
}

void updateAll(Call& call)
{
    letRidersAccept(call);
    updateRequests(call);
}

void refresh(Call& call)
{
    updateAll(call);
    updateFriends(call);
    call.send(FRIEND_BOX);
    call.send(REQUEST_BOX);
}

// It waits in the other's box of requests. Whoever has asked the player already becomes a friend at once.
void ask(Call& call, const std::string& id)
{
    // All checks come before the first change, so a refusal leaves both players as they were.
    // requestMany counts on this when it goes on to the next id.
    const Player other = call.findPlayer(id);
    require(other && other.id != call.player.id, BAD_REQUEST, "there is nobody to ask");
    require(!areFriends(call.player, other.id), ALREADY_FRIENDS, "they are friends");
    require(!other.find(REQUEST_BOX, "id", call.player.id), ALREADY_ASKED, "they have been asked");
    requireRoomForFriend(call, other);
    if (call.player.find(REQUEST_BOX, "id", other.id))
        return befriendAsker(call, other);
    putRequest(call, call.player, other);
    noteArrival(other, REQUEST_BOX, call.player.id);
    // An empty public key marks a sample rider, for whom letRidersAccept has to answer.
    if (other.getPublicKey().empty())
        call.player.notes.append(ASKED_RIDERS, other.id);
}

// The game's own helpers belong to nobody, so there is nobody to ask.
void request(Call& call)
{
    if (call.params.integer("supporter_is_strong") == 0)
        ask(call, call.params.text("user_id"));
}

// Tells of those only who can't be asked.
void requestMany(Call& call)
{
    const auto refused = json::array();
    for (const std::string& id : call.params.texts("user_ids")) {
        // One refusal must not stop the rest. If the second of three ids is a friend already, the
        // other two are asked, and "users" holds that one with its code and message.
        try {
            ask(call, id);
        } catch (const Refusal& refusal) {
            json::append(
                refused, json::object({ { "id", id }, { "code", refusal.code }, { "message", refusal.message } }));
        }
    }
    call.answer.set("users", refused);
}

void search(Call& call)
{
    const Player found = call.findPlayer(call.params.text("user_id"));
    // The key is there even if nobody is found, with null as its value.
    call.answer.set("user", found ? describeLender(call, found).get() : json_null());
}

void searchMany(Call& call)
{
    const auto users = json::array();
    for (const std::string& id : call.params.texts("user_ids")) {
        // Unknown ids are left out, so the list can be shorter than the one asked for.
        if (const Player found = call.findPlayer(id))
            json::append(users, describeLender(call, found).get());
    }
    call.answer.set("users", users);
}

Row findRequest(const Call& call, const std::string& id)
{
    const Row waiting = call.player.find(REQUEST_BOX, "id", id);
    require(waiting, NO_SUCH_REQUEST, "nobody has asked");
    return waiting;
}

void accept(Call& call)
{
    // The request is looked up first, so nobody can be made a friend here who hasn't asked.
    const Player asker = call.findPlayer(findRequest(call, call.params.text("user_id")).text("id"));
    requireRoomForFriend(call, asker);
    befriendAsker(call, asker);
}

void deny(Call& call)
{
    for (const std::string& id : call.params.texts("user_ids")) {
        // The deletion is sent while the row is still in the box, because it is made from that
        // row.
        call.sendDeletion(REQUEST_BOX, findRequest(call, id));
        call.player.remove(REQUEST_BOX, "id", id);
    }
}

void putStarterRequests(Call& call, const Row& file)
{
    for (const std::string& id : file.texts("asked_by")) {
        if (const Player rider = call.findPlayer(id))
            putRequest(call, rider, call.player);
    }
}

}

Area areaOfFriendRequests()
{
    return {
        .paths = {
            { "friend/refresh", refresh },
            { "friend/search", search },
            { "friend/request", request },
            { "friend/accept", accept },
            { "friend/deny", deny },
            { "friend/multiple_search", searchMany },
            { "friend/multiple_request", requestMany },
        },
        .onUserData = updateAll,
        .onStarterFile = putStarterRequests,
        .onAnswer = tellFriendNews,
    };
}

}
