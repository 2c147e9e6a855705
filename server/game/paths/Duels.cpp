/*
 * Runs duels in which two players ride the same quest one after the other. A host's ride opens the
 * duel in startRide, and endRide turns a win into an invitation; the guest accepts it, rides in
 * turn, and endRide has the two rides compared. The duel's status, seen from the caller's side,
 * decides which step is allowed. The row "dp_current" keeps the view last sent to the player, and
 * tellNews compares it with the present state to find what has changed. One call fetches the
 * result, and the next one leaves the duel.
 */
#include "game/master/story/ScenarioMaster.h"
#include "game/userdata/UserData.h"
#include "server/game/Area.h"
#include "server/game/duels/Duel.h"
#include "server/game/duels/DuelDeck.h"
#include "server/game/duels/Opponents.h"
#include "server/game/duels/Rivals.h"
#include "server/game/duels/Standing.h"
#include "server/game/goods/Units.h"
#include "server/game/quests/QuestBooks.h"
#include "server/game/quests/Score.h"

namespace server {

using enum korvan::DeathPartyCurrent::MatchingStatus;
using enum korvan::DeathPartyCurrent::Result;

namespace {

constexpr int UNKNOWN_OPPONENT = 10520101;
constexpr int OPPONENT_OF_OTHER_GRADE = 10520102;
constexpr int WRONG_STATUS = 10520103;
constexpr int TOO_LATE = 10520105;
constexpr int NOTHING_TO_RECEIVE = 10520106;
constexpr int OPPONENT_IS_ENGAGED = 10520109;

constexpr char CURRENT[] = "dp_current";

Row describeCurrent(const Call& call)
{
    if (const Duel duel = Duel::findOf(call, call.player))
        return duel.describeFor(call, call.player);
    // Who is free may invite somebody, and so counts as the host.
    return json::object({ { "id", call.player.id }, { "host", 1 }, { "matching_status", int(NOBODY_ENGAGED) },
        { "death_party_master_id", findDuelEvent(call).text("id") } });
}

// Writes the player's view anew, and sends it.
void sendCurrent(Call& call)
{
    const Row row = call.player.row(CURRENT);
    const Row described = describeCurrent(call);
    // Updating alone would leave keys of the old view standing that the new one lacks, so the row
    // is emptied first.
    json_object_clear(row);
    json_object_update(row, described);
    call.send(CURRENT, row);
    call.send(STANDING, getStanding(call, call.player));
}

// The other side, or the clock, may have moved the duel since the player's last call, or the player has another deck.
void tellNews(Call& call)
{
    const Row known = call.player.find(CURRENT, "id", call.player.id);
    if (!known)
        return;
    // Only a player without a duel gets a letter. The duel is looked up again below, so that one
    // which comes with the letter is seen in this same call.
    if (!Duel::findOf(call, call.player))
        deliverLetter(call);
    const Duel duel = Duel::findOf(call, call.player);
    // A free player whose stored view already says so has no news. If the view still shows a duel
    // that is gone, the comparison goes on and finds another status.
    if (!duel && known.integer("matching_status") == NOBODY_ENGAGED)
        return;
    const Row current = describeCurrent(call);
    // Only these three keys are compared. A change elsewhere in the view waits until something
    // else sends it.
    const auto isNew = [&](const char* key) { return !json_equal(current.value(key), known.value(key)); };
    if (isNew("matching_status") || isNew("matching_timeout") || isNew("my_units"))
        sendCurrent(call);
}

void sendOpponents(Call& call)
{
    // Set before the loop, so that the answer holds an empty list when there are no opponents.
    call.answer.set("matching_list", json::array());
    for (const Row& opponent : listOpponents(call))
        call.answer.append("matching_list", opponent.get());
}

// Rides

Duel challenge(const Call& call, const Run& run)
{
    // Relies on startRide to call it only when the player is in no duel; of the two, only the
    // opponent is checked for that here. An unknown opponent must be refused first, because the
    // later checks read that player's data.
    const Player opponent = call.findPlayer(call.params.text("matching_user_id"));
    require(opponent && opponent.id != call.player.id, UNKNOWN_OPPONENT, "no such opponent");
    require(getStanding(call, opponent).integer("grade") == getStanding(call, call.player).integer("grade"),
        OPPONENT_OF_OTHER_GRADE, "the opponent is of another grade");
    // Has the same code as an unknown opponent; only the message tells them apart.
    require(isOpenToInvitation(opponent, call.player.id), UNKNOWN_OPPONENT, "the opponent takes no such invitations");
    require(!Duel::findOf(call, opponent), OPPONENT_IS_ENGAGED, "the opponent is in a duel");
    return Duel::open(call, call.player, opponent, run.getQuestId());
}

// A host who looks at the duels or begins one isn't riding: that run was lost, perhaps with the answer to its start.
void callOffLostRide(const Call& call)
{
    // Guests are left alone here, since startRide lets them begin again. A duel that is merely
    // called off would hold the player until the next call for the result, so it is left at once,
    // and startRide can then open a new one.
    const Duel duel = Duel::findOf(call, call.player);
    if (!duel || !duel.isHost(call.player) || duel.getStatus(call.player) != HOST_RIDING)
        return;
    duel.callOff(call);
    duel.leave(call, call.player);
}

// A guest whose run was lost may begin again.
void startRide(Call& call, Run& run)
{
    if (run.place.scenario.text("id") != korvan::ScenarioMaster::DEATH_PARTY_SCENARIO_ID)
        return;
    callOffLostRide(call);
    // Must be looked up after the lost ride is called off, or a host who begins again would be
    // refused.
    Duel duel = Duel::findOf(call, call.player);
    // Two cases may ride: a player without a duel, who becomes the host below, and a guest who has
    // accepted and starts the very quest that the duel was opened with.
    const bool isDue = !duel
        || (duel.getStatus(call.player) == RUNNING && !duel.isHost(call.player)
            && duel.getQuestId() == run.getQuestId());
    require(isDue, WRONG_STATUS, "another duel is under way");
    if (!duel)
        duel = challenge(call, run);

    // The deck is written down as it is at the start, for host and guest alike. The duel's id goes
    // into the run, where endRide uses it to tell whether the run still belongs to the duel.
    const Row side = duel.getSide(call.player);
    side.set("units", describeDuelDeck(call, call.player, run.record.object("deck")).get());
    run.record.set("duel_id", duel.getId());
    run.record.set("matching_user_id", call.params.text("matching_user_id"));
    sendCurrent(call);
}

void noteGains(const Row& side, const Run& run)
{
    // Adds up what the drawn enemies are worth, as the base for payBonus. Two enemies with an
    // "sc1" of 30 and 50 raise the sum by 80.
    const Row gains = side.open("gains");
    for (const Row& enemy : run.record.list("drawn.enemy_list")) {
        for (const char* gain : { "sc1", "user_experience", "unit_experience" })
            gains.set(gain, gains.integer(gain) + enemy.integer(gain));
    }
}

void endRide(Call& call, Run& run)
{
    if (!run.record.has("duel_id"))
        return;
    const Duel duel = Duel::findOf(call, call.player);
    const bool isHost = duel && duel.isHost(call.player);
    // The duel may have ended or been replaced during the ride. The run counts only if the ids
    // match and the status is still that of a rider, which differs between host and guest.
    // Otherwise the duel stays untouched, and the client learns it from the flag.
    const bool isInTime = duel && duel.getId() == run.record.text("duel_id")
        && duel.getStatus(call.player) == (isHost ? HOST_RIDING : RUNNING);
    call.answer.set("dp_active_flag", isInTime);
    if (isInTime && run.isWon()) {
        const Duel::Ride ride{ countScore(call, run), run.getDifficulty(),
            call.params.integers("app_log.defeat_enemy_lap_time") };
        noteGains(duel.getSide(call.player), run);
        if (isHost)
            duel.inviteGuest(call, ride);
        else
            duel.compare(call, ride);
    } else if (isInTime) {
        // A host who loses has invited nobody yet, so the duel is simply called off. A guest who
        // loses ends it in the same way as one who gives up.
        if (isHost)
            duel.callOff(call);
        else
            duel.endWithoutGuest(call, GAVE_UP);
    }
    sendCurrent(call);
}

// Letters

Duel findInvitation(const Call& call)
{
    // The stored view tells two failures apart: if it still shows an invitation but no duel is
    // found, the invitation has run out; in other cases none was waiting.
    const bool wasInvited = call.player.row(CURRENT).integer("matching_status") == INVITATION_PENDING;
    const Duel duel = Duel::findOf(call, call.player);
    require(duel || !wasInvited, TOO_LATE, "the invitation has run out");
    require(duel && duel.getStatus(call.player) == INVITATION_PENDING && !duel.isHost(call.player), WRONG_STATUS,
        "no invitation waits");
    return duel;
}

void acceptInvitation(Call& call)
{
    findInvitation(call).accept(call, call.now);
    sendCurrent(call);
}

void rejectInvitation(Call& call)
{
    findInvitation(call).endWithoutGuest(call, DECLINED);
    sendCurrent(call);
}

void giveUp(Call& call)
{
    // Only a guest who has accepted can give up. An invitation that still waits is turned down
    // through rejectInvitation.
    const Duel duel = Duel::findOf(call, call.player);
    require(duel && duel.getStatus(call.player) == RUNNING && !duel.isHost(call.player), WRONG_STATUS,
        "there is nothing to give up");
    duel.endWithoutGuest(call, GAVE_UP);
    sendCurrent(call);
}

// Results

// For ending the opponent's streak; that of the player's own is in what the ride has paid.
void payBonus(Call& call, const Duel& duel, const Row& event)
{
    const Row side = duel.getSide(call.player);
    const Row streaks = call.tables.find(
        "death_party_continuous_winner_stop_bonus", event.text("continuous_winner_stop_bonus_master_id"));
    // The step depends on the opponent's streak as it stood before this duel, not on what the
    // result has made of it.
    const Row step =
        findStreakStep(streaks, duel.getOtherSide(call.player).object("before").integer("continuous_win_count"));
    // Nothing is paid unless the player has won. Gains of 250 with a ratio of 30 give 250 * 30 /
    // 100 = 75, and fractions are cut off. The product is taken in 64 bits, as it could overflow
    // an int.
    const auto getShare = [&](const std::string& gain) {
        const bool isWin = side.integer("result") == WIN;
        return isWin ? int(int64_t(side.integer("gains." + gain)) * step.integer(gain + "_ratio") / 100) : 0;
    };
    const int sc1 = getShare("sc1");
    const int userExperience = getShare("user_experience");
    const int unitExperience = getShare("unit_experience");
    give(call, { Good::Sc1, sc1 });
    give(call, { Good::Experience, userExperience });
    // Each member of the deck that is current at this call gets the whole amount; it isn't divided
    // among them.
    for (const Row& member : getMembers(call.player, getCurrentDeck(call.player)))
        addUnitExperience(call, member, unitExperience);
    call.answer.set("bonus_list",
        json::object({ { "sc1", sc1 }, { "user_experience", userExperience }, { "unit_experience", unitExperience } }));
}

void tellResult(Call& call, const Duel& duel)
{
    const Row side = duel.getSide(call.player);
    const Row event = call.tables.find("death_party", duel.getEventId());
    // This keeps the bonus from being paid twice: the next call finds RESULT_FETCHED and leaves
    // the duel instead of coming here.
    side.set("status", int(RESULT_FETCHED));
    payBonus(call, duel, event);
    call.answer.set("get_grade_reward_ids",
        enterResult(call, event, getMedals(side.object("after")), side.integer("result") == WIN));
    if (duel.isHost(call.player))
        expectLetter(call, side, duel.getQuestId());
}

// The first call brings the result, and the next one frees the player.
void answerResult(Call& call)
{
    callOffLostRide(call);
    // In other statuses, such as a pending invitation, the call changes nothing in the duel and
    // only sends the view.
    if (const Duel duel = Duel::findOf(call, call.player)) {
        const auto status = duel.getStatus(call.player);
        if (status == RESULT_READY)
            tellResult(call, duel);
        else if (status == RESULT_FETCHED || status == CALLED_OFF)
            duel.leave(call, call.player);
    }
    sendCurrent(call);
}

void receiveRewards(Call& call)
{
    // The paying happens inside the condition. An empty list means that no reached grade was left
    // to pay, and the call is refused.
    require(!payReachedGrades(call, findDuelEvent(call)).empty(), NOTHING_TO_RECEIVE, "every reward has been received");
}

void greetDuellist(Call& call)
{
    // Also stores the view without which tellNews stays silent.
    sendCurrent(call);
    openInvitations(call.player);
    if (isCleared(call.player, korvan::UserData::MAIN_SCENARIO_CHAPTER_2_LAST_QUEST_ID))
        registerDuellist(call);
}

}

Area areaOfDuels()
{
    return {
        .paths = {
            { "death_party/matching_list", sendOpponents },
            { "death_party/accept_invitation", acceptInvitation },
            { "death_party/reject_invitation", rejectInvitation },
            { "death_party/give_up", giveUp },
            { "death_party/result", answerResult },
            { "death_party/reward", receiveRewards },
        },
        .onUserData = greetDuellist,
        .onQuestStart = startRide,
        .onQuestEnd = endRide,
        .onAnswer = tellNews,
    };
}

}
