/*
 * Opens the confirm dialog for the single and the multiple draw of one made-up gacha, looks for
 * the price and the balance in the currency of that draw, and then agrees with two quick taps. The
 * master row and the player's balances are put in place first, because the gacha is looked up and
 * the dialogs are filled from them.
 */
#include "game/master/gacha/Gacha2.h"
#include "game/screens/gacha/GachaConfirmDialog.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

using namespace korvan;

// The single draw of this gacha takes gems, and its multiple draw takes tickets.
TEST(GachaConfirm, NamesWhatThePressedDrawIsPaidWith)
{
    support::Screen screen;
    support::Masters::put("gacha2", R"([{ "id": "90", "name": "Both Ways", "gacha_details": [
        { "ui_type": "single", "type": "simple", "id": "1" },
        { "ui_type": "multiple", "type": "simple", "id": "3" } ] }])");
    screen.device.update("hard_currency", R"({ "hc": 150000 })");
    screen.device.update("gacha_ticket", R"({ "gacha_ticket_master_id": "3", "count": 123456 })");
    const auto gacha = Gacha2::get("90");

    // The player has 150,000 gems and the dialog is expected to show 99,999, so the gem count is
    // capped there, while 123,456 tickets are shown in full.
    const struct {
        GachaUiType draw;
        int price;
        int draws;
        std::vector<std::string> texts;
    } CASES[] = {
        { GachaUiType::SINGLE, 2500, 1, { "Price (Gems)", "2,500", "Pay 2,500", "99,999" } },
        { GachaUiType::MULTIPLE, 10, 10, { "Price (Gold Ticket)", "You have (Gold Ticket)", "123,456" } },
    };
    for (const auto& each : CASES) {
        const auto dialog = GachaConfirmDialog::create(screen.token());
        dialog->setGachaInfo(*gacha, *gacha->getContent(each.draw), each.price, each.draws);
        int agreed = 0;
        dialog->setYesCallback(dialog->dismissAfter([&] { ++agreed; }));
        dialog->show();
        screen.wait(0.4f);
        screen.savePicture("gacha-confirm-" + std::to_string(each.draws));
        for (const auto& text : each.texts)
            EXPECT_TRUE(screen.shows(text)) << text;

        // The place is read before the first tap, because that tap starts the dismissal. The
        // second one must not run the callback again.
        const auto yes = screen.centerOf(*screen.find({ 33 }));
        screen.tap(yes);
        screen.tap(yes);
        screen.wait(0.5f);
        EXPECT_EQ(agreed, 1);
        EXPECT_FALSE(dialog->isShown());
    }
}
