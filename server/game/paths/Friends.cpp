#include "server/game/Area.h"
#include "server/game/goods/Rank.h"
#include "server/game/quests/Run.h"
#include "server/game/state/Friendships.h"
#include "server/game/state/Riders.h"

#include <algorithm>
#include <ranges>

namespace server {

namespace {

constexpr int ALREADY_FRIENDS = 10460101;
constexpr int THEIR_BOX_IS_FULL = 10460102;
constexpr int OWN_BOX_IS_FULL = 10460103;
constexpr int ALREADY_ASKED = 10460104;

// A friend's row shows the friend as of now.
void updateFriends(Call& call)
{
    for (auto [id, friendship] : json::members(getFriendships(call.player))) {
        const Player other = call.findPlayer(std::string(id));
        if (!other)
            continue;
        const Row row = describeLender(call, other);
        json_object_update(row, friendship);
        call.player.put("friend_box", "id", row);
    }
}

void sendFriends(Call& call)
{
    updateFriends(call);
    call.send("friend_box");
    call.send("friend_request_box");
}

// Some of the sample riders, others every ten minutes. Each of them lends a unit in all six slots.
void sendStrangers(Call& call, std::string_view section)
{
    constexpr size_t OFFERED = 20;
    constexpr std::time_t CHANGE_SECONDS = 600;
    std::vector<std::string> ids = call.world.players.getRiderIds();
    std::erase_if(ids, [&](const std::string& id) { return areFriends(call.player, id) || id == call.player.id; });
    if (ids.empty())
        return;
    std::ranges::rotate(ids, ids.begin() + call.now / CHANGE_SECONDS % std::ssize(ids));
    for (const std::string& id : ids | std::views::take(OFFERED))
        call.send(section, describeLender(call, call.findPlayer(id)));
}

void sendSupporters(Call& call)
{
    updateFriends(call);
    call.send("friend_box");
    sendStrangers(call, "supporter_box");
}

void sendRentalFrame(Call& call)
{
    updateFriends(call);
    for (const Row& row : call.player.rows("friend_box"))
        call.send("elemental_friend_box", row);
    sendStrangers(call, "elemental_supporter_box");
}

void befriendRiders(Call& call, const Row& file)
{
    for (const std::string& id : file.texts("friends")) {
        if (const Player rider = call.findPlayer(id))
            befriend(call.player, rider, call.now);
    }
    for (const std::string& id : file.texts("favorite_friends"))
        getFriendships(call.player).open(id).set("favorite", true);
}

void noteSupporter(Call& call, Run& run)
{
    run.record.set("supporter_id", call.params.text("supporter_id"));
}

bool hasRoomForFriend(const Call& call)
{
    const int added = call.player.find("user_setting", "setting_id", ADDED_FRIEND_SLOTS_SETTING).integer("status");
    return int(json_object_size(getFriendships(call.player)))
        < getLimits(call).integer("max_number_of_friends") + added;
}

// It waits in the other's box of requests.
void requestFriendship(Call& call)
{
    constexpr char REQUESTS[] = "friend_request_box";
    const Player other = call.findPlayer(call.params.text("user_id"));
    require(other && other.id != call.player.id, BAD_REQUEST, "there is nobody to ask");
    require(!areFriends(call.player, other.id), ALREADY_FRIENDS, "they are friends");
    require(!other.find(REQUESTS, "id", call.player.id), ALREADY_ASKED, "they have been asked");
    require(hasRoomForFriend(call), OWN_BOX_IS_FULL, "no room for a friend");
    require(hasRoomForFriend(call.onBehalfOf(other)), THEIR_BOX_IS_FULL, "the other has no room for a friend");

    const Row row = describeLender(call, call.player);
    row.setTime("created_at", call.now);
    other.put(REQUESTS, "id", row);
}

void payForSupport(Call& call, Run& run)
{
    const Player supporter = call.findPlayer(run.record.text("supporter_id"));
    if (!run.isWon() || !supporter || supporter.id == call.player.id)
        return;
    give(call, { Good::Sc2, getTip(call.player, supporter.id) });
    call.send("friend_box_space",
        json::object({ { "has_space_in_own_friend_box", hasRoomForFriend(call) },
            { "has_space_in_supporters_friend_box", hasRoomForFriend(call.onBehalfOf(supporter)) } }));
}

}

Area areaOfFriends()
{
    return {
        .paths = {
            { "friend/refresh", sendFriends },
            { "friend/request", requestFriendship },
            { "quest/supporter", sendSupporters },
            { "supporter/rental_frame", sendRentalFrame },
        },
        .onUserData = updateFriends,
        .onStarterFile = befriendRiders,
        .onQuestStart = noteSupporter,
        .onQuestEnd = payForSupport,
    };
}

}
