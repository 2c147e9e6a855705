/*
 * Plays duels between riders on a local server and checks status, result, medals and error codes
 * on both sides. A host opens a duel by riding with the guest's id in the start. The guest gets
 * the letter with a later answer and then accepts and rides, refuses, gives up or lets the time
 * run out. Each side then calls death_party/result twice, once to see the result and once to be
 * free for the next duel. The fixture keeps the state in a folder and counts the seconds passed,
 * so that a server can be replaced in the middle of a duel.
 */
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "server/game/state/Friendships.h"
#include "tests/server/Riding.h"
#include "tests/support/Masters.h"
#include "tests/support/TempFolder.h"

#include <fmt/format.h>

namespace {

using namespace riding;
using Duel = korvan::DeathPartyCurrent;
using support::LocalServer;

// Enough for a sample rider to have answered a challenge.
constexpr int HALF_A_MINUTE = 30;
// The tests wait one second longer than this, and than TO_RIDE, to be just past the limit.
constexpr int TO_ANSWER = 300;
constexpr int TO_RIDE = 86400;

Row currentOf(const Rider& rider)
{
    return rider.look().row("dp_current");
}

Row standingOf(const Rider& rider)
{
    return rider.look().row("dp_status");
}

// Without an opponent the id is sent as empty text. That is how a guest starts his ride after
// accepting, since the duel is then already known from his own state. The doubled braces are
// literal ones to fmt.
Row duelStart(const std::string& opponentId = "")
{
    return with(startOf("440101", R"({"section_id": "4401", "difficulty": 1, "deck_id": "deck1"})"),
        fmt::format(R"({{"matching_user_id": "{}"}})", opponentId));
}

// Clear time and the flag are the same for each ride, so two rides that differ in damage are
// decided by damage alone.
std::string scored(int damage)
{
    return fmt::format(R"({{"score": {{"total_damage": {}, "clear_time": 400, "has_no_damage": false}}}})", damage);
}

// Two players of the first grade, over a state that outlives the server.
class Duels : public testing::Test {
protected:
    // The ids are kept instead of the riders, because restart replaces the server these riders
    // were made with.
    Duels()
    {
        start();
        hostId = Rider(*server, "veteran").id;
        guestId = Rider(*server, "veteran").id;
        for (const std::string& id : { hostId, guestId })
            EXPECT_EQ(rider(id).call("user_data").getErrorCode(), 0);
    }

    // A new server over the same folder takes up what the one before it has left there. The fixed
    // seed makes chance fall alike in each run.
    void start()
    {
        server.emplace(folder.path("state"));
        server->game.seed(3);
    }
    // The shift of the clock belongs to the server and is lost with it, so the whole sum is
    // applied again. Without that, a duel that ran out after 86401 seconds would be back within
    // its time.
    void restart()
    {
        server.reset();
        start();
        server->game.advanceTime(passed);
    }
    // Time has to be moved through here and not on the server directly, or restart would not know
    // of it. The sum grows over a whole test: after "no ride" and "no answer" it is 86401 + 301 =
    // 86702.
    void pass(int seconds)
    {
        passed += seconds;
        server->game.advanceTime(seconds);
    }
    // Made anew for each use, so that it belongs to the server of the moment, even after a
    // restart.
    Rider rider(const std::string& id) { return Rider::withId(*server, id); }
    Rider host() { return rider(hostId); }
    Rider guest() { return rider(guestId); }

    // Declared before the server and therefore destroyed after it, so the folder outlives the
    // server that works in it.
    support::TempFolder folder;
    std::optional<LocalServer> server;
    std::string hostId;
    std::string guestId;
    int passed = 0;
};

}

// One pair of players goes through the eight endings in turn, so each round has to leave both of
// them free. The counts of wins and losses add up over the rounds and are checked at the end.
TEST_F(Duels, EndForBothSidesAlikeAndArePaidOnce)
{
    const auto accept = [this] { EXPECT_EQ(guest().call("death_party/accept_invitation").getErrorCode(), 0); };
    const auto rideWith = [=, this](int damage) {
        accept();
        EXPECT_TRUE(ride(guest(), duelStart(), scored(damage)).flag("dp_active_flag"));
    };
    // The host has always scored 1000 before act runs, and act plays the guest's part. A host who
    // wins gets 4 silver medals if the guest had accepted, even if that guest then gave up or did
    // not ride, and 1 if the guest refused or kept silent.
    const struct {
        const char* name;
        std::function<void()> act;
        int hostResult;
        int guestResult;
        int hostSilver;
        int guestSilver;
    } endings[] = {
        { "a worse ride", [=] { rideWith(10); }, Duel::WIN, Duel::LOSE, 4, 0 },
        { "a tie is the host's", [=] { rideWith(1000); }, Duel::WIN, Duel::LOSE, 4, 0 },
        { "a better ride", [=] { rideWith(5000); }, Duel::LOSE, Duel::WIN, 0, 4 },
        { "a lost ride",
            [=, this] {
                accept();
                ride(guest(), duelStart(), R"({"result_type": "lose"})");
            },
            Duel::WIN, Duel::GAVE_UP, 4, 0 },
        { "giving up",
            [=, this] {
                accept();
                guest().call("death_party/give_up");
            },
            Duel::WIN, Duel::GAVE_UP, 4, 0 },
        { "no ride",
            [=, this] {
                accept();
                // The guest has accepted, so it is the time to ride that runs out here, and not
                // the time to answer.
                pass(TO_RIDE + 1);
            },
            Duel::WIN, Duel::TIME_UP, 4, 0 },
        { "a refusal", [this] { guest().call("death_party/reject_invitation"); }, Duel::WIN, Duel::DECLINED, 1, 0 },
        { "no answer", [this] { pass(TO_ANSWER + 1); }, Duel::WIN, Duel::CLOSED, 1, 0 },
    };
    for (const auto& ending : endings) {
        SCOPED_TRACE(ending.name);
        for (const Rider& each : { host(), guest() }) {
            // Medals and grade go back to 0 before each round, so that silver_medal afterwards is
            // just what this duel has paid. The win counts are left alone.
            each.act([](server::Call& call) {
                for (const char* medals : { "silver_medal", "gold_medal", "grade" })
                    call.player.row("dp_status").set(medals, 0);
            });
        }
        ride(host(), duelStart(guestId), scored(1000));
        EXPECT_EQ(currentOf(host()).integer("matching_status"), Duel::INVITATION_PENDING);
        EXPECT_TRUE(guest().call("quest/supporter").has("dp_current")) << "any answer brings the letter";
        ending.act();
        // The results are fetched from a new server, so the ending must have been saved and not
        // merely held in memory.
        restart();

        // This relies on the order of the enum. CLOSED itself is not below CLOSED, so a guest who
        // did not answer is shown no result, and for him the medals alone are compared.
        const bool guestSeesResult = ending.guestResult < Duel::CLOSED;
        // Both sides go through the same checks with mine and theirs swapped. The first entry
        // names std::tuple and so sets the type of the list, which the plain braces of the second
        // are converted to.
        for (const auto& [id, mine, theirs, silver, seesResult] :
            { std::tuple(hostId, ending.hostResult, ending.guestResult, ending.hostSilver, true),
                { guestId, ending.guestResult, ending.hostResult, ending.guestSilver, guestSeesResult } }) {
            // The first call pays and leaves the duel at RESULT_FETCHED, where both results can
            // still be read.
            rider(id).call("death_party/result");
            EXPECT_EQ(standingOf(rider(id)).integer("silver_medal"), silver);
            if (!seesResult)
                continue;
            EXPECT_EQ(currentOf(rider(id)).integer("matching_status"), Duel::RESULT_FETCHED);
            EXPECT_EQ(currentOf(rider(id)).integer("my_result"), mine);
            EXPECT_EQ(currentOf(rider(id)).integer("other_result"), theirs);
        }
        // Taken as text after the first call, so that the comparison below notices a change in any
        // field if the second call paid again.
        const std::string standing = json::dump(standingOf(host()).get());
        // After a duel a sample rider may have a letter waiting in this note. Left there, it would
        // turn the next call into a new invitation, and the host would not be free.
        host().act([](server::Call& call) { call.player.notes.erase("duel_letter"); });
        for (const Rider& each : { host(), guest() }) {
            each.call("death_party/result");
            EXPECT_EQ(currentOf(each).integer("matching_status"), Duel::NOBODY_ENGAGED);
        }
        EXPECT_EQ(json::dump(standingOf(host()).get()), standing);
    }
    // Of the eight endings the host loses just "a better ride". It is the third, so it ends a
    // streak of two, and the five endings after it make the new one.
    EXPECT_EQ(standingOf(host()).integer("win_count"), 7);
    EXPECT_EQ(standingOf(host()).integer("lose_count"), 1);
    EXPECT_EQ(standingOf(host()).integer("continuous_win_count"), 5) << "since the better ride";
}

// Refusing a player costs the guest his gold medal, while a sample rider's letter may be refused
// or left to run out without loss.
TEST_F(Duels, AGoldMedalIsLostToPlayersButNotToALetterOfASampleRider)
{
    // Sets the gold medal to 1 and brings the guest an invitation. It comes either from the host,
    // by a real ride, or from a sample rider, by putting the note in place from which such a
    // letter is made.
    const auto beInvited = [this](bool byPlayer) {
        guest().act([=](server::Call& call) {
            call.player.row("dp_status").set("gold_medal", 1);
            if (!byPlayer)
                call.player.notes.set("duel_letter", json::parse(R"({ "quest_id": "440101", "score": 1000 })"));
        });
        if (byPlayer)
            ride(host(), duelStart(guestId), scored(1000));
        guest().call("quest/supporter"); // which brings the letter
        EXPECT_EQ(currentOf(guest()).integer("matching_status"), Duel::INVITATION_PENDING);
    };
    for (const bool byPlayer : { false, true }) {
        beInvited(byPlayer);
        guest().call("death_party/reject_invitation");
        EXPECT_EQ(standingOf(guest()).integer("gold_medal"), byPlayer ? 0 : 1);
        // One call fetches the host's result and the next one frees him. In the round of the
        // sample rider he has no duel and the calls merely do no harm to the test.
        for (int calls = 0; calls < 2; ++calls)
            host().call("death_party/result");
        host().act([](server::Call& call) { call.player.notes.erase("duel_letter"); });
    }
    beInvited(false);
    pass(TO_ANSWER + 1);
    guest().call("quest/supporter");
    EXPECT_EQ(standingOf(guest()).integer("gold_medal"), 1);
}

// The order matters: the first five requests are refused while nobody is engaged, the others
// because of the duel that the host's ride then opens.
TEST_F(Duels, RefuseWhatIsNotDue)
{
    const auto codeOf = [](const Rider& rider, const char* path, const Row& params = json::object()) {
        return rider.call(path, params).getErrorCode();
    };
    EXPECT_EQ(codeOf(host(), "quest/start", duelStart("nobody")), 10520101);
    EXPECT_EQ(codeOf(host(), "quest/start", duelStart(hostId)), 10520101);
    EXPECT_EQ(codeOf(host(), "quest/start", duelStart("90010")), 10520102) << "a rival of grade 1";
    EXPECT_EQ(codeOf(guest(), "death_party/accept_invitation"), 10520103);
    EXPECT_EQ(codeOf(guest(), "death_party/give_up"), 10520103);

    ride(host(), duelStart(guestId), scored(100));
    EXPECT_EQ(codeOf(host(), "quest/start", duelStart("90001")), 10520103) << "one duel at a time";
    EXPECT_EQ(codeOf(guest(), "quest/start", duelStart(hostId)), 10520103) << "the letter comes first";
    // A third player cannot challenge the guest either while the host's challenge is open, and
    // gets a code of his own for it.
    EXPECT_EQ(codeOf(Rider(*server, "veteran"), "quest/start", duelStart(guestId)), 10520109);
    guest().call("quest/supporter"); // which brings the letter
    // The guest has the letter by now, so his answer is too late, which is another code than the
    // 10520103 for having no invitation at all.
    pass(TO_ANSWER + 1);
    EXPECT_EQ(codeOf(guest(), "death_party/accept_invitation"), 10520105);

    // The same request succeeds once and is then refused, so a grade's reward cannot be collected
    // twice.
    EXPECT_EQ(codeOf(guest(), "death_party/reward"), 0) << "that of grade 0";
    EXPECT_EQ(codeOf(guest(), "death_party/reward"), 10520106);
}

TEST_F(Duels, AreOnlyOfferedToWhomThePlayersOptionsLetIn)
{
    // Kept as text because they serve two ways: written without quotes into the request they
    // become JSON numbers, and the lookup in user_setting takes them as they are.
    constexpr char FROM_FRIENDS[] = "1";
    constexpr char FROM_OTHERS[] = "2";
    const auto turn = [this](const char* option, int status) {
        const Row list =
            json::parse(fmt::format(R"({{"setting_list": [{{"setting_id": {}, "status": {}}}]}})", option, status));
        EXPECT_EQ(guest().call("user/setting", list).getErrorCode(), 0);
    };
    // The list has three entries with or without the guest, so its length tells nothing. A player
    // who can be challenged stands first, and so the first entry decides.
    const auto isOffered = [this] {
        const auto listed = host().call("death_party/matching_list").list("matching_list");
        EXPECT_EQ(listed.size(), 3u);
        return listed.at(0).text("id") == guestId;
    };
    for (const char* option : { FROM_FRIENDS, FROM_OTHERS })
        EXPECT_EQ(guest().look().find("user_setting", "setting_id", option).integer("status"), 1);

    // For each relation one option counts and the other must not. Strangers come first, because
    // the friendship made in the second round is not undone.
    for (const auto& [asFriend, option, other] :
        { std::tuple(false, FROM_OTHERS, FROM_FRIENDS), { true, FROM_FRIENDS, FROM_OTHERS } }) {
        SCOPED_TRACE(option);
        if (asFriend)
            host().act([this](server::Call& call) { befriend(call.player, call.findPlayer(guestId), call.now); });
        turn(other, 0);
        EXPECT_TRUE(isOffered());
        // The other option is on again before the one that counts goes off, so that the refusal
        // can be due to that one alone.
        turn(other, 1);
        turn(option, 0);
        EXPECT_FALSE(isOffered());
        // Leaving the guest out of the list is not enough: a start that names him anyway is
        // refused with the same code as one that names nobody known.
        EXPECT_EQ(host().call("quest/start", duelStart(guestId)).getErrorCode(), 10520101);
        turn(option, 1);
        EXPECT_TRUE(isOffered());
    }
}

// If the host loses his own ride there is no duel to answer. The guest stays unengaged, and the
// host is free after a single call for the result instead of two.
TEST_F(Duels, ALostRideOfTheHostCallsItOff)
{
    EXPECT_TRUE(ride(host(), duelStart(guestId), R"({"result_type": "lose"})").flag("dp_active_flag"));
    EXPECT_EQ(currentOf(host()).integer("matching_status"), Duel::CALLED_OFF);
    guest().call("death_party/result");
    EXPECT_EQ(currentOf(guest()).integer("matching_status"), Duel::NOBODY_ENGAGED);
    host().call("death_party/result");
    EXPECT_EQ(currentOf(host()).integer("matching_status"), Duel::NOBODY_ENGAGED);

    // The same start is used for quest/start and for building the end, so that both speak of the
    // same ride.
    const Row late = duelStart(guestId);
    host().call("quest/start", late);
    pass(1801);
    const auto ended = host().call("quest/end", endOf(host(), late, scored(1000)));
    // The flag must be present and false. Reading it alone might not tell a false flag from a
    // missing one.
    EXPECT_TRUE(ended.has("dp_active_flag"));
    EXPECT_FALSE(ended.flag("dp_active_flag"));
}

// As when the answer to the start gets lost, or the device dies before it has saved the run.
TEST_F(Duels, ARideThatIsLostWithItsStartCanBeginAgain)
{
    // Starts a ride without ending it, which leaves the duel as it would be after a lost answer.
    const auto start = [](const Rider& rider, const std::string& opponentId) {
        return rider.call("quest/start", duelStart(opponentId)).getErrorCode();
    };
    EXPECT_EQ(start(host(), guestId), 0);
    // A new start takes the place of the unfinished one instead of being refused as a second duel.
    // The guest is released by it, as the next line shows by challenging him again.
    EXPECT_EQ(start(host(), "90001"), 0) << "another rival";
    EXPECT_EQ(start(host(), guestId), 0) << "who is free again";
    host().call("death_party/result"); // on the way to the duels
    EXPECT_EQ(currentOf(host()).integer("matching_status"), Duel::NOBODY_ENGAGED);

    ride(host(), duelStart(guestId), scored(100));
    guest().call("death_party/accept_invitation");
    // The guest's side can begin again too. He has accepted and started, and the full ride that
    // follows starts once more and still counts for the duel: 1000 beats the host's 100.
    EXPECT_EQ(start(guest(), ""), 0);
    EXPECT_TRUE(ride(guest(), duelStart(), scored(1000)).flag("dp_active_flag"));
    EXPECT_EQ(currentOf(guest()).integer("my_result"), Duel::WIN);
}

// The veteran beats two rivals, and so rises.
TEST_F(Duels, SampleRidersAnswerAndWriteBack)
{
    // The loop variable is the grade the host has when the round begins. He rises with the second
    // win, so the first brings no grade rewards and the second brings two.
    for (const int grade : { 0, 1 }) {
        const auto listed = host().call("death_party/matching_list").list("matching_list");
        ASSERT_EQ(listed.size(), 3u);
        EXPECT_EQ(listed[0].text("id"), guestId) << "real players come first";
        // The guest is a real player and stands first, so the sample riders begin at index 1.
        const Row rival = listed[1];
        ride(host(), duelStart(rival.text("id")), scored(1000));
        pass(HALF_A_MINUTE);
        const auto result = host().call("death_party/result");
        EXPECT_EQ(currentOf(host()).integer("my_result"), Duel::WIN);
        EXPECT_EQ(result.texts("get_grade_reward_ids").size(), grade == 0 ? 0u : 2u);

        // The second call frees the host and at once brings him the letter of a rival. He is then
        // the invited side, so host is 0, and the rival's score is already there.
        host().call("death_party/result");
        EXPECT_EQ(currentOf(host()).integer("matching_status"), Duel::INVITATION_PENDING) << "a rival writes";
        EXPECT_EQ(currentOf(host()).integer("host"), 0);
        EXPECT_GT(currentOf(host()).integer("other_score"), 0);
        // Without a refusal the open letter would keep the host engaged, and he could not start
        // the next round's duel.
        host().call("death_party/reject_invitation");
    }
    EXPECT_EQ(standingOf(host()).integer("grade"), 1);
}

// Computes a score with the game's own BikeScore, reports the same ride to the server and expects
// the server to reach the same number.
TEST_F(Duels, AreScoredAsTheGameHasShown)
{
    support::Masters::loadSample();
    // There is one BikeState for the whole process, so the play time is set anew for each ride.
    korvan::BikeState& state = *korvan::BikeState::getInstance();
    // One quick ride without a miss and one long ride with a miss, so that time and mistakes both
    // have a part in the comparison.
    for (const auto& [id, seconds, hasMissed] : { std::tuple(hostId, 75.9f, false), { guestId, 200.f, true } }) {
        state.setTotalPlayTime(seconds);
        const Row saved = json::object({ { "scoreMaster", "2" }, { "questId", "440101" }, { "difficulty", 2 },
            { "damage", 12345.0 }, { "maxChain", 57 }, { "mistake", hasMissed } });
        korvan::BikeScore score(saved.get(), &state, {});
        // The frozen values reported below are read after this call.
        score.freezeScore();

        // The clear time is cut to whole seconds, so 75.9 is sent as 75. The miss is turned round,
        // since the game keeps a mistake and the report says that there was none.
        const Row reported = json::object({ { "total_damage", score.getFrozenDamage() },
            { "max_chain", score.getFrozenMaxChain() }, { "clear_time", int(score.getFrozenClearTime()) },
            { "has_no_damage", true }, { "has_no_miss", !hasMissed }, { "has_retried", false } });
        ride(rider(id), with(duelStart("90001"), R"({"difficulty": 2})"),
            json::dump(json::object({ { "score", reported.get() } })));
        EXPECT_EQ(currentOf(rider(id)).integer("my_score"), score.getFinalScore());
    }
}

TEST_F(Duels, CostNothingWhileACampaignMakesThemFree)
{
    // Gives back a function for act, which changes the campaign in the server's own tables.
    const auto weigh = [](double weight) {
        return [weight](
                   server::Call& call) { call.tables.find("death_party_campaign", "1").set("stamina_weight", weight); };
    };
    // The start states its price as 0. Whether that is accepted depends on the weight alone, as
    // the same request is sent both times.
    const Row start = with(duelStart(guestId), R"({"stamina": 0})");
    // A weight of -1 leaves the usual price in force, so a start that claims to cost nothing is
    // refused.
    host().act(weigh(-1)); // which is none
    EXPECT_EQ(host().call("quest/start", start).getErrorCode(), 10380102);
    host().act(weigh(0));
    const int held = host().count(server::Good::Stamina);
    EXPECT_EQ(host().call("quest/start", start).getErrorCode(), 0);
    EXPECT_EQ(host().count(server::Good::Stamina), held);
}
