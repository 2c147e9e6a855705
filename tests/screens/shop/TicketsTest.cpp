/*
 * Exercises the dialog that sells monthly tickets, together with the age questions, the payment
 * service and the server behind it. TicketShop signs a player in and offers the steps of a
 * purchase: open() brings up the dialog, buy() taps the ticket in the middle and press() answers
 * what is asked next, so they are called in that order. The host plays the payment service; tests
 * make it refuse, stay silent or answer twice, and lift a refusal with code 0. The outcome is read
 * from the texts shown and from the tickets in UserData.
 */
#include "game/app/web/WebViewLayer.h"
#include "game/flow/storingBalance.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/storvex/ListenerEntries.h"
#include "game/platform/storvex/Payment.h"
#include "game/screens/shop/ShopMenuLayer.h"
#include "game/screens/shop/ShopMonthlyTicketDialog.h"
#include "game/screens/shop/age/BirthdayinputDialog.h"
#include "game/screens/shop/age/ShopAgeSelectDialog.h"
#include "game/screens/shop/age/ShopBillingLimitDialog.h"
#include "game/screens/shop/age/ShopUnderAgeDialog.h"
#include "game/screens/shop/reloadTickets.h"
#include "game/screens/shop/tickets/HcConfirmDialog.h"
#include "game/screens/shop/tickets/ShopMonthlyTicketListNode.h"
#include "game/screens/shop/tickets/ShopMonthlyTicketWarningDialog.h"
#include "game/screens/shop/tickets/checkTicketPurchase.h"
#include "game/ui/UIUtil.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/shop/AgeVerification.h"
#include "game/userdata/shop/MonthlyTicket.h"
#include "tests/support/OnlineScreen.h"

#include <fmt/chrono.h>

using namespace korvan;
using desktop::Host;

namespace {

constexpr char UNDER_20[] = "19 or younger";
constexpr char OVER_20[] = "20 or older";

class TicketShop : public support::OnlineScreen {
public:
    explicit TicketShop(engine::Size display = support::NORMAL_DISPLAY)
        : OnlineScreen(display, "veteran")
    {
    }

    Host& host = device.host;
    UserData& player = *UserData::getInstance();

    ShopMonthlyTicketDialog* dialog() const { return findFront<ShopMonthlyTicketDialog>(); }

    [[nodiscard]] bool open()
    {
        ShopMonthlyTicketDialog::open();
        // Both the dialog and its scroll node are waited for, because buy() and the tests use the
        // node without checking it.
        const bool isOpen = waitUntil([this] { return dialog() && dialog()->getScrollNode(); });
        wait(0.6f);
        return isOpen;
    }

    // Taps the button of the ticket in the middle.
    void buy()
    {
        // The cast is unchecked and dialog() may be null, so open() must have succeeded before and
        // the dialog must still be there.
        auto* page = static_cast<ShopMonthlyTicketListNode*>(dialog()->getScrollNode()->getCurrentNode());
        tap(page->getItemButton());
        wait(0.4f);
    }

    // Taps a button, and waits until its dialog has gone and the next one is there.
    void press(std::string_view text)
    {
        EXPECT_TRUE(tapText(text)) << text;
        wait(0.6f);
    }

    // In the birthday's boxes.
    void typeDate(const char* year, const char* month, const char* day)
    {
        // The boxes are told apart by their tags: 4 for the year, 6 for the month, 8 for the day.
        // Letters are typed one at a time, as from a keyboard, so a box can drop one and keep the
        // next.
        for (const auto& [tag, text] : { std::pair(4, year), { 6, month }, { 8, day } }) {
            tap(findFront(
                [tag](engine::Node& node) { return node.getTag() == tag && dynamic_cast<engine::EditBox*>(&node); }));
            for (const char letter : std::string_view(text))
                type({ &letter, 1 });
            pressKey(engine::Key::Enter);
        }
    }

    // The payment service has the money, but its answer doesn't come.
    [[nodiscard]] bool payAndLeave()
    {
        // With the age known, the purchase goes from the ticket straight to Buy; otherwise the
        // question for the age would come first and press() wouldn't find its button.
        UserSettings::setAgeVerification(AGE_VERIFICATION_20_AND_OVER);
        if (!open())
            return false;
        host.refuse("Shop.submit", Host::SILENT);
        buy();
        press("Buy");
        dialog()->dismiss();
        wait(0.6f);
        return !dialog();
    }

    long now() const { return Time::now(); }

    // Puts a ticket into the device's data only, not into the server's. Both times are seconds
    // from now, so -10 and 0 make a ticket that ends at this very second. A second call with the
    // same label replaces the first ticket.
    void holdTicket(const char* label, long startsIn, long endsIn)
    {
        device.put(UserData::TYPE_MONTHLY_TICKET, label,
            fmt::format(R"({{"amenity_label":"{}","ticket_start_datetime":{},"ticket_end_datetime":{}}})", label,
                now() + startsIn, now() + endsIn));
    }
};

}

TEST(Tickets, OnceBoughtEndTheirSaleInTheMenuBelow)
{
    TicketShop shop;
    const auto menu = ShopMenuLayer::create(shop.token(), "shop/sale/ticket.png");
    menu->show();
    shop.wait(0.5f);
    const auto* mark = dynamic_cast<MenuItemSimpleNode&>(*menu->getItemByIndex(1)).getSaleIcon();
    EXPECT_TRUE(mark->isVisible());
    shop.holdTicket("eyes", -1, Time::DAY);
    shop.step();
    EXPECT_FALSE(mark->isVisible());
}

TEST(Tickets, ATapOnAPriceAsksButNotAtTheRowsEdgeNorASwipe)
{
    TicketShop shop;
    UserSettings::setAgeVerification(AGE_VERIFICATION_20_AND_OVER);
    ASSERT_TRUE(shop.open());
    const auto* next = static_cast<const ShopMonthlyTicketListNode*>(shop.dialog()->getScrollNode()->getNextNode());
    // The next ticket peeks in from the right. This point lies on its price, at the height of its
    // button; 10 further right, at 1035, is already the row's edge.
    const engine::Point price(1025, shop.centerOf(*next->getItemButton()).y);
    const auto asks = [&] {
        shop.settle();
        shop.wait(1.2f);
        return shop.shows("Thirty nights with bright eyes");
    };
    shop.tap(price + engine::Point(10, 0));
    EXPECT_FALSE(asks());
    shop.drag(price, price - engine::Point(100, 0), 0.2f);
    EXPECT_FALSE(asks());
    // The swipe has moved the next ticket into the middle. Going back puts it at the right again,
    // where the same point meets its price.
    ASSERT_TRUE(shop.dialog()->getScrollNode()->goPrevNode());
    shop.wait(1);
    shop.tap(price);
    EXPECT_TRUE(asks());
}

TEST(Tickets, AreBoughtByAGrownUpInFourTaps)
{
    TicketShop shop;
    ASSERT_TRUE(shop.open());
    shop.buy();
    shop.press(OVER_20);
    shop.press("Buy");
    EXPECT_TRUE(shop.waitForText("Season Pass is yours."));
    const auto ticket = shop.player.getMonthlyTicket("season_pass");
    ASSERT_NE(ticket, nullptr);
    EXPECT_EQ(ticket->getTicketEndDatetime() - ticket->getTicketStartDatetime(), 30 * Time::DAY);
    shop.press("OK");
    EXPECT_EQ(shop.dialog(), nullptr);

    // Each start takes the tickets from the server.
    shop.settle();
    // The local ticket is cut to end now, so the later end that is expected below can only come
    // from the answer to user_data.
    shop.holdTicket("season_pass", 0, 0);
    LoadingLayer::send(std::make_shared<GameServerRequest>("user_data"), nullptr);
    shop.settle();
    EXPECT_EQ(shop.player.getMonthlyTicket("season_pass")->getTicketEndDatetime(), ticket->getTicketEndDatetime());

    ASSERT_TRUE(shop.open());
    shop.buy();
    // Thirty days are left, far more than the five in which a renewal is allowed.
    EXPECT_TRUE(shop.shows("Still some days to go"));
}

TEST(Tickets, OneIsPaidForByATapThoughTheServiceAnswersEachStepTwice)
{
    TicketShop shop;
    UserSettings::setAgeVerification(AGE_VERIFICATION_20_AND_OVER);
    // Both answers come from inside the host call, before it returns. If the second one started
    // the next step again, there would be two orders or two submits, and the player could pay
    // twice.
    shop.host.answer("Shop.queryUnfinishedOrder", [](const desktop::HostCall&) {
        for (int time = 0; time < 2; ++time)
            desktop::callNative(STORVEX_SHOP_ENTRY(QueryUnfinishedOrderListener, nativeOnFailure), 17000, "none");
        return desktop::JavaValue();
    });
    shop.host.answer("Shop.queryOrder", [](const desktop::HostCall&) {
        for (int time = 0; time < 2; ++time)
            desktop::callNative(
                STORVEX_SHOP_ENTRY(QueryOrderListener, nativeOnSuccess), "order-1", "monthly_ticket_season");
        return desktop::JavaValue();
    });
    ASSERT_TRUE(shop.open());
    shop.buy();
    shop.press("Buy");
    EXPECT_EQ(shop.host.calls("Shop.queryOrder").size(), 1u);
    EXPECT_EQ(shop.host.calls("Shop.submit").size(), 1u);
}

TEST(Tickets, AreProlongedAlsoWhenTheGameHasNotHeardOfThem)
{
    TicketShop shop;
    UserSettings::setAgeVerification(AGE_VERIFICATION_20_AND_OVER);
    for (int time = 0; time < 2; ++time) {
        // The game holds an expired ticket in each round, so its own check lets the purchase
        // through. The server still has the first 30 days when the next 30 are bought, and adds
        // them up to 60.
        shop.holdTicket("season_pass", -2, -1);
        ASSERT_TRUE(shop.open());
        shop.buy();
        shop.press("Buy");
        ASSERT_TRUE(shop.waitForText("Season Pass is yours."));
        shop.press("OK");
        shop.settle();
    }
    const auto ticket = shop.player.getMonthlyTicket("season_pass");
    EXPECT_EQ(ticket->getTicketEndDatetime() - ticket->getTicketStartDatetime(), 60 * Time::DAY);
}

TEST(Tickets, AMinorGivesABirthdayWhenALimitIsReachedAndIsCautioned)
{
    TicketShop shop;
    ASSERT_TRUE(shop.open());
    // The limit is reported when the order is placed, after the age group was chosen; the birthday
    // then narrows the group from under 20 to 16 to 19.
    shop.host.refuse("Shop.queryOrder", 16002);
    shop.buy();
    shop.press(UNDER_20);
    EXPECT_EQ(UserSettings::getAgeVerification(), AGE_VERIFICATION_UNDER_20);
    shop.press("Buy");
    ASSERT_TRUE(shop.waitForText("Your birthday"));
    // The x is dropped while typing, which leaves day 11.
    shop.typeDate("2009", "6", "1x1");
    shop.press("OK");
    EXPECT_TRUE(shop.shows("Is 2009/6/11 your birthday?"));
    shop.press("Yes");
    EXPECT_EQ(UserSettings::getAgeVerification(), AGE_VERIFICATION_16_TO_19);

    shop.host.refuse("Shop.queryOrder", 0);
    // With the limit lifted a minor still gets the caution, and OK there goes on with the
    // purchase.
    shop.press("Buy");
    ASSERT_TRUE(shop.waitForText("Ask at home first"));
    shop.press("OK");
    EXPECT_TRUE(shop.waitForText("Season Pass is yours."));
}

TEST(Tickets, EveryRefusalSaysWhyAndLeavesTheShopOpen)
{
    struct Case {
        const char* method;
        int code;
        const char* text;
    };
    constexpr Case CASES[] = {
        { "Shop.queryOrder", 16001, "This pass is no longer on sale." },
        { "Shop.queryOrder", 16009, "A pass can't reach further than 180 days." },
        { "Shop.queryOrder", 99, "Something went wrong." },
        { "Shop.submit", 17002, "This purchase is finished already." },
        { "Shop.submit", 17100, "The purchase was cancelled." },
        { "Shop.submit", 99, "Something went wrong." },
    };
    TicketShop shop;
    UserSettings::setAgeVerification(AGE_VERIFICATION_20_AND_OVER);
    ASSERT_TRUE(shop.open());
    // The dialog was opened once, before the loop, so each round also proves that the refusal
    // before it left the shop usable.
    for (const auto& [method, code, text] : CASES) {
        SCOPED_TRACE(code);
        shop.host.refuse(method, code);
        shop.wait(1.1f);
        shop.buy();
        shop.press("Buy");
        EXPECT_TRUE(shop.waitForText(text));
        shop.press("OK");
        // Without this a refusal of queryOrder would remain and stop the later cases before they
        // reach submit.
        shop.host.refuse(method, 0);
    }
    EXPECT_TRUE(shop.player.getAllMonthlyTicket(0).empty());
}

TEST(Tickets, AClosedServiceIsToldAndTheShopOpensLater)
{
    TicketShop shop;
    // Opening depends on both questions, so each is refused alone while the other is answered.
    for (const char* method : { "Shop.getPurchaseAlertSetting", "Shop.queryProductList" }) {
        shop.host.refuse(method, 10006);
        ShopMonthlyTicketDialog::open();
        EXPECT_TRUE(shop.waitForText("The shop is closed at the moment."));
        EXPECT_EQ(shop.dialog(), nullptr);
        shop.wait(0.3f);
        shop.press("OK");
        shop.host.refuse(method, 0);
    }
    EXPECT_TRUE(shop.open());
}

TEST(Tickets, AServiceThatNeverAnswersLetsThePlayerGoOn)
{
    constexpr char WAITING[] = "A purchase may still be on its way.";
    TicketShop shop;
    UserSettings::setAgeVerification(AGE_VERIFICATION_20_AND_OVER);
    // Waits one second longer than a minute, by when the game has given up. The method answers
    // again before the text is checked, so that the next step doesn't meet the same silence.
    const auto waitInVain = [&](const char* method, const std::function<void()>& ask, const char* text) {
        shop.host.refuse(method, Host::SILENT);
        ask();
        shop.wait(61);
        shop.host.refuse(method, 0);
        EXPECT_TRUE(shop.shows(text)) << method;
        shop.press("OK");
    };
    const auto buy = [&] {
        shop.buy();
        shop.press("Buy");
    };
    waitInVain("Shop.queryProductList", ShopMonthlyTicketDialog::open, "The shop is closed at the moment.");
    ASSERT_TRUE(shop.open());
    waitInVain("Shop.submit", buy, WAITING);
    // Submit would be answered by now, so it is the game's memory of the open payment that bars
    // this attempt. The single submit counted at the end confirms it.
    buy();
    EXPECT_TRUE(shop.shows(WAITING)) << "it would be paid for twice";
    shop.press("OK");
    waitInVain("Shop.restorePurchaseTransaction", [&] { shop.press("Refresh"); }, "Refreshing failed");
    // This time only the question for the balance hangs, and a second later Refresh has to work
    // again. The pass has arrived by then, which is why no purchase is waiting.
    shop.host.refuse("DepositBook.queryBalance", Host::SILENT);
    shop.press("Refresh");
    shop.host.refuse("DepositBook.queryBalance", 0);
    shop.wait(1);
    shop.press("Refresh");
    EXPECT_TRUE(shop.shows("No purchase was waiting."));
    EXPECT_EQ(shop.host.calls("Shop.submit").size(), 1);
    EXPECT_NE(shop.player.getMonthlyTicket("season_pass"), nullptr);
}

TEST(Tickets, APaymentThatNeverArrivesBarsItsOwnPassOnly)
{
    TicketShop shop;
    ASSERT_TRUE(shop.payAndLeave());
    // Submit would succeed now, yet the earlier payment for this pass is still open and bars it.
    // The next ticket in the row has no open payment and goes through.
    shop.host.refuse("Shop.submit", 0);
    ASSERT_TRUE(shop.open());
    shop.buy();
    shop.press("Buy");
    EXPECT_TRUE(shop.shows("A purchase may still be on its way."));
    shop.press("OK");
    ASSERT_TRUE(shop.dialog()->getScrollNode()->goNextNode());
    shop.wait(1);
    shop.buy();
    shop.press("Buy");
    EXPECT_TRUE(shop.waitForText("Night Owl Pass is yours."));
}

TEST(Tickets, AnOrderThatWasNeverPaidBarsNothing)
{
    TicketShop shop;
    UserSettings::setAgeVerification(AGE_VERIFICATION_20_AND_OVER);
    // The service reports an unfinished order for the very pass that is bought next, though
    // nothing has been submitted; the purchase must go on all the same.
    shop.host.answer("Shop.queryUnfinishedOrder", [](const desktop::HostCall&) {
        desktop::callNative(
            STORVEX_SHOP_ENTRY(QueryUnfinishedOrderListener, nativeOnSuccess), "order-1", "season_pass", "", "");
        return desktop::JavaValue();
    });
    ASSERT_TRUE(shop.open());
    shop.buy();
    shop.press("Buy");
    EXPECT_TRUE(shop.waitForText("Season Pass is yours."));
}

TEST(Tickets, APaymentMayTakeLongerThanAMinute)
{
    TicketShop shop;
    UserSettings::setAgeVerification(AGE_VERIFICATION_20_AND_OVER);
    ASSERT_TRUE(shop.open());
    shop.host.refuse("Shop.submit", Host::SILENT);
    shop.buy();
    shop.press("Buy");
    shop.wait(61);
    // The answer is handed in after 61 seconds, when the game has stopped waiting for it. The
    // success then has to take the place of the message about a purchase on its way.
    desktop::callNative(STORVEX_SHOP_ENTRY(SubmitListener, nativeOnSuccess));
    EXPECT_TRUE(shop.waitForText("Season Pass is yours."));
    shop.wait(0.6f);
    EXPECT_FALSE(shop.shows("on its way"));
}

TEST(Tickets, WhatWasPaidArrivesThoughTheShopHasClosed)
{
    TicketShop shop;
    ASSERT_TRUE(shop.payAndLeave());
    EXPECT_EQ(shop.player.getMonthlyTicket("season_pass"), nullptr);

    // No callbacks are passed and the dialog is gone, so nobody shows a result; the pass still has
    // to reach UserData.
    storvex::Payment::getInstance()->restoreOrder(nullptr, nullptr);
    desktop::callNative(STORVEX_SHOP_ENTRY(SubmitListener, nativeOnSuccess));
    shop.wait(0.5f);
    EXPECT_NE(shop.player.getMonthlyTicket("season_pass"), nullptr);
    EXPECT_FALSE(shop.shows("is yours"));
}

TEST(Tickets, AnAnswerThatComesLateUndoesNothingAndReachesNobodyElse)
{
    TicketShop shop;
    ASSERT_TRUE(shop.payAndLeave());
    storvex::Payment::getInstance()->restoreOrder(nullptr, nullptr);
    reloadGems();
    // The answer to reloadGems is still on its way when 5 gems are spent. If it told of 100 while
    // the player has 95, writing it would give the 5 back.
    const long gems = shop.player.getHC() - 5;
    shop.player.setHC(gems);
    shop.wait(0.1f);
    EXPECT_EQ(shop.player.getHC(), gems);

    const auto store = storingBalance();
    for (const int answered : { 100, 145 }) { // the first to a question from before
        store({ 0, 0, answered });
        EXPECT_EQ(shop.player.getHC(), answered);
    }

    const std::string buyer = shop.player.getID();
    // The question is asked as the buyer, then the id changes before the answer comes. The
    // stranger has to be first: the buyer's round fills the box, and the check that it is empty
    // would fail after that.
    for (const std::string& id : { std::string("100000999"), buyer }) {
        shop.player.setID(buyer);
        reloadTickets(nullptr, nullptr);
        shop.player.setID(id);
        shop.wait(0.1f);
        EXPECT_EQ(shop.player.getAllMonthlyTicket(0).empty(), id != buyer);
    }
}

TEST(Tickets, RefreshingFinishesAPurchaseThatWasCutOffOnce)
{
    TicketShop shop;
    ASSERT_TRUE(shop.payAndLeave());

    ASSERT_TRUE(shop.open());
    shop.press("Refresh");
    EXPECT_TRUE(shop.shows("Your passes and gems are up to date."));
    EXPECT_NE(shop.player.getMonthlyTicket("season_pass"), nullptr);
    constexpr int SHADE = 3;
    // The current page has to change in the open dialog too, not just the data behind it, so that
    // the pass is seen to be held.
    EXPECT_TRUE(shop.find({ SHADE }, shop.dialog()->getScrollNode()->getCurrentNode())->isVisible());
    shop.press("OK");
    shop.wait(0.6f);
    shop.press("Refresh");
    EXPECT_TRUE(shop.shows("No purchase was waiting."));
}

TEST(Tickets, ABannerLeadsToItsNewsAndADragDoesNot)
{
    TicketShop shop;
    ASSERT_TRUE(shop.open());
    const engine::Rect arrow = UIUtil::getGlobalBoundingRect(shop.find({ 5 }, shop.dialog()));
    shop.tap(arrow.center());
    shop.wait(1);
    const engine::Node* page = shop.dialog()->getScrollNode()->getCurrentNode();
    const engine::Point banner = shop.centerOf(*page) + engine::Point(-60, 70);
    // The drag starts on the banner itself, so only its movement of 70 tells it from a tap.
    shop.drag(banner, banner + engine::Point(70, 0), 0.5f);
    EXPECT_EQ(shop.findFront<WebViewLayer>(), nullptr);
    shop.wait(1);
    shop.tap(banner);
    EXPECT_NE(shop.findFront<WebViewLayer>(), nullptr);
}

TEST(Tickets, OneCanBeRenewedInItsLastFiveDaysUnlessANewerOneRuns)
{
    TicketShop shop;
    const auto product = [](const char* label, const std::string& end = "") {
        return storvex::Product::Builder().setAmenityLabel(label).setEndDatetime(end).build();
    };
    const auto textOf = [](long time) { return fmt::format("{:%Y-%m-%d %H:%M:%S}", fmt::localtime(time)); };
    const auto messageFor = [&](const storvex::Product& wanted) {
        const TicketCheck check = checkTicketPurchase(wanted, shop.now());
        // A message goes before the flag for joining another ticket, so a case that has both
        // reports the message.
        return std::string(check.message ? check.message : check.joinsAnotherTicket ? "joins" : "");
    };
    EXPECT_EQ(messageFor(product("a")), "");
    // One second past the end of the sale is too late, one second before it is in time.
    EXPECT_EQ(messageFor(product("a", textOf(shop.now() - 1))), "dialog_already_finished_item");
    EXPECT_EQ(messageFor(product("a", textOf(shop.now() + 1))), "");

    // Exactly five days left still allow a renewal; one second more does not. The other label
    // isn't a renewal and joins the running ticket instead.
    shop.holdTicket("a", -10, 5 * Time::DAY);
    EXPECT_EQ(messageFor(product("a")), "");
    EXPECT_EQ(messageFor(product("b")), "joins");
    shop.holdTicket("a", -10, 5 * Time::DAY + 1);
    EXPECT_EQ(messageFor(product("a")), "shop_dialog_before_five_days_message");
    // Ticket b started 5 seconds ago and a 10 seconds ago, so b is the newer one and a can't be
    // renewed over it.
    shop.holdTicket("b", -5, 100);
    EXPECT_EQ(messageFor(product("a")), "shop_dialog_overwrite_message");
    // Ticket a ends at this second and still counts, but b started later and has 100 seconds left,
    // so b may be renewed.
    shop.holdTicket("a", -10, 0);
    EXPECT_EQ(messageFor(product("b")), "") << "it is still valid at its very end, and the newest";
    // With b over for a second, a is the one still valid, so b joins it like a new ticket.
    shop.holdTicket("b", -5, -1);
    EXPECT_EQ(messageFor(product("b")), "joins");
}

TEST(Tickets, ABirthdayLiesInThePast)
{
    TicketShop shop;
    const auto isAccepted = [&](const char* year, const char* month, const char* day) {
        const auto dialog = BirthdayinputDialog::create(shop.token());
        // Set by the dialog's callback alone, so a date that is turned down leaves it false.
        bool isDone = false;
        dialog->setOnBirthdayInputDidFinishedCalback([&](int, int, int) { isDone = true; });
        dialog->show();
        shop.wait(0.4f);
        shop.typeDate(year, month, day);
        dialog->onOkClicked();
        dialog->dismiss();
        shop.wait(0.4f);
        return isDone;
    };
    EXPECT_TRUE(isAccepted("2026", "6", "9"));
    EXPECT_FALSE(isAccepted("2026", "6", "10")) << "today";
    EXPECT_FALSE(isAccepted("2000", "6", ""));
    // Someone born on this day twenty years ago is 20 already; born one day later, still 19.
    EXPECT_EQ(ShopMonthlyTicketListNode::calculateAge(2006, 6, 10), 20);
    EXPECT_EQ(ShopMonthlyTicketListNode::calculateAge(2006, 6, 11), 19);
}

// Looked at, not compared.
struct TicketPictures : testing::TestWithParam<engine::Size> {
    TicketShop shop{ GetParam() };

    // The dialog is dismissed, and given time to go, before the next one is shown, so no picture
    // holds two.
    void look(const std::string& name, AbsDialog& dialog)
    {
        dialog.show();
        shop.wait(0.5f);
        shop.savePicture("shop-ticket-" + name);
        dialog.dismiss();
        shop.wait(0.4f);
    }
};

TEST_P(TicketPictures, OfEachDialog)
{
    ASSERT_TRUE(shop.open());
    shop.savePicture("shop-tickets");
    shop.buy();
    shop.savePicture("shop-ticket-age");
    shop.press(OVER_20);
    shop.savePicture("shop-ticket-confirm");
    shop.press("Buy");
    ASSERT_TRUE(shop.waitForText("is yours"));
    shop.wait(0.4f);
    shop.savePicture("shop-ticket-bought");
    shop.press("OK");
    // OK after a purchase has closed the shop, so it is opened anew to picture the ticket as held.
    ASSERT_TRUE(shop.open());
    shop.savePicture("shop-tickets-held");
    shop.press("Refresh");
    shop.savePicture("shop-ticket-refreshed");
    shop.press("OK");

    look("birthday", *BirthdayinputDialog::create(shop.token()));
    look("under-age", *ShopUnderAgeDialog::create(shop.token()));
    look("limit", *ShopBillingLimitDialog::create(shop.token()));
    look("warning", *ShopMonthlyTicketWarningDialog::create(shop.token()));
}

INSTANTIATE_TEST_SUITE_P(BothDisplays, TicketPictures, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));
