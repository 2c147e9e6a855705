/*
 * Makes server calls fail and checks what the player then gets: which dialogs, in which order, and
 * where the game goes afterwards. A test scripts a fault for the "time" call, lets the call handle
 * its errors and answers the dialogs. Events are written as words into screen.trail, which the
 * update opener and the caller's report both add to. Comparing the whole trail checks their order
 * and that nothing extra happened.
 */
#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/base/StringResource.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"
#include "game/userdata/appdata/AppDataSnapshot.h"
#include "tests/support/GameCalls.h"
#include "tests/support/OnlineScreen.h"

namespace {

using namespace korvan;
using namespace support;
using engine::Director;

// Keys of the text table, not the words on screen. The tests turn them into words with tableText
// or give them to screen.answer.
constexpr const char* NO_CONNECTION = "api_generic_error_communication_traffic";
constexpr const char* NO_STAMINA = "api_stamina_is_not_enough_error";
constexpr const char* MAINTENANCE = "api_under_maintenance_error";
constexpr const char* MASTER_UPDATE = "api_master_update_required_error";

// A scene whose run would be lost by going to the title. With it running, an update ends in
// "repeat" instead of "returnToHome", and an unknown error in "givenUp" instead of "title".
struct UnsavedRun : SceneBase {
    bool isLostAtTitle() const override { return true; }
};

class ServerErrorDialogsTest : public testing::Test {
protected:
    // The update is replaced by a note and an empty scene that calls onFinished from its
    // scheduler. Nothing here pops that scene, so the way back to the caller is left to the code
    // under test.
    ServerErrorDialogsTest()
    {
        openers::pushMasterDataUpdate = [this](bool, std::function<void()> onFinished) {
            screen.note("update");
            auto scene = SceneBase::create();
            scene->scheduleOnce("download", 0, onFinished);
            Director::getInstance().pushScene(scene);
        };
    }

    // The request is gone before its dialogs are answered.
    void fail(server::Fault fault, bool returnHome = true, bool silent = false)
    {
        // Each failure starts with an empty trail, so tests that fail several times in a loop can
        // compare whole trails.
        screen.trail.clear();
        screen.server.script("time", std::move(fault), 1);
        auto report = [this](bool mayRepeat) { screen.note(mayRepeat ? "repeat" : "givenUp"); };
        call("time")->handleErrors(report, returnHome, true, silent);
        screen.settle();
    }

    CommonDialog* dialog() { return screen.findFront<CommonDialog>(); }

    OnlineScreen screen;
};

TEST_F(ServerErrorDialogsTest, ShowsEachErrorInTurnAndThenDoesWhatTheyAsk)
{
    struct Shown {
        std::string text;
        bool isCancelable;
    };
    struct Case {
        std::vector<int> codes;
        std::vector<Shown> dialogs;
        std::string follows;
    };
    // The codes of a row arrive in one refusal. In the third row four codes give three dialogs, as
    // 10440101 shows none, and the stamina text loses its cancel button once maintenance has come
    // before it. In the fourth the update decides what follows, although maintenance came first.
    // After 10650113 or 12345678 the stamina error is no longer shown.
    const Case cases[] = {
        { { 10380101 }, { { NO_STAMINA, true } }, "givenUp" },
        { { 10400101, 10460107 }, {}, "givenUp" },
        { { 10380101, 10100101, 10440101, 10380101 },
            { { NO_STAMINA, true }, { MAINTENANCE, false }, { NO_STAMINA, false } }, "title" },
        { { 10100101, 10100205 }, { { MAINTENANCE, false }, { MASTER_UPDATE, false } }, "update returnToHome" },
        { { 10100203 }, { { "api_client_update_required_error_android", false } }, "givenUp" },
        { { 10300113 }, { { "api_maintenance_gacha", false } }, "returnToHome" },
        { { 10650113, 10380101 }, { { "api_raid_battle_limit_is_already_expired", false } }, "returnToHome" },
        { { 19110104 }, { { "(error 19110104)", true } }, "givenUp" },
        { { 12345678, 10380101 }, { { "(error 12345678)", false } }, "title" },
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.codes.front());
        fail(fault::error(each.codes));
        if (each.dialogs.size() == 1 || each.codes.front() == 10100101)
            screen.savePicture("error-" + std::to_string(each.codes.front()));
        for (const Shown& expected : each.dialogs) {
            ASSERT_TRUE(dialog());
            // The cancel button and the back key must agree, or a dialog that insists on its OK
            // could be left with the key.
            EXPECT_EQ(dialog()->getCancelButton()->isVisible(), expected.isCancelable);
            EXPECT_EQ(dialog()->getAndroidBackButtonEnabled(), expected.isCancelable);
            // Nothing may be reported or opened while a dialog of the same refusal is still
            // waiting.
            EXPECT_EQ(screen.trail, "");
            ASSERT_TRUE(screen.answer(expected.text));
        }
        EXPECT_EQ(screen.trail, each.follows);
        EXPECT_FALSE(dialog());
    }
}

// The count of unanswered calls lives on between calls. Four give the usual text and "givenUp",
// the fifth another text and "title". Then it starts afresh, since the next way to close begins at
// 1 again in the same test.
TEST_F(ServerErrorDialogsTest, TheFifthUnansweredCallInARowLeadsToTheTitleHoweverItsDialogIsClosed)
{
    const std::function<void()> waysToClose[] = {
        [&] { screen.tapText("OK"); },
        [&] { screen.tap(dialog()->getCancelButton()); },
        [&] { screen.back(); },
    };
    for (const auto& close : waysToClose) {
        for (int count = 1; count <= 5; ++count) {
            fail(fault::noAnswer());
            ASSERT_TRUE(
                screen.shows(tableText(count < 5 ? NO_CONNECTION : "api_generic_error_2_communication_traffic")));
            // The array decays to the address of its first element, so only the first way to close
            // takes pictures, for counts 4 and 5.
            if (&close == waysToClose && count >= 4)
                screen.savePicture("error-unanswered-" + std::to_string(count));
            close();
            screen.settle();
            EXPECT_EQ(screen.trail, count < 5 ? "givenUp" : "title");
        }
    }
}

// Two errors are sent, but closing the first dialog without OK also drops the maintenance dialog
// behind it. The caller must still hear about it, even when the dialog merely vanishes with its
// scene.
TEST_F(ServerErrorDialogsTest, WhoeverWaitsHearsThatARefusalWasClosedWithoutItsOk)
{
    const std::function<void()> waysToClose[] = {
        [&] { screen.tap(dialog()->getCancelButton()); },
        [&] { screen.back(); },
        [&] { Director::getInstance().replaceScene(SceneBase::create()); },
    };
    for (const auto& close : waysToClose) {
        fail(fault::error({ 10380101, 10100101 }));
        close();
        screen.settle();
        EXPECT_FALSE(dialog());
        EXPECT_EQ(screen.trail, "givenUp");
    }
}

TEST_F(ServerErrorDialogsTest, AnUpdateThatStaysComesBackToTheCallingScene)
{
    // The reference keeps the scene alive, so its address can't be reused by another scene before
    // the comparison.
    engine::Ref caller = engine::runningScene();
    fail(fault::error(10100206), false);
    ASSERT_TRUE(screen.answer("api_asset_update_required_error"));
    EXPECT_EQ(screen.trail, "update repeat");
    EXPECT_EQ(engine::runningScene(), caller.get());
}

// One dialog serves both calls. Its OK runs a single update and tells both that they may repeat;
// losing the scene tells both that they may not. The format prints the bool as 1 or 0.
TEST_F(ServerErrorDialogsTest, CallsThatAreRefusedForTheSameNewDataSayItOnceAndAllGoOn)
{
    struct Case {
        std::function<void()> answer;
        const char* trail;
    };
    const Case cases[] = {
        { [&] { EXPECT_TRUE(screen.answer(MASTER_UPDATE)); }, "update first:1 second:1" },
        { [] { Director::getInstance().replaceScene(SceneBase::create()); }, "first:0 second:0" },
    };
    for (const auto& [answer, trail] : cases) {
        screen.trail.clear();
        screen.server.script("time", fault::error(10100205), 2);
        // The callback copies name, because it runs after the loop variable has gone.
        for (const char* name : { "first", "second" })
            call("time")->handleErrors(
                [=, this](bool mayRepeat) { screen.note(fmt::format("{}:{:d}", name, mayRepeat)); }, false);
        screen.settle();
        answer();
        screen.settle();
        EXPECT_FALSE(dialog());
        EXPECT_EQ(screen.trail, trail);
    }
}

// The notice is shown once per scene, not once in all: the one below can't be reached while it is
// covered, so the second refusal needs its own. The first must still be there after the pop.
TEST_F(ServerErrorDialogsTest, NewDataIsToldAgainOnASceneThatHasCoveredTheNotice)
{
    fail(fault::error(10100205), false);
    Director::getInstance().pushScene(SceneBase::create());
    screen.step();
    fail(fault::error(10100205), false);
    EXPECT_TRUE(screen.answer(MASTER_UPDATE));
    Director::getInstance().popScene();
    EXPECT_TRUE(screen.answer(MASTER_UPDATE)) << "whoever was refused below still waits";
}

TEST_F(ServerErrorDialogsTest, ARideGoesOnAfterAnUpdate)
{
    // With this flag the update ends in "repeat", although fail asks to return home by default.
    SceneBase::getRunning()->setSkipReboot(true);
    fail(fault::error(10100205));
    ASSERT_TRUE(screen.answer(MASTER_UPDATE));
    EXPECT_EQ(screen.trail, "update repeat");
}

TEST_F(ServerErrorDialogsTest, TheStoryBeforeAPaidRideGoesOnAfterAnUpdate)
{
    Director::getInstance().replaceScene(engine::create<UnsavedRun>());
    screen.step();
    fail(fault::error(10100205));
    ASSERT_TRUE(screen.answer(MASTER_UPDATE));
    EXPECT_EQ(screen.trail, "update repeat");
}

// The unknown code 12345678 leads to the title elsewhere. Here it gets a milder text and only
// gives up, while the other two errors still cost the run.
TEST_F(ServerErrorDialogsTest, OnlyWhoeverCannotPlayOnHereLosesARunThatIsNotSaved)
{
    const struct {
        int code;
        const char* text;
        const char* follows;
    } CASES[] = {
        { 12345678, "api_generic_error2", "givenUp" },
        { 10100204, "api_broken_signature_chain_error", "title" },
        { 19130105, "dialog_migration_error_12", "title" },
    };
    Director::getInstance().replaceScene(engine::create<UnsavedRun>());
    screen.step();
    for (const auto& [code, text, follows] : CASES) {
        fail(fault::error(code));
        EXPECT_TRUE(screen.shows(tableText(text, code))) << code;
        screen.tapText("OK");
        screen.settle();
        EXPECT_EQ(screen.trail, follows) << code;
    }
}

// In that frame the scene of the update is still the running one.
TEST_F(ServerErrorDialogsTest, WhatIsSaidRightAfterAnUpdateIsSeen)
{
    screen.server.script("time", fault::error(10100205), 1);
    // The callback shows its dialog while the update's scene is still on top. The dialog must
    // outlast that scene.
    call("time")->handleErrors([](bool) { CommonDialog::create(nullptr, "And now?")->show(); }, false);
    ASSERT_TRUE(screen.answer(MASTER_UPDATE));
    screen.settle();
    EXPECT_TRUE(screen.shows("And now?"));
}

TEST_F(ServerErrorDialogsTest, ShowsNothingToASilentCallerOrForAnUpdateAtTheTitle)
{
    fail(fault::noAnswer(), true, true);
    EXPECT_EQ(screen.trail, "givenUp");
    // At the title the call may simply be repeated: no dialog, and no "update" in the trail.
    openers::isTitleSceneRunning = [] { return true; };
    fail(fault::error(10100205));
    EXPECT_EQ(screen.trail, "repeat");
    EXPECT_FALSE(dialog());
}

TEST_F(ServerErrorDialogsTest, OnAFullDeviceAFailureNamesTheRoomThatIsMissing)
{
    // 1 << 19 bytes are 0.5 MB. The dialog asks for 1.50 MB more, so 2 MB are wanted in all.
    screen.device.host.answer("KorvanActivity.getAvailableSize", int64_t(1) << 19);
    fail(fault::status(500));
    screen.savePicture("error-full-device");
    ASSERT_TRUE(screen.answer("free 1.50 MB"));
    EXPECT_EQ(screen.trail, "givenUp");
}

// The saved battle and the user's ID must be gone while the dialog is still open, so the checks
// stand before the answer.
TEST_F(ServerErrorDialogsTest, ARefusedLoginIsForgottenBeforeAnyOk)
{
    AppData::getInstance()->put(AppDataSnapshot::KEY_BATTLE, "half a race");
    fail(fault::error(10100201));
    EXPECT_EQ(AppData::getInstance()->get(AppDataSnapshot::KEY_BATTLE), "");
    EXPECT_EQ(UserData::getInstance()->getID(), "");
    ASSERT_TRUE(screen.answer("(error 10100201)"));
    EXPECT_EQ(screen.trail, "title");
}

}
