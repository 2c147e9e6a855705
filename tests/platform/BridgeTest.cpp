/*
 * Checks both directions of the bridge between the game and its Java host, with a simulated device
 * in place of a phone. Outgoing calls come from one table that pairs each call with the line it
 * must leave in the host's record and its answer; the table is run with methods missing, present
 * and failing. Incoming calls enter through the native entries, often from a separate thread, and
 * reach the game's callbacks only when the engine is pumped. Several callback holders are
 * singletons, so tests release what they have registered before their local variables go.
 */
#include "game/Openers.h"
#include "game/base/Clipboard.h"
#include "game/platform/host/ActivityEntries.h"
#include "game/platform/host/DeviceInfo.h"
#include "game/platform/host/SystemControl.h"
#include "game/platform/host/WebView.h"
#include "game/platform/host/YouTubePlayer.h"
#include "game/platform/host/iOS2Cpp.h"
#include "game/platform/links/AppStore.h"
#include "game/platform/links/ExternalAppUtil.h"
#include "game/platform/links/SocialConnecter.h"
#include "game/platform/links/UrlScheme.h"
#include "game/platform/notifications/LocalNotification.h"
#include "game/platform/sdk/Analytics.h"
#include "game/platform/sdk/SdkJniHelper.h"
#include "game/platform/sdk/TDAdTracking.h"
#include "game/platform/storvex/KeywordFilter.h"
#include "game/platform/storvex/Payment.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Device.h"
#include "tests/support/LogCapture.h"
#include "tests/support/Pump.h"

namespace {

using namespace korvan;
using desktop::callNative;
using desktop::Host;
using testing::ElementsAre;

struct Bridge : testing::Test {
    // Runs after each test while the device still exists. JNI local references that a call has
    // created and not released would be counted here and fail the test.
    ~Bridge() override { EXPECT_EQ(desktop::JavaVm::countLocalReferences(), 0); }

    // As the phone does it: on a thread of its own, and the game hears of it after the frame.
    static void fromHostThread(auto entry, const auto&... values)
    {
        // The join comes before the pump, so whatever the entry has queued is there to be
        // delivered. It also keeps the captured references valid for as long as the thread uses
        // them.
        std::thread([&] { callNative(entry, values...); }).join();
        support::pump();
    }

    // Must stay above the host, which is a reference into it.
    support::Device device;
    Host& host = device.host;
    support::LogCapture log;
};

// A call of the game, the line that it must leave in the host's record, and what it answers.
struct Outgoing {
    // Takes a callable of whatever return type and turns its answer into text, so calls of
    // different kinds fit into one table.
    template <class Call>
    Outgoing(Call call, std::string recorded, std::string answered = "")
        : run([call]() -> std::string {
            // A call without a result counts as "". Otherwise the answer is compared with the
            // default value of its type: false gives "", true gives "true" and 3601 gives "3601".
            // An answer that isn't empty makes the call run a second time for the formatting, so
            // its line can stand in the record twice.
            if constexpr (std::is_void_v<decltype(call())>)
                return call(), "";
            else
                return call() == decltype(call())() ? "" : fmt::format("{}", call());
        })
        , line(std::move(recorded))
        , answer(std::move(answered))
    {
    }

    std::function<std::string()> run;
    std::string line;
    std::string answer; // "" stands for 0 and false too
};

// Builds the table afresh for each caller. The lambdas capture the singletons and headers by
// value, so they stay usable after this function has returned. Arguments are chosen to show
// conversions: a web view at 1.9 is recorded at 1, and the quote in the order id "A\"" must arrive
// escaped in the JSON. Null callbacks are passed on as null.
std::vector<Outgoing> everyOutgoingCall()
{
    auto* urls = UrlScheme::getInstance();
    auto* web = WebView::getInstance();
    auto* sdk = SdkJniHelper::getInstance();
    auto* ads = TDAdTracking::getInstance();
    auto* account = storvex::Payment::getInstance();
    auto* moderation = storvex::KeywordFilter::getInstance();
    // One header has no value, to show that it still reaches the host, as "B=" in the recorded
    // map.
    const WebView::Headers headers = { { "A", "1" }, { "B", "" } };

    // clang-format off
    return {
        { [] { return DeviceInfo::getInstance()->getElapsedRealTimeSeconds(); },
          "KorvanActivity.getElapsedRealTimeMilliseconds()", "3601" },
        { [] { SystemControl::getInstance()->setPowerSavingMode(false); }, "KorvanActivity.powerSavingMode(OFF)" },
        { [] { Clipboard::copy("code"); }, "KorvanActivity.copyClipboard(code)" },
        { [] { SocialConnecter::sendLine("hi"); }, "KorvanActivity.sendLine(hi)" },
        { [] { SocialConnecter::sendTwitter("hi"); }, "KorvanActivity.sendTwitter(hi)" },
        { [] { SocialConnecter::sendFacebook("hi"); }, "KorvanActivity.sendActionSend(hi)" },
        { [] { SocialConnecter::sendMail("re", "hi"); }, "KorvanActivity.sendMail(re, hi)" },
        { [] { SocialConnecter::sendMail("to", "re", "hi"); }, "KorvanActivity.sendMail(to, re, hi)" },
        { [] { return ExternalAppUtil::getInstance()->getInstalledUrlScheme("davozi", "app"); },
          "KorvanActivity.getInstalledUrlScheme(davozi, app)", "davozi" },
        { AppStore::openAppStore, "KorvanActivity.openGooglePlay()" },
        { [=] { urls->open("https", "help", "/faq?lang=en"); }, "KorvanActivity.openUrl(https://help/faq?lang=en&who=1)" },
        { [=] { urls->open("https", "help", ""); }, "KorvanActivity.openUrl(https://help/?who=1)" },
        { [=] { return urls->open("https://help"); }, "KorvanActivity.openUrlWithResult(https://help)", "true" },
        { [=] { web->show("u", { 1.9f, 2 }, { 3, 4 }, headers); }, "KorvanActivity.showWebView(u, 1, 2, 3, 4, {A=1, B=})" },
        { [=] { web->show("u", { 72, 0, 5, 6 }, headers); },
          "KorvanActivity.showWebViewWithMargins(u, 72, 0, 5, 6, {A=1, B=})" },
        { [=] { web->post("u", "x=1", { 72, 0, 5, 6 }, headers); },
          "KorvanActivity.postWebViewWithMargins(u, x=1, 72, 0, 5, 6, {A=1, B=})" },
        { [=] { web->dismiss(); }, "KorvanActivity.dismissWebView()" },
        { [] { YouTubePlayer::getInstance()->play("id"); }, "KorvanActivity.playYouTube(id)" },
        { [] { LocalNotification::show("full", 60, 1); }, "KorvanActivity.showLocalNotification(full, 60, 1)" },
        { [] { LocalNotification::cancel(1); }, "KorvanActivity.cancelLocalNotification(1)" },

        { [=] { sdk->initSDK(); }, "SdkJniHelper.initSDK()" },
        { [=] { sdk->exitSDK(); }, "SdkJniHelper.exitSDK()" },
        { [=] { sdk->login(nullptr); }, "SdkJniHelper.login()" },
        { [=] { sdk->logout(); }, "SdkJniHelper.logout()" },
        { [=] { sdk->antiAddictionQuery(); }, "SdkJniHelper.antiAddictionQuery()" },
        { [=] { sdk->antiAddictionRegister(); }, "SdkJniHelper.antiAddictionRegister()" },
        { [=] { sdk->gamePause(); }, "SdkJniHelper.gamePause()" },
        { [=] { sdk->androidBackPressed(); }, "SdkJniHelper.androidBackPressed()" },
        { [=] { return sdk->getLoginState(); }, "SdkJniHelper.getLoginState()", "2" },
        { [=] { return sdk->getRealNameInfo(); }, "SdkJniHelper.getRealNameInfo()", "18" },
        { [=] { return sdk->getFilesDir(); }, "SdkJniHelper.getFilesDir()", "/files" },
        { [=] { sdk->pay({ .orderId = "A\"", .price = 600 }, nullptr); },
          R"(SdkJniHelper.pay({"orderId":"A\"","userId":"","productId":"","productName":"","price":600,"buyNum":1,)"
          R"("coinNum":0,"roleId":"","roleName":"","roleLevel":0,"serverId":"","changeRate":1,"gameMoneyName":"钻石",)"
          R"("balance":0,"vip":0,"partyName":"","extension":""}))" },
        { [=] { sdk->submitRoleData({ .roleId = "7", .submitState = 2, .roleCreateTime = 5'000'000'000 }); },
          R"(SdkJniHelper.submitRoleData({"roleId":"7","roleName":"","roleLevel":1,"serverId":1,"serverName":"",)"
          R"("submitState":2,"professionId":0,"profession":"无","gender":"无","professionRoleId":0,)"
          R"("professionRoleName":"无","power":0,"vip":0,"partyId":0,"partyName":"无","partyRoleId":0,)"
          R"("partyRoleName":"无","friendList":"无","roleCreateTime":5000000000}))" },
        { [] { callNative(KORVAN_ACTIVITY_ENTRY(nativeOnActivityResult), "activity", 9001, -1, "intent"); },
          "GameServices.onActivityResult(activity, 9001, -1, intent)" },

        { [=] { return ads->GetChannelId(); }, "TDAdTracking.GetTDChannelID()", "TD_PF_2_desktop" },
        { [=] { return ads->HasLoginSystem(); }, "TDAdTracking.UseSDKLogin()", "true" },
        { [=] { return ads->UseSDKQuitGame(); }, "TDAdTracking.UseSDKQuit()" },
        { [=] { ads->RegisterUser("7"); }, "TDAdTracking.RegisterUser(7)" },
        { [=] { ads->Login("7"); }, "TDAdTracking.Login(7)" },
        { [=] { ads->Pay("7", "A", 0); }, "TDAdTracking.Pay(7, A, 0)" },

        { [] { TDCCAccount::setAccount("7"); }, "Analytics.setAccount(7)" },
        { [] { TDCCAccount::setAccountType(0); }, "Analytics.setAccountType(0)" },
        { [] { TDCCAccount::setLevel(3); }, "Analytics.setLevel(3)" },
        { [] { TDCCAccount::setGameServer("国服1"); }, "Analytics.setGameServer(国服1)" },
        { [] { TDCCMission::onBegin("q"); }, "Analytics.onBegin(q)" },
        { [] { TDCCMission::onCompleted("q"); }, "Analytics.onCompleted(q)" },
        { [] { TDCCMission::onFailed("q", "Dead"); }, "Analytics.onFailed(q, Dead)" },
        { [] { TDCCItem::onPurchase("box", 1, 1.5); }, "Analytics.onPurchase(box, 1, 1.5)" },
        { [] { TDCCItem::onUse("box", 1); }, "Analytics.onUse(box, 1)" },
        { [] { TDCCVirtualCurrency::onChargeRequest("A", "p", 6, "CNY", 60, "c"); },
          "Analytics.onChargeRequest(A, p, 6, CNY, 60, c)" },
        { [] { TDCCVirtualCurrency::onChargeSuccess("A"); }, "Analytics.onChargeSuccess(A)" },
        { [] { TDCCVirtualCurrency::onReward(5, "ranking"); }, "Analytics.onReward(5, ranking)" },

        { [=] { return account->uuid(); }, "Payment.getUuid()", "uuid" },
        { [=] { return account->isAuthorized(); }, "Payment.isAuthorized()", "true" },
        { [=] { account->resetAuthorization(); }, "Payment.resetAuthorization()" },
        { [=] { account->authorize("tag", nullptr, nullptr); }, "Payment.authorize(tag, null)" },
        { [=] { account->queryXuid(nullptr, nullptr, 4); }, "Payment.queryXuid(4, null)" },
        { [=] { return moderation->uuid(); }, "KeywordFilter.getUuid()", "uuid" },
        { [=] { return moderation->isAuthorized(); }, "KeywordFilter.isAuthorized()", "true" },
        { [=] { return moderation->isRestricted("a"); }, "KeywordFilter.isRestricted(a)" },
        { [=] { moderation->resetAuthorization(); }, "KeywordFilter.resetAuthorization()" },
        { [=] { moderation->enableCache(true); }, "KeywordFilter.setCacheEnabled(true)" },
        { [=] { moderation->authorize("7", nullptr, nullptr); }, "KeywordFilter.authorize(7, null)" },
        { [=] { moderation->queryXuid(nullptr, nullptr, 4); }, "KeywordFilter.queryXuid(4, null)" },
        { [=] { moderation->registerXuid({ "7", "app" }, nullptr, nullptr); },
          "KeywordFilter.registerXuid(7, app, null)" },
        { [=] { moderation->updateKeywordList(nullptr, nullptr); }, "KeywordFilter.queryKeywordList(null)" },
        { [=] { moderation->filter("a", nullptr); }, "KeywordFilter.filter(a, null)" },
    };
    // clang-format on
}

// Cuts the recorded line before its first bracket: "KorvanActivity.copyClipboard(code)" gives
// "KorvanActivity.copyClipboard", the name by which the host leaves out or fails a method.
std::string methodOf(const Outgoing& call)
{
    return call.line.substr(0, call.line.find('('));
}

TEST_F(Bridge, EveryCallReachesTheHostAndAnswersEmptyWhenTheMethodIsMissingOrFails)
{
    // These parameters are added when an address is opened in three parts. "/faq?lang=en" already
    // has a query and gets "&who=1", while an empty page becomes "/?who=1". The form that takes a
    // whole address passes it on unchanged.
    openers::getRequestParameters = [] { return "who=1"; };
    // The expected answer is 3601 whole seconds, so the .999 is cut off and not rounded up.
    host.setClock([] { return 1.999; });
    host.script(Host::Service::PARTNER_APP, Host::Outcome::SUCCESS);
    // Answers that differ from the empty value are prepared, so that a call that got through can
    // be told from one that failed.
    host.answer("SdkJniHelper.getLoginState", 2);
    host.answer("SdkJniHelper.getFilesDir", "/files");
    host.answer("TDAdTracking.UseSDKLogin", true);
    host.answer("Payment.getUuid", "uuid");
    host.answer("KeywordFilter.getUuid", "uuid");

    for (const Outgoing& call : everyOutgoingCall()) {
        const std::string method = methodOf(call);
        SCOPED_TRACE(method);
        // Some methods occur in several rows, such as openUrl. Without this, a line left by an
        // earlier row could be taken for this one's.
        host.forgetCalls();
        // First the single method is missing, then its whole class: for "Analytics.setLevel(3)"
        // these are "Analytics.setLevel" and "Analytics".
        for (const std::string& gap : { method, method.substr(0, method.find('.')) }) {
            host.leaveOut(gap);
            EXPECT_EQ(call.run(), "");
            // Each gap is closed before the next one is opened. The call must work afterwards, so
            // a failed lookup must not be remembered as final.
            host.putBack(gap);
        }
        EXPECT_THAT(host.transcript(method), testing::IsEmpty());

        EXPECT_EQ(call.run(), call.answer);
        // Looks for the line among others, since a call with an answer is recorded twice.
        EXPECT_THAT(host.transcript(method), testing::Contains(call.line));
    }
    // A separate loop, because the failures are not taken back. Inside the first loop, a failing
    // openUrl would spoil the later rows that use the same method.
    for (const Outgoing& call : everyOutgoingCall()) {
        host.fail(methodOf(call));
        EXPECT_EQ(call.run(), "") << call.line;
    }
    // Lets work that the calls may have queued run within the test, where trouble with the null
    // callbacks would still show.
    support::pump();
}

TEST_F(Bridge, IncompleteRequestsNeverReachTheHost)
{
    // The record has to start empty, because the check at the end allows no call at all.
    host.forgetCalls();
    EXPECT_EQ(ExternalAppUtil::getInstance()->getInstalledUrlScheme("", "app"), "");
    EXPECT_FALSE(UrlScheme::getInstance()->open(""));
    // The host part is empty, so nothing is opened even though scheme and page are given.
    UrlScheme::getInstance()->open("https", "", "page");
    // The headers travel in a Java map. When its class can't be found, the page isn't shown at
    // all, rather than shown without them, and this holds for an empty set of headers too.
    host.leaveOut("HashMap");
    WebView::getInstance()->show("u", WebView::Margins(), {});

    EXPECT_THAT(host.transcript(), testing::IsEmpty());
    // The list is exact: only the missing class is logged, while the three incomplete requests
    // above are dropped silently.
    EXPECT_THAT(log.lines(), ElementsAre("Could not find HashMap class."));
}

TEST_F(Bridge, TheHostReadsSettingsAndHandsOverValues)
{
    EXPECT_EQ(callNative(KORVAN_ACTIVITY_ENTRY(getStorvexPaymentAppId)), "000000000000002");
    // Before a user id is stored the host gets an empty text.
    EXPECT_EQ(callNative(KORVAN_ACTIVITY_ENTRY(getUserIdForHockey)), "");
    UserSettings::setUserIdForHockey("7");
    EXPECT_EQ(callNative(KORVAN_ACTIVITY_ENTRY(getUserIdForHockey)), "7");

    // These values arrive on a foreign thread and are read back after the pump. The serial code is
    // stored under its campaign, here "spring", and the friend ids are split at the comma, so
    // "1,2" becomes two entries.
    fromHostThread(KORVAN_ACTIVITY_ENTRY(setSerialCode), "spring", "ABC");
    fromHostThread(KORVAN_ACTIVITY_ENTRY(setFriendRequestIds), "1,2");
    // A Java null must arrive as an empty text.
    fromHostThread(KORVAN_ACTIVITY_ENTRY(setDavoziAuthStatus), nullptr);
    EXPECT_EQ(UserSettings::getSerialCode("spring"), "ABC");
    EXPECT_THAT(UserSettings::getFriendRequestIds(), ElementsAre("1", "2"));
    EXPECT_EQ(UserSettings::getDavoziAuthStatus(), "");
}

TEST_F(Bridge, OnlyTheExactChecksumProvesAHandOverOfThePartnerApp)
{
    // The entry receives the two parts and the text with the checksum separately. The digest is
    // taken over both parts joined by a colon, here "a:b", with a suffix.
    const auto isAccepted = [](const std::string& text) {
        return callNative(KORVAN_ACTIVITY_ENTRY(isFromDavozi), "a", "b", text);
    };
    // printf 'a:blocal-app-salt..' | sha1sum
    EXPECT_TRUE(isAccepted("checksum=CC01E5B0CBFB89AACBF18B5093EEDC517F5E4DBC"));
    // The same digest in small letters is refused, so the comparison depends on case.
    EXPECT_FALSE(isAccepted("checksum=cc01e5b0cbfb89aacbf18b5093eedc517f5e4dbc"));
    EXPECT_FALSE(isAccepted(""));

    // The opposite direction: the game appends the checksum after a "#" when it opens the partner
    // app. The digest equals the one accepted above, so both directions use the same calculation.
    UrlScheme::getInstance()->openDavozi("a:b");
    EXPECT_EQ(host.calls().back().arguments[0].text(), "a:b#checksum=CC01E5B0CBFB89AACBF18B5093EEDC517F5E4DBC");
}

TEST_F(Bridge, PageEventsReachTheNewestOwnerOnTheEngineThreadAndNobodyAfterItHasLeft)
{
    WebView* web = WebView::getInstance();
    std::string seen;
    // Makes a callback that adds its own copy of the text, or a complaint if it runs off the
    // engine thread.
    const auto note = [&](std::string text) {
        return [&seen, text] { seen += engine::isEngineThread() ? text : "wrong thread"; };
    };
    // Sends the five page events one after the other, each pumped before the next, and hands over
    // what was heard. The exchange empties the record for the following round.
    const auto sendAll = [&] {
        fromHostThread(KORVAN_ACTIVITY_ENTRY(onPageStarted));
        fromHostThread(KORVAN_ACTIVITY_ENTRY(onPageFinished));
        fromHostThread(KORVAN_ACTIVITY_ENTRY(onError));
        fromHostThread(KORVAN_ACTIVITY_ENTRY(onWebViewDismiss));
        fromHostThread(KORVAN_ACTIVITY_ENTRY(onNativeBridge), "command");
        return std::exchange(seen, "");
    };
    // Only the addresses serve, as the identities of two owners; the values don't matter.
    const int older = 0;
    const int newer = 0;
    web->setPageStartedCallback(note("started "), &older);
    web->setPageFinishedCallback(note("finished "), &older);
    web->setDismissCallback(note("dismissed "), &older);
    web->setPageErrorCallback(note("old error "), &older);
    // Takes the error slot from the older owner, whose "old error" must not be heard again. The
    // other slots stay with whoever set them.
    web->setPageErrorCallback(note("error "), &newer);
    web->setNativeBridgeCallback([&](const std::string& message) { seen += message; }, &newer);
    EXPECT_EQ(sendAll(), "started finished error dismissed command");

    // Empties only the slots that the older owner still holds: started, finished and dismissed.
    // The error slot has passed to the newer owner and must survive.
    web->releaseCallbacks(&older);
    EXPECT_EQ(sendAll(), "error command");

    callNative(KORVAN_ACTIVITY_ENTRY(onError)); // already on its way when the owner leaves
    // Nothing was pumped since the error above, so it is delivered inside sendAll, after the
    // release. The callback must therefore be looked up on delivery, not when the event arrives.
    // The release also keeps the singleton from holding references to local variables.
    web->releaseCallbacks(&newer);
    EXPECT_EQ(sendAll(), "");
}

TEST_F(Bridge, AVideoEndsOnceOrFails)
{
    YouTubePlayer* player = YouTubePlayer::getInstance();
    std::string seen;
    // Registers both callbacks anew for each case, because an ended video has emptied its slot.
    const auto listen = [&] {
        seen.clear();
        player->setErrorReceiveCallback([&] { seen += "failed "; }, this);
        // The word is stored inside the callback and read after dismiss has emptied the slot. If
        // that destroyed the running callback, the read would touch freed memory, so the player
        // must keep it alive until it returns. " ended " without its first character gives "ended
        // ".
        player->setDidChangeToEndedStateCallback([&, word = std::string(" ended ")] {
            player->dismiss(); // empties the slot that is running
            seen += word.substr(1);
        });
    };
    // Each event is sent twice. An end is reported once, because the first report empties the
    // slot, while an error is reported both times. A result that means neither, or a known name in
    // small letters, reports nothing.
    const std::pair<const char*, const char*> cases[] = { { "BACK_PRESS", "ended " }, { "FROM_RESUME", "ended " },
        { "VIDEO_END", "ended " }, { "DESTROY", "ended " }, { "VIDEO_ID_EMPTY", "failed failed " },
        { "EXCEPTION", "failed failed " }, { "PLAYER_ERROR", "failed failed " }, { "FROM_ACTIVITY_RESULT", "" },
        { "video_end", "" } };
    for (const auto& [event, expected] : cases) {
        listen();
        fromHostThread(KORVAN_ACTIVITY_ENTRY(onYouTubeResult), event);
        fromHostThread(KORVAN_ACTIVITY_ENTRY(onYouTubeResult), event);
        EXPECT_EQ(seen, expected) << event;
    }

    listen();
    // Now the host itself fails to play. The first attempt reports one failure; after the release
    // the second reports none, so "failed " stands alone.
    host.script(Host::Service::VIDEO, Host::Outcome::FAILURE);
    player->play("id");
    support::pump();
    player->releaseCallbacks(this);
    player->play("id");
    support::pump();
    EXPECT_EQ(seen, "failed ");
}

TEST(OtherPlatform, EncodesAndShortens)
{
    // Three bytes fill a base64 group exactly. A single byte needs two padding signs, and no bytes
    // give no text.
    EXPECT_EQ(iOS2Cpp::str2Base64String("abc"), "YWJj");
    EXPECT_EQ(iOS2Cpp::str2Base64String("a"), "YQ==");
    EXPECT_EQ(iOS2Cpp::str2Base64String(""), "");
    // The path of eight parts keeps its last two, while the one of three parts stays whole.
    EXPECT_EQ(iOS2Cpp::getShortAssetsUrl("a/b/c/d/e/f/g/h.png"), "g/h.png");
    EXPECT_EQ(iOS2Cpp::getShortAssetsUrl("a/b/c.png"), "a/b/c.png");
}

}
