/*
 * Checks the purchase history and the age dialog against a scripted payment service. Purchases are
 * made through the game's own payment call, then read back in the history scene, whose page
 * requests can be followed in the host's transcript. A refusal set on a host method stays until it
 * is set to 0, so tests that go on afterwards have to lift it. The remaining tests cover the texts
 * for rows and for the age on record.
 */
#include "game/platform/sdk/SdkJniHelper.h"
#include "game/platform/storvex/Payment.h"
#include "game/screens/other/OtherMenuLayer.h"
#include "game/screens/other/account/OtherAgeConfirmDialog.h"
#include "game/screens/other/account/OtherPurchaseHistoryDialog.h"
#include "game/screens/other/account/OtherPurchaseHistoryScene.h"
#include "game/screens/other/account/transactionTexts.h"
#include "game/ui/header/HeaderNode.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/screens/other/OtherScreen.h"
#include "tests/support/Ears.h"

namespace {

using namespace korvan;
using namespace support;
using testing::EndsWith;
using testing::HasSubstr;

// What the payment service knows of the player.
class Purchases : public OtherScreen {
protected:
    using OtherScreen::OtherScreen;

    void buy(int count)
    {
        // The products take turns. With 11 purchases the first three are bought three times each
        // and the last one twice.
        constexpr const char* PRODUCTS[] = { "gems_large", "gems_small", "com.zelmar.korvan.ticket", "gems_medium" };
        for (int bought = 0; bought < count; ++bought) {
            PayParams payment;
            payment.productId = PRODUCTS[bought % std::size(PRODUCTS)];
            SdkJniHelper::getInstance()->pay(payment, nullptr);
        }
        settle();
    }

    void open()
    {
        engine::Director::getInstance().pushScene(OtherPurchaseHistoryScene::create(token()));
        settle();
    }

    void refresh()
    {
        tap(findFront<HeaderNode>()->getRefreshButton());
        settle();
    }

    // Where the page that was asked for last begins.
    std::string lastPage() const { return device.host.transcript("DepositBook.queryHistory").back(); }

    void takePictures()
    {
        OtherMenuLayer::create(token())->show();
        settle();
        choose("Account");
        choose("Purchases");
        savePicture("purchases-none");
        leave();
        // Eleven is more than a page of eight, so there is an older page, with three purchases on
        // it.
        buy(11);
        choose("Purchases");
        savePicture("purchases-first");
        choose("Older");
        savePicture("purchases-last");
        choose("A Sack of Gems");
        savePicture("purchases-one");
        // The first leave closes the single purchase and the second the history, which brings back
        // the menu with the age entry.
        leave();
        leave();
        choose("Your Age");
        savePicture("purchases-age");
    }
};

using WidePurchases = Wide<Purchases>;

}

TEST_F(Purchases, LookAsTheyShould)
{
    takePictures();
}

TEST_F(WidePurchases, LookAsTheyShould)
{
    takePictures();
}

TEST_F(Purchases, AreTurnedPageByPageAndAFailureTurnsNone)
{
    // Twenty purchases fill pages that begin at 0, 8 and 16. The last holds four, so nothing older
    // is offered there.
    buy(20);
    open();
    EXPECT_FALSE(shows("Newer"));
    // The failed turn must not move the page on: the next request has to begin at 8, not at 16.
    device.host.refuse("DepositBook.queryHistory", 77);
    choose("Older");
    EXPECT_FALSE(shows("Newer"));
    device.host.refuse("DepositBook.queryHistory", 0);
    choose("Older");
    EXPECT_THAT(lastPage(), HasSubstr("(8, 8"));
    choose("Older");
    EXPECT_THAT(lastPage(), HasSubstr("(16, 8"));
    EXPECT_FALSE(shows("Older"));
    choose("Newer");
    EXPECT_THAT(lastPage(), HasSubstr("(8, 8"));
    refresh();
    EXPECT_THAT(lastPage(), HasSubstr("(0, 8"));

    // One step and no settling, to catch the sound of the tap itself.
    tap(findFront<HeaderNode>()->getRefreshButton());
    step();
    EXPECT_EQ(Ears::hear(), "decide01");
}

TEST_F(Purchases, ThatCannotBeReadAreExplained)
{
    // The last column is the trail expected after the message is answered: "title" where the error
    // sends the player to the title, empty where the history stays open.
    const struct {
        const char* method;
        int code;
        const char* textKey;
        const char* trail;
    } CASES[] = {
        { "Shop.restorePurchaseTransaction", 5, "dialog_restore_error", "" },
        { "Shop.restorePurchaseTransaction", 20, "dialog_migration_error_12", "title" },
        { "Shop.queryTicketStatus", 5, "dialog_refresh_failure_message", "title" },
        { "Shop.queryTicketStatus", 28001, "dialog_migration_error_12", "title" },
    };
    open();
    for (const auto& each : CASES) {
        SCOPED_TRACE(fmt::format("{} {}", each.method, each.code));
        // The trail would otherwise carry the previous case's "title" into this one.
        trail.clear();
        device.host.refuse(each.method, each.code);
        refresh();
        EXPECT_TRUE(answer(each.textKey));
        EXPECT_EQ(trail, each.trail);
        device.host.refuse(each.method, 0);
    }
    leave();
    // Set while the scene is closed, because this error is expected on opening and not on a
    // refresh.
    device.host.refuse("DepositBook.queryBalance", 20);
    open();
    EXPECT_TRUE(answer("dialog_migration_error_12"));
}

TEST_F(Purchases, ThatASilentServiceDoesNotRefreshAreExplained)
{
    open();
    // Silence has to end in the same message as the refusal with code 5 above.
    device.host.refuse("Shop.restorePurchaseTransaction", desktop::Host::SILENT);
    refresh();
    wait(61);
    EXPECT_TRUE(answer("dialog_restore_error"));
}

TEST_F(Purchases, AreWrittenToFitTheirRows)
{
    EXPECT_EQ(getDateString("2017-04-01 09:05:00"), "2017/04/01 09:05");
    EXPECT_EQ(getReasonString(std::string(24, 'a')), std::string(24, 'a'));
    // A reason of 24 characters stands whole. One of 25 keeps its first 23 and gains three dots.
    EXPECT_EQ(getReasonString(std::string(25, 'a')), std::string(23, 'a') + "...");
    // Gains carry a plus sign, zero has none, and anything above 99,999 is shown as that. The
    // amount of 2 to the power of 40 would be lost in 32 bits.
    const std::pair<int64_t, const char*> AMOUNTS[] = { { 1200, "+1,200" }, { 0, "0" }, { -300, "-300" },
        { 150000, "+99,999" }, { int64_t(1) << 40, "+99,999" } };
    for (const auto& [amount, text] : AMOUNTS)
        EXPECT_EQ(getHCString(amount), text);
}

TEST_F(Purchases, TheAgeOnRecordIsTold)
{
    // Opens a new dialog each time, so that it reads the record as it is now, and closes it again
    // for the next case.
    const auto expect = [this](const char* textKey) {
        OtherAgeConfirmDialog::create(token())->show();
        settle();
        EXPECT_TRUE(says(textKey));
        leave();
    };
    const auto registerAge = [this](const char* birthday, bool isMinor) {
        storvex::Payment::getInstance()->registerAge(birthday, isMinor, nullptr, nullptr);
        settle();
    };
    expect("dialog_modal26.22_unknown");
    // Both values lead to the same text, the one for an age noted without a birthday.
    for (const int noted : { 1, 4 }) {
        UserSettings::setAgeVerification(AgeVerification(noted));
        expect("dialog_modal26.22_16_19_without_birthday");
    }
    // An adult is registered without a birthday. The text must now follow this record and no
    // longer the bare note.
    registerAge("", false);
    expect("dialog_modal26.22_20");
    registerAge("2008-01-01", true);
    expect("dialog_modal26.22_16_19");
    device.host.refuse("Payment.verifyAge", 77);
    OtherAgeConfirmDialog::create(token())->show();
    settle();
    EXPECT_TRUE(shows(tableText("dialog_error_unknown_needs_retry", 77)));
    // One leave for the error notice and one for the age dialog beneath it.
    leave();
    leave();

    device.host.refuse("Payment.verifyAge", desktop::Host::SILENT);
    OtherAgeConfirmDialog::create(token())->show();
    // A fixed wait, since the answer never comes and the dialog is to be seen while it is still
    // connecting.
    wait(1);
    savePicture("age-waits");
    EXPECT_TRUE(shows("Connecting..."));
    leave();
    EXPECT_FALSE(findFront<OtherAgeConfirmDialog>()) << "nobody has to wait";
}
