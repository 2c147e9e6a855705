/*
 * Checks the download scene, which updates master data and user data over whatever is running, and
 * how it ends when the server, the device or the player gets in its way. SetUp() brings the game
 * to a plain scene and then listens to AppState, whose states gather in steps. Most tests script a
 * fault, start an update, answer its dialogs through confirm() and wait for hasFinished. Many then
 * check that the scene below is running again.
 */
#include "game/title/download/DownloadScene.h"
#include "engine/files/Files.h"
#include "game/Openers.h"
#include "game/app/loading/AssetDownloadLayer.h"
#include "game/app/openScreen.h"
#include "game/app/updateMasterData.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/base/Deployment.h"
#include "game/base/StringResource.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/host/SystemControl.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/growth/awakening/AbilitySelectScene.h"
#include "game/title/steps/AppState.h"
#include "game/title/steps/Installation.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/appdata/AppDataSnapshot.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/HeldAnswer.h"
#include "tests/title/Player.h"

using namespace engine;
using namespace korvan;
using namespace support;
using testing::ElementsAre;

namespace {

// In the middle of the game, on a plain scene.
class Download : public testing::Test, public StateMachineObserver {
protected:
    void SetUp() override
    {
        UserSettings::setCurrentShownTitle("13");
        ASSERT_TRUE(game.reachHome());
        game.settle(); // the home still fetches files, which an update would cut short
        below = game.open(SceneBase::create());
        // Added only after the home was reached, so that steps begins with the test's own states
        // and not with those of the game's start.
        AppState::getInstance()->addObserver(this);
    }

    // AppState is a singleton that outlives the test, so it must not keep a pointer to this
    // fixture.
    void TearDown() override { AppState::getInstance()->removeObserver(this); }

    void onNotified(const std::string& stateName) override { steps.push_back(stateName); }

    void pushUpdate(bool resetOnUpdate)
    {
        // The callback only sets a flag and leaves the download scene where it is. A test that
        // goes on to something else afterwards pops that scene itself.
        openers::pushMasterDataUpdate(resetOnUpdate, [this] { hasFinished = true; });
        game.step();
    }

    void confirm(const std::string& textKey, const char* button = "OK")
    {
        // A failed ASSERT leaves only this helper; the test that called it runs on.
        ASSERT_TRUE(game.waitForText(tableText(textKey))) << textKey;
        game.wait(0.3f);
        game.tapText(button);
        game.wait(0.3f);
    }

    bool finishes()
    {
        return game.waitUntil([this] { return hasFinished; });
    }

    Game game;
    // The scene that updates run over. Tests compare it with the running scene to see that nothing
    // was left on top or thrown away.
    Ref<SceneBase> below;
    std::vector<std::string> steps;
    bool hasFinished = false;
};

TEST_F(Download, OutdatedDataIsUpdatedOverTheRunningSceneWhichThenGoesOn)
{
    game.allowInLog("");
    installation::requireMasterUpdate();
    // hasFinished takes over isUpdated, so finishes() waits for an error that ended in an update,
    // not merely for one that was handled.
    LoadingLayer::send(std::make_shared<GameServerRequest>("friend/refresh"), {},
        [this](auto& failed) { failed.handleErrors([this](bool isUpdated) { hasFinished = isUpdated; }, false); });
    confirm("api_master_update_required_error");
    ASSERT_TRUE(finishes());
    game.step(2);

    EXPECT_EQ(runningScene(), below.get());
    EXPECT_THAT(steps,
        ElementsAre("StateUpdateMasterData", "StateUpdateUserData", "StateConfirmDavoziConnect",
            "StateAssetPreparation", "StateRunningApp"));
    EXPECT_TRUE(autoasset::AutoAsset::getInstance()->getMasterLoaded(autoasset::AutoAsset::MASTER_CURRENT));
    EXPECT_TRUE(SystemControl::getInstance()->isPowerSavingMode());
}

TEST_F(Download, ReleasesTheUnitStoriesThatThePlayerHasEarned)
{
    // Cleared at the server alone. The device learns of it through the update, which must then
    // release the story as well.
    game.server.editPlayer([](server::Player& player) { player.open("quest_book", "b", "10103").set("a", "cleared"); });
    pushUpdate(true);
    ASSERT_TRUE(finishes());
    EXPECT_EQ(UserSettings::getUnitNovelReleaseStatus("5"), UnitNovelReleaseStatusType::RELEASED);
}

TEST_F(Download, ShowsHowFarTheUpdateIs)
{
    pushUpdate(true);
    // Looked at after a single step, while the update is still under way; the device must not go
    // to sleep during it.
    EXPECT_FALSE(SystemControl::getInstance()->isPowerSavingMode());
    ASSERT_TRUE(game.waitForText("/182"));
    EXPECT_TRUE(game.shows(tableText("common_update_master_data")));
    game.savePicture("download");
    EXPECT_TRUE(finishes());
}

TEST_F(Download, AFailedUpdateIsTriedAgainOrEndsAtTheTitle)
{
    game.allowInLog("");
    // Cut short only once, so the attempt that follows the dialog gets through.
    game.server.script("masterdata/*", fault::cut(), 1);
    pushUpdate(false);
    confirm("dialog_error_masterdata_needs_retry");
    ASSERT_TRUE(finishes());
    // Takes the first update's scene away, so that the second one starts from the plain scene too.
    Director::getInstance().popScene();

    // This time both the fault and the reset flag differ, and the dialog leads to the title
    // instead of to another attempt.
    game.server.script("masterdata/*", fault::notFound(), 1);
    pushUpdate(true);
    confirm("dialog_error_masterdata_back_to_title");
    EXPECT_TRUE(game.reachHome());
}

TEST_F(Download, FilesThatTheHostHasDroppedComeWithTheNewestVersion)
{
    game.allowInLog("");
    const std::string file = "ui/tips/tip_04.png";
    auto* assets = autoasset::AutoAsset::getInstance();
    // If the file were there already, nothing would be fetched and no question would come up.
    ASSERT_FALSE(assets->getFileAvailable(file));
    const std::string list = assets->getMasterUUID(autoasset::AutoAsset::MASTER_CURRENT);
    // The path names the list of files now in use, so the fault meets this one file under that
    // list and nothing else.
    game.server.script("assets/" + list + "/" + file, fault::notFound(), 3);
    installation::requireMasterUpdate();
    // A download that was given up brings a null token, which doesn't count as finished.
    AssetFileUtils::prepareAssets({ file }, [&](const AssetToken& token) { hasFinished = token != nullptr; });
    ASSERT_TRUE(game.waitForText("The download didn't finish"));
    game.wait(0.5f);
    game.tapText("Retry");
    ASSERT_TRUE(finishes());
    EXPECT_EQ(runningScene(), below.get());
    // The first state after "Retry" shows that new master data was fetched rather than just the
    // file again.
    EXPECT_EQ(steps.front(), AppState::UPDATE_MASTER_DATA);
}

TEST_F(Download, AnUpdateWhoseOwnFilesAreDroppedBeginsAnewAndEndsOnce)
{
    game.allowInLog("");
    const std::string file = "ui/tips/tip_04.png";
    AssetToken held; // by the screen below, for which the update asks for the file again
    AssetFileUtils::prepareAssets({ file }, [&](const AssetToken& token) { held = token; });
    ASSERT_TRUE(game.waitUntil([&] { return held != nullptr; }));
    game.settle();
    // The file itself and the note of its download both have to go, or the update could take it
    // for present.
    ASSERT_TRUE(engine::files::remove(AssetFileUtils::getAutoAssetFilePath() + file));
    autoasset::AutoAsset::getInstance()->forgetDownloads({ file });

    game.server.script("assets/*", fault::notFound());
    // Counted instead of flagged, because a second ending would go unseen in a bool. It would also
    // pop one scene too many.
    int endings = 0;
    openers::pushMasterDataUpdate(false, [&] {
        ++endings;
        Director::getInstance().popScene();
    });
    ASSERT_TRUE(game.waitForText("The download didn't finish"));
    game.wait(0.5f);
    game.server.behave();
    // Set before the tap, so that the retry finds its own data outdated and has to begin anew.
    installation::requireMasterUpdate();
    game.tapText("Retry");
    ASSERT_TRUE(game.waitUntil([&] { return endings > 0; }));
    // Leaves a second in which a surplus ending would show.
    game.wait(1);
    EXPECT_EQ(endings, 1);
    EXPECT_EQ(runningScene(), below.get());
    EXPECT_EQ(game.server.arrivals("masterdata/*").size(), 3u) << "the first start's, the update's, and its second";
}

TEST_F(Download, WhoeverAsksWhileAnUpdateLooksForTheNewestDataWaitsForThatOne)
{
    size_t updates = game.server.arrivals("masterdata/*").size();
    // The second caller joins at two different points: while the master data is awaited, and later
    // in the same update, while the user data is.
    for (const char* step : { "masterdata/*", "user_data" }) {
        SCOPED_TRACE(step);
        HeldAnswer answer(game.server, step);
        installation::requireMasterUpdate();
        int served = 0;
        updateMasterData([&] { ++served; });
        ASSERT_TRUE(game.waitUntil([&] { return answer.isAsked(); }));
        // Asked while the answer is held back, so the first update can't be over yet.
        updateMasterData([&] { ++served; });
        game.step(5);
        answer.letGo();
        EXPECT_TRUE(game.waitUntil([&] { return served == 2; }));
        // Each round may add one request only, though two callers were served: from 1 the count
        // goes to 2 and then to 3.
        EXPECT_EQ(game.server.arrivals("masterdata/*").size(), ++updates);
    }
}

TEST_F(Download, AnUpdateUndoesNoChangeOfADeck)
{
    const std::string member = DeckBox::get()->getDeckByIndex(0).getUnitId(1);
    ASSERT_NE(member, "");
    // Puts the unit from place 1 into place 0 on the device only. The user data that the update
    // fetches still has the old order, and must not overwrite a change that has been noted.
    DeckBox::get()->setUnitAndReplace(0, 0, member);
    DeckManager::getInstance()->noteChange();
    pushUpdate(false);
    ASSERT_TRUE(finishes());
    game.step(2);
    EXPECT_EQ(DeckBox::get()->getDeckByIndex(0).getUnitId(0), member);
}

TEST_F(Download, AnUpdateLeavesThePlayerAtTheirChoice)
{
    openScreen<AbilitySelectScene>(UserData::getInstance()->getUnitBox().front());
    ASSERT_TRUE(game.waitUntil(runningSceneAs<AbilitySelectScene>));
    game.settle();
    updateMasterData([this] { hasFinished = true; });
    ASSERT_TRUE(finishes());
    // Leaves time for a late change of scene, which would throw the player out of their choice.
    game.wait(1);
    EXPECT_TRUE(runningSceneAs<AbilitySelectScene>());
}

TEST_F(Download, RestartsAfterEverLongerPausesBehindOneLayer)
{
    game.allowInLog("");
    game.server.script("user_data", fault::status(500), 3);
    pushUpdate(true);
    // Three failures make three pauses, each twice as long as the one before. For the pause of 4
    // seconds nothing may happen in the first 3.8, and by 4.05 the restart must have come.
    for (float pause : { 1, 2, 4 }) {
        ASSERT_TRUE(game.waitUntil([] { return runningScene()->isScheduled("restart"); }));
        const size_t stepsBefore = steps.size();
        game.wait(pause - 0.2f);
        EXPECT_EQ(steps.size(), stepsBefore);
        game.wait(0.25f);
        // at() throws if no state has been added, so a missing restart fails here too.
        EXPECT_EQ(steps.at(stepsBefore), "StateInit");
    }
    EXPECT_TRUE(finishes());
    // The attempts must share one layer; one layer for each would leave several children.
    EXPECT_EQ(runningScene()->getChildren().size(), 1u);
}

TEST_F(Download, WhomTheServerRefusesIsLedToTheTitleInsteadOfTryingForEver)
{
    game.allowInLog("");
    // Without a number of times the refusal holds for every attempt, so only giving up leads out
    // of it.
    game.server.script("user_data", fault::error(10100202));
    pushUpdate(false);
    confirm("dialog_back_to_title");
    EXPECT_TRUE(game.reachTitle());
}

TEST_F(Download, AMaintenanceThatBeginsMeanwhileEndsNoRunThatIsNotSaved)
{
    // A scene that says its run would be lost at the title, which is what makes the game ask
    // before going there.
    struct UnsavedRun : SceneBase {
        bool isLostAtTitle() const override { return true; }
    };
    game.allowInLog("");
    below = game.open(engine::create<UnsavedRun>());
    // checks says how often the maintenance file still reports a maintenance. With 2, two dialogs
    // are answered with "Yes" and the next look finds it over. With 1, the single report is used
    // up by the time "No" leads to the title.
    const auto beginMaintenance = [this](int checks) {
        game.server.script("user_data", fault::maintenance(), 1);
        game.server.script("maintenance/maintenance.json", fault::answer(R"({ "valid": true })"), checks);
        pushUpdate(false);
    };
    beginMaintenance(2);
    confirm("battle_closed_loses_run", "Yes");
    confirm("battle_closed_loses_run", "Yes");
    ASSERT_TRUE(finishes());
    // The second round needs the unsaved run in front again.
    Director::getInstance().popScene();
    game.step(2);
    EXPECT_EQ(runningScene(), below.get());

    beginMaintenance(1);
    confirm("battle_closed_loses_run", "No");
    EXPECT_TRUE(game.reachTitle());
}

TEST_F(Download, OnAFullDeviceItAsksForRoomInsteadOfTryingForEver)
{
    game.allowInLog("");
    game.host.answer("KorvanActivity.getAvailableSize", int64_t(0));
    game.server.script("user_data", fault::status(500), 1);
    pushUpdate(true);
    ASSERT_TRUE(game.waitForText("free 2.00 MB"));
    // The cast comes before the shift, since an int can't be shifted by 40. The result is 2 to the
    // power of 40 bytes, far more than is asked for.
    game.host.answer("KorvanActivity.getAvailableSize", int64_t(1) << 40);
    game.wait(0.3f);
    game.tapText("OK");
    EXPECT_TRUE(finishes());
}

// If the question went with this scene, the download's layer would cover the one below for ever.
TEST_F(Download, ADownloadThatItCutsShortGoesOnAfterwardsHoweverSoonItIsTriedAgain)
{
    game.allowInLog("");
    for (const bool isHasty : { true, false }) {
        SCOPED_TRACE(isHasty);
        // Each round needs its own file, because the first one has been downloaded by the time the
        // second begins.
        const std::string file = isHasty ? "ui/tips/tip_04.png" : "ui/tips/tip_05.png";
        hasFinished = false;
        bool isThere = false;
        // Slow enough that the download is still running when the update cuts in.
        game.server.script("assets/*", fault::slow(std::chrono::seconds(2)));
        AssetFileUtils::prepareAssets({ file }, [&](const AssetToken&) { isThere = true; });
        ASSERT_TRUE(game.findFront<AssetDownloadLayer>());
        installation::requireMasterUpdate();
        updateMasterData([this] { hasFinished = true; });
        ASSERT_TRUE(game.waitForText("Retry"));
        // The server answers normally again before any "Retry" is tapped, so only the order of
        // events is tested and not the delay.
        game.server.behave();
        if (!isHasty)
            EXPECT_FALSE(game.waitUntil([this] { return hasFinished; }, std::chrono::seconds(2))) << "the player reads";
        // The comma drops what tapText() returns, so "Retry" is tapped at each check until both
        // the file and the update are done.
        EXPECT_TRUE(game.waitUntil([&] { return game.tapText("Retry"), isThere && hasFinished; }));
        game.step(2);
        EXPECT_EQ(runningScene(), below.get());
        EXPECT_FALSE(game.findFront<AssetDownloadLayer>());
    }
}

TEST_F(Download, WithoutACallbackItEndsAtHome)
{
    // Started directly and without a callback, so there is nobody to hand back to and the scene
    // has to find its own end.
    game.open(DownloadScene::create())->execState();
    ASSERT_TRUE(game.waitForHome());
    EXPECT_THAT(steps,
        ElementsAre("StateInit", "StateInitDidFinished", "StateCheckMaintenance", "StateUpdateUserData",
            "StateConfirmDavoziConnect", "StateAssetPreparation", "StateRunningApp"));
}

TEST_F(Download, ASavedRunIsHandedToTheBattle)
{
    // Stored before the update starts; its presence must change the last state from running the
    // app to resuming the battle.
    AppData::getInstance()->put(AppDataSnapshot::KEY_BATTLE, "{}");
    pushUpdate(false);
    ASSERT_TRUE(finishes());
    EXPECT_EQ(steps.back(), "StateResumeBikeScene");
}

TEST_F(Download, ASavedRunWaitsWhenEvenNewerDataComesOut)
{
    game.allowInLog("");
    AppData::getInstance()->put(AppDataSnapshot::KEY_BATTLE, "{}");
    // Fails once with a demand for newer data. The saved run must survive the extra update and
    // still be resumed at the end.
    game.server.script("time", fault::error(GameServerError::MASTER_UPDATE_REQUIRED), 1);
    pushUpdate(false);
    confirm("dialog_back_to_title");
    EXPECT_TRUE(finishes());
    EXPECT_EQ(steps.back(), "StateResumeBikeScene");
}

TEST_F(Download, ARunThatWasSavedWithAnotherPartyIsDropped)
{
    // The units in this snapshot differ from the player's party, so it can't be resumed and must
    // be gone from storage afterwards.
    AppData::getInstance()->put(AppDataSnapshot::KEY_BATTLE, R"({"deckUnitIDInfo": ["1", "2", "33"]})");
    pushUpdate(false);
    ASSERT_TRUE(game.waitForText(tableText("dialog_back_to_title")));
    EXPECT_EQ(AppData::getInstance()->get(AppDataSnapshot::KEY_BATTLE), "");
}

TEST_F(Download, ARegistrationThatIsRefusedNamesItsCode)
{
    UserData::getInstance()->setID("");
    game.host.script(desktop::Host::Service::PAYMENT_ACCOUNT, desktop::Host::Outcome::FAILURE);
    pushUpdate(false);
    ASSERT_TRUE(game.waitForText("(code 10006)"));
    game.wait(0.3f);
    game.savePicture("download-error");

    // Changed before the tap, because "OK" starts another attempt. That one fails for another
    // reason, and the code on the screen has to change with it.
    game.host.answer("Payment.isAuthorized", false);
    game.tapText("OK");
    EXPECT_TRUE(game.waitForText("(code 2001)"));
}

TEST_F(Download, AnOutdatedClientIsSentToTheStoreAndAskedAgain)
{
    game.server.game.setRequiredClientVersion("99");
    pushUpdate(true);
    ASSERT_TRUE(game.waitForText(tableText("api_client_update_required_error_android")));
    // Lowered before the dialog is confirmed, or the next attempt would be turned away again.
    game.server.game.setRequiredClientVersion("0");
    confirm("api_client_update_required_error_android");
    EXPECT_TRUE(finishes());
}

TEST_F(Download, ThePartnersAnswerIsAwaitedAfterTheReturnFromItsApp)
{
    game.settle(); // no request may be reading the deployment while it changes
    Deployment deployment = Deployment::current();
    // Points the partner's interface at the test's own server, where the script below can answer
    // for it.
    deployment.partnerApiUrl = "http://" + deployment.gameHost;
    Deployment::install(deployment);
    game.server.script("1/partner/otp*", fault::answer(R"({"otp": "once"})"));
    pushUpdate(true);
    ASSERT_TRUE(finishes());

    hasFinished = false;
    AppState::getInstance()->goRequestDavoziOtpState();
    ASSERT_TRUE(game.waitUntil([this] { return steps.back() == AppState::WAIT_DAVOZI_TOKEN_GET; }));
    // Stands for the trip to the partner's app and back. The token is set only 30 steps after the
    // return, so the state has to go on waiting instead of giving up at once.
    game.application.didEnterBackground();
    game.application.willEnterForeground();
    game.step(30);
    UserSettings::setDavoziToken("partner-token");
    UserSettings::setDavoziAuthStatus("success");
    confirm("dialog_success_davozi_connection");
    EXPECT_TRUE(finishes());
    EXPECT_EQ(UserSettings::getDavoziAuthStatus(), "");
}

TEST_F(Download, ARefusedLinkIsSkipped)
{
    // The cancelled link is in place before the update starts. The player is told of it, the
    // update carries on, and no connection call may reach the server.
    UserSettings::setDavoziAuthStatus("cancel");
    pushUpdate(true);
    confirm("dialog_error_get_davozi_token");
    EXPECT_TRUE(finishes());
    EXPECT_TRUE(game.server.arrivals("davozi_connection").empty());
}

}
