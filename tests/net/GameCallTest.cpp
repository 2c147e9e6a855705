/*
 * Sends real calls to a scripted test server and checks both ends. Each request names the
 * signature of the last accepted one, so the calls form a chain that client and server must agree
 * on; getLastSignature is the client's end of it, and the arrivals show what the server was sent.
 * A typical test scripts a fault for a path, makes a call, looks at its status, codes and the
 * chain, and then makes another call to see whether the two sides still understand each other.
 * Effects that go through the main queue appear only after a pump.
 */
#include "game/Openers.h"
#include "game/base/LazyJSON.h"
#include "game/net/HttpClient.h"
#include "game/net/HttpHeaderUtil.h"
#include "game/net/MockGameServerRequest.h"
#include "game/net/errors/FailurePlan.h"
#include "game/net/identity/RegisterUser.h"
#include "game/userdata/Refetch.h"
#include "game/userdata/UserData.h"
#include "game/userdata/appdata/AppDataVersion.h"
#include "game/userdata/clock/Time.h"
#include "tests/net/Online.h"

using namespace korvan;
using namespace support;
using namespace testing;
using namespace std::chrono_literals;

namespace {

constexpr int NO_RESPONSE = HttpRequest::STATUS_NO_RESPONSE;
constexpr int SUCCESS = HttpRequest::STATUS_SUCCESS;
constexpr int CLIENT_ERROR = HttpRequest::STATUS_CLIENT_ERROR;
constexpr int SERVER_ERROR = HttpRequest::STATUS_SERVER_ERROR;

using GameCall = Online;

std::vector<int> codesOf(const GameServerRequest& request)
{
    std::vector<int> codes;
    for (const GameServerError& error : request.getErrors())
        codes.push_back(error.code);
    return codes;
}

// As of the next frame.
int countRefetches()
{
    pump();
    return Refetch::getCount();
}

// The emptied header leaves the answer without a signature, which the client treats like a wrong
// one. The body is copied into the fault, as it is used only when a call arrives.
server::Fault unsignedAnswer(std::string body)
{
    return [body](auto&, auto&) {
        return server::Response{ .body = body, .headers = { { "X-KORVAN-RESPONSE-SIGNATURE", "" } } };
    };
}

// Lines of headers as a load balancer passes them on.
std::string withSmallNames(std::string lines)
{
    bool isName = true;
    for (char& letter : lines) {
        // A name lasts from the start of a line to its colon: "X-Ab: Cd\nE: F" becomes "x-ab:
        // Cd\ne: F". The values must keep their letters, since signatures are among them.
        isName = letter == '\n' || (isName && letter != ':');
        if (isName)
            letter = static_cast<char>(std::tolower(letter));
    }
    return lines;
}

// Changes the names in both directions: in the lines about to be sent, and in the received ones
// before the base class reads them.
struct BalancedRequest : GameServerRequest {
    using GameServerRequest::GameServerRequest;

    std::vector<std::string> constructHeaders() override
    {
        std::vector<std::string> lines = GameServerRequest::constructHeaders();
        std::ranges::transform(lines, lines.begin(), withSmallNames);
        return lines;
    }

    void dataReceivedImpl(const std::string& headers, const std::string& body) override
    {
        GameServerRequest::dataReceivedImpl(withSmallNames(headers), body);
    }
};

}

TEST_F(GameCall, SendsItsParametersCompactlyWithWhatTheDeviceSaysOfItself)
{
    // Scripted before setUp, so that it is in place when the name is read. The line break must be
    // dropped, or the rest of the name would arrive as a header of its own; instead both parts
    // arrive as one value.
    device.host.answer("KorvanActivity.getDeviceName", "Pocket\r\nX-Smuggled: yes");
    HttpHeaderUtil::setUp();
    RegisterUser::getInstance()->setChannelId("tencent");
    // Too large for 32 bits, so a version cut down on its way would show.
    AppDataVersion::setMasterDataVersion(5000000000);
    AppDataVersion::setAssetDataVersion(7);

    GameServerRequest request("time");
    request.addParam("count", 1);
    // Replaces the first value but keeps its place, so "count" is sent once, as 2 and at the
    // front.
    request.addParam("count", 2);
    request.addParam("name", "a/é");
    request.addParam("is_guest", true);
    request.addParam("ids", std::vector{ 1, 2 });
    request.send();

    EXPECT_TRUE(request.isSuccess());
    EXPECT_EQ(request.get_ShortQuestUrl(), "time");
    auto arrival = server.arrivals("time").at(0);
    std::string id = UserData::getInstance()->getID();
    // Beyond the missing spaces, a bool goes out as 1 and the accented letter isn't escaped.
    EXPECT_EQ(arrival.body, R"({"count":2,"name":"a/é","is_guest":1,"ids":[1,2]})");
    EXPECT_THAT(arrival.headers, Not(Contains(Key("X-Smuggled"))));
    EXPECT_THAT(arrival.headers,
        IsSupersetOf(server::Headers{
            { "X-KORVAN-DEVICE", "PocketX-Smuggled: yes" },
            { "X-KORVAN-OS", "android" },
            { "X-KORVAN-PLATFORM", "16" },
            { "X-KORVAN-USER", id },
            { "X-KORVAN-CLIENT-SID", id + "0" },
            { "X-KORVAN-MASTER-VERSION", "5000000000" },
            { "X-KORVAN-ASSET-VERSION", "0" },
            { "Content-Type", "application/json" },
        }));
}

TEST_F(GameCall, TheAnswerDecidesTheClassTheErrorsAndWhetherTheChainMovesOn)
{
    struct Case {
        const char* what;
        server::Fault fault;
        int status;
        // Whether the signature just sent becomes the one that the next call refers to.
        bool movesChain;
        std::vector<int> codes = {};
    };
    // An entry counts only if its code is a string and it has a message. The first has a number,
    // the second has no message, so just the 3 remains.
    const char* oddErrors =
        R"({"error_list": [{"code": 1, "message": ""}, {"code": "2"}, {"code": "3", "message": ""}]})";
    const char* costlyError = R"({"error_list": [{"code": "10100201", "message": ""}]})";
    // An answer without a valid signature yields no codes, whatever its body says, so nobody can
    // cost the player the saved run with it. Among signed refusals 10460106 and 10100209 keep the
    // chain where it is, and one of them in the list is enough. A missing chain header means that
    // the chain moves on; only "0" holds it.
    const Case cases[] = {
        { "success", fault::answer("{}"), SUCCESS, true },
        { "chain held by the server", fault::header("X-KORVAN-CAN-UPDATE-SIGNATURE", "0"), SUCCESS, false },
        { "chain header missing", fault::header("X-KORVAN-CAN-UPDATE-SIGNATURE", ""), SUCCESS, true },
        { "no answer", fault::noAnswer(), NO_RESPONSE, false },
        { "lost answer", fault::lostAnswer(), NO_RESPONSE, false },
        { "cut", fault::cut(), SERVER_ERROR, false },
        { "unsigned", unsignedAnswer("{}"), SERVER_ERROR, false },
        { "wrongly signed", fault::wrongSignature(), SERVER_ERROR, false },
        { "no JSON", fault::answer("<html>"), SERVER_ERROR, false },
        { "400 without a list", fault::answer("{}", 400), SERVER_ERROR, false },
        { "refusal", fault::maintenance(), CLIENT_ERROR, true, { 10100101 } },
        { "refusal that keeps the chain", fault::error({ 1, 10460106 }), CLIENT_ERROR, false, { 1, 10460106 } },
        { "another that keeps it", fault::error(10100209), CLIENT_ERROR, false, { 10100209 } },
        { "unsigned refusal that would cost the saved run", unsignedAnswer(costlyError), SERVER_ERROR, false },
        { "odd entries", fault::answer(oddErrors, 500), SERVER_ERROR, true, { 3 } },
    };
    for (const auto& [what, fault, status, movesChain, codes] : cases) {
        SCOPED_TRACE(what);
        std::string before = GameServerRequest::getLastSignature();
        server.script("time", fault, 1);
        auto request = call("time");
        EXPECT_EQ(request->getStatus(), status);
        EXPECT_EQ(codesOf(*request), codes);
        // The chain consists of the client's own signatures, so the expected value is read from
        // the request that the server has just received.
        std::string sent = server.arrivals().back().header("X-KORVAN-SIGNATURE");
        EXPECT_EQ(GameServerRequest::getLastSignature(), movesChain ? sent : before);
        // Unscripted, so the server answers as usual and refuses if its idea of the chain differs.
        // It also gives the next row a sound start.
        EXPECT_TRUE(call("time")->isSuccess()) << "the server and the client disagree about the chain";
    }
}

TEST_F(GameCall, IsUnderstoodWithTheNamesOfItsHeadersInSmallLetters)
{
    BalancedRequest request("user_data");
    request.send();
    EXPECT_TRUE(request.isSuccess());
}

TEST_F(GameCall, ARedirectedCallArrivesWhole)
{
    // The redirect leads back to the same path. As the fault is scripted for one call, the request
    // that follows the redirect gets the usual answer.
    const std::string address = GameServerRequest::getGameClientEndpoint() + "user/setting";
    // After a 301 or 302 many clients turn a POST into a GET without a body; here the parameters
    // must survive all four.
    for (int status : { 301, 302, 307, 308 }) {
        server.script(
            "user/setting",
            [=](auto&, auto&) {
                return server::Response{ .status = status,
                    .headers = { { "Location", address }, { "X-KORVAN-RESPONSE-SIGNATURE", "" } } };
            },
            1);
        EXPECT_TRUE(call("user/setting", R"({"setting_list":[{"setting_id":14,"status":1}]})")->isSuccess()) << status;
    }
}

TEST_F(GameCall, AfterALostAnswerThePlayersDataIsFetchedAnewBeforeAnythingElse)
{
    // LOST and OTHER differ only in the setting's id, which is enough to make them different calls
    // on the same path.
    constexpr char LOST[] = R"({"setting_list":[{"setting_id":14,"status":1}]})";
    constexpr char OTHER[] = R"({"setting_list":[{"setting_id":15,"status":1}]})";
    struct Case {
        const char* what;
        server::Fault fault;
        std::string nextPath;
        const char* nextParams;
        std::vector<std::string> calls;
    };
    // The last column is what must arrive after the failed call. An answer that is lost, cut or
    // wrongly signed leaves open what the server did, so user_data goes first. It isn't needed if
    // the very same call is repeated, for "time", or after a proper refusal, and it isn't fetched
    // twice if it is the call itself.
    const Case cases[] = {
        { "another call", fault::lostAnswer(), "user/setting", OTHER, { "user_data", "user/setting" } },
        { "the same again", fault::lostAnswer(), "user/setting", LOST, { "user/setting" } },
        { "a call about nothing", fault::lostAnswer(), "time", "{}", { "time" } },
        { "the data itself", fault::lostAnswer(), "user_data", "{}", { "user_data" } },
        { "an unsigned answer", fault::wrongSignature(), "mail/get", "{}", { "user_data", "mail/get" } },
        { "an answer cut off", fault::cut(), "mail/get", "{}", { "user_data", "mail/get" } },
        { "a refusal", fault::error(10100102), "mail/get", "{}", { "mail/get" } },
    };
    for (const auto& [what, fault, path, params, calls] : cases) {
        SCOPED_TRACE(what);
        server.script("user/setting", fault, 1);
        EXPECT_FALSE(call("user/setting", LOST)->isSuccess());
        // Taken after the failed call, so that cutting off this many arrivals leaves just those
        // that followed it.
        const size_t before = server.arrivals().size();
        const int refetches = countRefetches();
        EXPECT_TRUE(call(path, params)->isSuccess());

        std::vector<std::string> followed;
        for (const auto& arrival : server.arrivals())
            followed.push_back(arrival.path);
        followed.erase(followed.begin(), followed.begin() + static_cast<long>(before));
        EXPECT_EQ(followed, calls);
        // The comparison gives 1 or 0: one refetch if user_data came first, otherwise none.
        EXPECT_EQ(countRefetches() - refetches, calls.front() == "user_data");
        // Some rows, such as the one with "time", leave the data still to be fetched; this settles
        // it before the next row.
        call("user_data");
    }

    // The status is the same as for a lost answer, but a server that was never reached can't have
    // changed anything, so no data is fetched.
    server.goAway();
    EXPECT_EQ(call("user/setting", LOST)->getStatus(), NO_RESPONSE);
    server.comeBack();
    const size_t before = server.arrivals("user_data").size();
    EXPECT_TRUE(call("mail/get")->isSuccess());
    EXPECT_EQ(server.arrivals("user_data").size(), before) << "the call never left the device";
}

TEST_F(GameCall, WithoutTheDataACallIsNotSentAndFailsAsTheDataDid)
{
    // From here on any other call needs user_data first.
    server.script("user/setting", fault::lostAnswer(), 1);
    call("user/setting");
    server.script("user_data", fault::maintenance(), 1);
    // The code comes from the scripted user_data; mail/get itself is held back and takes over that
    // failure.
    EXPECT_THAT(codesOf(*call("mail/get")), ElementsAre(GameServerError::UNDER_MAINTENANCE));
    server.script("user_data", fault::lostAnswer(), 1);
    EXPECT_EQ(call("mail/get")->getStatus(), NO_RESPONSE);
    EXPECT_TRUE(server.arrivals("mail/get").empty());

    // Repeating the lost call settles that one, but the answer of user_data was lost as well, so
    // mail/get still has to wait for a fetch that succeeds.
    EXPECT_TRUE(call("user/setting")->isSuccess());
    EXPECT_TRUE(call("mail/get")->isSuccess());
    EXPECT_EQ(server.arrivals("user_data").back().status, 200) << "what the lost data had brought is fetched again";
}

TEST_F(GameCall, AServerWhoseChainHasMovedOnWithTheLostAnswerGivesTheDataToACallThatStartsAfresh)
{
    // Plays a server that no longer knows the client's signature: it refuses with 10100204 unless
    // the request starts a new chain, and only then does `otherwise` decide.
    const auto takingOnlyTheBlank = [](const server::Fault& otherwise) {
        return [=](const server::Request& request, const auto& usual) {
            const bool isBlank = request.header("X-KORVAN-LAST-SIGNATURE") == GameServerRequest::BLANK_SIGNATURE;
            return isBlank ? otherwise(request, usual) : fault::error(10100204)(request, usual);
        };
    };
    server.script("user/setting", fault::lostAnswer(), 1);
    call("user/setting");
    const std::string lastHeard = GameServerRequest::getLastSignature();
    // Two uses, because one mail/get makes two attempts at the data: the first with the known
    // signature is refused, the second with the blank one is lost.
    server.script("user_data", takingOnlyTheBlank(fault::lostAnswer()), 2);
    EXPECT_FALSE(call("mail/get")->isSuccess());
    EXPECT_EQ(GameServerRequest::getLastSignature(), lastHeard) << "by which the lost call would be known again";

    // A delay of nothing serves as the ordinary answer.
    server.script("user_data", takingOnlyTheBlank(fault::slow(0ms)));
    EXPECT_TRUE(call("mail/get")->isSuccess());
}

TEST_F(GameCall, ALostCallThatSuchAServerDoesntKnowAgainBringsTheDataAndThePlayerStays)
{
    server.script("user/setting", fault::lostAnswer(), 1);
    call("user/setting");
    // The repeated call is refused as one from a broken chain, though the player did nothing
    // wrong. The client answers by fetching the data on a new chain, and the plan is a notice
    // instead of a return to the title.
    server.script("user/setting", fault::error(10100204), 1);
    const auto again = call("user/setting");
    EXPECT_EQ(FailurePlan::decide(*again, false, false),
        (FailurePlan{ FailurePlan::Dialogs::Outdated, FailurePlan::Finish::ReportFailure }));
    EXPECT_EQ(server.arrivals("user_data").back().header("X-KORVAN-LAST-SIGNATURE"), "BLANK_SIGNATURE");
    // Shows that the new chain carries on with ordinary calls.
    EXPECT_TRUE(call("user/setting")->isSuccess());
}

TEST_F(GameCall, SuchAServerMovesOnWithALostTimeToo)
{
    // A lost "time" alone asks for no data, as it changes none. Only the refusal of the next call
    // reveals that the chain has moved on.
    server.script("time", fault::lostAnswer(), 1);
    call("time");
    server.script("mail/get", fault::error(10100204), 1);
    const int refetches = countRefetches();
    EXPECT_EQ(FailurePlan::decide(*call("mail/get"), false, false).dialogs, FailurePlan::Dialogs::Outdated);
    EXPECT_EQ(server.arrivals("user_data").back().header("X-KORVAN-LAST-SIGNATURE"), "BLANK_SIGNATURE");
    EXPECT_EQ(countRefetches() - refetches, 1) << "the notice says that the screens are up to date";
}

TEST_F(GameCall, TheServerRefusesABrokenChainUntilItIsStartedAfresh)
{
    // A signature that the server has never received, so every ordinary call would go on being
    // refused.
    GameServerRequest::setLastSignature("never sent");
    EXPECT_THAT(codesOf(*call("time")), ElementsAre(10100204));

    GameServerRequest blank("time");
    // Gives up the link to the earlier calls for this request alone; the call after it continues
    // from its signature in the ordinary way.
    blank.setForceBlankSignature();
    blank.send();
    EXPECT_TRUE(blank.isSuccess());
    EXPECT_EQ(server.arrivals().back().header("X-KORVAN-LAST-SIGNATURE"), "BLANK_SIGNATURE");
    EXPECT_TRUE(call("time")->isSuccess());
}

TEST_F(GameCall, TheServerRefusesAnotherKey)
{
    // The server still has the public key of the registration, so what the new key signs doesn't
    // match.
    RegisterUser::getInstance()->ResetPubPrvKey();
    EXPECT_THAT(codesOf(*call("user_data")), ElementsAre(GameServerError::AUTHENTICATION_FAILED));
}

TEST_F(GameCall, RegisteringAgainGivesAnAccountItsPlayerBackButOnlyToItsOwnKey)
{
    std::string key = RegisterUser::getInstance()->getPublicKeyPem();
    // Clears the user id first, so that the call goes out as that of a new player. It captures key
    // by reference and therefore uses whatever the test has put there last. A refused registration
    // gives "".
    auto registerAs = [&](const char* account) {
        UserData::getInstance()->setID("");
        auto request = call("user/register", json::dump(json::object({ { "token", key }, { "account", account } })));
        return LazyJSON::getStringByPath(request->getResponse().get(), "user_id");
    };

    const std::string first = registerAs("first");
    EXPECT_THAT(registerAs("second"), AllOf(Ne(first), Ne("")));
    EXPECT_EQ(registerAs("first"), first);
    UserData::getInstance()->setID(first);
    EXPECT_TRUE(call("user_data")->isSuccess());

    RegisterUser::getInstance()->ResetPubPrvKey();
    // `key` still holds the old public key, while the request is signed with the new private one.
    // Knowing the public key mustn't be enough to get the player.
    EXPECT_EQ(registerAs("first"), "") << "a public key is no secret";
    key = RegisterUser::getInstance()->getPublicKeyPem();
    // With its own key the same account name is accepted, but it gets a new player and not the
    // first one.
    EXPECT_THAT(registerAs("first"), AllOf(Ne(first), Ne("")));
}

TEST_F(GameCall, TakesTheClockAndTheVersionsEvenFromAWronglySignedAnswer)
{
    std::string relayVersion;
    openers::setRelayVersionName = [&](const std::string& name) { relayVersion = name; };
    server.game.setTime(1500000000);
    server.game.setMasterVersion(6000000000);
    server.game.setRequiredClientVersion("0.0.1");
    // Stays in force for all calls, so nothing below can come from a properly signed answer.
    server.script("time", fault::wrongSignature());

    EXPECT_EQ(call("time")->getMasterVersion(), "6000000000");
    // The clock and the stored versions are checked only after the main queue has had its turn.
    pump();
    // Half a minute of tolerance, since the clock goes on running during the test.
    EXPECT_NEAR(Time::getInstance()->getCurrentTime(true), 1500000000, 30);
    EXPECT_EQ(AppDataVersion::getResponseMasterDataVersion(), 6000000000);
    EXPECT_EQ(AppDataVersion::getRequiredClientVersion(), "0.0.1");
    EXPECT_EQ(relayVersion, "local");
}

TEST_F(GameCall, AnOutdatedClientIsToldSoInTheUserDataAndRefusedElsewhere)
{
    // The user_data call itself succeeds and carries the code in its body, so the codes of the
    // request wouldn't show it. An empty result means that the client is up to date.
    auto versionCheck = [] {
        return LazyJSON::getStringByPath(call("user_data")->getResponse().get(), "version_check.code");
    };
    server.game.setMasterVersion(3);
    EXPECT_EQ(versionCheck(), "10100205");
    EXPECT_THAT(codesOf(*call("friend/refresh")), ElementsAre(10100205));

    AppDataVersion::setMasterDataVersion(3);
    EXPECT_EQ(versionCheck(), "");
    server.game.setRequiredClientVersion("100.0");
    EXPECT_EQ(versionCheck(), "10100203");
}

TEST_F(GameCall, ARefreshedFriendListReplacesTheOldOneButAFailedRefreshKeepsIt)
{
    // The client knows friend 1 and the server friend 2, so the box shows which list is in force.
    device.update("friend_box", R"({"id": "1"})");
    server.editPlayer([](server::Player& player) { player.put("friend_box", "id", parseJson(R"({"id": "2"})")); });
    // The first body can't be parsed, the second can but has a number as the id. Both must be
    // turned down before the old list is dropped.
    for (const char* body : { "no JSON", R"({"friend_box": [{"operation": "update", "data": {"id": 3}}]})" }) {
        server.script("friend/refresh", fault::answer(body), 1);
        EXPECT_EQ(call("friend/refresh")->getStatus(), SERVER_ERROR);
        EXPECT_TRUE(UserData::getInstance()->hasFriendById("1")) << body;
    }

    call("friend/refresh");
    EXPECT_FALSE(UserData::getInstance()->hasFriendById("1"));
    EXPECT_TRUE(UserData::getInstance()->hasFriendById("2"));

    // A valid answer without a friend_box stands for an empty list and not for a failure.
    server.script("friend/refresh", fault::answer("{}"));
    call("friend/refresh");
    EXPECT_THAT(UserData::getInstance()->getFriendBox(), IsEmpty());
}

TEST_F(GameCall, RunsTheSupportCodesOfSignedAnswersOnlyAndGoesToTheTitleWhenOneFails)
{
    std::vector<std::vector<int>> lists;
    int titleVisits = 0;
    openers::returnToTitle = [&] { ++titleVisits; };
    openers::execCsCodes = [&](std::vector<int> codes, std::function<void(bool)> onDone) {
        lists.push_back(codes);
        // Reports success for a single code and failure for more, so of the lists below just the
        // one with two codes leads to the title.
        onDone(codes.size() == 1);
    };

    // The codes must come as an array, so 5 isn't run, and 6 is dropped for want of a signature.
    // The last answer counts although its status is 400; its "8" is a string and is read as 0,
    // which gives the list 7, 0.
    for (const auto& fault : {
             fault::answer(R"({"cs_code": [{"code": 4}]})"),
             fault::answer(R"({"cs_code": {"code": 5}})"),
             unsignedAnswer(R"({"cs_code": [{"code": 6}]})"),
             fault::answer(R"({"cs_code": [{"code": 7}, {"code": "8"}], "error_list": []})", 400),
         }) {
        // Each script replaces the one before, as none has a limit.
        server.script("time", fault);
        call("time");
    }
    EXPECT_THAT(lists, IsEmpty()) << "before the main queue has had its turn";
    pump();
    EXPECT_THAT(lists, ElementsAre(ElementsAre(4), ElementsAre(7, 0)));
    EXPECT_EQ(titleVisits, 1);
}

TEST_F(GameCall, TwoHundredFromFourThreadsArriveInOrderInOneChainThoughEveryFifthIsCut)
{
    constexpr int THREADS = 4;
    constexpr int CALLS = 200;
    std::atomic<int> inside = 0;
    std::atomic<int> answered = 0;
    server.script("time", [&](const server::Request& request, const auto& usual) {
        // More than 1 would mean that two calls were under way at once. The sleep below gives an
        // overlap time to show.
        EXPECT_EQ(++inside, 1);
        const server::Fault cuts[] = { fault::noAnswer(), fault::lostAnswer(), fault::cut() };
        int number = ++answered;
        // The fifth, tenth and fifteenth call give 5 % 3 = 2, 10 % 3 = 1 and 15 % 3 = 0, so all
        // three kinds of cut take turns.
        server::Response response = number % 5 == 0 ? cuts[number % 3](request, usual) : usual();
        std::this_thread::sleep_for(1ms);
        --inside;
        return response;
    });

    std::string accepted = GameServerRequest::getLastSignature();
    std::vector<bool> successes;
    // Given as both callbacks, so each call adds one entry whether it succeeds or fails. The check
    // by index below relies on the entries having the order of the arrivals.
    auto note = [&successes](GameServerRequest& request) { successes.push_back(request.isSuccess()); };
    std::vector<std::jthread> senders;
    for (int thread = 0; thread < THREADS; ++thread) {
        senders.emplace_back([thread, note] {
            for (int number = 0; number < CALLS / THREADS; ++number) {
                auto request = std::make_shared<GameServerRequest>("time");
                request->addParam("thread", thread);
                request->addParam("number", number);
                HttpClient::getInstance()->send(request, note, note);
            }
        });
    }
    // Fatal on a timeout, because the loop below reads one entry for each call.
    ASSERT_TRUE(pumpUntil([&] { return successes.size() == CALLS; }, 120s));

    auto arrivals = server.arrivals("time");
    // Exactly as many as were sent: a failed "time" is neither repeated nor lost.
    ASSERT_THAT(arrivals, SizeIs(CALLS));
    int nextNumber[THREADS] = {};
    for (int index = 0; index < CALLS; ++index) {
        JsonPtr params = arrivals[index].params();
        int thread = LazyJSON::getIntegerByPath(params.get(), "thread");
        // The threads may mix in any way, but the numbers of each one must rise without a gap.
        ASSERT_EQ(LazyJSON::getIntegerByPath(params.get(), "number"), nextNumber[thread]++);
        ASSERT_EQ(arrivals[index].header("X-KORVAN-LAST-SIGNATURE"), accepted) << index;
        ASSERT_EQ(successes[index], (index + 1) % 5 != 0) << index;
        // Only a success moves the chain. The call at index 4 is cut, so the one at index 5 must
        // still name the signature of index 3.
        if (successes[index])
            accepted = arrivals[index].header("X-KORVAN-SIGNATURE");
    }
}

TEST_F(GameCall, CallsSentOutsideTheQueueKeepTheChainToo)
{
    // Makes it likely that the eight calls overlap.
    server.script("time", fault::slow(2ms));
    // Read before the threads start, as the first arrival has to refer to it.
    std::string first = GameServerRequest::getLastSignature();
    {
        // The closing brace joins the threads, so all calls have ended when the arrivals are read.
        std::vector<std::jthread> senders;
        for (int thread = 0; thread < 8; ++thread)
            senders.emplace_back([] { EXPECT_TRUE(call("time")->isSuccess()); });
    }
    std::string accepted = first;
    // exchange returns the signature expected so far and stores the one of this arrival for the
    // next. Any order of the threads will do, as long as each call refers to the one that arrived
    // before it.
    for (const auto& arrival : server.arrivals("time"))
        EXPECT_EQ(
            arrival.header("X-KORVAN-LAST-SIGNATURE"), std::exchange(accepted, arrival.header("X-KORVAN-SIGNATURE")));
}

TEST_F(GameCall, AMockTakesTheOrdinaryRoadsWithoutTheNetwork)
{
    // The result has to be loaded before send, which reads it in place of a server's answer.
    auto sent = [](const std::function<void(MockGameServerRequest&)>& load) {
        auto mock = std::make_shared<MockGameServerRequest>("time");
        mock->setDelay(0ms);
        load(*mock);
        mock->send();
        return mock;
    };
    std::string signature = GameServerRequest::getLastSignature();

    auto success = sent([](auto& mock) {
        // The answer takes the same way into the player's data as a real one, hence the changed
        // balance.
        mock.setSuccessResult(R"({"hard_currency": [{"operation": "update", "data": {"hc": 77}}]})");
    });
    EXPECT_TRUE(success->isSuccess());
    EXPECT_EQ(UserData::getInstance()->getHC(), 77);

    auto refused = sent([](MockGameServerRequest& mock) { mock.setServerErrorResult({ { 1, "one" }, { 2, "two" } }); });
    EXPECT_EQ(refused->getStatus(), SERVER_ERROR);
    EXPECT_THAT(codesOf(*refused), ElementsAre(1, 2));

    EXPECT_EQ(sent([](auto& mock) { mock.setNoResponseErrorResult(); })->getStatus(), NO_RESPONSE);
    // A mock signs nothing that the server would know of, so moving the chain would make the next
    // real call fail.
    EXPECT_EQ(GameServerRequest::getLastSignature(), signature);
    EXPECT_THAT(server.arrivals("time"), IsEmpty());
}
