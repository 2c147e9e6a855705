/*
 * Opens the menu of other things and follows its entries into dialogs, scenes, web pages and back
 * to the title. The device is simulated, so leaving the game shows up as recorded calls, and a
 * return to the title as a word in the trail. Some tests change the master data, the channel or
 * the payment service first, to see the entries behave differently.
 */
#include "game/app/web/WebViewLayer.h"
#include "game/master/home/OtherMenuMaster.h"
#include "game/net/identity/RegisterUser.h"
#include "game/screens/other/OtherMenuLayer.h"
#include "game/ui/dialogs/AbsDialog.h"
#include "tests/screens/other/OtherScreen.h"
#include "tests/support/Masters.h"

namespace {

using namespace korvan;
using namespace support;
using desktop::Host;
using testing::ElementsAre;

class OtherMenu : public OtherScreen {
protected:
    using OtherScreen::OtherScreen;

    void open()
    {
        OtherMenuLayer::create(token())->show();
        settle();
    }

    // Drags the list up by 400 to reach its lower entries, then waits for it to come to rest so
    // that taps hit what they aim at. The place is measured from the right edge and so fits the
    // wide display too.
    void openRest()
    {
        open();
        wait(0.3f);
        const float x = engine::visibleSize().width - 250;
        drag({ x, 100 }, { x, 500 }, 0.2f);
        wait(1.5f);
    }

    void takePictures()
    {
        open();
        savePicture("other-menu");
        for (const char* screen : { "Options", "Bring a Friend", "Enter a Code", "Account" }) {
            choose(screen);
            // Five letters of the entry name the picture: "Bring a Friend" gives "other-Bring".
            savePicture(std::string("other-") + std::string(screen).substr(0, 5));
            leave();
        }
    }
};

using WideOtherMenu = Wide<OtherMenu>;

}

TEST_F(OtherMenu, LooksAsItShould)
{
    takePictures();
}

TEST_F(WideOtherMenu, LooksAsItShould)
{
    takePictures();
}

TEST_F(OtherMenu, ADoubleTapOpensOneOfEach)
{
    const auto home = engine::runningScene();
    open();
    // The order matters: "Account" opens a further menu, and the entries after it are looked for
    // there.
    for (const char* entry : { "Options", "Change Name", "Bring a Friend", "Account", "Your Age", "Purchases" }) {
        SCOPED_TRACE(entry);
        wait(1.1f);
        ASSERT_TRUE(shows(entry));
        // Found before the first tap, since whatever opens may cover or replace the entry. Both
        // taps land on the same point.
        const engine::Point place = centerOf(*findText(entry));
        tap(place);
        tap(place);
        settle();
        // Stays in the account's menu, which is neither a dialog nor another scene, so the checks
        // below wouldn't hold.
        if (entry == std::string("Account"))
            continue;
        EXPECT_TRUE(findFront<AbsDialog>() || engine::runningScene() != home);
        leave();
        EXPECT_FALSE(findFront<AbsDialog>());
        EXPECT_EQ(engine::runningScene(), home);
    }
    // A single step back has to reach the first menu. Had the double tap opened two, the second
    // would still be in front.
    leave();
    EXPECT_TRUE(shows("Options")) << "the account's menu was open once";
}

TEST_F(OtherMenu, LeadsOutOfTheGameOnlyWhenThePlayerAgrees)
{
    openRest();
    choose("Elsewhere");
    device.host.forgetCalls();
    choose("The Evening Gazette");
    ASSERT_TRUE(answer("dialog_warning_external_page", "No"));
    EXPECT_THAT(device.host.transcript("KorvanActivity.openUrlWithResult"), ElementsAre());
    choose("The Evening Gazette");
    ASSERT_TRUE(answer("dialog_warning_external_page", "Yes"));
    choose("Davozi");
    ASSERT_TRUE(answer("dialog_warning_external_app", "Yes"));
    // The refused question opened nothing. The page gives one call, and the app two: its own
    // address first, then the store's page.
    EXPECT_THAT(device.host.transcript("KorvanActivity.openUrlWithResult"),
        ElementsAre("KorvanActivity.openUrlWithResult(https://gazette.example/)",
            "KorvanActivity.openUrlWithResult(davozi://home)",
            "KorvanActivity.openUrlWithResult(https://store.example/davozi)"));
}

TEST_F(OtherMenu, GoesBackToTheTitleWithOrWithoutALogout)
{
    openRest();
    choose("Back to the Title");
    ASSERT_TRUE(answer("dialog_go_title", "Yes"));
    // With this channel the way back asks no question, and it logs out, which the first return
    // didn't do.
    RegisterUser::getInstance()->setChannelId("tencent");
    choose("Back to the Title");
    EXPECT_EQ(trail, "title title");
    EXPECT_EQ(device.host.transcript("SdkJniHelper.logout").size(), 1u);
}

TEST_F(OtherMenu, HoldsBackWhatThePlayerHasNotReached)
{
    Masters::put("tutorial_sequence", R"([{ "id": "1", "contents": [{ "content_id": "3" }, { "content_id": "9" }] }])");
    Masters::put("tutorial_content", R"([{ "id": "9", "type": "supporter" }])");
    // At the very start of the tutorial the entry answers with a message instead of its dialog.
    player.setTutorialProgress(0);
    open();
    choose("Change Name");
    EXPECT_TRUE(answer("dialog_modal69.10"));
}

TEST_F(OtherMenu, AQuestionTakesAnUnfinishedOrderAlong)
{
    openRest();
    choose("Support");
    choose("Ask a Question");
    EXPECT_TRUE(answer("dialog_warning_external_page", "No")) << "without an order";

    // The payment service is asked before the page is opened, so its failure shows here with its
    // error code in the text.
    device.host.script(Host::Service::PAYMENT_ACCOUNT, Host::Outcome::FAILURE);
    choose("Ask a Question");
    EXPECT_TRUE(shows(tableText("dialog_error_unknown_needs_retry", Host::PAYMENT_ACCOUNT_ERROR)));
}
