/*
 * Plays the account dialogs against a test server: choosing an account, changing its password,
 * moving the device to another account, and moving a player through the payment service. Each test
 * begins with a loaded player and with "rider_two" already taken by another rider. The tests fill
 * in a dialog's two fields, confirm, and check the message that answers, often after scripting a
 * fault for the next request. Steps are followed by settle() before their outcome is read, because
 * requests and dialogs finish later than the call that starts them.
 */
#include "game/base/StringResource.h"
#include "game/platform/storvex/Payment.h"
#include "game/screens/other/MigrationConfirmDialog.h"
#include "game/screens/other/MigrationRequestDialog.h"
#include "game/screens/other/MigrationVerifyDialog.h"
#include "game/screens/other/OtherMenuLayer.h"
#include "game/screens/other/account/MigrationStartDialog.h"
#include "game/userdata/UserData.h"
#include "game/userdata/appdata/AppDataSnapshot.h"
#include "game/userdata/player/AccountPasswordUtil.h"
#include "game/userdata/settings/boundAccount.h"
#include "tests/support/GameCalls.h"
#include "tests/support/OnlineScreen.h"
#include "tests/support/Rider.h"
#include "tests/support/findField.h"

namespace {

using namespace korvan;
using namespace support;
using Mode = MigrationVerifyDialog::Mode;

// Has to pass the dialogs' own format check, which refuses "under_score" for instance. Otherwise
// the tests would stop at the format message and never reach the server.
constexpr char PASSWORD[] = "Lantern24";

// A registered player in front of the account's dialogs. Somebody else has the account "rider_two".
class Account : public testing::Test, public OnlineScreen {
protected:
    // Failures are reported with EXPECT here, since the ASSERT macros return from the function and
    // cannot be used in a constructor.
    explicit Account(engine::Size display = NORMAL_DISPLAY)
        : OnlineScreen(display)
    {
        call("user_data");
        settle();
        const auto params = server::json::object(
            { { "migration_account", "rider_two" }, { "password", AccountPasswordUtil::encryptOriginPwd(PASSWORD) } });
        EXPECT_EQ(other.call("migration/register", params).getErrorCode(), 0);
    }

    // The entry itself decides what opens: the dialog for choosing an account while there is none,
    // and MigrationStartDialog once one has been chosen.
    void openMenuEntry()
    {
        OtherMenuLayer::newUserMigration(token());
        settle();
    }

    // Goes round the menu entry, so a mode can be tried whatever the state of the account.
    void openAccountDialog(Mode mode)
    {
        MigrationVerifyDialog::create(mode)->show();
        settle();
    }

    // The fields are found by their tags, and their meaning depends on the mode: account and
    // password when binding or switching, old and new password when changing it. Setting the text
    // replaces what an earlier try left there.
    void fillIn(const std::string& first, const std::string& second)
    {
        findField(*this, 7)->setText(first);
        findField(*this, 11)->setText(second);
        EXPECT_TRUE(tapText("Yes"));
        settle();
    }

    // The player of this device, as the payment service describes them to another one.
    storvex::MigrationCodeVerifyResult offerPlayer()
    {
        storvex::MigrationCodeVerifyResult found;
        auto* service = storvex::Payment::getInstance();
        // The registration has to be finished before the same name can be verified, hence the
        // settle between the two.
        service->registerMigrationUserAccount("outside", PASSWORD, nullptr, nullptr);
        settle();
        // The callback writes to a local variable by reference, so it has to run before this
        // method returns. If it isn't called, the caller gets the result as it was first
        // constructed.
        service->verifyMigrationUserAccount(
            "outside", PASSWORD, [&](const auto& result) { found = storvex::MigrationCodeVerifyResult(result); },
            nullptr);
        settle();
        return found;
    }

    // Success shows up as "moved" in the trail, so a test can tell a finished move from a dialog
    // that merely closed.
    void askToMove(const storvex::MigrationCodeVerifyResult& source)
    {
        const auto question = MigrationRequestDialog::create();
        question->setVerifyResult(source);
        question->setSuccessCallback([this] { note("moved"); });
        question->show();
        settle();
    }

    // What a move must not touch unless it succeeds.
    std::string describeDevice() const
    {
        // One string for everything, so a single comparison before and after covers it and a
        // failure prints both states.
        return fmt::format("{} {} {} {} {} {}", player.getID(), player.getName(), player.getLevel(), player.getHC(),
            getBoundAccount(), AppData::getInstance()->get(AppDataSnapshot::KEY_BATTLE));
    }

    // The order matters: the account chosen in the first steps is what makes the menu entry open
    // the start dialog later on.
    void takePictures()
    {
        openMenuEntry();
        savePicture("account-bind");
        fillIn("rider_one", PASSWORD);
        savePicture("account-ready");
        EXPECT_TRUE(tapText("OK"));
        settle();
        openMenuEntry();
        savePicture("account-start");
        EXPECT_TRUE(tapText("New password"));
        settle();
        savePicture("account-password");
        EXPECT_TRUE(tapText("No"));
        settle();
        MigrationConfirmDialog::create()->show();
        settle();
        savePicture("account-confirm");
        back();
        settle();
        askToMove(offerPlayer());
        savePicture("account-request");
    }

    // Made before the constructor's body runs, which already calls through it. The server belongs
    // to the base class and so exists by then.
    Rider other{ server };
    UserData& player = *UserData::getInstance();
};

// A test fixture is created without arguments, so the wide display needs a class of its own to
// pass it on.
class WideAccount : public Account {
protected:
    WideAccount()
        : Account(WIDE_DISPLAY)
    {
    }
};

}

TEST_F(Account, LooksAsItShould)
{
    takePictures();
}

TEST_F(WideAccount, LooksAsItShould)
{
    takePictures();
}

TEST_F(Account, IsChosenOnceAndThenHasANewPassword)
{
    openMenuEntry();
    fillIn("rider_two", PASSWORD);
    EXPECT_TRUE(answer("dialog_account_duplicated_error"));
    // The fault holds for one request. The first "Yes" for "rider_one" is refused, and the second
    // succeeds with nothing typed again.
    server.script("migration/register", fault::error(19150104), 1);
    fillIn("rider_one", PASSWORD);
    EXPECT_TRUE(answer("dialog_error_platform_incorrect"));
    EXPECT_EQ(findField(*this, 7)->getText(), "rider_one") << "what was typed stays";
    EXPECT_TRUE(tapText("Yes"));
    settle();
    EXPECT_TRUE(shows("rider_one"));
    EXPECT_EQ(getBoundAccount(), "rider_one");
    EXPECT_TRUE(tapText("OK"));
    settle();

    // The device may have forgotten; the server hasn't.
    setBoundAccount("");
    openMenuEntry();
    EXPECT_TRUE(findFront<MigrationStartDialog>());
    EXPECT_TRUE(shows("rider_one"));
    EXPECT_TRUE(tapText("New password"));
    settle();
    // A wrong old password leaves the dialog open, so the next line can fill in the same one
    // again.
    fillIn("NotMyPassword", "Lantern25");
    EXPECT_TRUE(answer("dialog_migration_error_06"));
    fillIn(PASSWORD, "Lantern25");
    EXPECT_TRUE(answer("dialog_change_password_complete"));
    EXPECT_FALSE(findFront<MigrationVerifyDialog>());
}

TEST_F(Account, TakesANewPasswordWhoseAnswerWasLost)
{
    openMenuEntry();
    fillIn("rider_one", PASSWORD);
    EXPECT_TRUE(answer("OK"));
    openMenuEntry();
    EXPECT_TRUE(tapText("New password"));
    settle();
    allowInLog("migration/password");
    // The server carries out the change and only its answer gets lost. The second try therefore
    // names an old password that has already been replaced, and still has to be accepted.
    server.script("migration/password", fault::lostAnswer(), 1);
    fillIn(PASSWORD, "Lantern25");
    EXPECT_TRUE(answer("api_generic_error_communication_traffic"));
    call("mail/get"); // as the home's polls do
    fillIn(PASSWORD, "Lantern25");
    EXPECT_TRUE(answer("dialog_change_password_complete"));
}

TEST_F(Account, IsShownThatALostAnswerHasChosen)
{
    allowInLog("migration/register");
    server.script("migration/register", fault::lostAnswer(), 1);
    openMenuEntry();
    fillIn("rider_one", PASSWORD);
    EXPECT_TRUE(answer("api_generic_error_communication_traffic"));
    // The lost request has already bound the account, so this one comes too late, even with
    // another password. The dialog says that it is outdated and closes, and the menu entry then
    // finds the account.
    fillIn("rider_one", "Lantern25");
    EXPECT_TRUE(answer("api_outdated_screen_error"));
    EXPECT_FALSE(findFront<MigrationVerifyDialog>());
    openMenuEntry();
    EXPECT_TRUE(findFront<MigrationStartDialog>());
    EXPECT_TRUE(shows("rider_one"));
}

TEST_F(Account, RefusesWordsOfTheWrongFormItself)
{
    struct Case {
        Mode mode;
        const char* first;
        const char* second;
        const char* textKey;
    };
    constexpr char LONG_WORD[] = "a2345678901234567890123456789012";
    // The refused account names have 7 characters, a hyphen, and 17 characters. "rider_one", with
    // 9 and an underscore, is accepted elsewhere. For passwords the underscore itself is refused,
    // and so is an empty one.
    const Case cases[] = {
        { Mode::BIND, "seven_7", PASSWORD, "dialog_account_format_error" },
        { Mode::BIND, "rider-one", PASSWORD, "dialog_account_format_error" },
        { Mode::BIND, "seventeen_letters", PASSWORD, "dialog_account_format_error" },
        { Mode::SWITCH, "rider_one", "under_score", "dialog_migration_error_02" },
        { Mode::SWITCH, "rider_one", "", "dialog_migration_error_02" },
        { Mode::CHANGE_PASSWORD, "under_score", PASSWORD, "dialog_migration_error_02" },
        { Mode::CHANGE_PASSWORD, LONG_WORD, "short", "dialog_migration_error_02" },
    };
    for (const auto& [mode, first, second, textKey] : cases) {
        SCOPED_TRACE(fmt::format("{} {}", first, second));
        openAccountDialog(mode);
        fillIn(first, second);
        EXPECT_TRUE(answer(textKey));
        EXPECT_EQ(findField(*this, 7)->getText(), first);
        back();
        settle();
    }
    // The refusals come from the dialog: not one of these words was sent.
    EXPECT_TRUE(server.arrivals("migration/*").empty());
    // A fixed example, because the constructor registers through the same function and would
    // simply change along with it.
    EXPECT_EQ(AccountPasswordUtil::encryptOriginPwd("abc"), "wWJL");
}

TEST_F(Account, AMoveThatFailsLeavesTheDeviceAsItWas)
{
    struct Case {
        const char* name;
        // Empty when the server is to answer by its own rules.
        std::optional<server::Fault> fault;
        const char* account;
        const char* password;
        const char* textKey; // of the message; "" for none
    };
    const Case cases[] = {
        { "wrong password", {}, "rider_two", "Lantern25", "dialog_migration_error_06" },
        { "no such account", {}, "rider_none", PASSWORD, "dialog_migration_error_06" },
        { "the player's own account", {}, "rider_one", PASSWORD, "dialog_error_switch_same_account" },
        { "of another store", fault::error(19150104), "rider_two", PASSWORD, "dialog_error_platform_incorrect" },
        { "no player in the answer", fault::answer("{}"), "rider_two", PASSWORD, "" },
        { "lost connection", fault::noAnswer(), "rider_two", PASSWORD, "api_generic_error_communication_traffic" },
        { "lost answer", fault::lostAnswer(), "rider_two", PASSWORD, "api_generic_error_communication_traffic" },
    };
    allowInLog("");
    openMenuEntry();
    fillIn("rider_one", PASSWORD);
    EXPECT_TRUE(tapText("OK"));
    AppData::getInstance()->put(AppDataSnapshot::KEY_BATTLE, R"({ "quest": 1 })");
    settle();

    // Taken after the account is bound and the battle stored, so both are part of what must stay
    // the same.
    const std::string before = describeDevice();
    for (const auto& [name, fault, account, password, textKey] : cases) {
        SCOPED_TRACE(name);
        if (fault)
            server.script("migration/migrate", *fault, 1);
        openAccountDialog(Mode::SWITCH);
        fillIn(account, password);
        // Looks at the first character: for "" that is the terminating zero, and no message is
        // expected.
        if (*textKey)
            EXPECT_TRUE(answer(textKey));
        EXPECT_EQ(describeDevice(), before);
        EXPECT_TRUE(findFront<MigrationVerifyDialog>());
        EXPECT_TRUE(tapText("No"));
        settle();
        // An unchanged device isn't enough. The server must also still accept it, which matters
        // most after the lost answer, when the server has acted and the device doesn't know.
        EXPECT_EQ(call("user_data")->getErrors().size(), 0u) << "the device is still the player's";
    }
}

TEST_F(Account, OfThePaymentServiceBringsItsPlayerToADeviceWithoutOne)
{
    const storvex::MigrationCodeVerifyResult source = offerPlayer();
    // A copy, because the player's id is cleared below and compared with this one at the end.
    const std::string id = player.getID();
    ASSERT_EQ(source.sourceXUID(), id);
    askToMove(source);
    EXPECT_TRUE(tapText("Yes"));
    settle();
    EXPECT_TRUE(shows(tableText("dialog_modal37.3_2"))) << "there is somebody here";
    EXPECT_TRUE(shows(tableText("dialog_leaves_for_good")));
    back();
    settle();

    // From here on the device has no player, so the question no longer warns of somebody being
    // replaced.
    player.setID("");
    askToMove(storvex::MigrationCodeVerifyResult("", "", "12", {}));
    EXPECT_TRUE(answer("dialog_migration_error_09"));
    EXPECT_FALSE(findFront<MigrationRequestDialog>());

    allowInLog("");
    // Stays in force until the call with 0 below lifts it.
    device.host.refuse("Payment.requestMigration", 7012);
    askToMove(source);
    EXPECT_TRUE(tapText("Yes"));
    EXPECT_TRUE(answer("dialog_migration_error_08"));
    EXPECT_FALSE(findFront<MigrationRequestDialog>());
    // Joined so that one check covers both: no id was taken over and no success was noted.
    EXPECT_EQ(player.getID() + trail, "");

    device.host.refuse("Payment.requestMigration", 0);
    askToMove(source);
    EXPECT_TRUE(tapText("Yes"));
    settle();
    EXPECT_EQ(player.getID(), id);
    EXPECT_EQ(trail, "moved");
}
