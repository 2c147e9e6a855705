/*
 * Lets a player look at, mark and drop friends, lists riders to borrow units from, and pays the
 * tips for borrowing. A ride ties its hooks together through the run's record: the supporter and
 * the tip are written there at the start and read back at the end of a won quest. The lender's
 * share goes through the lender's notes, where each borrower waits under one key until the
 * lender's next user data moves the entry to the news and sends it.
 */
#include "server/game/Area.h"
#include "server/game/Lessons.h"
#include "server/game/news.h"
#include "server/game/quests/Run.h"
#include "server/game/state/Friendships.h"
#include "server/game/state/Riders.h"

#include <algorithm>
#include <ranges>

namespace server {

namespace {

// Of the lender's notes.
constexpr char BORROWERS[] = "borrowers"; // by their ids, since the last visit
// Kept apart from the borrowers still to be told of, so that news can be sent again after a lost
// answer while new borrowers gather under the other key.
constexpr char NEWS[] = "news_of_borrowers"; // those who were told of last

// The friend whom the call names.
Player findFriend(const Call& call, const std::string& id)
{
    // The friendship is tested before the lookup, so a rider who exists but is no friend gets the
    // same refusal as an unknown id.
    const Player other = areFriends(call.player, id) ? call.findPlayer(id) : Player();
    require(bool(other), NO_SUCH_FRIEND, "that is no friend");
    return other;
}

void sendFriend(Call& call)
{
    call.send("friend_detail", describeFriend(call, findFriend(call, call.params.text("user_id"))));
}

// Only the caller sees the mark.
void markFavorites(Call& call)
{
    for (auto [id, isFavorite] : json::members(call.params.object("target_friends"))) {
        const Player other = findFriend(call, std::string(id));
        // json_is_true holds for a JSON true alone, so a 1 or a string takes the mark away.
        getFriendships(call.player).open(id).set("favorite", json_is_true(isFavorite));
        // Described after the mark is set, so that the stored box and the answer both show the
        // state after the change.
        const Row row = describeFriend(call, other);
        call.player.put(FRIEND_BOX, "id", row);
        call.send(FRIEND_BOX, row);
    }
}

void deleteFriend(Call& call)
{
    // An id that is no friend's is refused here, before a deletion is sent or a friendship ended.
    const Player other = findFriend(call, call.params.text("user_id"));
    call.sendDeletion(FRIEND_BOX, json::object({ { "id", other.id } }));
    unfriend(call.player, other);
}

// Some of the sample riders, others every ten minutes.
void sendStrangers(Call& call, std::string_view section)
{
    constexpr size_t OFFERED = 20;
    constexpr std::time_t CHANGE_SECONDS = 600;
    std::vector<std::string> ids = call.world.players.getRiderIds();
    // Friends have a box of their own, and nobody borrows from themselves.
    std::erase_if(ids, [&](const std::string& id) { return areFriends(call.player, id) || id == call.player.id; });
    // The remainder below would divide by zero for an empty list.
    if (ids.empty())
        return;
    // The start moves on by one rider every 600 seconds and wraps round. With 50 strangers and a
    // quotient of 1003 the remainder is 3, so the fourth comes first and 20 are offered from
    // there. With 20 or fewer all are sent, and just their order changes.
    std::ranges::rotate(ids, ids.begin() + call.now / CHANGE_SECONDS % std::ssize(ids));
    for (const std::string& id : ids | std::views::take(OFFERED))
        call.send(section, describeLender(call, call.findPlayer(id)));
}

void sendSupporters(Call& call)
{
    updateFriends(call);
    call.send(FRIEND_BOX);
    sendStrangers(call, "supporter_box");
}

void sendRentalFrame(Call& call)
{
    // Brings the box up to date before its rows are read, as sendSupporters does; here the same
    // rows go out under another section's name.
    updateFriends(call);
    for (const Row& row : call.player.rows(FRIEND_BOX))
        call.send("elemental_friend_box", row);
    sendStrangers(call, "elemental_supporter_box");
}

void befriendRiders(Call& call, const Row& file)
{
    for (const std::string& id : file.texts("friends")) {
        // An id without a player is passed over, so the file may name riders that this world
        // lacks.
        if (const Player rider = call.findPlayer(id))
            befriend(call.player, rider, call.now);
    }
    for (const std::string& id : file.texts("favorite_friends"))
        getFriendships(call.player).open(id).set("favorite", true);
}

// Who has ridden with the player's units since the last visit.
void tellOfBorrowers(Call& call)
{
    const Row& notes = call.player.notes;
    // News that the lender has heard is dropped first. News not yet heard stays, and goes out
    // again together with what is new.
    if (!isUnheard(call, notes.object(NEWS)))
        notes.erase(NEWS);
    if (const Row borrowers = notes.object(BORROWERS)) {
        // Merged by id: with A still unheard and B new, both are sent. A borrower found in both
        // keeps the newer entry.
        json_object_update(notes.open(NEWS).open(BORROWERS), borrowers);
        noteTold(call, notes.object(NEWS));
        // With the key gone, thankLender accepts the same borrower again and pays a new tip.
        notes.erase(BORROWERS);
    }
    for (auto [id, borrower] : json::members(notes.object(NEWS).object(BORROWERS)))
        call.send("supported_user_box", borrower);
}

void sendNews(Call& call)
{
    updateFriends(call);
    tellOfBorrowers(call);
}

// Once between two visits of the lender, who is told of each borrower once.
void thankLender(const Call& call, const Player& lender)
{
    const Row borrowers = lender.notes.open(BORROWERS);
    // The entry doubles as the sign that the tip was paid, so a second ride with the same lender
    // adds nothing until the lender has been told.
    if (borrowers.has(call.player.id))
        return;
    const Row borrower = describeLender(call, call.player);
    // Seen from the lender's side, since the lender is the one who reads it.
    borrower.set("friend", areFriends(lender, call.player.id));
    borrowers.set(call.player.id, borrower.get());
    // The gift has to land with the lender, so it is made through a call in the lender's name and
    // not through the borrower's.
    Call theirs = call.onBehalfOf(lender);
    give(theirs, { Good::Sc2, getTip(lender, call.player.id) });
}

// The result names the tip that was due at the start, whoever makes or ends a friendship during the ride.
void noteSupporter(Call& call, Run& run)
{
    const std::string id = call.params.text("supporter_id");
    run.record.set("supporter_id", id);
    run.record.set("supporter_tip", getTip(call.player, id));
}

// In the lesson about friends all tip alike.
void payForSupport(Call& call, Run& run)
{
    const Player supporter = call.findPlayer(run.record.text("supporter_id"));
    // A lost ride, an unknown supporter or the player's own unit brings no tip to either side.
    if (!run.isWon() || !supporter || supporter.id == call.player.id)
        return;
    const bool isLesson = findCurrentLesson(call).text("type") == "friend";
    // Outside the lesson this is the tip noted at the start, not one worked out anew.
    const int tip = isLesson ? TIP_FROM_A_STRANGER : run.record.integer("supporter_tip");
    give(call, { Good::Sc2, tip });
    call.answer.open("gain_sc2_list").set(supporter.id, tip);
    thankLender(call, supporter);
    call.send("friend_box_space",
        json::object({ { "has_space_in_own_friend_box", hasRoomForFriend(call) },
            { "has_space_in_supporters_friend_box", hasRoomForFriend(call.onBehalfOf(supporter)) } }));
}

}

Area areaOfFriends()
{
    return {
        .paths = {
            { "friend/rental_frame", sendFriend },
            { "friend/favorite", markFavorites },
            { "friend/delete", deleteFriend },
            { "quest/supporter", sendSupporters },
            { "supporter/rental_frame", sendRentalFrame },
        },
        .onUserData = sendNews,
        .onStarterFile = befriendRiders,
        .onQuestStart = noteSupporter,
        .onQuestEnd = payForSupport,
    };
}

}
