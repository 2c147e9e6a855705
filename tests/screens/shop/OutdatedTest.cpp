/*
 * Drives a whole game through a gem purchase that two forced updates interrupt, one before the
 * order is placed and one between the payment and its crediting. The fixture brings the game to
 * the home with a payment service scripted to stay silent, so tellPaid decides when the money
 * counts as paid. Counting payments and gems around both updates shows that the purchase is
 * neither lost nor doubled.
 */
#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/base/StringResource.h"
#include "game/screens/shop/ShopTierDialog.h"
#include "game/title/steps/Installation.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/screens/shop/payments.h"
#include "tests/support/Game.h"

using namespace korvan;

namespace {

// New master data is published while the player buys gems.
class OutdatedPurchase : public testing::Test {
protected:
    void SetUp() override
    {
        game.allowInLog("");
        game.server.startAs("veteran");
        UserSettings::setCurrentShownTitle("13");
        ASSERT_TRUE(game.reachHome());
        game.settle();
        game.open(SceneBase::create()); // the home has things to tell
        game.host.script(desktop::Host::Service::PAYMENT, desktop::Host::Outcome::NO_ANSWER);
    }

    static long gems() { return UserData::getInstance()->getHC(); }
    size_t countPayments() const { return game.host.calls("SdkJniHelper.pay").size(); }

    void press(const std::string& text)
    {
        ASSERT_TRUE(game.waitForText(text)) << text;
        game.wait(1.1f);
        game.tapText(text);
        game.settle();
    }

    void update()
    {
        ASSERT_TRUE(game.waitForText(tableText("api_master_update_required_error")));
        game.wait(0.5f);
        game.tapText("OK");
        ASSERT_TRUE(game.waitUntil(openers::isDownloadSceneRunning));
        ASSERT_TRUE(game.waitForHome());
        game.settle();
        // Several dialogs can lie on top of one another, so the front one is dismissed until none
        // is found; one left open would be in the way of the shop.
        while (auto* dialog = game.findFront<AbsDialog>()) {
            dialog->dismiss();
            game.wait(0.5f);
        }
    }

    support::Game game;
};

}

TEST_F(OutdatedPurchase, IsPaidForOnceAndCreditedOnce)
{
    const long before = gems();
    ShopTierDialog::open();
    ASSERT_TRUE(game.waitForText("45 gems"));
    installation::requireMasterUpdate();
    press("45 gems");
    EXPECT_EQ(countPayments(), 0u) << "the order was refused";
    press("OK");
    game.back();
    game.wait(0.5f);
    ShopTierDialog::open();
    update();

    ShopTierDialog::open();
    press("45 gems");
    ASSERT_EQ(countPayments(), 1u);
    // The payment has been asked for by now, so this update falls between paying and crediting.
    // The gems stay as they were until the shop is opened again and refreshed.
    installation::requireMasterUpdate();
    support::tellPaid(support::getPaidOrder(game.host));
    update();
    EXPECT_EQ(gems(), before);

    ShopTierDialog::open();
    press("OK");
    press("Refresh");
    EXPECT_TRUE(game.waitForText("Up to date"));
    EXPECT_EQ(gems(), before + 45);
    EXPECT_EQ(countPayments(), 1u);
}
