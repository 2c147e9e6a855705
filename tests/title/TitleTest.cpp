/*
 * Drives the start-up from the splash through the title to the home, and checks both what the
 * player sees and which calls reach the server. The fixture gives each test a game of its own.
 * Tests steer it from outside, by scripting answers of the host or the server, or from inside, by
 * requesting a state of the title. A script has to be in place before the step that leads to the
 * call, since the answer is chosen when the call comes.
 */
#include "game/Openers.h"
#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/Deployment.h"
#include "game/base/StringResource.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/net/identity/RegisterUser.h"
#include "game/platform/sdk/SdkJniHelper.h"
#include "game/screens/other/AgreeDialog.h"
#include "game/screens/other/MigrationVerifyDialog.h"
#include "game/title/MaintenanceManager.h"
#include "game/title/OpeningManager.h"
#include "game/title/SplashScene.h"
#include "game/title/look/OpeningLoaderLabel.h"
#include "game/title/look/OpeningLoaderNode.h"
#include "game/title/look/TitleView.h"
#include "game/title/scene/OpeningScene.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Ears.h"
#include "tests/title/Player.h"

#include <fstream>
#include <semaphore>

using namespace engine;
using namespace korvan;
using namespace support;
using testing::ElementsAre;

namespace {

class Title : public testing::Test {
protected:
    // The second title, which has no notice to sit through.
    Title() { UserSettings::setCurrentShownTitle("13"); }

    void returnToTitle()
    {
        openers::returnToTitle();
        game.wait(0.3f);
        // A fatal failure ends only this helper, not the test that called it. The same holds for
        // the other helpers with ASSERT lines.
        ASSERT_TRUE(game.reachTitle());
    }

    // Lets the start-up run, and turns it aside just before a state.
    void divert(TitleState before, TitleState to)
    {
        ASSERT_TRUE(game.reachTitle());
        game.tapToStart();
        // The next state is watched, not the current one: `to` is requested while `before` is
        // announced and hasn't become current.
        ASSERT_TRUE(game.waitUntil([&] { return game.title()->getNextState() == before; }));
        game.title()->request(to);
    }

    // Members are built before the body of the constructor runs, so the title is chosen when the
    // game already exists.
    Game game;
};

TEST_F(Title, TheSplashCantBeSkippedAndLastsItsTime)
{
    game.tapToStart();
    game.back();
    // The splash must still run 3.7 seconds after both presses, and the title must be there 0.3
    // seconds later, at 4.0.
    game.wait(3.7f); // the tap has waited until a new screen takes touches
    EXPECT_TRUE(runningSceneAs<SplashScene>());
    game.wait(0.3f);
    EXPECT_TRUE(game.title());
}

TEST_F(Title, TheBackKeyAsksBeforeItQuits)
{
    ASSERT_TRUE(game.reachTitle());
    game.back();
    game.wait(0.3f);
    game.savePicture("title-quit");
    // The first press opens the question and this one closes it, which leaves the title idle. A
    // third press has to open it once more, and only the Yes button ends the game.
    game.back();
    game.wait(0.3f);
    EXPECT_EQ(game.title()->getCurrentState(), TitleState::IDLE);

    game.back();
    game.wait(0.3f);
    ASSERT_TRUE(game.tap(game.findFront<CommonDialog>()->getYesButton()));
    EXPECT_TRUE(Director::getInstance().hasEnded());
}

TEST_F(Title, ALoginThatIsCancelledOrFailsCanBeTappedAgain)
{
    using Host = desktop::Host;
    game.host.answer("TDAdTracking.UseSDKLogin", true);
    ASSERT_TRUE(game.reachTitle());
    // SUCCESS comes last. The check at the top of each round then shows that the attempts before
    // it sent nothing to the server, and each further tap shows that the title still takes one.
    for (auto outcome : { Host::Outcome::NO_ANSWER, Host::Outcome::FAILURE, Host::Outcome::SUCCESS }) {
        EXPECT_TRUE(game.server.arrivals().empty());
        game.host.script(Host::Service::LOGIN, outcome);
        game.tapToStart();
        game.settle();
    }
    EXPECT_TRUE(game.waitForHome());
}

TEST_F(Title, OneStoreLogsInWithoutATap)
{
    game.host.answer("TDAdTracking.GetTDChannelID", "TD_PF_16_test");
    RegisterUser::getInstance()->getChannelIDStr();
    // Goes past the splash by hand, and no tap follows, so the home can only be reached if the
    // login starts by itself.
    SplashScene::goToOpeningScene();
    EXPECT_TRUE(game.waitForHome());
}

TEST_F(Title, AGuestOfThatStorePlaysWithoutAnAccount)
{
    game.host.answer("TDAdTracking.UseSDKLogin", true);
    game.host.answer("TDAdTracking.GetTDChannelID", "TD_PF_16_test");
    RegisterUser::getInstance()->getChannelIDStr();
    // The result arrives through onLoginResult while the login call is still running. The value
    // handed back to the caller is empty and tells nothing.
    game.host.answer("SdkJniHelper.login", [](const desktop::HostCall&) {
        SdkJniHelper::getInstance()->onLoginResult({ "store", "", "guest", "guest" });
        return desktop::JavaValue();
    });
    SplashScene::goToOpeningScene();
    EXPECT_TRUE(game.waitForHome());
}

TEST_F(Title, TheSdkCanSendThePlayerBackAndTheNewTitleShowsTheId)
{
    ASSERT_TRUE(game.reachHome());
    // Stands in for a battle result that is still on display when the player is sent away. The way
    // back has to undo the freeze, as nothing else in this test does.
    BattleResultManager::getInstance()->setIsResultRunning(true);
    BattleResultManager::getInstance()->setFreezeData(true);
    // With a second scene on the stack, the count below shows that the title replaces the whole
    // stack and isn't laid on top of it.
    Director::getInstance().pushScene(SceneBase::create());
    SdkJniHelper::getInstance()->goToTitle();
    ASSERT_TRUE(game.reachTitle());
    EXPECT_EQ(Director::getInstance().getSceneCount(), 1);
    EXPECT_TRUE(game.shows("ID: 100,020"));
    EXPECT_FALSE(BattleResultManager::getInstance()->getFreezeData())
        << "a result that was broken off would shut out news";
}

TEST_F(Title, AnotherAccountInThePublishersWindowLeadsBackToTheTitle)
{
    game.host.answer("TDAdTracking.UseSDKLogin", true);
    game.host.answer("TDAdTracking.GetTDChannelID", "TD_PF_2_test");
    RegisterUser::getInstance()->getChannelIDStr();
    ASSERT_TRUE(game.reachHome());
    SdkJniHelper::getInstance()->goToTitle();
    EXPECT_TRUE(game.reachTitle());
}

TEST_F(Title, NobodyPlaysWithoutTheTermsAndNobodyIsAskedTwice)
{
    const auto isAsked = [this] { return game.findFront<AgreeDialog>() != nullptr; };
    Game::agreeToTerms(false);
    ASSERT_TRUE(game.reachTitle());
    game.tapToStart();
    ASSERT_TRUE(game.waitUntil(isAsked));
    game.wait(0.5f);
    game.savePicture("title-terms");
    // The back key refuses the terms. The title must come back, no registration may have been
    // sent, and the next tap must ask again, because nothing was agreed.
    game.back();
    game.wait(1);
    ASSERT_TRUE(game.reachTitle());
    EXPECT_TRUE(game.server.arrivals("user/register").empty());

    game.tapToStart();
    ASSERT_TRUE(game.waitUntil(isAsked));
    game.wait(0.5f);
    EXPECT_TRUE(game.tapText("I agree"));
    ASSERT_TRUE(game.waitForHome());
    // After the agreement a second start is made from the title, this time without any step here
    // that answers the terms.
    returnToTitle();
    EXPECT_TRUE(game.reachHome());
}

TEST_F(Title, ANewPlayerAgreesFirstAndIsThenRegisteredBehindTheNotice)
{
    std::binary_semaphore gate(0);
    // Holds the player's data back so that the notice can be watched while the download is under
    // way. The wait is bounded and its result ignored: after 20 seconds the usual answer goes out
    // even if a failed assertion has skipped the release.
    game.server.script("user_data", [&](const auto&, const auto& usual) {
        std::ignore = gate.try_acquire_for(std::chrono::seconds(20));
        return usual();
    });
    UserSettings::setCurrentShownTitle(""); // the first one
    Game::agreeToTerms(false);
    ASSERT_TRUE(game.reachTitle());
    game.tapToStart();
    ASSERT_TRUE(game.waitForText("Before you ride"));
    game.wait(0.5f);
    game.tapText("I agree");

    const auto isTold = [this] { return game.title()->getView()->isPlayingLostDescription(); };
    // The registration is awaited first, and the notice must still be playing then. That proves
    // that the call is made behind the notice and not after it.
    ASSERT_TRUE(game.waitUntil([this] { return !game.server.arrivals("user/register").empty(); }));
    EXPECT_TRUE(isTold());
    // With the data held back, the notice ends first and the loader has to take its place. The
    // gate opens only after this check, or the home might come too early to see the loader.
    ASSERT_TRUE(game.waitUntil([=] { return !isTold(); }));
    EXPECT_TRUE(game.findFront<OpeningLoaderNode>()) << "the player's rows are still on their way";
    gate.release();
    EXPECT_TRUE(game.waitForHome());
}

TEST_F(Title, NothingOpensOnTheWayBack)
{
    ASSERT_TRUE(game.reachTitle());
    openers::returnToTitle();
    // The callback fails the test if it runs. Once the return to the title has been asked for,
    // openScreen must drop the request, even though no frame has passed since.
    openScreen({}, [](const AssetToken&) { ADD_FAILURE() << "A screen over the title"; });
}

TEST_F(Title, TheBarMovesWithTheStatesAndWithTheMasterData)
{
    // Collects the distinct values that the bar had during each state. A steady state must leave
    // exactly one value, such as 7, while the master data must leave several, because the bar
    // follows the download.
    std::map<TitleState, std::set<float>> shown;
    ASSERT_TRUE(game.reachTitle());
    game.tapToStart();
    ASSERT_TRUE(game.waitUntil([&] {
        // Looked up anew in each round, since the title and its bar come and go between the tap
        // and the home.
        if (auto* bar = game.title() ? game.findFront<ProgressBarNode>() : nullptr)
            shown[game.title()->getCurrentState()].insert(bar->getValue());
        return game.isAtHome();
    }));
    EXPECT_THAT(shown[TitleState::AUTHORIZE_USER], ElementsAre(7));
    EXPECT_THAT(shown[TitleState::UPDATE_USER_DATA], ElementsAre(93));
    EXPECT_THAT(shown[TitleState::BEFORE_RUNNING_APP], ElementsAre(50));
    EXPECT_GT(shown[TitleState::UPDATE_MASTER_DATA].size(), 1u);
    // A state in which no bar was seen has no entry, and operator[] then makes an empty set for
    // it.
    EXPECT_TRUE(shown[TitleState::CHINESE_USER_LOGIN_SUCCESS].empty());
}

TEST_F(Title, AfterAMigrationThePlayerIsFetchedBeforeTheTitleShows)
{
    ASSERT_TRUE(game.reachHome());
    // Set by hand, in place of a real migration.
    OpeningManager::getInstance()->isUserDataReloadRequired = true;
    const size_t downloads = game.server.arrivals("user_data").size();
    returnToTitle();
    // Counted before any tap, so the one extra download belongs to the return and not to the next
    // start.
    EXPECT_EQ(game.server.arrivals("user_data").size(), downloads + 1);
    EXPECT_EQ(game.title()->getChildren().size(), 1u);
    EXPECT_TRUE(game.reachHome());
}

TEST_F(Title, AnAccountThatIsNewToTheDeviceIsTakenOverOnRequest)
{
    constexpr int UNDER_MAINTENANCE = 10006;
    const auto agree = [this] {
        divert(TitleState::AUTHORIZE_SUCCESS, TitleState::USER_MIGRATION);
        ASSERT_TRUE(game.waitForText(tableText("dialog_auto_migration")));
        game.wait(0.3f);
        game.tapText("Yes");
    };
    // The first take-over is refused, and its message must lead back to a title that can be
    // tapped, because the second agree() begins there.
    game.host.refuse("Payment.updateUserToken", UNDER_MAINTENANCE);
    agree();
    ASSERT_TRUE(game.waitForText(tableText("api_under_maintenance_error")));
    game.wait(0.3f);
    game.tapText("OK");

    // The code 0 lifts the refusal, so the same request now goes through.
    game.host.refuse("Payment.updateUserToken", 0);
    agree();
    EXPECT_TRUE(game.waitForHome());
}

TEST_F(Title, WhoeverBacksOutOfAMoveCanStillStart)
{
    ASSERT_TRUE(game.reachTitle());
    game.title()->request(TitleState::MIGRATION_VERIFY);
    ASSERT_TRUE(game.waitUntil([this] { return game.findFront<MigrationVerifyDialog>(); }));
    game.wait(0.3f);
    game.back();
    // Closing the dialog has to bring the title back to IDLE by itself. The tap comes only after
    // that, and starts the game in the usual way.
    ASSERT_TRUE(game.waitUntil([this] { return game.title()->getCurrentState() == TitleState::IDLE; }));
    game.tapToStart();
    EXPECT_TRUE(game.waitForHome());
}

TEST_F(Title, ARefusedAuthorizationIsExplainedByItsCode)
{
    // Code 20 has a text of its own, while 77 gets one that names the number. Each round ends with
    // OK and the next begins by reaching the title, so the dialog has to lead back there both
    // times.
    for (auto [code, text] : { std::pair(20, "moved to another device"), std::pair(77, "(code 77)") }) {
        ASSERT_TRUE(game.reachTitle());
        game.title()->setLastErrorCode(code);
        game.title()->request(TitleState::AUTHORIZE_FAILURE);
        game.wait(0.4f);
        EXPECT_TRUE(game.shows(text));
        // The error adds no dimming of its own over the title.
        EXPECT_EQ(game.findFront<CommonDialog>()->getBgLayer()->getOpacity(), 0);
        game.savePicture("title-error");
        game.tapText("OK");
    }
    EXPECT_TRUE(game.reachTitle());
}

TEST_F(Title, DeletingTheAssetsFetchesEverythingAgain)
{
    ASSERT_TRUE(game.reachHome());
    const auto playsMusic = [] { return Ears::hear().find("menu_origin") != std::string::npos; };
    // The music must be playing before the assets are deleted, so that the deletion meets a file
    // that is in use.
    ASSERT_TRUE(game.waitUntil(playsMusic)) << "its file goes in a moment";
    returnToTitle();
    // No download brings this file, so its absence at the end tells a folder that was emptied from
    // one whose files were merely written again.
    const std::string stray = AssetFileUtils::getAutoAssetFilePath() + "stray";
    std::ofstream(stray) << "left over";
    divert(TitleState::CONFIRM_DAVOZI_CONNECT, TitleState::DELETE_ASSET);
    ASSERT_TRUE(game.waitForHome());
    EXPECT_FALSE(std::filesystem::exists(stray));
    // Counts from the beginning of the test: one download for the first start and one after the
    // deletion.
    EXPECT_EQ(game.server.arrivals("masterdata/*").size(), 2u);
}

TEST_F(Title, APartnerThatCantBeReachedDoesntKeepThePlayerOut)
{
    Deployment deployment = Deployment::current();
    // Only the partner's address changes in this copy, and it is installed before the start-up
    // gets as far as the request.
    deployment.partnerApiUrl = "http://" + deployment.gameHost;
    Deployment::install(deployment);
    game.allowInLog("");
    divert(TitleState::ASSET_PREPARATION, TitleState::REQUEST_DAVOZI_OTP);
    // The failure may show its dialog once, and then the start has to go on to the home.
    EXPECT_THAT(Player(game).play(), ElementsAre("dialog_error_request_davozi_otp", "home"));
}

TEST_F(Title, ThePartnersTokenIsSentOnceAndForgotten)
{
    UserSettings::setDavoziToken("partner-token");
    UserSettings::setDavoziAuthStatus("success");
    EXPECT_THAT(Player(game).play(), ElementsAre("title", "dialog_success_davozi_connection", "home"));
    // at() throws when no such call has arrived, so a request that was never sent fails here too.
    EXPECT_EQ(json::dump(game.server.arrivals("davozi_connection").at(0).params()),
        R"({"token":"partner-token","action":"connect"})");
    EXPECT_EQ(UserSettings::getDavoziToken(), "");
    EXPECT_EQ(UserSettings::getDavoziAuthStatus(), "") << "or the home would send the player here again";
}

TEST_F(Title, TheOldCityIsShownForTwelveAndAHalfSeconds)
{
    ASSERT_TRUE(game.reachTitle());
    TitleView* view = game.title()->getView();
    // Taken before either text appears. The same count at the end means that both have removed
    // what they added.
    const size_t children = view->getChildren().size();
    bool hasEnded = false;
    view->showOpeningStartTelop();
    game.wait(2);
    game.savePicture("title-telop");
    view->showOldCityTelop([&] { hasEnded = true; });
    game.wait(5);
    game.savePicture("title-old-city");
    // 5 + 7.4 makes 12.4 seconds, a tenth before the end. The next 0.2 leads to 12.6, a tenth past
    // it.
    game.wait(7.4f);
    EXPECT_FALSE(hasEnded);
    game.wait(0.2f);
    EXPECT_TRUE(hasEnded);
    EXPECT_EQ(view->getChildren().size(), children);
}

TEST_F(Title, ALoadingLabelKeepsItsDotsUntilTheTextChanges)
{
    auto label = game.add(make<Label>());
    auto dots = game.add(OpeningLoaderLabel::create(nullptr));
    dots->setLabel(label);
    dots->setLoadingMessage("Wait");
    game.wait(0.5f);
    // The same text again must keep the two dots gathered in half a second, while a different text
    // starts without dots.
    dots->setLoadingMessage("Wait");
    EXPECT_EQ(label->getString(), "Wait..");
    dots->setLoadingMessage("Go");
    EXPECT_EQ(label->getString(), "Go");

    dots->stopUpdate();
    // Two dots came within 0.5 seconds, so at that pace 0.3 more would add one if the label were
    // still running.
    game.wait(0.3f);
    EXPECT_EQ(label->getString(), "Go");
}

TEST_F(Title, ClosedGachasStayClosedUntilANewListIsRead)
{
    ASSERT_TRUE(game.reachTitle());
    auto* manager = MaintenanceManager::getInstance();
    auto fetchFails = [&](server::Fault fault) {
        // Tells a callback that hasn't come yet from one that reported success. A plain bool would
        // be false in both cases.
        std::optional<bool> hasFailed;
        game.server.script("maintenance/*", fault, 1);
        manager->requestMaintenanceJson([&](bool failed) { hasFailed = failed; });
        return game.waitUntil([&] { return hasFailed.has_value(); }) && *hasFailed;
    };

    // The last entry is a bare number instead of an object. It must be counted like the others and
    // must not upset the search.
    const auto closing =
        fault::answer(R"({"feature": [{"type": "gacha", "master_id": "1"}, {"type": "Gacha", "master_id": "2"}, 3]})");
    EXPECT_FALSE(fetchFails(closing));
    EXPECT_EQ(manager->getMaintenanceList().size(), 3u);
    // The type is compared with its case: "Gacha" isn't "gacha", so 2 stays open although it is in
    // the list.
    EXPECT_FALSE(manager->isThisGachaUnderMaintenance("2"));

    // A server error is a failure and an answer that isn't JSON is none, but both leave the old
    // list in force. Only the parsed document becomes null.
    EXPECT_TRUE(fetchFails(fault::status(500)));
    EXPECT_FALSE(fetchFails(fault::answer("no JSON")));
    EXPECT_TRUE(manager->isThisGachaUnderMaintenance("1"));
    EXPECT_EQ(manager->getMaintenanceJson(), nullptr);

    // Readable JSON without a list replaces the old one, and so opens everything.
    EXPECT_FALSE(fetchFails(fault::answer("{}")));
    EXPECT_FALSE(manager->isThisGachaUnderMaintenance("1"));

    // Closes gacha 1 again, so that the missing file below has something to clear. It reports a
    // failure as status 500 does, yet it empties the list.
    EXPECT_FALSE(fetchFails(closing));
    EXPECT_TRUE(fetchFails(fault::notFound()));
    EXPECT_FALSE(manager->isThisGachaUnderMaintenance("1")) << "without a file nothing is closed";
}

}
