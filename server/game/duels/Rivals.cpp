/*
 * Plays the part of the sample riders. Their rides are worked out from the other side's ride and a
 * percentage in the rival's row. A ride that expectLetter puts into the player's notes waits there
 * until deliverLetter makes a duel of it, with a rival as host and the player as guest.
 */
#include "server/game/duels/Rivals.h"

#include "server/game/duels/Opponents.h"
#include "server/game/duels/Standing.h"

namespace server {

namespace {

constexpr char RIVALS[] = "duel_rivals";
constexpr char LETTER[] = "duel_letter"; // of a player's notes: the ride that it answers
constexpr int LISTED = 3;

std::vector<Row> getRivals(const Call& call, int grade)
{
    std::vector<Row> rivals = call.world.ownTables.all(RIVALS);
    std::erase_if(rivals, [&](const Row& rival) { return rival.integer("grade") != grade; });
    return rivals;
}

}

Row findRival(const Call& call, const std::string& id)
{
    return call.world.ownTables.find(RIVALS, id);
}

Duel::Ride rideAsRival(const Row& rival, const Row& otherSide)
{
    // At least 1, as the laps are divided by it. At 80, a score of 1000 becomes 800 and a lap of
    // 40 seconds becomes 50.
    const int percent = std::max(rival.integer("score_percent"), 1);
    Duel::Ride ride{ otherSide.integer64("score") * percent / 100, otherSide.integer("difficulty") };
    for (const int seconds : otherSide.integers("laps"))
        ride.laps.push_back(seconds * 100 / percent);
    return ride;
}

std::vector<std::string> listRivals(const Call& call, int grade)
{
    const std::vector<Row> rivals = getRivals(call, grade);
    if (std::ssize(rivals) < LISTED)
        return {};
    // Picks a whole group of three neighbours, so the order of the table's rows matters. With 6
    // rivals of the grade the draw is 0 or 1, and the group begins at place 0 or 3.
    const int first = LISTED * call.random.getRandomInt(0, int(rivals.size()) / LISTED - 1);
    std::vector<std::string> ids;
    for (int place = first; place < first + LISTED; ++place)
        ids.push_back(rivals[place].text("id"));
    return ids;
}

void expectLetter(const Call& call, const Row& ownSide, const std::string& questId)
{
    call.player.notes.set(LETTER,
        json::object({ { "quest_id", questId }, { "score", ownSide.value("score") }, { "laps", ownSide.value("laps") },
            { "difficulty", ownSide.value("difficulty") } }));
}

void deliverLetter(const Call& call)
{
    const Row ridden = call.player.notes.object(LETTER);
    std::vector<Row> rivals = getRivals(call, getStanding(call, call.player).integer("grade"));
    std::erase_if(rivals,
        [&](const Row& rival) { return rival.flag("declines") || !isOpenToInvitation(call.player, rival.text("id")); });
    // When no rival may write, the note stays and a later call can still deliver it.
    if (!ridden || rivals.empty())
        return;
    const Row writer = rivals[call.random.getRandomInt(0, int(rivals.size()) - 1)];
    const Duel duel = Duel::open(call, call.findPlayer(writer.text("id")), call.player, ridden.text("quest_id"));
    duel.inviteGuest(call, rideAsRival(writer, ridden));
    // Erased once the invitation is made, so that one ride brings one letter.
    call.player.notes.erase(LETTER);
}

}
