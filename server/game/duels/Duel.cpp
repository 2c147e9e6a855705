/*
 * Runs a duel between two players as a record in the store, with a side for the host and one for
 * the guest. It goes from the host's ride to the invitation, the guest's ride and the result, each
 * step setting a status and a timeout. No timer runs: findOf() first settles whatever has fallen
 * due. Each real player's notes hold the duel's id, and the record goes once nobody is left who
 * needs it.
 */
#include "server/game/duels/Duel.h"

#include "server/game/duels/DuelDeck.h"
#include "server/game/duels/Rivals.h"
#include "server/game/duels/Standing.h"
#include "server/game/goods/Units.h"
#include "server/game/state/Riders.h"

namespace server {

using enum korvan::DeathPartyCurrent::MatchingStatus;
using enum korvan::DeathPartyCurrent::Result;

namespace {

constexpr char DUELS[] = "duels"; // of the store
constexpr char OWN_DUEL[] = "duel"; // of a player's notes

Row describeSide(const Call& call, const Player& player)
{
    // A copy of the standing as the duel begins; the medals are later worked out from it, whatever
    // happens to the standing meanwhile.
    return json::object({
        { "user_id", player.id },
        { "before", json::deepCopy(getStanding(call, player)) },
    });
}

// Until a side rides, it may change its deck.
Row describeDeck(const Call& call, const Row& side)
{
    // Units kept in the side win over the player's current deck, which is otherwise looked up at
    // each view.
    if (side.has("units"))
        return json::deepCopy(side.value("units"));
    const Player player = call.findPlayer(side.text("user_id"));
    return describeDuelDeck(call, player, getCurrentDeck(player));
}

void writeRide(const Row& side, const Duel::Ride& ride)
{
    side.set("score", ride.score);
    side.set("difficulty", ride.difficulty);
    side.set("laps", ride.laps);
}

Row describeMedals(const korvan::DuelMedals& medals)
{
    return json::object({ { "silver_medal", medals.silver }, { "gold_medal", medals.gold } });
}

// What both players' views tell of one side, under the prefix "my" or "other".
void tellOfSide(const Call& call, const Row& view, const std::string& prefix, const Row& side)
{
    // The prefix "my" and the key "score" make "my_score".
    const auto tell = [&](const char* key, const json::Value& value) { view.set(prefix + "_" + key, value); };
    tell("result", side.integer("result"));
    tell("score", side.integer64("score"));
    tell("quest_difficulty", side.integer("difficulty"));
    tell("units", describeDeck(call, side).get());
    tell("action_params", json::object({ { "defeat_enemy_lap_time", side.integers("laps") } }));
    tell("after_gold_medal", side.integer("after.gold_medal"));
    tell("after_silver_medal", side.integer("after.silver_medal"));
}

Row describeOpponent(const Call& call, const Player& opponent)
{
    const Row lender = describeLender(call, opponent);
    const Row described = json::object();
    // Only these fields of the lender's description are passed on to the other player.
    for (const char* key : { "id", "name", "level", "davozi", "last_accessed_at" })
        described.set(key, lender.value(key));
    return described;
}

}

Duel::Duel(const Row& stored)
    : record(stored)
    , host(stored.object("host"))
    , guest(stored.object("guest"))
{
}

Duel Duel::findOf(const Call& call, const Player& player)
{
    const std::string id = player.notes.text(OWN_DUEL);
    if (id.empty())
        return {};
    const Duel duel(call.store.find(DUELS, id));
    duel.settle(call);
    // Checked after settling, which may just have made this player leave.
    return duel.record && duel.getStatus(player) != NOBODY_ENGAGED ? duel : Duel();
}

Duel Duel::open(const Call& call, const Player& host, const Player& guest, const std::string& questId)
{
    const std::string id = std::to_string(call.store.count(DUELS));
    const Row record = call.store.open(DUELS, id);
    record.set("id", id);
    record.set("event", findDuelEvent(call).text("id"));
    record.set("quest_id", questId);
    record.set("host", describeSide(call, host).get());
    record.set("guest", describeSide(call, guest).get());
    for (const Player& player : { host, guest }) {
        // A rival played by the server gets no note, so only real players are tied to the duel.
        if (!findRival(call, player.id))
            player.notes.set(OWN_DUEL, id);
    }
    // Made only now, because the constructor picks the two sides out of the record.
    const Duel duel(record);
    duel.move(HOST_RIDING, call.now + duel.getLimit(call, "quest_limit_time"));
    return duel;
}

// What has run out

void Duel::settle(const Call& call) const
{
    // Comes before the timeout is read, since a rival's answer may move the duel on and set a new
    // one.
    answerAsRival(call);
    const int timeout = getTimeout();
    // 0 stands for no limit, as with a finished duel. The second of the timeout itself is still in
    // time.
    if (timeout == 0 || call.now <= timeout)
        return;
    switch (host.integer("status")) {
    case HOST_RIDING:
        // The guest leaves first, so the host's leaving finds nobody on the other side and removes
        // the record.
        leave(call, call.findPlayer(guest.text("user_id")));
        return leave(call, call.findPlayer(host.text("user_id")));
    case INVITATION_PENDING: return endWithoutGuest(call, CLOSED);
    case RUNNING: return endWithoutGuest(call, TIME_UP);
    }
}

void Duel::answerAsRival(const Call& call) const
{
    const Row rival = findRival(call, guest.text("user_id"));
    if (!rival)
        return;
    // Goes back from the timeout to the invitation. Invited at 1000 with a limit of 600, the
    // timeout is 1600; if the rival answers after 30, that is at 1030.
    const std::time_t answersAt = getTimeout() - getLimit(call, "receive_limit_time") + RIVAL_ANSWERS_AFTER;
    if (host.integer("status") == INVITATION_PENDING && call.now >= answersAt) {
        if (rival.flag("declines"))
            return endWithoutGuest(call, DECLINED);
        // Dated to when the rival was due to answer, not to now. If the host looks in late enough,
        // the check below finds the rival's ride finished too, and both steps happen in one call.
        accept(call, answersAt);
    }
    const std::time_t acceptedAt = getTimeout() - getLimit(call, "party_limit_time");
    if (host.integer("status") == RUNNING && call.now >= acceptedAt + RIVAL_RIDES_FOR)
        compare(call, rideAsRival(rival, host));
}

// The steps

void Duel::move(Status status, std::time_t timeout) const
{
    // Both sides get the same status; they differ only once one of them leaves.
    host.set("status", int(status));
    guest.set("status", int(status));
    record.set("timeout", int64_t(timeout));
}

int Duel::getLimit(const Call& call, const char* phase) const
{
    // The event names a row of time limits, and `phase` is the column to read from it.
    const Row event = call.tables.find("death_party", getEventId());
    return call.tables.find("death_party_time", event.text("death_party_time_master_id")).integer(phase);
}

void Duel::inviteGuest(const Call& call, const Ride& ride) const
{
    writeRide(host, ride);
    move(INVITATION_PENDING, call.now + getLimit(call, "receive_limit_time"));
}

void Duel::accept(const Call& call, std::time_t at) const
{
    move(RUNNING, at + getLimit(call, "party_limit_time"));
}

void Duel::compare(const Call& call, const Ride& ride) const
{
    writeRide(guest, ride);
    // The host wins a tie: 500 against 500 goes to the host.
    const bool hostWins = host.integer64("score") >= guest.integer64("score");
    const Row loser = hostWins ? guest : host;
    // Must be set before decide(), which reads from it how the duel was lost.
    loser.set("result", int(LOSE));
    decide(call, hostWins ? host : guest, loser);
}

void Duel::endWithoutGuest(const Call& call, Result reason) const
{
    guest.set("result", int(reason));
    decide(call, host, guest);
}

void Duel::decide(const Call& call, const Row& winner, const Row& loser) const
{
    const int reason = loser.integer("result");
    // Running out of time after accepting isn't a default; only a guest who never accepted loses
    // that way.
    const bool isByDefault = reason == CLOSED || reason == DECLINED;
    // The winner's grade from before the duel sets both the medal limits and the chance of a gold
    // medal.
    const Row grade = findGrade(call, call.tables.find("death_party", getEventId()), winner.integer("before.grade"));
    const auto [won, lost] = korvan::moveMedals(getMedals(winner.object("before")), getMedals(loser.object("before")),
        getFullMedals(grade), isByDefault, call.chance(grade.integer("gold_medal_drop_rate")));
    winner.set("result", int(WIN));
    // The new medals are written to the record here, not to the standing of either player.
    winner.set("after", describeMedals(won).get());
    loser.set("after", describeMedals(lost).get());
    move(RESULT_READY, 0);
    if (!isByDefault)
        return;

    // Who never rode sees no result, but the gold medal that another player is shown to win is gone.
    const Player absent = call.findPlayer(loser.text("user_id"));
    // Nothing is taken when either side is a rival.
    if (!findRival(call, absent.id) && !findRival(call, winner.text("user_id")))
        getStanding(call, absent).set("gold_medal", lost.gold);
    // Has to follow move(), which would otherwise set the status of the absent side back to
    // RESULT_READY. The host stays and can still see the result.
    leave(call, absent);
}

void Duel::callOff(const Call& call) const
{
    // Sets both sides, so the guest can leave only after it; the host is left with CALLED_OFF to
    // be told of.
    move(CALLED_OFF, 0);
    leave(call, call.findPlayer(guest.text("user_id")));
}

void Duel::leave(const Call& call, const Player& player) const
{
    getSide(player).set("status", int(NOBODY_ENGAGED));
    // The note may name another duel by now, which must not be lost.
    if (player.notes.text(OWN_DUEL) == getId())
        player.notes.erase(OWN_DUEL);
    const Row other = getOtherSide(player);
    // A rival never leaves by itself, so it counts as gone already.
    if (other.integer("status") == NOBODY_ENGAGED || findRival(call, other.text("user_id")))
        call.store.remove(DUELS, getId());
}

Row Duel::describeFor(const Call& call, const Player& player) const
{
    const Row other = getOtherSide(player);
    // The opponent's numbers are those from the start of the duel, while the name and level are
    // looked up now.
    const Row standing = other.object("before");
    const Row view = json::object({
        { "id", player.id },
        { "host", isHost(player) ? 1 : 0 },
        { "death_party_master_id", getEventId() },
        { "quest_id", getQuestId() },
        { "matching_status", int(getStatus(player)) },
        { "matching_timeout", getTimeout() },
        { "other_user_info", describeOpponent(call, call.findPlayer(other.text("user_id"))).get() },
    });
    for (std::string number :
        { "win_count", "lose_count", "continuous_win_count", "grade", "gold_medal", "silver_medal" })
        view.set("other_" + number, standing.integer(number));
    tellOfSide(call, view, "my", getSide(player));
    tellOfSide(call, view, "other", other);
    return view;
}

}
