/*
 * Buys gems and passes in the shop dialog against a scripted server and SDK, and checks that a
 * payment is credited once even if answers are lost, late, repeated or name no known order. A
 * press on a product fetches an order id from payment/purchase and hands it to the SDK; tell()
 * brings the SDK's result in, and payment/purchase_commit asks for the credit. What stays
 * uncommitted waits in UnfinishedPurchase for Refresh or settleQuietly(). To play a restart,
 * keepEarlierPayments() comes first, after which results are only stored, then settleQuietly(),
 * after which they are committed as they arrive.
 */
#include "game/screens/shop/GemPurchase.h"
#include "engine/scene/Director.h"
#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/net/GameServerError.h"
#include "game/platform/sdk/SdkEntries.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/shop/GemOrder.h"
#include "game/screens/shop/ShopTierDialog.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/scroll/FastHorizontalScrollView.h"
#include "game/userdata/Refetch.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/settings/Setting.h"
#include "game/userdata/shop/MonthlyTicket.h"
#include "tests/support/Ears.h"
#include "tests/support/GameCalls.h"
#include "tests/support/OnlineScreen.h"

#include <gmock/gmock.h>

using namespace korvan;

namespace {

using Host = desktop::Host;

// Part of the notice that an opening shop shows while a payment holds it up. It has to be
// dismissed with OK before anything else is pressed. A late purchase may be stored without it, so
// the tests check the notice and countUnfinished() separately.
constexpr char WAITING[] = "Your purchases";

// What a server may say of an order that hasn't been paid, and of one that it has credited.
constexpr int NO_SUCH_PAYMENT = 19140111;
constexpr int NOT_CONFIRMED_YET = 19140116;
// This ends a purchase as a success does, but the answer doesn't say what was bought, so the new
// balance has to be fetched from the server.
constexpr int ALREADY_COMMITTED = 19140113;

// Google Test builds a new fixture for each test, so requests are counted per test. Within a test
// they add up, which is why loops compare a count or a balance with the one taken before.
class GemShop : public testing::Test {
protected:
    // tell() begins each receipt with "trade-", so one search of the log finds any receipt that a
    // test of this fixture has let slip.
    void TearDown() override { EXPECT_EQ(screen.log.count("trade-"), 0) << "a receipt is nobody else's business"; }

    static long gems() { return UserData::getInstance()->getHC(); }
    // Reads the server's own row, while gems() reads what the game believes. Comparing the two
    // catches a credit that only one side has counted, or that the server has given twice.
    int serverGems()
    {
        int gems = 0;
        screen.server.editPlayer([&](server::Player& player) { gems = player.row("hard_currency").integer("hc"); });
        return gems;
    }

    // Leaves a notice about waiting purchases on the screen: a test that expects one has to press
    // OK before it can reach the products.
    void open()
    {
        ShopTierDialog::create(screen.token())->show();
        screen.settle();
        screen.wait(0.5f);
    }
    // The shop has nothing else, and each value is a text.
    void sell(std::initializer_list<json::Member> product)
    {
        // Wraps the one product in a complete answer. It has to be scripted before open(), which
        // is when the list is fetched.
        const JsonPtr list = json::object(
            { { "success", true }, { "welcome", false }, { "products", json::array({ json::object(product) }) } });
        screen.server.script("payment/product_list", support::fault::answer(json::dump(list)));
    }
    void closeAll()
    {
        // Dialogs may lie over each other, so the front one is dismissed until none is left. The
        // pause lets it go away before the next search, which might find the same one again.
        while (auto* dialog = screen.findFront<AbsDialog>()) {
            dialog->dismiss();
            screen.wait(0.5f);
        }
    }
    void press(const std::string& text)
    {
        // A failed ASSERT leaves only this method, not the test, so the steps after a press()
        // still run and may fail as well. The pauses here add up to 1.4 s of game time, which
        // matters where a test counts a minute.
        ASSERT_TRUE(screen.waitForText(text)) << text;
        screen.wait(1.1f);
        screen.tapText(text);
        screen.settle();
        screen.wait(0.3f);
    }
    size_t countOrders() { return screen.server.arrivals("payment/purchase").size(); }
    // Sees only what concerns the player who is set at the moment: after setID() the same store
    // can give another number.
    static size_t countUnfinished() { return UnfinishedPurchase::getAll().size(); }
    size_t countCommits() { return screen.server.arrivals("payment/purchase_commit").size(); }

    // Lets the pauses between the attempts pass.
    testing::AssertionResult waitThroughRetries(const std::string& text)
    {
        // Allows up to 20 rounds of 4.1 s, which is 82 s in all, and stops as soon as the text
        // shows. settle() lets an attempt that fell due in the pause get its answer before the
        // next look. A text that comes in the last round still counts, as the return looks once
        // more.
        for (int attempt = 0; attempt < 20 && !screen.shows(text); ++attempt) {
            screen.wait(4.1f);
            screen.settle();
        }
        return screen.shows(text) ? testing::AssertionSuccess()
                                  : testing::AssertionFailure() << "Nothing says " << text;
    }

    // One of which the SDK has told nothing yet.
    static std::string order()
    {
        // Orders past the shop, so the SDK isn't asked and lastOrder() doesn't know of it. Storing
        // the GemOrder under the present player is what later lets a payment with an unknown
        // number be tried for it.
        const auto ordered = support::call("payment/purchase", R"({ "product_id": "gems_small", "price": "6" })");
        const std::string id = JsonFields(ordered->getResponse()).text("purchase_id");
        GemOrder{ id, "gems_small", UserData::getInstance()->getID() }.store();
        return id;
    }

    // The purchase that the SDK was asked for last.
    std::string lastOrder()
    {
        const auto calls = screen.device.host.calls("SdkJniHelper.pay");
        // Empty if the SDK was never asked. tell() then sends no receipt either.
        return calls.empty() ? "" : JsonFields(json::parse(calls.back().arguments[0].text())).text("orderId");
    }

    // What the SDK says of a payment: of the one that it was asked for last, or of another order's.
    void tellPaid() { tellPaid(lastOrder()); }
    void tellPaid(const std::string& orderId) { tell(true, orderId, orderId); }
    // "number" is what the SDK calls the payment, and "orderId" is the order that the money was
    // for, which shows only in the receipt. With "SDK-2" and order 7 the game gets orderId "SDK-2"
    // and tradeId "trade-7", so it has to find the order by asking the server. A failed payment,
    // or one with an empty orderId, has an empty tradeId.
    void tell(bool isPaid, const std::string& number, const std::string& orderId)
    {
        desktop::callNative(KORVAN_SDK_ENTRY(payResult),
            json::dump(json::object({ { "isSuccessful", isPaid ? "true" : "false" }, { "orderId", number },
                { "tradeId", isPaid && !orderId.empty() ? "trade-" + orderId : "" } })));
        // Lets the commit that the result sets off be answered, so that a test can check gems and
        // counts right after the call.
        screen.settle();
    }

    // The server credits only the order that a receipt is for, says of another "refusal", and tells nobody whose
    // payment an order that is credited already was for.
    void refuseOthersWith(int refusal)
    {
        // The handler outlives this method and captures by value, so the set is shared through a
        // pointer to be remembered from one request to the next. Each call of this method begins
        // with an empty one.
        const auto credited = std::make_shared<std::set<std::string>>();
        screen.server.script("payment/purchase_commit", [=](const server::Request& request, const auto& usual) {
            const JsonFields call(json::parse(request.body));
            const std::string order = call.text("purchase_id");
            // Comes before the look at the receipt: a credited order says so even to a receipt
            // that was never its own. If A is credited, both trade-A and trade-B get 19140113 for
            // it, and the payer of B can't tell from that whether B is settled.
            if (credited->contains(order))
                return support::fault::error(19140113)(request, usual);
            if (call.text("receipt_id") != "trade-" + order)
                return support::fault::error(refusal)(request, usual);
            credited->insert(order);
            return usual();
        });
    }

    // The server credits an order whosever receipt comes with it. Of those that are late it hears after the first
    // attempt.
    void creditByTheOrderAlone(const std::set<std::string>& lateOrders)
    {
        // A copy that is used up: erase() returns 1 for the first commit of a late order and 0
        // from then on, so each is refused once and then treated like the others.
        const auto late = std::make_shared<std::set<std::string>>(lateOrders);
        const auto credited = std::make_shared<std::set<std::string>>();
        screen.server.script("payment/purchase_commit", [=](const server::Request& request, const auto& usual) {
            const std::string id = JsonFields(json::parse(request.body)).text("purchase_id");
            if (late->erase(id) > 0)
                return support::fault::error(NOT_CONFIRMED_YET)(request, usual);
            // Numbers that the tests let the SDK make up begin so. The server has given out no
            // such id and has no payment by it.
            if (id.starts_with("SDK"))
                return support::fault::error(NO_SUCH_PAYMENT)(request, usual);
            // insert() reports false in "second" if the id was there already, so the first commit
            // is credited and each later one is refused.
            if (!credited->insert(id).second)
                return support::fault::error(ALREADY_COMMITTED)(request, usual);
            // The answer is written out here and grants 6 gems whatever was ordered, which fits
            // the gems_small of order(). Tests that use it look at the player's balance and not at
            // serverGems().
            return support::fault::answer(fmt::format(
                R"({{"success":true,"purchase_commit_detail":{{"purchase_id":"{}","transaction_charge_gem":6}}}})",
                id))(request, usual);
        });
    }

    // What the server says of some orders, and of any other that there is no such payment.
    void say(const std::map<std::string, int>& refusals)
    {
        // Nothing is credited while this is in force, so a test that expects gems in the end has
        // to call behave() first. The map is copied into the handler because the caller's is a
        // temporary.
        screen.server.script("payment/purchase_commit", [=](const server::Request& request, const auto& usual) {
            const auto found = refusals.find(JsonFields(json::parse(request.body)).text("purchase_id"));
            return support::fault::error(found != refusals.end() ? found->second : NO_SUCH_PAYMENT)(request, usual);
        });
    }

    // Some tests tap fixed points, which belong to this display size.
    support::OnlineScreen screen{ support::NORMAL_DISPLAY, "veteran" };
};

}

// Compares the whole text, so the order of the fields counts too, and a field that is added to the
// call has to be added here. {0} is the order and {1} the player's id, which goes out both as
// userId and as roleId.
TEST_F(GemShop, TheSdkIsToldWhoBuysWhatAndForHowMuch)
{
    open();
    press("45 gems");
    const auto calls = screen.device.host.calls("SdkJniHelper.pay");
    // Has to stop the test if it fails, since calls[0] is read below.
    ASSERT_EQ(calls.size(), 1u);
    const std::string expected = fmt::format(
        R"({{"orderId":"{0}","userId":"{1}","productId":"gems_festival","productName":"Lantern Festival",)"
        R"("price":3000,"buyNum":1,"coinNum":3000,"roleId":"{1}","roleName":"Old Hand","roleLevel":28,"serverId":"0",)"
        R"("changeRate":6,"gameMoneyName":"念灵币","balance":45,"vip":0,"partyName":"无","extension":""}})",
        lastOrder(), UserData::getInstance()->getID());
    EXPECT_EQ(calls[0].arguments[0].text(), expected);
}

// On a slow line a spinner would lie over it.
TEST_F(GemShop, APayersThanksAreReadBeforeTheOffersAreFetchedAnew)
{
    const auto countLists = [&] { return screen.server.arrivals("payment/product_list").size(); };
    open();
    press("45 gems");
    EXPECT_TRUE(screen.shows("45 gems are yours"));
    // One list is from opening the shop. The second may be fetched only when the thanks have been
    // dismissed.
    EXPECT_EQ(countLists(), 1u);
    press("OK");
    EXPECT_EQ(countLists(), 2u);
}

// Whatever happens on the way, the player ends with what was paid for, once.
TEST_F(GemShop, AnInterruptedPurchaseIsCreditedOnce)
{
    // Takes a complete refusal and spoils only its signature. Its content would end the purchase
    // if it were believed, so the row that uses it expects the purchase to stay stored. The inner
    // lambda hands over the finished answer in place of the server's usual one.
    const auto forged = [](const server::Request& request, const auto& usual) {
        server::Response refused = support::fault::error(19140111)(request, usual);
        return support::fault::wrongSignature()(request, [&] { return refused; });
    };
    // What counts is whether the payment was made. If it was cancelled, or no order came about,
    // nothing is stored and nothing gained. Once it is paid, a failed commit leaves the purchase
    // stored and the 45 gems still have to come. With the lost answer the server may have credited
    // them already, so the second attempt must not add another 45.
    const struct {
        const char* name;
        Host::Outcome payment;
        const char* path; // of the call that goes wrong
        server::Fault fault;
        bool isStored; // after the first attempt
        int gained; // in the end
    } CASES[] = {
        { "nothing", Host::Outcome::SUCCESS, "", {}, false, 45 },
        { "the payment is cancelled", Host::Outcome::FAILURE, "", {}, false, 0 },
        { "the order is refused", Host::Outcome::SUCCESS, "payment/purchase", support::fault::error(19140124), false,
            0 },
        { "the order isn't answered", Host::Outcome::SUCCESS, "payment/purchase", support::fault::noAnswer(), false,
            0 },
        { "the commit doesn't arrive", Host::Outcome::SUCCESS, "payment/purchase_commit", support::fault::noAnswer(),
            true, 45 },
        { "the commit's answer is lost", Host::Outcome::SUCCESS, "payment/purchase_commit",
            support::fault::lostAnswer(), true, 45 },
        { "a stranger refuses the commit", Host::Outcome::SUCCESS, "payment/purchase_commit", forged, true, 45 },
    };
    screen.allowInLog("");
    for (const auto& each : CASES) {
        SCOPED_TRACE(each.name);
        const long before = gems();
        screen.device.host.script(Host::Service::PAYMENT, each.payment);
        if (each.fault)
            screen.server.script(each.path, each.fault);

        open();
        press("45 gems");
        EXPECT_EQ(countUnfinished(), each.isStored ? 1u : 0u);
        // From here the server answers as usual, so the second attempt isn't hit by the same
        // fault.
        screen.server.behave();
        closeAll();

        if (each.isStored) {
            open();
            EXPECT_TRUE(screen.shows(WAITING));
            press("OK");
            // Earlier rows have ordered too, so the number is taken just before the press and
            // compared after it.
            const size_t orders = countOrders();
            press("45 gems");
            EXPECT_EQ(countOrders(), orders) << "nothing is sold meanwhile";
            press("OK");
            press("Refresh");
            EXPECT_TRUE(screen.shows("Up to date"));
            closeAll();
        }
        EXPECT_EQ(countUnfinished(), 0u);
        EXPECT_EQ(gems(), before + each.gained);
        EXPECT_EQ(serverGems(), gems());
    }
}

// The server refuses one commit only. The first result uses that up and leaves the purchase
// stored; the second result for the same order sends nothing. Refresh makes the second commit,
// which credits 45, and a third result finds the order settled, so it stays at two commits.
TEST_F(GemShop, APaymentThatEndsAfterTheDialogHasClosedCountsOnceHoweverOftenItIsTold)
{
    screen.allowInLog("");
    screen.device.host.script(Host::Service::PAYMENT, Host::Outcome::NO_ANSWER);
    screen.server.script("payment/purchase_commit", support::fault::error(19140116), 1);
    const long before = gems();
    open();
    press("45 gems");
    closeAll();
    tellPaid();
    tellPaid();
    EXPECT_EQ(countCommits(), 1u);
    EXPECT_EQ(countUnfinished(), 1u) << "the server has yet to hear of the payment";

    open();
    EXPECT_TRUE(screen.shows(WAITING));
    press("OK");
    press("Refresh");
    EXPECT_EQ(gems(), before + 45);
    tellPaid();
    EXPECT_EQ(countCommits(), 2u);
    EXPECT_EQ(countUnfinished(), 0u);
    EXPECT_EQ(gems(), before + 45);
    EXPECT_EQ(serverGems(), gems());
}

// Such as one that was begun before a restart.
TEST_F(GemShop, APaymentEndsByItsOwnResultAndEachOneIsKept)
{
    screen.allowInLog("");
    screen.device.host.script(Host::Service::PAYMENT, Host::Outcome::NO_ANSWER);
    for (const bool isOffline : { false, true }) {
        SCOPED_TRACE(isOffline);
        const long before = gems();
        const auto earlier = support::call("payment/purchase", R"({ "product_id": "gems_small", "price": "6" })");
        open();
        press("45 gems");
        if (isOffline)
            screen.server.script("payment/purchase_commit", support::fault::noAnswer());
        tellPaid(JsonFields(earlier->getResponse()).text("purchase_id"));
        // Online the 6 gems are there at once. Offline the payment is only stored, and after the
        // second result there are two in the store.
        EXPECT_EQ(gems(), before + (isOffline ? 0 : 6));
        if (!isOffline) {
            press("OK");
            const size_t orders = countOrders();
            press("45 gems");
            EXPECT_EQ(countOrders(), orders) << "its payment is still under way";
        }
        tellPaid();
        EXPECT_EQ(countUnfinished(), isOffline ? 2u : 0u);

        screen.server.behave();
        closeAll();
        open();
        // Only stored payments bring up the notice that has to be dismissed first.
        if (isOffline)
            press("OK");
        press("Refresh");
        EXPECT_TRUE(screen.shows("Up to date"));
        closeAll();
        EXPECT_EQ(countUnfinished(), 0u);
        EXPECT_EQ(gems(), before + 51);
        EXPECT_EQ(serverGems(), gems());
    }
}

// The server knows a purchase by the id that it gave.
TEST_F(GemShop, ANumberOfTheSdksOwnStandsForTheOrderThatWasPaid)
{
    screen.device.host.script(Host::Service::PAYMENT, Host::Outcome::NO_ANSWER);
    const long before = gems();
    open();
    press("45 gems");
    const std::string cancelled = lastOrder();
    // The number is unknown here too, yet the failure has to end the payment that is under way, or
    // the next press would order nothing.
    tell(false, "SDK-1", cancelled);
    press("20 gems");
    EXPECT_EQ(countOrders(), 2u) << "a cancelled payment holds up nothing";
    tell(true, "SDK-2", lastOrder());
    EXPECT_EQ(gems(), before + 20);
    press("OK");

    press("20 gems");
    const std::string late = lastOrder();
    // Refused, as the payment for 20 gems is still open: the number of orders stays at three.
    // After a minute the same press goes through and makes the fourth.
    press("45 gems");
    EXPECT_EQ(countOrders(), 3u);
    press("OK");
    screen.wait(Time::MINUTE);
    press("45 gems");
    // Belongs to the older order although a newer one is waiting. It has to credit 20 and not 45,
    // and the shop has to go on waiting for the newer one.
    tell(true, "SDK-3", late);
    EXPECT_EQ(gems(), before + 40);
    press("OK");
    press("45 gems");
    EXPECT_EQ(countOrders(), 4u) << "the last payment is still under way";
    press("OK");
    closeAll();

    // After a restart
    GemPurchase::keepEarlierPayments();
    tell(true, "SDK-4", lastOrder());
    // This order was reported as failed before. A receipt that comes for it later is credited all
    // the same.
    tell(true, "SDK-5", cancelled);
    GemPurchase::settleQuietly();
    screen.settle();
    EXPECT_EQ(gems(), before + 130);
    const size_t commits = countCommits();
    tell(true, "SDK-3", late);
    EXPECT_EQ(countCommits(), commits) << "it was told before";
    EXPECT_EQ(countUnfinished(), 0u);
    EXPECT_EQ(serverGems(), gems());
}

// The player has two orders, of 45 and of 20 gems, and another player's lies between them in the
// store. The receipt fits only the first, so the game has to go on past the refused ones until it
// finds it, and must never send the other player's id. Both refusals are tried, as the second one
// looks just like a payment that the server will hear of later.
TEST_F(GemShop, AnUnnamedPaymentFindsThePlayersEarlierOrderByItself)
{
    screen.allowInLog("");
    screen.device.host.script(Host::Service::PAYMENT, Host::Outcome::NO_ANSWER);
    for (const int refusal : { NO_SUCH_PAYMENT, NOT_CONFIRMED_YET }) {
        SCOPED_TRACE(refusal);
        refuseOthersWith(refusal);
        const long before = gems();
        open();
        press("45 gems");
        const std::string paid = lastOrder();
        tell(false, "SDK-1", "");
        GemOrder{ "another player's", "gems_small", "100000999" }.store();
        press("20 gems");
        tell(true, "SDK-2", paid);
        EXPECT_TRUE(waitThroughRetries("45 gems are yours"));
        EXPECT_EQ(gems(), before + 45);
        // The tracking gets the number that the SDK gave and not the order that was found for it.
        EXPECT_EQ(screen.device.host.calls("TDAdTracking.Pay").back().arguments[1].text(), "SDK-2");
        for (const auto& commit : screen.server.arrivals("payment/purchase_commit"))
            EXPECT_THAT(commit.body, testing::Not(testing::HasSubstr("another player's")));
        press("OK");
        // Ends the payment for the 20 gems, so that it doesn't hold up the shop in the next round.
        tell(false, "SDK-3", "");
        closeAll();
    }
}

// Two payments wait for two orders of the same product, so nothing but the server's answer tells
// which belongs to which. Each refusal is run through both ways of settling, Refresh in the shop
// and the quiet one at a start, and each round has to bring 6 + 6 = 12 gems.
TEST_F(GemShop, SeveralUnnamedPaymentsAreEachCredited)
{
    screen.allowInLog("");
    for (const int refusal : { NO_SUCH_PAYMENT, NOT_CONFIRMED_YET }) {
        for (const bool isRefreshed : { false, true }) {
            SCOPED_TRACE(fmt::format("{} {}", refusal, isRefreshed));
            refuseOthersWith(refusal);
            const long before = gems();
            GemPurchase::keepEarlierPayments();
            const std::string first = order();
            const std::string second = order();
            tell(true, "SDK-1", first);
            tell(true, "SDK-2", second);
            if (isRefreshed) {
                open();
                press("OK");
                press("Refresh");
                EXPECT_TRUE(waitThroughRetries("Up to date"));
                closeAll();
            } else {
                GemPurchase::settleQuietly();
                screen.settle();
            }
            EXPECT_EQ(countUnfinished(), 0u);
            EXPECT_EQ(gems(), before + 12);
            EXPECT_EQ(serverGems(), gems());
        }
    }
}

// This server takes any receipt for any order, so the danger is that both payments end up with the
// same order and one is lost. Each has to get an order of its own, which makes 12 gems.
TEST_F(GemShop, AServerThatGoesByTheOrderAloneCreditsEachUnnamedPayment)
{
    screen.allowInLog("");
    const long before = gems();
    GemPurchase::keepEarlierPayments();
    const std::string first = order();
    tell(true, "SDK-1", first);
    const std::string second = order();
    tell(true, "SDK-2", second);
    creditByTheOrderAlone({ first, second });
    // Each order is refused once as not confirmed yet, so one start need not be enough.
    for (int start = 0; start < 2; ++start) {
        GemPurchase::settleQuietly();
        screen.settle();
    }
    EXPECT_EQ(countUnfinished(), 0u);
    EXPECT_EQ(gems(), before + 12);
}

TEST_F(GemShop, APaymentWhoseOrderWasCreditedForAnUnnamedOneIsCreditedForTheOtherOrder)
{
    screen.allowInLog("");
    const long before = gems();
    creditByTheOrderAlone({});
    GemPurchase::settleQuietly();
    const std::string first = order();
    const std::string second = order();
    tell(true, "SDK-1", first);
    tell(true, second, second);
    EXPECT_EQ(countUnfinished(), 0u);
    EXPECT_EQ(gems(), before + 12);
}

// Such as first without a receipt.
TEST_F(GemShop, ANamedPaymentThatIsToldAgainWithAnotherReceiptIsNotTakenForAnotherOrder)
{
    screen.allowInLog("");
    GemPurchase::settleQuietly();
    const std::string givenUp = order();
    const std::string paid = order();
    creditByTheOrderAlone({ givenUp });
    tell(true, paid, "");
    tell(true, paid, paid);
    EXPECT_EQ(countCommits(), 2u);
    EXPECT_EQ(countUnfinished(), 0u);
}

// The buyer has one order for two payments. Whichever gets there first is credited for it; the
// other is told that the order is credited, which says nothing of its own money, so it has to stay
// in the store.
TEST_F(GemShop, OfTwoPaymentsThatAreTriedForOneOrderAtOnceTheOtherIsKept)
{
    screen.allowInLog("");
    UserData* player = UserData::getInstance();
    const std::string buyer = player->getID();
    GemPurchase::keepEarlierPayments();
    tell(true, "SDK-1", order());
    GemOrder{ "another player's", "gems_small", "100000999" }.store();
    tell(true, "SDK-2", "2");
    // getAll() goes by the player who is set. The id is switched to mark the first entry that the
    // other player sees as late, and has to be switched back before settling, which is done for
    // the buyer.
    player->setID("100000999");
    UnfinishedPurchase::getAll().front().setLate(true);
    player->setID(buyer);
    UnfinishedPurchase::getAll().front().store(); // behind the other
    creditByTheOrderAlone({});
    GemPurchase::settleQuietly();
    screen.settle();
    EXPECT_EQ(countCommits(), 3u);
    EXPECT_EQ(countUnfinished(), 1u);
}

// Such as one that was credited on another phone.
TEST_F(GemShop, ALatePaymentIsNotTakenForAnEarlierOrderThatIsCredited)
{
    screen.allowInLog("");
    const long before = gems();
    GemPurchase::keepEarlierPayments();
    const std::string earlier = order();
    const std::string paid = order();
    // SDK-1 isn't in the map, so the number itself is refused as unknown. Of the two orders one is
    // credited and the other may yet be confirmed, and while that is so the payment must be kept.
    say({ { earlier, ALREADY_COMMITTED }, { paid, NOT_CONFIRMED_YET } });
    tell(true, "SDK-1", paid);
    GemPurchase::settleQuietly();
    screen.settle();
    EXPECT_EQ(countUnfinished(), 1u);

    screen.server.behave();
    GemPurchase::settleQuietly();
    screen.settle();
    EXPECT_EQ(countUnfinished(), 0u);
    EXPECT_EQ(gems(), before + 6);
}

// The counterpart of a payment that may yet be confirmed: here the server calls both of the
// player's orders credited, so nothing is left that the two payments could be for, and keeping
// them would only make the game ask again at each start.
TEST_F(GemShop, UnnamedPaymentsAreSettledOnceEachOrderIsCredited)
{
    screen.allowInLog("");
    GemPurchase::keepEarlierPayments();
    const std::string first = order();
    const std::string second = order();
    say({ { first, ALREADY_COMMITTED }, { second, ALREADY_COMMITTED } });
    tell(true, "SDK-1", first);
    tell(true, "SDK-2", second);
    GemPurchase::settleQuietly();
    screen.settle();
    EXPECT_EQ(countUnfinished(), 0u);
}

TEST_F(GemShop, ANumberThatTheServerCannotReadStopsNothing)
{
    constexpr int BAD_PARAMETER = 19149999;
    screen.allowInLog("");
    screen.device.host.script(Host::Service::PAYMENT, Host::Outcome::NO_ANSWER);
    open();
    press("45 gems");
    // The made-up number gets a code that none of the other tests use, and the order itself is
    // refused as unknown. The purchase has to stay stored, but as one that doesn't hold up the
    // shop, so the notice is missing when it is opened again.
    say({ { "SDK-1", BAD_PARAMETER } });
    tell(true, "SDK-1", lastOrder());
    EXPECT_TRUE(screen.shows("The payment couldn't be checked yet."));
    press("OK");
    EXPECT_EQ(screen.trail, "");
    closeAll();
    open();
    EXPECT_FALSE(screen.shows(WAITING));
    EXPECT_EQ(countUnfinished(), 1u);
}

// Which put another player's order between the payer's own.
TEST_F(GemShop, APaymentThatTheLastVersionHasStoredIsCredited)
{
    screen.allowInLog("");
    const long before = gems();
    const std::string paid = order();
    GemOrder{ "another player's", "gems_small", "100000999" }.store();
    const std::string later = order();
    // Written straight into the settings, past UnfinishedPurchase, under the key and field names
    // that the stored data has. They have to stay as they are spelled. The receipt belongs to
    // "paid" while purchase_id names the later order, so the right one has to be found among
    // other_ids, behind another player's.
    const settings::Text stored{ "unfinised_purchase", settings::AT_ONCE };
    stored.set(fmt::format(R"({{"has_unfinised_purchase":true,"product_receipt":"trade-{0}","transaction_status":0,)"
                           R"("product_id":"gems_small","purchase_id":"{1}","is_late":false,"user_id":"{2}",)"
                           R"("other_ids":["another player's","{0}","SDK-1"],"other_purchases":[]}})",
        paid, later, UserData::getInstance()->getID()));
    GemPurchase::settleQuietly();
    screen.settle();
    EXPECT_EQ(countUnfinished(), 0u);
    EXPECT_EQ(gems(), before + 6);
}

TEST_F(GemShop, GemsThatTheServerHasCreditedByItselfShowAlsoWhileTheShopIsClosed)
{
    screen.allowInLog("");
    screen.device.host.script(Host::Service::PAYMENT, Host::Outcome::NO_ANSWER);
    const long before = gems();
    open();
    press("45 gems");
    closeAll();
    // The gems are put into the server's row by hand, and each commit is refused as credited
    // already. The game can therefore learn of the 45 only by fetching the balance.
    screen.server.editPlayer([&](server::Player& player) { player.row("hard_currency").set("hc", before + 45); });
    screen.server.script("payment/purchase_commit", support::fault::error(19140113));
    tellPaid();
    EXPECT_EQ(gems(), before + 45);
    EXPECT_EQ(countUnfinished(), 0u);
    EXPECT_FALSE(screen.findFront<AbsDialog>());
    EXPECT_EQ(Refetch::getCount(), 0); // no screen below begins anew
}

TEST_F(GemShop, GemsThatTheServerHasCreditedByItselfUndoNoChangeOfADeck)
{
    screen.allowInLog("");
    // Moves the unit from position 1 to position 0 of the first deck and notes the change on the
    // device. Fetching the balance after the refusal must not bring back the deck that the server
    // still has.
    const std::string member = DeckBox::get()->getDeckByIndex(0).getUnitId(1);
    DeckBox::get()->setUnitAndReplace(0, 0, member);
    DeckManager::getInstance()->noteChange();
    const std::string paid = order();
    say({ { paid, ALREADY_COMMITTED } });
    GemPurchase::settleQuietly();
    tellPaid(paid);
    EXPECT_EQ(countUnfinished(), 0u);
    EXPECT_EQ(DeckBox::get()->getDeckByIndex(0).getUnitId(0), member);
}

TEST_F(GemShop, APaymentReachesThePlayerWhoHasPaidAndNobodyElse)
{
    screen.device.host.script(Host::Service::PAYMENT, Host::Outcome::NO_ANSWER);
    UserData* player = UserData::getInstance();
    const long before = gems();
    const std::string buyer = player->getID();
    open();
    press("45 gems");
    // The player changes while the payment is under way. The result then has to be kept for the
    // buyer: no commit may go out under the new id, and the new player must see neither a waiting
    // purchase nor thanks.
    player->setID("100000999");
    tellPaid();
    EXPECT_EQ(countCommits(), 0u);
    EXPECT_EQ(countUnfinished(), 0u) << "it doesn't hold up the next player's shop";
    EXPECT_FALSE(screen.shows("gems are yours"));

    player->setID(buyer);
    GemPurchase::settleQuietly();
    screen.settle();
    EXPECT_EQ(gems(), before + 45);
}

// Nobody knows who has paid if the SDK names no order. Whoever looks on hears that it wasn't for theirs.
TEST_F(GemShop, AnUnnamedPaymentWaitsForTheOtherPlayerOnceTheServerHasNotConfirmedIt)
{
    screen.allowInLog("");
    screen.device.host.script(Host::Service::PAYMENT, Host::Outcome::NO_ANSWER);
    UserData* player = UserData::getInstance();
    const std::string buyer = player->getID();
    for (const int refusal : { NO_SUCH_PAYMENT, NOT_CONFIRMED_YET }) {
        SCOPED_TRACE(refusal);
        const long before = gems();
        open();
        press("45 gems");
        const std::string paid = lastOrder();
        player->setID("100000999");
        // Gives the onlooker an order for which the unnamed payment could be tried. The refusal is
        // part of the id so that the two rounds don't share one.
        GemOrder{ fmt::format("their own {}", refusal), "gems_small", "100000999" }.store();
        refuseOthersWith(refusal);
        tell(true, "SDK-" + paid, paid);
        EXPECT_TRUE(waitThroughRetries("couldn't be confirmed"));
        // If the server knows no such payment, it isn't the onlooker's and no longer counts as
        // theirs. If it just isn't confirmed yet, it may still be, and stays with them too. Either
        // way the buyer gets the 45 gems below.
        EXPECT_EQ(countUnfinished(), refusal == NO_SUCH_PAYMENT ? 0u : 1u);
        EXPECT_EQ(gems(), before);

        player->setID(buyer);
        GameServerRequest::setLastSignature(GameServerRequest::BLANK_SIGNATURE); // as at a login
        GemPurchase::settleQuietly();
        screen.settle();
        EXPECT_EQ(countUnfinished(), 0u);
        EXPECT_EQ(gems(), before + 45);
        closeAll();
    }
}

TEST_F(GemShop, TheNewBalanceNeedNotComeWithThePurchase)
{
    // Once the section is missing and once it is empty. Both times the balance has to be worked
    // out from the detail: 40 charged and 5 free gems make 45.
    for (const char* section : { "", R"("hard_currency":[],)" }) {
        SCOPED_TRACE(section);
        screen.server.script("payment/purchase", support::fault::answer(R"({"success":true,"purchase_id":"P-1"})"));
        screen.server.script("payment/purchase_commit",
            support::fault::answer(fmt::format(R"({{"success":true,{}"purchase_commit_detail":{{"purchase_id":"P-1",)"
                                               R"("transaction_charge_gem":40,"transaction_free_gem":5}}}})",
                section)));
        const long before = gems();
        open();
        press("45 gems");
        EXPECT_EQ(gems(), before + 45);
        closeAll();
    }
}

TEST_F(GemShop, ARefusalInARideIsToldByTheNextShop)
{
    screen.allowInLog("");
    screen.device.host.script(Host::Service::PAYMENT, Host::Outcome::NO_ANSWER);
    open();
    press("45 gems");
    closeAll();
    screen.server.script("payment/purchase_commit", support::fault::error(19140111));
    // Has neither a known number nor a receipt, and no shop is open. The result is kept without a
    // dialog, and only the Refresh in the next shop tells of the refusal and removes the purchase.
    tell(true, "SDK-1", "");
    EXPECT_FALSE(screen.findFront<AbsDialog>());
    open();
    EXPECT_TRUE(screen.shows(WAITING));
    press("OK");
    press("Refresh");
    EXPECT_TRUE(screen.findFront<CommonDialog>());
    EXPECT_EQ(countUnfinished(), 0u);
}

TEST_F(GemShop, APaymentWithoutAResultHoldsUpTheShopForAMinute)
{
    screen.device.host.script(Host::Service::PAYMENT, Host::Outcome::NO_ANSWER);
    const long before = gems();
    open();
    press("45 gems");
    // Longer than the minute, and the next press is still refused: the time in the SDK's pages
    // doesn't count. The minute that does count is the one after that press.
    screen.wait(2 * Time::MINUTE); // in the SDK's own pages
    press("20 gems");
    EXPECT_TRUE(screen.shows("try again in a minute"));
    EXPECT_EQ(countOrders(), 1u);
    press("OK");

    screen.wait(Time::MINUTE);
    press("20 gems");
    EXPECT_EQ(countOrders(), 2u);
    // The server's first order has the id 1. Its result comes after the second order was made, and
    // both are credited: 45 + 20 = 65.
    tellPaid("1");
    tellPaid();
    EXPECT_EQ(gems(), before + 65) << "the first is credited all the same";
    EXPECT_EQ(serverGems(), gems());
}

TEST_F(GemShop, APaymentFromBeforeARestartArrivesAlsoWhileNoShopIsOpen)
{
    // Hides the fixture's order(): it orders a pass and stores no GemOrder, so the game has no
    // note of the order when its result comes.
    const auto order = [] {
        const auto ordered =
            support::call("payment/purchase", R"({ "product_id": "com.zelmar.korvan.ticket", "price": "45" })");
        return JsonFields(ordered->getResponse()).text("purchase_id");
    };
    // Gives 0 without a pass, so any end above 0 shows that one was credited. A second pass has to
    // move the end further.
    const auto getEnd = [] {
        const auto pass = UserData::getInstance()->getMonthlyTicket("season_pass");
        return pass ? pass->getTicketEndDatetime() : 0;
    };
    GemPurchase::keepEarlierPayments();
    tellPaid(order());
    EXPECT_EQ(countUnfinished(), 1u) << "the game may be closed at the title";
    GemPurchase::settleQuietly();
    screen.settle();
    const long end = getEnd();
    EXPECT_GT(end, 0);
    tellPaid(order());
    EXPECT_GT(getEnd(), end);

    // Somebody may be riding meanwhile, and the shop tells of it anyway.
    const std::string last = order();
    screen.server.script("payment/purchase_commit", support::fault::noAnswer());
    tellPaid(last);
    EXPECT_FALSE(screen.findFront<AbsDialog>());
    screen.server.behave();
    open();
    EXPECT_TRUE(screen.shows(WAITING));
    press("OK");

    // With the shop open the player is thanked for the new pass at once, while the one that got no
    // answer still waits for Refresh.
    tellPaid(order());
    EXPECT_TRUE(screen.shows("Your Season Pass is yours!"));
    press("OK");
    press("Refresh");
    EXPECT_EQ(countUnfinished(), 0u);
}

TEST_F(GemShop, ACommitIsRepeatedUntilTheServerHasHeardOfThePayment)
{
    const long before = gems();
    screen.allowInLog("");
    // Three refusals and the commit that succeeds make the four that are counted below.
    screen.server.script("payment/purchase_commit", support::fault::error(19140116), 3);
    open();
    press("45 gems");
    EXPECT_TRUE(waitThroughRetries("45 gems are yours"));
    EXPECT_EQ(countCommits(), 4u);
    EXPECT_EQ(gems(), before + 45);
    closeAll();

    // In the end the shop says so and sells on, but the payment may still arrive.
    screen.server.script("payment/purchase_commit", support::fault::error(19140116));
    open();
    press("45 gems");
    EXPECT_TRUE(waitThroughRetries("couldn't be confirmed yet"));
    EXPECT_EQ(countCommits(), 20u);
    EXPECT_EQ(countUnfinished(), 1u);
    screen.server.behave();
    closeAll();
    open();
    EXPECT_FALSE(screen.shows(WAITING)) << "it may never come";
    // A late purchase doesn't hold up the shop, so this is a new one and brings the gain to 90.
    // Refresh then credits the late one too, which makes 135.
    press("45 gems");
    EXPECT_EQ(gems(), before + 90);
    press("OK");
    press("Refresh");
    EXPECT_TRUE(screen.shows("Up to date"));
    EXPECT_EQ(gems(), before + 135);
    EXPECT_EQ(serverGems(), gems());
}

// No shop is opened after the fault: settling at a start has to be enough.
TEST_F(GemShop, TheNextStartCreditsWhatWaits)
{
    const long before = gems();
    screen.allowInLog("");
    screen.server.script("payment/purchase_commit", support::fault::noAnswer());
    open();
    press("45 gems");
    closeAll();
    screen.server.behave();
    GemPurchase::settleQuietly();
    screen.settle();
    EXPECT_EQ(countUnfinished(), 0u);
    EXPECT_EQ(gems(), before + 45);
}

TEST_F(GemShop, WhoeverPaysAsNewDataComesHearsOfItAfterTheUpdate)
{
    // Stands in for the update: a scene is pushed over the shop and reports that it has finished
    // as soon as its scheduler runs. The commit that was refused for want of new data can then be
    // repeated.
    openers::pushMasterDataUpdate = [](bool, std::function<void()> onFinished) {
        const auto scene = SceneBase::create();
        scene->scheduleOnce("update", 0, std::move(onFinished));
        engine::Director::getInstance().pushScene(scene);
    };
    const auto refuseOnce = [&] {
        screen.server.script(
            "payment/purchase_commit", support::fault::error(GameServerError::MASTER_UPDATE_REQUIRED), 1);
    };
    const long before = gems();
    open();
    refuseOnce();
    press("45 gems");
    ASSERT_TRUE(screen.answer("api_master_update_required_error"));
    EXPECT_TRUE(screen.waitForText("45 gems are yours"));
    EXPECT_TRUE(screen.waitUntil([] { return support::Ears::hear().find("currency_get") != std::string::npos; }));
    screen.settle();
    press("OK");

    // Another attempt may settle it meanwhile.
    refuseOnce();
    press("45 gems");
    // Settles the purchase while the question about the update is still open. When that is
    // answered there is nothing left to commit, and the loading layer has to go away all the same.
    GemPurchase::settleQuietly();
    screen.settle();
    press("OK");
    ASSERT_TRUE(screen.answer("api_master_update_required_error"));
    screen.wait(5);
    EXPECT_FALSE(screen.findFront<LoadingLayer>());

    // The update may also run already.
    screen.device.host.script(Host::Service::PAYMENT, Host::Outcome::NO_ANSWER);
    press("45 gems");
    const auto update = SceneBase::create();
    engine::Director::getInstance().pushScene(update);
    screen.wait(0.1f);
    // Makes the pushed scene count as an update that is under way. The refused commit then has to
    // wait for its end instead of starting another: the gain stays at 90 until the scene is
    // popped, and then becomes 135.
    openers::isDownloadSceneRunning = [] { return true; };
    refuseOnce();
    tellPaid();
    EXPECT_EQ(gems(), before + 90);
    engine::Director::getInstance().popScene();
    EXPECT_TRUE(screen.waitForText("45 gems are yours"));
    EXPECT_EQ(gems(), before + 135);
}

TEST_F(GemShop, SellsAPassByTheRulesOfThePassShop)
{
    // Gives the player a pass that began a second ago and ends "days" from now. With -1 it has run
    // out, and putting the same label again replaces the pass, as the second part of the test
    // needs.
    const auto hold = [&](const char* label, long days) {
        const long now = Time::now();
        screen.device.put(UserData::TYPE_MONTHLY_TICKET, label,
            fmt::format(R"({{ "amenity_label": "{}", "ticket_start_datetime": {}, "ticket_end_datetime": {} }})", label,
                now - 1, now + days * Time::DAY));
    };
    hold("season_pass", 6);
    open();
    press("Season Pass");
    EXPECT_TRUE(screen.answer("shop_dialog_before_five_days_message"));
    EXPECT_EQ(countOrders(), 0u);

    hold("season_pass", -1);
    // Now only a different pass is running. That doesn't forbid the purchase but has to be
    // confirmed, so the order goes out after Yes and not before.
    hold("night_pass", 6);
    press("Season Pass");
    EXPECT_TRUE(screen.shows("Another pass is running"));
    EXPECT_EQ(countOrders(), 0u);
    press("Yes");
    EXPECT_EQ(countOrders(), 1u);
}

TEST_F(GemShop, ACardThatTheEdgeHidesIsNotBought)
{
    open();
    // Both taps are at the same height. The first meets a part of the row that the edge covers,
    // the second a card that can be seen, which shows that the first failed because of its place
    // and not for another reason.
    screen.tap({ 1062, 400 });
    screen.settle();
    EXPECT_EQ(countOrders(), 0u);
    screen.tap({ 970, 400 });
    screen.settle();
    EXPECT_EQ(countOrders(), 1u);
}

// The row stays where it is when a purchase has listed the products anew.
TEST_F(GemShop, AnArrowTurnsTheRowOfCards)
{
    constexpr int RIGHT = 5;
    open();
    const engine::Node* row = screen.findFront<FastHorizontalScrollView>()->getScrollLayer();
    // Looks at the type as well as the tag, since a tag is just a number that other nodes may
    // carry too.
    const auto isArrow = [](engine::Node& node) { return node.getTag() == RIGHT && dynamic_cast<Button*>(&node); };
    screen.tap(screen.findFront(isArrow, screen.findFront<ShopTierDialog>()));
    screen.wait(0.6f);
    const float turned = row->getPositionX();
    // The row moves left to show what is on the right, so its x becomes negative. The same
    // position is expected after the purchase, when the list has been fetched again.
    EXPECT_LT(turned, -100);
    press("160 gems");
    press("Buy");
    press("OK");
    EXPECT_EQ(row->getPositionX(), turned);
}

TEST_F(GemShop, AnArrowOverACardOrdersNothing)
{
    constexpr int LEFT = 4;
    open();
    const engine::Node* arrow = screen.find({ LEFT }, screen.findFront<ShopTierDialog>());
    constexpr float CARD_EDGE = 72;
    // The arrow has to reach at least x = 77, so that the tap at 74 hits both it and the card,
    // which begins at 72. Tapped earlier, the point might lie on the card alone.
    while (arrow->getWorldBoundingBox().maxX() < CARD_EDGE + 5) // it swings
        screen.step();
    screen.tap(engine::Point(CARD_EDGE + 2, arrow->getWorldBoundingBox().center().y));
    screen.settle();
    EXPECT_EQ(countOrders(), 0);
}

TEST_F(GemShop, ASpecialPriceIsOfferedOnlyForAProductThatHasARegularOne)
{
    const auto offer = [&](const std::string& regularProduct) {
        sell({ { "product_id", "gems_small" }, { "price", "6" }, { "total_gem", "77" }, { "campaign_mode", "4" },
            { "default_product_id", regularProduct } });
        open();
        const bool isShown = screen.shows("77 gems");
        // Taps the place of the card whether or not it is shown, so that the count of orders also
        // proves that a hidden offer can't be bought.
        screen.tap({ 568, 400 });
        screen.settle();
        closeAll();
        return isShown;
    };
    EXPECT_FALSE(offer(""));
    EXPECT_EQ(countOrders(), 0u);
    EXPECT_TRUE(offer("gems_large"));
    EXPECT_EQ(countOrders(), 1u);
}

TEST_F(GemShop, APassOnOfferSaysHowLongAndHowManyAreLeft)
{
    // The end is a fixed date, so the "3 d left" below depends on the time at which the test's
    // clock starts.
    sell({ { "product_id", "com.zelmar.korvan.ticket" }, { "price", "30" }, { "campaign_mode", "5" },
        { "consumable", "0" }, { "limited_count", "2" }, { "end_datetime", "2026-06-13 12:00:00" } });
    open();
    screen.savePicture("shop-pass-on-offer");
    EXPECT_TRUE(screen.shows("2 left"));
    EXPECT_TRUE(screen.shows("3 d left"));
}
