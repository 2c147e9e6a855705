/*
 * Drives the option dialog and checks that three things agree: the switch in a row, the setting
 * behind it, and the server or host service where one is involved. The tests open the dialog or
 * add a single row, find the row by its tag, turn its switch and read both sides again. Turning
 * settles before it returns, so a scripted fault has to be in place before the turn that should
 * meet it. Closing and reopening the dialog shows whether a choice outlives the rows that took it.
 */
#include "engine/audio/AudioEngine.h"
#include "engine/controls/ControlSwitch.h"
#include "game/app/SceneBase.h"
#include "game/base/Deployment.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/screens/other/options/OptionDialog.h"
#include "game/screens/other/options/OptionDialogPartsNode.h"
#include "game/ui/dialogs/AbsDialog.h"
#include "game/userdata/friends/Davozi.h"
#include "game/userdata/settings/UserSetting.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/screens/other/OtherScreen.h"
#include "tests/support/HeldAnswer.h"

namespace {

using namespace korvan;
using namespace support;
using desktop::Host;
using Row = OptionDialogPartsNode;

class Options : public OtherScreen {
protected:
    void open()
    {
        OptionDialog::create(token())->show();
        settle();
    }

    // The walk doesn't stop at a match, so the last row with this tag wins. It gives null when the
    // running scene has none.
    Row* row(int id)
    {
        Row* found = nullptr;
        engine::runningScene()->forEachInSubtree([&](engine::Node& node) {
            if (auto* row = dynamic_cast<Row*>(&node); row && row->getTag() == id)
                found = row;
        });
        return found;
    }

    // The row must exist, since its pointer is followed unchecked. A row without a switch gives
    // null, which the callers below don't expect.
    engine::ControlSwitch* control(int id)
    {
        engine::ControlSwitch* found = nullptr;
        row(id)->forEachInSubtree([&](engine::Node& node) {
            if (auto* control = dynamic_cast<engine::ControlSwitch*>(&node))
                found = control;
        });
        return found;
    }

    // The switch runs the other way round from the option: a chosen row has isOn() false.
    bool isChosen(int id) { return !control(id)->isOn(); }

    // As a tap does, wherever the list has scrolled to.
    void turn(int id)
    {
        control(id)->setOn(!control(id)->isOn(), true);
        settle();
    }

    // A setting without a record also reads as 0, so 0 alone doesn't tell a stored choice from a
    // missing one.
    int status(const char* id) { return player.getSetting(id) ? player.getSetting(id)->getStatus() : 0; }
};

}

TEST_F(Options, EachTakesEffectAtOnceAndIsFoundAgain)
{
    // Sound effects are stored as a mute flag, hence the negation. The swap row comes after the
    // split screen row because its switch is enabled by the split.
    const struct {
        int id;
        bool (*isInForce)();
    } OPTIONS[] = {
        { Row::STORY_REPLAY, UserSettings::enableStoryReplay },
        { Row::STORY_SKIP, UserSettings::isStorySkipEnabled },
        { Row::FULL_VOICE, UserSettings::isStoryFullVoiceEnabled },
        { Row::UNIT_VOICES, [] { return UnitVoiceEngine::getInstance()->isUnitVoiceEnabled(); } },
        { Row::LIGHT_GRAPHICS, UserSettings::isBattleLightweightMode },
        { Row::SOUND_EFFECTS, [] { return !UserSettings::isMuteSe(); } },
        { Row::SPLIT_SCREEN, UserSettings::isSplitScreenMode },
        { Row::SPLIT_SCREEN_SWAP, UserSettings::isSplicScreenLeftRightReverse },
    };
    open();
    for (const auto& option : OPTIONS) {
        // The starting value is read, not assumed, so the loop holds whichever way an option is
        // set by default.
        const bool before = option.isInForce();
        EXPECT_EQ(isChosen(option.id), before) << option.id;
        turn(option.id);
        EXPECT_EQ(option.isInForce(), !before) << option.id;
    }
    // The new dialog builds its rows afresh, so what they show must come from the settings and not
    // from the old switches.
    leave();
    open();
    for (const auto& option : OPTIONS)
        EXPECT_EQ(isChosen(option.id), option.isInForce()) << option.id;
}

TEST_F(Options, ATapOnASwitchTurnsIt)
{
    open();
    // A real touch, where turn() sets the control directly. The first tap is expected to enable
    // the replay, so the setting has to start out off.
    tap(control(Row::STORY_REPLAY));
    EXPECT_TRUE(UserSettings::enableStoryReplay());
    tap(control(Row::STORY_REPLAY));
    EXPECT_FALSE(UserSettings::enableStoryReplay());
}

TEST_F(Options, SwappedHalvesNeedASplitScreen)
{
    open();
    EXPECT_FALSE(control(Row::SPLIT_SCREEN_SWAP)->isEnabled());
    turn(Row::SPLIT_SCREEN);
    EXPECT_TRUE(control(Row::SPLIT_SCREEN_SWAP)->isEnabled());
    turn(Row::SPLIT_SCREEN);
    // Set while the split is off, so that the next turn meets it. The halves are then split, yet
    // the swap stays disabled.
    UserSettings::setIsSplitScreenVerticalJumpMode(true);
    turn(Row::SPLIT_SCREEN);
    EXPECT_FALSE(control(Row::SPLIT_SCREEN_SWAP)->isEnabled());
}

TEST_F(Options, TheServerKeepsItsOwnUnlessItRefuses)
{
    // Stored before the dialog opens, so that its rows are built with the quest already cleared.
    device.update("quest_book", R"([{ "b": "20605", "a": "cleared" }])");
    open();
    EXPECT_TRUE(isChosen(Row::SERVER_SETTING_1));
    turn(Row::SERVER_SETTING_1);
    EXPECT_EQ(status("1"), 0);
    // The device alone wouldn't prove much, as a missing record reads as 0 there too. This looks
    // up the row on the server.
    EXPECT_EQ(look().find("user_setting", "setting_id", "1").integer("status"), 0);

    // Scripted after the first setting went through, so the refusal meets the second one.
    server.script("user/setting", fault::error(10100102));
    allowInLog("user/setting");
    turn(Row::SERVER_SETTING_2);
    EXPECT_TRUE(isChosen(Row::SERVER_SETTING_2));
    // One call came from the first setting and one from the refused second. A third would mean
    // that the switch, on going back, had sent a request of its own.
    EXPECT_EQ(countCalls("user/setting"), 2u) << "turning it back is no wish of the player's";
}

TEST_F(Options, FollowTheServerWhenAnAnswerWasLost)
{
    device.update("quest_book", R"([{ "b": "20605", "a": "cleared" }])");
    open();
    // Just one answer is lost, so the second setting's request gets through and its outcome also
    // corrects the first row.
    server.script("user/setting", fault::lostAnswer(), 1);
    allowInLog("user/setting");
    turn(Row::SERVER_SETTING_1);
    EXPECT_TRUE(isChosen(Row::SERVER_SETTING_1)) << "as far as the device knows";
    choose("OK");
    turn(Row::SERVER_SETTING_2);
    EXPECT_FALSE(isChosen(Row::SERVER_SETTING_1));
    EXPECT_FALSE(isChosen(Row::SERVER_SETTING_2));
}

TEST_F(Options, TheLinkWithDavoziEndsHereAndBeginsInTheApp)
{
    open();
    ASSERT_TRUE(isChosen(Row::DAVOZI));
    // The answer is empty and carries no new state of the link, so the row has to change without
    // it.
    server.script("davozi_connection", fault::answer("{}"), 1);
    turn(Row::DAVOZI);
    EXPECT_TRUE(answer("option_davozi_disconnect_message"));
    EXPECT_FALSE(isChosen(Row::DAVOZI)) << "also when the new row comes later";

    turn(Row::DAVOZI);
    EXPECT_FALSE(isChosen(Row::DAVOZI)) << "until the app has said so";
    EXPECT_TRUE(answer("dialog_warning_external_page", "No")) << "without the app, its store";
    device.host.script(Host::Service::PARTNER_APP, Host::Outcome::SUCCESS);
    turn(Row::DAVOZI);
    EXPECT_TRUE(says("dialog_modal46.1"));

    // Whoever has left meanwhile hears nothing of the app.
    Deployment deployment = Deployment::current();
    // Points the partner's interface at the game's own host, where the test server can hold back
    // the request for the password. It must be installed before Link is tapped.
    deployment.partnerApiUrl = "http://" + deployment.gameHost;
    Deployment::install(deployment);
    HeldAnswer password(server, "1/partner/otp*", fault::noAnswer());
    tapText("Link");
    // The scene may change only once the request is under way, or there would be no late answer to
    // test.
    ASSERT_TRUE(waitUntil([&] { return password.isAsked(); }));
    Stage::open(SceneBase::create());
    password.letGo();
    settle();
    EXPECT_FALSE(findFront<AbsDialog>());
}

TEST_F(Options, ThePaymentServiceKeepsTheSpendingWarning)
{
    auto add = [this] {
        // The row is added without its dialog. The call needs this-> because the lambda's own name
        // hides the inherited add.
        auto row = this->add(Row::create(token(), Row::PURCHASE_ALERT));
        row->setNotifyDismissCallback([this] { note("closed"); });
        settle();
    };
    add();
    EXPECT_FALSE(isChosen(Row::PURCHASE_ALERT));
    turn(Row::PURCHASE_ALERT);
    EXPECT_TRUE(row(Row::PURCHASE_ALERT)->getAlertSetting().purchaseAlert());

    device.host.script(Host::Service::PAYMENT_ACCOUNT, Host::Outcome::FAILURE);
    turn(Row::PURCHASE_ALERT);
    // The host's error code is filled into the text, so the comparison covers the code as well.
    EXPECT_TRUE(shows(tableText("dialog_error_unknown_needs_retry", Host::PAYMENT_ACCOUNT_ERROR)));
    tapText("OK");
    settle();
    EXPECT_EQ(trail, "closed");

    // No answer will come, so the notice that OK closes can only stem from the row giving up. The
    // wait of 61 is there to outlast its patience.
    device.host.script(Host::Service::PAYMENT_ACCOUNT, Host::Outcome::NO_ANSWER);
    turn(Row::PURCHASE_ALERT);
    wait(61);
    EXPECT_TRUE(tapText("OK")) << "nobody waits for ever";
    settle();
    // The trail gathers notes with a space between them; each of the two failures has closed the
    // row once.
    EXPECT_EQ(trail, "closed closed");
}
