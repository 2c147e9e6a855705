/*
 * Drives the in-game web page, the video layer, the links that a page can send and a few dialogs
 * around them, on a simulated device. Browsing opens a layer, passes it the host's reports from a
 * second thread and works its buttons and the back key. The tests then read two records: `events`,
 * which callbacks fill, and the host's transcript of method calls. The transcript keeps growing
 * within a test, so its expected counts are totals and not steps. Layers act as frames go by, so a
 * step or a wait belongs between an action and its check.
 */
#include "desktop/Folders.h"
#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/app/links/DavoziConnectDialog.h"
#include "game/app/links/ZelmarSdkConfirmGameUserIDDialog.h"
#include "game/app/web/WebPages.h"
#include "game/app/web/YouTubeViewLayer.h"
#include "game/base/Resources.h"
#include "game/net/HttpClient.h"
#include "game/net/SimpleHttpRequest.h"
#include "game/platform/host/ActivityEntries.h"
#include "game/platform/links/DavoziUtil.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/SoundCore.h"
#include "game/platform/sound/SoundFiles.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"
#include "tests/support/Ears.h"
#include "tests/support/LocalServer.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

#include <gmock/gmock.h>

#include <thread>

namespace {

using namespace korvan;
using namespace support;
using namespace testing;
using desktop::callNative;
using desktop::Host;

constexpr char PAGE[] = "http://pages.example/news";

// A screen that opens pages and videos, and notes what they lead to.
class Browsing : public Screen {
public:
    explicit Browsing(engine::Size display = NORMAL_DISPLAY)
        : Screen(display)
    {
        // Without an answer a video stays open until the test ends it by videoSays() or a key.
        host.script(Host::Service::VIDEO, Host::Outcome::NO_ANSWER);
    }

    WebViewLayer* openPage()
    {
        auto page = WebViewLayer::create(nullptr);
        page->setUrl(PAGE);
        // A page that reports its closing twice would leave two entries, which ElementsAre doesn't
        // let pass.
        page->setOnDismissedCallback([this] { events.push_back("page closed"); });
        page->show();
        step();
        return page;
    }

    // Names no video, so the host is asked for one with `sampleVideo` in its arguments.
    void openVideo()
    {
        auto video = YouTubeViewLayer::create(nullptr);
        video->setOnDismissCallback([this] { events.push_back("video closed"); });
        video->show();
        step();
    }

    // The host reports on a thread of its own.
    void report(const std::function<void()>& call)
    {
        // The join comes before the wait, so no frame runs while the host's thread is calling.
        // What the call has left for the scene is then worked off within the half second.
        std::thread(call).join();
        wait(0.5f);
    }
    // Takes the link whole, so that foreign schemes and broken texts can be sent too; command()
    // puts the game's own scheme in front.
    void follow(const std::string& link)
    {
        // `link` may be held by reference because report() doesn't return before its thread has
        // ended.
        report([&] { callNative(KORVAN_ACTIVITY_ENTRY(onNativeBridge), link); });
    }
    void command(const std::string& text) { follow("korvan-native://" + text); }
    void failPage()
    {
        report([] { callNative(KORVAN_ACTIVITY_ENTRY(onError)); });
    }
    void videoSays(const std::string& event)
    {
        report([&] { callNative(KORVAN_ACTIVITY_ENTRY(onYouTubeResult), event); });
    }

    void answer(std::string_view button)
    {
        EXPECT_TRUE(tapText(button)) << button;
        wait(0.5f);
    }
    void tapCloseButton()
    {
        // The button is found by its type, not by a text, so no other visible button may lie in
        // front of the layer.
        EXPECT_TRUE(
            tap(findFront([](engine::Node& node) { return dynamic_cast<Button*>(&node) && node.isVisibleInTree(); })));
        step(3);
    }

    // Gives one text per call, with its arguments, in the order of the calls. That is why the
    // tests match parts of it.
    std::vector<std::string> calls(const std::string& method) { return host.transcript("KorvanActivity." + method); }
    // Whatever is left among the scene's children makes this false, be it a layer or a dialog.
    bool isBare()
    {
        wait(0.3f); // until the scene takes touches again
        return engine::runningScene()->getChildren().empty();
    }

    Host& host = device.host;
    std::vector<std::string> events;
};

TEST(WebViewLayer, OpensThePageUnderItsHeaderAndClosesByItsButton)
{
    Browsing screen;
    screen.openPage();
    // After the address come the four margins. On the normal display just the first isn't zero;
    // the wide display below also needs the last two.
    EXPECT_THAT(screen.calls("showWebViewWithMargins"),
        ElementsAre(AllOf(HasSubstr("/news, 72, 0, 0, 0,"), HasSubstr("X-KORVAN-USER"), HasSubstr("other"))));
    screen.savePicture("web-page");

    screen.tapCloseButton();
    EXPECT_THAT(screen.events, ElementsAre("page closed"));
    EXPECT_THAT(screen.calls("dismissWebView"), SizeIs(1));
    EXPECT_TRUE(screen.isBare());
}

TEST(WebViewLayer, AlsoClosesByTheButtonBelowThePage)
{
    Browsing screen;
    screen.openPage();
    screen.tapText("Close");
    screen.step();
    // The sound shows that the tap has reached the button, the empty scene that it has closed the
    // page.
    EXPECT_EQ(Ears::hear(), "cancel");
    EXPECT_TRUE(screen.isBare());
}

TEST(WebViewLayer, PostsBetweenTheBandsOfAWideDisplayAndClosesByTheKey)
{
    Browsing screen(WIDE_DISPLAY);
    auto page = WebViewLayer::create(nullptr);
    page->setNewsDetailUrl("7", WebViewLayer::WALKTHROUGH_INFO);
    page->setIsPost(true);
    page->setBody("a=1");
    page->show();
    screen.step();
    // The body `a=1` stands between the address and the margins. `[1-9][0-9]+` asks for two digits
    // or more, so a band of 0 or 9 would fail.
    EXPECT_THAT(screen.calls("postWebViewWithMargins"),
        ElementsAre(AllOf(HasSubstr("web/information/detail?information_id=7&is_history=0&tutorial_sequence_id="),
            ContainsRegex("&os=android, a=1, 72, 0, [1-9][0-9]+, [1-9][0-9]+,"), HasSubstr("walkthorugh_info"))));
    screen.savePicture("web-page");

    screen.back();
    screen.step(2);
    EXPECT_THAT(screen.calls("dismissWebView"), SizeIs(1));
    EXPECT_TRUE(screen.isBare());
}

TEST(WebViewLayer, TheLocalServerHasEveryPage)
{
    LocalServer server;
    server.serveFolder(desktop::builtContentFolder() / "host");
    Browsing screen;
    std::vector<std::string> urls = { webPages::getNewsDetailUrl("1"), server.contentUrl("web/html/davozi_help.html"),
        server.contentUrl("maintenance/html/index.html"), server.contentUrl("maintenance/maintenance.json") };
    // Goes by the numbers of the enum, so a type added after RENTAL_UNIT_HELP isn't tested until
    // this bound moves.
    for (int type = 0; type <= WebViewLayer::RENTAL_UNIT_HELP; ++type) {
        if (type != WebViewLayer::PLACEHOLDER)
            urls.push_back(webPages::getUrl(static_cast<WebViewLayer::ContentType>(type)));
    }

    size_t answers = 0;
    for (const std::string& url : urls) {
        // Success and failure both count, so the wait below also ends when a page is missing.
        // Which of the two it was shows in the statuses that the server noted.
        const auto count = [&](const auto&) { ++answers; };
        HttpClient::getInstance()->sendRequestAsync(std::make_shared<SimpleHttpRequest>(url), count, count);
    }
    ASSERT_TRUE(screen.waitUntil([&] { return answers == urls.size(); }));
    // Each() alone would pass with no arrivals at all; the size shows that every request came to
    // this server.
    EXPECT_THAT(server.arrivals(), AllOf(SizeIs(urls.size()), Each(Field(&LocalServer::Arrival::status, 200))));

    // The timestamp differs from run to run and the progress may be negative, hence a pattern.
    EXPECT_THAT(webPages::getUrl(WebViewLayer::NEWS),
        ContainsRegex("&tutorial_progress=-?[0-9]+&timestamp=[0-9]+&os=android$"));
    EXPECT_EQ(webPages::getUrl(static_cast<WebViewLayer::ContentType>(14)), "");
    // The header is there even for a referrer without a name, or at() would throw; just its text
    // is empty.
    EXPECT_EQ(webPages::getRequestHeaders(static_cast<WebViewLayer::ReferrerType>(10)).at("X-KORVAN-REFERRER"), "");
}

TEST(WebViewLayer, APageThatFailsEndsInOneDialog)
{
    Browsing screen;
    screen.openPage();
    screen.failPage();
    // Comes while the dialog of the first failure is up. It may neither dismiss the host's view
    // again nor add a dialog, so a single OK has to leave the scene bare.
    screen.failPage();
    EXPECT_THAT(screen.calls("dismissWebView"), SizeIs(1));
    // The page counts as closed only when the player has answered the dialog.
    EXPECT_THAT(screen.events, IsEmpty());
    screen.savePicture("web-page-failed");

    screen.answer("OK");
    EXPECT_THAT(screen.events, ElementsAre("page closed"));
    EXPECT_TRUE(screen.isBare());
}

TEST(WebViewLayer, ALayerThatGoesLateLeavesItsSuccessorAlone)
{
    Browsing screen;
    // The second page opens right after this dismissal, while the first layer is still on its way
    // out. If that layer told the host to dismiss the view, it would take the new page away.
    screen.openPage()->dismiss();
    screen.openPage();
    screen.step(2);
    EXPECT_THAT(screen.calls("dismissWebView"), IsEmpty());
    // One call shows that the successor still hears the host, and that the old layer doesn't
    // answer as well.
    screen.command("youtube?video_id=abc");
    EXPECT_THAT(screen.calls("playYouTube"), SizeIs(1));
}

TEST(WebViewLayer, ADialogThatOpensMeanwhileWaitsUntilThePageIsClosed)
{
    Browsing screen;
    screen.openPage();
    CommonDialog::create(nullptr, "Something has failed")->show();
    screen.wait(0.5f);
    // The key has to reach the page and not the waiting dialog. Only then does the dialog offer
    // its OK.
    screen.back();
    screen.wait(0.5f);
    EXPECT_THAT(screen.events, ElementsAre("page closed"));
    screen.answer("OK");
    EXPECT_TRUE(screen.isBare());
}

// Such as the end of a room, which can't wait. On a phone the page would hide it.
TEST(WebViewLayer, ThePageMakesWayForWhatCoversItAndComesBack)
{
    Browsing screen;
    screen.openPage();
    auto dialog = CommonDialog::create(nullptr, "The room has closed");
    // TOP makes the difference to the test before: this dialog doesn't wait, so the layer takes
    // the host's view down but stays in the scene itself.
    dialog->show(ZOrder::TOP);
    screen.wait(0.5f);
    EXPECT_THAT(screen.calls("dismissWebView"), SizeIs(1));
    screen.savePicture("web-page-under-dialog");
    screen.back();
    screen.wait(0.5f);
    // Two in total: the opening and the return after the dialog.
    EXPECT_THAT(screen.calls("showWebViewWithMargins"), SizeIs(2));

    // A pushed scene covers the page just as the dialog did, so the totals go up by one again: two
    // dismissals, then three shows.
    engine::Director::getInstance().pushScene(SceneBase::create());
    screen.step(2);
    EXPECT_THAT(screen.calls("dismissWebView"), SizeIs(2));
    screen.back();
    screen.step(2);
    EXPECT_THAT(screen.calls("showWebViewWithMargins"), SizeIs(3));
    // Being covered isn't being closed, so the callback hasn't run in either round.
    EXPECT_THAT(screen.events, IsEmpty());

    screen.back();
    screen.step(2);
    EXPECT_TRUE(screen.isBare());
}

TEST(WebViewLayer, ThePageGoesWithItsScene)
{
    Browsing screen;
    screen.openPage();
    // Nobody dismisses the page here; the change of scene alone has to take down the host's view,
    // which would otherwise stay over the new scene.
    screen.open(SceneBase::create());
    screen.step();
    EXPECT_THAT(screen.calls("dismissWebView"), SizeIs(1));
}

TEST(WebAndVideo, EventsAfterClosingDoNothing)
{
    Browsing screen;
    screen.openPage();
    screen.tapCloseButton();
    screen.openVideo();
    screen.tapCloseButton();

    // From here on the host reports to layers that have gone. No report may open a dialog or a
    // video, or run a callback a second time.
    screen.failPage();
    screen.command("youtube?video_id=abc");
    screen.videoSays("PLAYER_ERROR");
    screen.videoSays("VIDEO_END");
    EXPECT_THAT(screen.events, ElementsAre("page closed", "video closed"));
    EXPECT_TRUE(screen.isBare());
}

TEST(WebAndVideo, CanBeClosedWhenTheHostsMethodsFailOrAreMissing)
{
    Browsing screen;
    screen.allowInLog("");
    // The first round lets the methods fail, the second takes them away. Both use one screen, so
    // `events` is cleared in between to check each round by itself.
    for (const bool isMissing : { false, true }) {
        for (const std::string method : { "showWebViewWithMargins", "dismissWebView", "playYouTube" }) {
            if (isMissing)
                screen.host.leaveOut("KorvanActivity." + method);
            else
                screen.host.fail("KorvanActivity." + method);
        }
        screen.events.clear();
        screen.openPage();
        screen.back();
        screen.step(2);
        screen.openVideo();
        screen.back();
        screen.step(2);
        EXPECT_THAT(screen.events, ElementsAre("page closed", "video closed"));
        EXPECT_TRUE(screen.isBare());
    }
}

TEST(WebViewLayer, AThousandLeaveNothingBehind)
{
    Browsing screen;
    screen.expectNothingLeftBehind(1000, [&] {
        screen.openPage()->handleBackKey();
        screen.step(2);
    });
}

TEST(VideoLayer, AThousandLeaveNothingBehind)
{
    Browsing screen;
    // The host now ends each video by itself, so the loop needs no report. The thousand entries at
    // the end show that each one closed, and closed once.
    screen.host.script(Host::Service::VIDEO, Host::Outcome::SUCCESS);
    screen.expectNothingLeftBehind(1000, [&] {
        screen.openVideo();
        screen.step(2);
    });
    EXPECT_THAT(screen.events, SizeIs(1000));
}

TEST(VideoLayer, EndsOnceHoweverOftenTheHostSaysSo)
{
    Browsing screen;
    screen.openVideo();
    EXPECT_THAT(screen.calls("playYouTube"), ElementsAre(HasSubstr("sampleVideo")));
    screen.videoSays("FROM_ACTIVITY_RESULT");
    // A name that isn't among the endings has to leave the video open.
    screen.videoSays("SOMETHING_NEW");
    screen.savePicture("video");
    EXPECT_THAT(screen.events, IsEmpty());

    // One report carries all three, so no frame runs between them and the later two arrive before
    // the layer can have gone. Three calls of videoSays() would leave half a second after each and
    // miss this case.
    screen.report([] {
        for (const char* event : { "BACK_PRESS", "DESTROY", "EXCEPTION" })
            callNative(KORVAN_ACTIVITY_ENTRY(onYouTubeResult), event);
    });
    EXPECT_THAT(screen.events, ElementsAre("video closed"));
    EXPECT_TRUE(screen.isBare());
}

TEST(VideoLayer, AFailureEndsOnlyWithItsDialog)
{
    Browsing screen;
    screen.openVideo();
    screen.videoSays("PLAYER_ERROR");
    // The end now hangs on the dialog, so this second ending may not run the callback early.
    screen.videoSays("DESTROY");
    // The layer has gone before its callback has run: the callback waits for the OK.
    EXPECT_FALSE(screen.findFront<YouTubeViewLayer>());
    EXPECT_THAT(screen.events, IsEmpty());
    screen.savePicture("video-failed");

    screen.answer("OK");
    EXPECT_THAT(screen.events, ElementsAre("video closed"));
}

// PageLinksTest follows the others.
TEST(PageCommands, ThatMakeNoSenseLeaveThePageAsItIs)
{
    Browsing screen;
    // Puts in just enough for each link to fail for a reason of its own. Gacha 12 exists, so
    // `gacha_id=12&x=1` fails by its second parameter and `section_id=12` by its name. Ranking 5
    // exists but 6 is asked for, and the entries called `closed` name a schedule that isn't there.
    Masters::loadEmpty();
    Masters::put("gacha2", R"([{"id": "12"}, {"id": "closed", "schedule_ids": ["unknown"]}])");
    Masters::put("section", R"([{"id": "closed", "schedule_ids": ["unknown"]}])");
    Masters::put("ranking", R"([{"id": "5"}])");
    Masters::put("novel", R"([{"id": "9"}])");
    Masters::put("enhance_campaign", R"([{"id": "12"}])");
    const auto* page = screen.openPage();
    for (const char* link : {
             "korvan-native://gacha?gacha_id=12&x=1",
             "korvan-native://gacha?gacha_id=closed",
             "korvan-native://gacha?section_id=12",
             "korvan-native://gacha?gacha_id",
             "korvan-native://enhance?enhance_campaign_id=13",
             "korvan-native://special_quest?section_id=closed",
             "korvan-native://special_quest?section_id=unknown",
             "korvan-native://ranking?ranking_id=6",
             "korvan-native://novel?novel_id=10",
             "korvan-native://gacha_voice?unit_master_id=unknown",
             "korvan-native://lobi?group=",
             "someone-elses://gacha?gacha_id=12",
             "short",
         }) {
        SCOPED_TRACE(link);
        screen.follow(link);
        // Compared with the pointer from before the loop, so a page that was closed and replaced
        // by another would be noticed too.
        EXPECT_EQ(screen.findFront<WebViewLayer>(), page);
        EXPECT_THAT(screen.events, IsEmpty());
        EXPECT_THAT(screen.calls("dismissWebView"), IsEmpty());
    }
}

TEST(PageCommands, TheCommunityOpensInItsAppOrElseOnTheWeb)
{
    Browsing screen;
    // False means that the link couldn't be opened. The app's own link is tried first, then the
    // web address, which makes two calls.
    screen.host.answer("KorvanActivity.openUrlWithResult", false);
    screen.openPage();
    screen.command("lobi?group=riders");
    // The page has closed before the question is answered.
    EXPECT_THAT(screen.events, ElementsAre("page closed"));
    screen.answer("Yes");
    EXPECT_THAT(screen.calls("openUrlWithResult"),
        ElementsAre(HasSubstr("lobi://group/riders"), HasSubstr("https://community.example/group/riders")));

    screen.host.answer("KorvanActivity.openUrlWithResult", true);
    screen.openPage();
    screen.command("lobi?category=bikes");
    screen.answer("Yes");
    // The wildcards are the two calls from above. Now that the host answers true, one more is
    // enough.
    EXPECT_THAT(screen.calls("openUrlWithResult"), ElementsAre(_, _, HasSubstr("public_groups_tree/?category=bikes")));
    EXPECT_THAT(screen.events, ElementsAre("page closed", "page closed")) << "or the screen below would wait for ever";
}

TEST(PageCommands, TheMaintenancePageComesBackAfterItsVideoAndLeadsToTheTitle)
{
    Browsing screen;
    // Puts the way to the title into the same record as the callback of the page.
    openers::returnToTitle = [&] { screen.events.push_back("title"); };
    screen.openPage();
    screen.command("youtube?maintenance_video_id=abc");
    EXPECT_THAT(screen.calls("playYouTube"), ElementsAre(HasSubstr("abc")));
    screen.videoSays("VIDEO_END");
    EXPECT_THAT(screen.calls("showWebViewWithMargins"), ElementsAre(HasSubstr(PAGE), HasSubstr(PAGE)));

    screen.back();
    screen.step(2);
    // `page closed` is missing on purpose: the callback from openPage() runs neither when the
    // video takes over nor when the page that came back is closed.
    EXPECT_THAT(screen.events, ElementsAre("title"));
}

TEST(PageCommands, TheMusicGivesWayToOneVoiceAndComesBackWithoutThePage)
{
    Browsing screen;
    const std::string line = Resources::getPath(Resources::Sound{ 10 });
    // The path goes into the JSON as it is, so it may hold no quotes or backslashes. The second
    // unit has no voice at all.
    Masters::put("unit_voice", R"([{"id": "7", "gacha_acquirements": [")" + line + R"("]}, {"id": "silent"}])");
    BgmEngine* music = BgmEngine::getInstance();
    music->play(resolveSound(nullptr, Resources::getPath(Resources::Music{ 1 })));
    // play() may return before the music runs, and the volumes below mean something only once it
    // does.
    ASSERT_TRUE(screen.waitUntil([&] { return music->getSpeed() > 0; }));
    screen.openPage();

    screen.command("gacha_voice?unit_master_id=silent");
    // The music may not go down for a voice that never starts, as no end of a voice would bring it
    // up again.
    EXPECT_FLOAT_EQ(music->getVolume(), 1);

    // Called directly, since report() would put half a second between the two taps.
    for (int tap = 0; tap < 2; ++tap)
        callNative(KORVAN_ACTIVITY_ENTRY(onNativeBridge), "korvan-native://gacha_voice?unit_master_id=7");
    screen.wait(0.2f);
    EXPECT_FLOAT_EQ(music->getVolume(), 0.2f);
    screen.back();
    EXPECT_TRUE(screen.waitUntil([&] { return music->getVolume() == 1; }));
    // The voice may outlast the page, so its callback has to go with the page, or it would later
    // run for a layer that is no longer there.
    EXPECT_FALSE(SoundCore::getInstance()->getRemoveCompletionCallback(SoundCore::UNIT_VOICE));
}

TEST(DavoziConnectDialog, OpensItsHelpAndReportsTheChoice)
{
    constexpr int HELP = 11;
    Browsing screen;
    auto dialog = DavoziConnectDialog::create();
    dialog->setYesCallback([&] { screen.events.push_back("yes"); });
    // dismissAfter() lets this choice close the dialog. The one for yes is set without it and
    // leaves the dialog open, so `Later` can still be tapped after `Link`.
    dialog->setCancelCallback(dialog->dismissAfter([&] { screen.events.push_back("later"); }));
    dialog->show();
    screen.wait(0.5f);
    screen.savePicture("davozi-connect");

    screen.tap(screen.find({ HELP }));
    EXPECT_THAT(screen.calls("showWebViewWithMargins"), ElementsAre(HasSubstr("web/html/davozi_help.html")));
    // Closes the help page only; the dialog under it still has to take both answers.
    screen.back();
    screen.step(2);
    screen.answer("Link");
    screen.answer("Later");
    EXPECT_THAT(screen.events, ElementsAre("yes", "later"));
    EXPECT_TRUE(screen.isBare());
}

TEST(DavoziProfile, LeadsToTheStoreUntilTheAppIsInstalled)
{
    Browsing screen;
    Masters::put("collaboration_target_scheme",
        R"([{"id": "5", "google_scheme": "davozi", "google_package": "app", "google_store_link": "market://davozi"}])");
    DavoziUtil::openDavoziProfileScheme("42");
    screen.wait(0.5f);
    screen.answer("Yes");
    // Up to here the app was missing and Yes led to the store's link. From now on the same call
    // leads to the app, with the user's ID and a checksum.
    screen.host.script(Host::Service::PARTNER_APP, Host::Outcome::SUCCESS);
    DavoziUtil::openDavoziProfileScheme("42");
    screen.wait(0.5f);
    EXPECT_TRUE(screen.shows("another app"));
    screen.answer("Yes");
    EXPECT_THAT(screen.calls("openUrlWithResult"),
        ElementsAre(HasSubstr("market://davozi"), HasSubstr("partner_game_user_id=42#checksum=")));
}

TEST(ConfirmGameUserIdDialog, ShowsTheAccount)
{
    Screen screen;
    auto dialog = ZelmarSdkConfirmGameUserIDDialog::create();
    dialog->setID("100200300");
    dialog->setName("Night Rider");
    dialog->setRank("27");
    dialog->sethc("1,250");
    dialog->show();
    screen.wait(0.5f);
    // Four different texts, so the message of a failure tells which setter had no effect.
    for (const char* text : { "100200300", "Night Rider", "27", "1,250" })
        EXPECT_TRUE(screen.shows(text)) << text;
    screen.savePicture("confirm-account");
}

}
