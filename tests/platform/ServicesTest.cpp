/*
 * Scripts a service of the desktop host to succeed, to fail and to stay silent, and compares what
 * the game's callbacks make of each. Other tests come from the opposite side and call the native
 * SDK entries as the platform would, or read the host's transcript to see what the game asked of
 * it. In both directions the results pass through the main queue, so they show only after a pump
 * or a step of the stage.
 */
#include "game/platform/links/DavoziUtil.h"
#include "game/platform/notifications/LocalNotificationUtil.h"
#include "game/platform/sdk/SdkEntries.h"
#include "game/platform/sdk/SdkJniHelper.h"
#include "game/platform/storvex/Payment.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Device.h"
#include "tests/support/LogCapture.h"
#include "tests/support/Masters.h"
#include "tests/support/Pump.h"
#include "tests/support/Stage.h"

namespace {

using namespace korvan;
using desktop::callNative;
using Service = desktop::Host::Service;
using Outcome = desktop::Host::Outcome;
using testing::ElementsAre;

// The host is a reference into the device, so the device has to be declared first.
struct Services : testing::Test {
    // What `ask` comes to see when the service succeeds, fails and doesn't answer.
    std::vector<std::string> outcomesOf(Service service, const std::function<void()>& ask)
    {
        // The strings come in the order success, failure, no answer, and an empty one means that
        // nothing was seen. The service is left scripted to silence afterwards, so a test that
        // goes on using it must allow for that.
        std::vector<std::string> outcomes;
        for (Outcome outcome : { Outcome::SUCCESS, Outcome::FAILURE, Outcome::NO_ANSWER }) {
            host.script(service, outcome);
            ask();
            EXPECT_EQ(seen, "") << "no answer may come inside the call";
            support::pump();
            outcomes.push_back(std::exchange(seen, ""));
        }
        return outcomes;
    }

    support::Device device;
    desktop::Host& host = device.host;
    SdkJniHelper* sdk = SdkJniHelper::getInstance();
    std::string seen;
};

TEST_F(Services, Login)
{
    // The formats cut the access id to seven characters and the token to five, so only their fixed
    // beginnings are compared.
    const auto login = [&] {
        sdk->login([&](const LoginResult& result) {
            seen = fmt::format("{}|{:.7}|{}|{:.5}", result.channelId, result.channelAccessId, result.channelUsername,
                result.channelToken);
        });
    };
    EXPECT_THAT(outcomesOf(Service::LOGIN, login), ElementsAre("zelmar|account|Player|token", "zelmar|||", ""));
}

TEST_F(Services, RealNameInformation)
{
    support::LogCapture quiet;
    // The value is returned directly, so the question is put on the queue to obey the rule that
    // nothing is seen inside the call. Failure and silence both read as 0.
    const auto ask = [&] { engine::mainQueue().async([&] { seen = std::to_string(sdk->getRealNameInfo()); }); };
    EXPECT_THAT(outcomesOf(Service::REAL_NAME, ask), ElementsAre("18", "0", "0"));
}

TEST_F(Services, PaymentKnowsWhetherItsCallerIsStillThere)
{
    engine::Ref<engine::Node> dialog = engine::Node::create();
    const auto pay = [&] {
        sdk->pay({ .orderId = "A", .userId = "7", .callerContext = dialog }, [&](const PayResult& result) {
            // Asks for the dialog first, because once it is gone both sides of the comparison are
            // null and would count as equal. A failed payment has no trade id, which leaves two
            // spaces in a row.
            seen = fmt::format("{} {} {} {} {}", result.isSuccessful, result.orderId, result.userId, result.tradeId,
                dialog && result.callerContext.lock() == dialog ? "open" : "closed");
            EXPECT_EQ(bool(result.callerContext.lock()), bool(dialog));
        });
    };
    EXPECT_THAT(outcomesOf(Service::PAYMENT, pay), ElementsAre("true A 7 trade-A open", "false A 7  open", ""));

    // The last pay() got no answer, so its callback is still waiting. This drops the test's
    // reference to the node, and the late result must then arrive with a context that no longer
    // locks.
    dialog = nullptr;
    callNative(KORVAN_SDK_ENTRY(payResult), R"({"isSuccessful":"true","orderId":"A","userId":"7","tradeId":"T"})");
    support::pump();
    EXPECT_EQ(seen, "true A 7 T closed");
}

TEST(PayResult, OnlyStringsOfAWholeObjectCount)
{
    // Success takes the lower-case string "true" at the top level of a complete object. A boolean,
    // "TRUE", a nested member or an array around the object doesn't count, and an object cut off
    // before its last brace yields nothing, not even the members that were already whole.
    for (const char* text : { "", "true", "no json", R"([{"isSuccessful":"true"}])", R"({"isSuccessful":true})",
             R"({"isSuccessful":"true","orderId":"A")", R"({"isSuccessful":"TRUE","orderId":7,"channelId":null})",
             R"({"inner":{"isSuccessful":"true"},"orderId":["A"]})" }) {
        const PayResult result = JsonToPayResult(text);
        EXPECT_FALSE(result.isSuccessful) << text;
        EXPECT_EQ(result.orderId + result.channelId, "") << text;
    }
    EXPECT_EQ(JsonToPayResult(R"({"extra":[1,{"a":"b"}],"channelId":"B"})").channelId, "B");
}

TEST_F(Services, TheSdkSendsThePlayerToTheTitleAndEndsTheGame)
{
    support::Stage stage;
    // The callback removes itself while it runs and then still reads its captured word, so the
    // caller must keep the function alive until it returns. The second goToTitle finds no callback
    // and adds nothing.
    sdk->setGoToTitleCallBack([&, word = std::string("to the title, only once")] {
        sdk->setGoToTitleCallBack(nullptr);
        seen += word;
    });
    callNative(KORVAN_SDK_ENTRY(goToTitle));
    callNative(KORVAN_SDK_ENTRY(goToTitle));
    stage.step();
    EXPECT_EQ(seen, "to the title, only once");

    callNative(KORVAN_SDK_ENTRY(exitApp));
    stage.step(2);
    EXPECT_FALSE(engine::runningScene());
}

TEST_F(Services, PaymentAccount)
{
    device.signIn();
    storvex::Payment* account = storvex::Payment::getInstance();
    const auto done = [&] { seen = "done"; };
    const auto failed = [&](int code, const std::string& message) { seen = fmt::format("{} {}", code, message); };
    const std::pair<std::function<void()>, const char*> cases[] = {
        { [&] { account->authorize("tag", done, failed); }, "done" },
        { [&] { account->updateUserToken(done, failed); }, "done" },
        { [&] { account->queryXuid([&](const auto& id) { seen = id.xuid() + id.xappid(); }, failed, 4); },
            "100000001desktop" },
        { [&] { account->queryBalance([&](const auto& sum) { seen = std::to_string(sum.total()); }, failed); }, "0" },
    };
    // The four calls share one failure, with its code and message, and stay silent when the
    // service does.
    for (const auto& [ask, success] : cases)
        EXPECT_THAT(outcomesOf(Service::PAYMENT_ACCOUNT, ask), ElementsAre(success, "10006 The service is closed", ""));
}

TEST_F(Services, PartnerApp)
{
    device.signIn();
    support::Masters::put("collaboration_target_scheme",
        R"([{ "id": "5", "google_scheme": "davozi", "google_package": "app", "google_store_link": "https://store" }])");
    EXPECT_FALSE(DavoziUtil::isInstalled());
    DavoziUtil::openMarket();
    EXPECT_EQ(host.transcript().back(), "KorvanActivity.openUrlWithResult(https://store)");

    // Clears the stored status and token first, so that each round shows only what its own answer
    // stored. The read is queued behind the request, and silence leaves both empty.
    const auto link = [&] {
        UserSettings::removeDavoziAuthStatus();
        UserSettings::removeDavoziToken();
        DavoziUtil::openDavoziAuthorizeScheme("123");
        engine::mainQueue().async(
            [&] { seen = UserSettings::getDavoziAuthStatus() + "|" + UserSettings::getDavoziToken(); });
    };
    EXPECT_THAT(outcomesOf(Service::PARTNER_APP, link), ElementsAre("success|desktop-partner-token", "denied|", "|"));
    EXPECT_THAT(host.transcript("KorvanActivity.openUrlWithResult").back(),
        testing::HasSubstr("&partner_game_user_id=100000001&otp=123#checksum="));
    EXPECT_TRUE(DavoziUtil::isInstalled());

    // Without the master row there is no package to look for, so the app counts as not installed.
    support::Masters::loadEmpty();
    EXPECT_FALSE(DavoziUtil::isInstalled());
}

TEST_F(Services, TheNotificationComesWhenTheFuelIsFull)
{
    constexpr long NOW = 1'800'000'000;
    support::Masters::loadSample(); // 20 points at level 1
    device.signIn();
    UserSettings::setLocalNotificationEnabled(true);
    support::pump();
    // Stops the host's clock, so that the time stays at NOW and the seconds below come out exact.
    host.setClock([] { return 0; });
    Time::getInstance()->setServerTime(std::to_string(NOW));
    Time::getInstance()->notifyUpdate();
    const auto notificationFor = [&](long stamina, long secondsAgo) {
        UserData::getInstance()->setStamina(stamina);
        UserData::getInstance()->setStaminaUpdatedAt(NOW - secondsAgo);
        Time::now();
        // Forgets the calls of the preparation, so the transcript holds those of the update alone.
        host.forgetCalls();
        LocalNotificationUtil::getInstance()->updateStaminaNotification();
        return host.transcript();
    };
    const auto after = [](int seconds) {
        return ElementsAre(
            fmt::format("KorvanActivity.showLocalNotification(燃料が満タンになりました, {}, 1)", seconds));
    };
    // A point takes 600 seconds. Ten are missing of twenty, which makes 6000, less the 1250
    // already gone: 4750. From five points it is 15 times 600, so 9000.
    EXPECT_THAT(notificationFor(10, 1250), after(4750));
    EXPECT_THAT(notificationFor(5, 0), after(9000));
    EXPECT_THAT(notificationFor(19, -650), after(650));
    // The last point has just come in, so there is nothing left to announce and the notification
    // is cancelled. The same goes for 35 points, which is above the limit.
    EXPECT_THAT(notificationFor(19, 600), ElementsAre("KorvanActivity.cancelLocalNotification(1)"));
    EXPECT_THAT(notificationFor(35, 0), ElementsAre("KorvanActivity.cancelLocalNotification(1)"));

    // For one hour a point takes 300 seconds, which gives twelve. The other three come at the
    // usual 600, so the total is 3600 + 1800 = 5400 seconds.
    support::Masters::put("schedule", fmt::format(R"([{{ "id": "hour", "close_at": {} }}])", NOW + 3600));
    support::Masters::put("stamina_recovery", R"([{ "id": "1", "recovery_time": 300, "schedule_ids": ["hour"] }])");
    EXPECT_THAT(notificationFor(5, 0), after(3600 + 3 * 600)) << "a campaign brings twelve of the fifteen points";

    host.forgetCalls();
    // Switching the setting off cancels the notification at once, and later updates then don't
    // call the host at all.
    UserSettings::setLocalNotificationEnabled(false);
    EXPECT_THAT(host.transcript(), ElementsAre("KorvanActivity.cancelLocalNotification(1)"));
    support::pump();
    EXPECT_THAT(notificationFor(5, 0), testing::IsEmpty());
}

}
