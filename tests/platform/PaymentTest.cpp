/*
 * Asks through the Payment singleton, pumps the queue so that answers can arrive, and compares
 * what a Listener has heard by then. The host device sits in an optional, so a test can drop it
 * and build another over the same folder, which plays a restart with the saved state kept. Where
 * the game server takes part, a LocalServer is up before the first call and the test waits for the
 * answer, since a single pump may be too early. The tests of the shop, the time parser and the
 * error texts do without the fixture and call their subject directly.
 */
#include "game/platform/storvex/Payment.h"
#include "desktop/host/PretendShop.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/shop/MonthlyTicket.h"
#include "tests/support/Device.h"
#include "tests/support/GameCalls.h"
#include "tests/support/LocalServer.h"
#include "tests/support/LogCapture.h"
#include "tests/support/Pump.h"

#include <fmt/ranges.h>

namespace {

using namespace korvan;
using desktop::Host;
using storvex::Payment;
using testing::ElementsAre;

// What a caller of the payment service comes to hear: "done", or the code of a failure.
struct Listener {
    // Takes arguments of whatever type and number, so one callback fits success signatures that
    // hand over a list, an order or nothing. It captures this, so the Listener has to outlive a
    // pending answer. Appending, not assigning, makes a second answer visible as "donedone".
    auto done()
    {
        return [this](const auto&...) { heard += "done"; };
    }
    // Keeps the code and drops the message: a failure with code 77 is heard as "77", and two in a
    // row run together without a separator.
    auto failed()
    {
        return [this](int code, const std::string&) { heard += std::to_string(code); };
    }
    // Empties the record as it reads it, so the next question starts from nothing. An empty result
    // means that this pump brought no answer.
    std::string hear()
    {
        support::pump();
        return std::exchange(heard, "");
    }

    // For an answer that comes from the game server.
    std::string await()
    {
        // The wait ends at the first answer, and hear() then pumps once more, so a surplus answer
        // that is already queued shows up in the result. If the wait gives up, the expectation
        // fails and the result is empty.
        EXPECT_TRUE(support::pumpUntil([this] { return !heard.empty(); }));
        return hear();
    }

    std::string heard;
};

// The folder is declared before the device that is built on it, so it is also removed after the
// device is gone. The order is a member because a test may need it again after a restart.
struct PaymentService : testing::Test {
    // One row of the table below: the name under which the host can refuse or drop the call, the
    // call itself, and what the caller hears from a willing host.
    struct Operation {
        const char* method;
        std::function<void()> ask;
        const char* answer = "done";
    };

    // Buys a product in three steps, with a pump after each because the next step needs its
    // result: the list makes the id known, the query fills in the order, and the order is then
    // submitted. A failed query leaves the old order in place, and its code then stands in front
    // of what submit() answers.
    std::string submit(const std::string& productId)
    {
        payment->queryProductList(nullptr, nullptr);
        support::pump();
        payment->queryOrder(
            productId, [&](const storvex::Order& granted) { order = granted; }, nullptr, caller.failed());
        support::pump();
        payment->submit(order, caller.done(), caller.failed());
        return caller.hear();
    }

    std::string restore()
    {
        payment->restoreOrder(caller.done(), caller.failed());
        return caller.hear();
    }

    support::LogCapture quiet;
    support::TempFolder folder;
    std::optional<support::Device> device{ std::in_place, folder };
    Payment* payment = Payment::getInstance();
    Listener caller;
    storvex::Order order;
};

TEST_F(PaymentService, EveryOperationAnswersFailsOrStaysSilentAsTheServiceDoes)
{
    // The migration calls are answered by the game server, so it must run and know the player
    // before the first row is asked.
    support::LocalServer server;
    UserData::getInstance()->setID(server.addPlayer());
    const auto done = caller.done();
    const auto failed = caller.failed();
    // A product that is passed whole need not be looked up, so the rows for orders and alerts work
    // without a product list. The same calls with an id fail until the list has been queried.
    const storvex::Product product = storvex::Product::Builder().setJson(R"({"id":"season_pass"})").build();
    // The expected codes rest on a fresh player. Only the account "b" gets registered, so
    // verifying "a" gives 7012, and nothing has been paid, so there is no unfinished order to
    // find, submit or restore, which gives 17000. The lambdas hold references to done, failed and
    // product, which therefore stand before the table.
    const Operation operations[] = {
        { "Payment.registerXuid", [&] { payment->registerXuid({ "7", "app" }, done, failed); } },
        { "Payment.verifyAge", [&] { payment->verifyAge(done, failed); } },
        { "Payment.registerAge", [&] { payment->registerAge("", false, done, failed); } },
        { "Payment.requestMigrationCode", [&] { payment->requestMigrationCode(1, done, failed); } },
        { "Payment.registerMigrationPassword", [&] { payment->registerMigrationPassword("p", done, failed); } },
        { "Payment.verifyMigrationCode", [&] { payment->verifyMigrationCode("c", "p", done, failed); }, "7004" },
        { "Payment.registerMigrationUserAccount",
            [&] { payment->registerMigrationUserAccount("b", "p", done, failed); } },
        { "Payment.verifyMigrationUserAccount", [&] { payment->verifyMigrationUserAccount("a", "p", done, failed); },
            "7012" },
        { "Payment.request3rdPartyUserAccount", [&] { payment->requestMigration3rdPartyUserAccount(done, failed); } },
        { "Payment.register3rdPartyUserAccount",
            [&] { payment->registerMigration3rdPartyUserAccount(1, "a", "t", done, failed); }, "7012" },
        { "Payment.unregister3rdPartyUserAccount",
            [&] { payment->unregisterMigration3rdPartyUserAccount(1, done, failed); }, "7012" },
        { "Payment.clear3rdPartyUserAccount",
            [&] { payment->clearMigration3rdPartyUserAccount(1, "a", "t", done, failed); }, "7012" },
        { "Payment.verify3rdPartyUserAccount",
            [&] { payment->verifyMigration3rdPartyUserAccount(1, "a", "t", done, failed); }, "7012" },
        { "Payment.requestMigration", [&] { payment->requestMigration({}, done, failed); }, "7012" },
        { "Shop.queryProductList", [&] { payment->queryProductList(done, failed); } },
        { "Shop.queryOrder", [&] { payment->queryOrder(product, done, done, failed); } },
        { "Shop.queryUnfinishedOrder", [&] { payment->queryUnfinishedOrder(done, failed); }, "17000" },
        { "Shop.submit", [&] { payment->submit({ "a", "b" }, done, failed); }, "17000" },
        { "Shop.restorePurchaseTransaction", [&] { payment->restoreOrder(done, failed); }, "17000" },
        { "Shop.confirmPurchaseTransaction", [&] { payment->confirmPurchaseTransaction(done, failed); } },
        { "Shop.queryCountry", [&] { payment->queryCountry(done, failed); } },
        { "Shop.queryTicketStatus", [&] { payment->queryTicketStatus(done, failed); } },
        { "Shop.queryPurchaseAlert", [&] { payment->queryPurchaseAlert(product, done, failed); } },
        { "Shop.getPurchaseAlertSetting", [&] { payment->getPurchaseAlertSetting(done, failed); } },
        { "Shop.updatePurchaseAlertSetting", [&] { payment->updatePurchaseAlertSetting({ true, 50 }, done, failed); } },
        { "DepositBook.queryBalance", [&] { payment->queryBalance(0, done, failed); } },
        { "DepositBook.queryBalanceList", [&] { payment->queryBalanceList(2, 10, 20, done, failed); } },
        { "DepositBook.queryHistory", [&] { payment->queryTransactionHistory(0, 8, done, failed); } },
        { "DepositBook.queryRefundBalance", [&] { payment->queryRefundBalance(done, failed); } },
    };

    Host& host = device->host;
    for (const auto& [method, ask, answer] : operations) {
        SCOPED_TRACE(method);
        ask();
        // Reads the field directly, because hear() would pump and let the answer in.
        EXPECT_EQ(caller.heard, "") << "no answer may come inside the call";
        EXPECT_EQ(caller.await(), answer);

        // The code of a refusal must reach the caller unchanged. Refusing with 0 lifts it again,
        // so the next step meets a willing host.
        host.refuse(method, 77);
        ask();
        EXPECT_EQ(caller.hear(), "77");
        host.refuse(method, 0);

        // For "Shop.submit" the two gaps are "Shop.submit" and "Shop", the part before the dot:
        // first the method is missing, then its whole class. Both are heard as code 0. Without
        // putBack() the later rows of the same class would fail too.
        for (const std::string& gap :
            { std::string(method), std::string(method).substr(0, std::string(method).find('.')) }) {
            host.leaveOut(gap);
            ask();
            EXPECT_EQ(caller.hear(), "0") << gap;
            host.putBack(gap);
        }
    }
    // What answer() and fail() set up is not taken back, so these two states get a loop of their
    // own after each row has been through the others.
    for (const auto& [method, ask, answer] : operations) {
        SCOPED_TRACE(method);
        // The method returns an empty value and calls nobody back, so the caller has to hear
        // nothing at all, not even a failure.
        host.answer(method, desktop::JavaValue());
        ask();
        EXPECT_EQ(caller.hear(), "") << "it never answers";
        host.fail(method);
        ask();
        EXPECT_EQ(caller.hear(), "0") << "it throws";
    }
    // Calls that were refused, missing or thrown out of must give back their local references just
    // as successful ones do.
    EXPECT_EQ(desktop::JavaVm::countLocalReferences(), 0);
}

TEST_F(PaymentService, WhatItTellsAtOnceIsEmptyWithoutTheService)
{
    Host& host = device->host;
    // The second name is a null, which has to come out as an empty string and not end the list:
    // joined with a comma the two give "a@b,".
    host.answer("Payment.getGoogleAccountNames", desktop::JavaValue::List{ "a@b", desktop::JavaValue() });
    Payment::initialize("id", "secret", { { Payment::SETTING_POLICY, "p" } });
    EXPECT_THAT(
        host.transcript("Payment.initialize"), ElementsAre("Payment.initialize(the activity, id, secret, {policy=p})"));
    // The signature starts with a known text, because sign() reports through its argument: if the
    // text is still there afterwards, nothing was written.
    const auto askAll = [&] {
        std::string signature = "as it was";
        payment->sign("text", signature);
        const storvex::PaymentError error = payment->getError(5);
        return fmt::format("{}|{}|{}|{}{}", payment->appId(), signature,
            fmt::join(payment->getGoogleAccountNames(), ","), error.errorCode(), error.errorMessage());
    };
    // The parts are the app id, the signature, the two names, then the error code and its message
    // with nothing between them, hence "5The service is closed".
    EXPECT_EQ(askAll(), "desktop|signed text|a@b,|5The service is closed");
    // Without the class the id, the names and the message are empty, the error code is 0 and the
    // signature keeps its old text.
    host.leaveOut("Payment");
    EXPECT_EQ(askAll(), "|as it was||0");
}

TEST_F(PaymentService, AListArrivesWholeOrNotAtAll)
{
    storvex::ProductList list;
    payment->queryProductList([&](const storvex::ProductList& all) { list = all; }, caller.failed());
    support::pump();
    const auto ticket = std::ranges::find(list.products(), "season_pass", &storvex::Product::identifier);
    ASSERT_NE(ticket, list.products().end());
    EXPECT_EQ(ticket->price(), 45);
    EXPECT_EQ(ticket->productType(), storvex::ProductType::MONTHLY_TICKET);
    EXPECT_EQ(ticket->ticketValidDays(), 30);
    EXPECT_EQ(ticket->amenityLabel(), "season_pass");
    // The JSON kept with a product is already in the form that dump() writes, so reading and
    // writing it once more changes nothing.
    EXPECT_EQ(json::dump(json::parse(ticket->json())), ticket->json());

    // One missing getter is enough to spoil the reading of a product. The caller then hears a
    // single failure with code 0 and no "done" for a shortened list.
    device->host.leaveOut("Product.getBonus");
    payment->queryProductList(caller.done(), caller.failed());
    EXPECT_EQ(caller.hear(), "0");
}

TEST_F(PaymentService, OnlyAListedProductCanBeOrderedByItsId)
{
    // No list has been queried yet, so neither id can be resolved. Both calls fail with 17213
    // before they return, which is why the record is read without a pump and holds the code twice.
    payment->queryOrder("season_pass", caller.done(), caller.done(), caller.failed());
    payment->queryPurchaseAlert("season_pass", caller.done(), caller.failed());
    EXPECT_EQ(std::exchange(caller.heard, ""), "1721317213");
    EXPECT_EQ(submit("season_pass"), "done");
}

TEST_F(PaymentService, APurchaseThatWasCutOffIsFinishedOnceAfterARestart)
{
    payment->queryProductList(nullptr, nullptr);
    support::pump();
    payment->queryOrder("night_pass", [&](const storvex::Order& granted) { order = granted; }, nullptr, nullptr);
    support::pump();
    // The service goes silent only after the order has been granted, so it is the submission that
    // gets cut off, between payment and delivery.
    device->host.script(Host::Service::PAYMENT_ACCOUNT, Host::Outcome::NO_ANSWER);
    payment->submit(order, caller.done(), caller.failed());
    EXPECT_EQ(caller.hear(), "") << "paid, and then nothing";

    // The new device opens the same folder and finds the paid order there, while the silence was
    // scripted on the old host and is gone with it.
    device.reset();
    device.emplace(folder);
    // The first restore hands the purchase over. The second finds nothing unfinished and gives
    // 17000, and submitting the same order again gives 17002 instead of a second delivery.
    EXPECT_EQ(restore(), "done");
    EXPECT_EQ(restore(), "17000");
    payment->submit(order, caller.done(), caller.failed());
    EXPECT_EQ(caller.hear(), "17002");

    int tickets = 0;
    payment->queryTicketStatus([&](const storvex::TicketList& all) { tickets = int(all.tickets().size()); }, nullptr);
    std::string history;
    payment->queryTransactionHistory(
        0, 8,
        [&](const storvex::TransactionHistory& page) {
            for (const storvex::Transaction& entry : page.transactions())
                history += entry.reason() + entry.formattedPrice();
        },
        nullptr);
    support::pump();
    // Both checks would show a double delivery: there would be a second ticket, and since the
    // history is joined without separators its text would be longer.
    EXPECT_EQ(tickets, 1);
    EXPECT_EQ(history, "Night Owl Pass¥25");
}

TEST_F(PaymentService, MovesAPlayerToAnotherDeviceAndTheFirstIsToldSo)
{
    UserData* player = UserData::getInstance();
    support::LocalServer server;
    support::signUp();
    const std::string playerId = player->getID();
    const long gems = player->getHC();
    payment->registerMigrationUserAccount("rider_one", "secret12", caller.done(), caller.failed());
    EXPECT_EQ(caller.await(), "done");

    // Another folder makes another device: it has nothing of the first player, so signing up there
    // gives a new id. The UserData singleton is shared by both, which is why the first id and gems
    // were copied beforehand.
    support::TempFolder secondFolder;
    device.reset();
    device.emplace(secondFolder);
    support::signUp();
    ASSERT_NE(player->getID(), playerId);
    storvex::MigrationVerifyResult found;
    // Answers "found" so that it can't be mistaken for a plain "done". The callback refers to
    // locals, which is fine because await() pumps for the answer before they go out of scope.
    const auto verify = [&](const char* password) {
        const auto onFound = [&](const storvex::MigrationVerifyResult& result) {
            found = result;
            caller.heard = "found";
        };
        payment->verifyMigrationUserAccount("rider_one", password, onFound, caller.failed());
        return caller.await();
    };
    // A wrong password gives the same 7012 as an account name that was never registered.
    EXPECT_EQ(verify("guessed1"), "7012");
    EXPECT_EQ(verify("secret12"), "found");
    EXPECT_EQ(found.sourceXUID(), playerId);
    EXPECT_EQ(found.balance().total(), gems);
    payment->requestMigration(found, caller.done(), caller.failed());
    EXPECT_EQ(caller.await(), "done");
    // From here the second device speaks for the first player: user_data succeeds under the old
    // id, and registering again returns that id, not the one this device signed up with.
    player->setID(playerId);
    EXPECT_TRUE(support::call("user_data")->isSuccess());
    support::registerPlayer();
    EXPECT_EQ(player->getID(), playerId) << "whoever was on the device is found there no more";

    // Back on the first folder, the old device still logs in as the moved player and must get the
    // code that tells it so.
    device.reset();
    device.emplace(folder);
    const auto login = support::call("user/login");
    ASSERT_FALSE(login->getErrors().empty());
    EXPECT_EQ(login->getErrors().front().code, 19130105);
    // Looks through the body of each request the server received, from both devices: the password
    // must not travel as plain text.
    for (const auto& arrival : server.arrivals())
        EXPECT_EQ(arrival.body.find("secret12"), std::string::npos) << arrival.path;
}

TEST_F(PaymentService, KeepsTheAgeAndTheAlert)
{
    // The same birth date is refused with false and accepted with true, so it is the flag that
    // decides for a minor.
    payment->registerAge("2009-06-11", false, caller.done(), caller.failed());
    EXPECT_EQ(caller.hear(), "21001") << "sixteen is a minor";
    payment->registerAge("2009-06-11", true, caller.done(), caller.failed());
    // The answers to this call and the one before are both still queued, so one hear() collects
    // them as "donedone".
    payment->updatePurchaseAlertSetting({ true, 40 }, caller.done(), caller.failed());
    EXPECT_EQ(caller.hear(), "donedone");

    device.reset();
    device.emplace(folder);
    // The age was kept over the restart and can't be replaced, so even the birth date of an adult
    // is refused, here with 21004.
    payment->registerAge("2001-01-01", false, caller.done(), caller.failed());
    EXPECT_EQ(caller.hear(), "21004");
    payment->queryProductList(nullptr, nullptr);
    support::pump();
    payment->verifyAge([&](const auto& age) { caller.heard += AgeGroupToString(age.group()) + "; "; }, nullptr);
    payment->queryPurchaseAlert(
        "season_pass", [&](const auto& alert) { caller.heard += alert.displayAlert() ? "warned; " : "quiet; "; },
        nullptr);
    support::pump();
    // Of the two success callbacks of queryOrder() one is called. With the alert on and set to 40,
    // and a ticket that costs 45, it is the second, so no order is granted here.
    payment->queryOrder("season_pass", nullptr, caller.done(), nullptr);
    EXPECT_EQ(caller.hear(), "16 ~ 19 years old; warned; done");
}

TEST_F(PaymentService, TellsTheServerOfATicketAndNobodyElseCan)
{
    support::LocalServer server;
    const std::string playerId = server.addPlayer();
    UserData::getInstance()->setID(playerId);
    device->signIn();
    ASSERT_EQ(submit("season_pass"), "done");

    // Reads the end of the ticket from the server's own row for the player, past the client. It
    // stays 0 if the row can't be reached.
    const auto findEnd = [&] {
        long end = 0;
        server.game.act(playerId, [&](server::Call& call) {
            end = call.player.find("monthly_ticket", "amenity_label", "season_pass").integer64("ticket_end_datetime");
        });
        return end;
    };
    // submit() answers without waiting for the server, so the notice of the ticket has to be
    // waited for separately.
    ASSERT_TRUE(support::pumpUntil([&] { return !server.arrivals("payment/tickets").empty(); }));
    EXPECT_EQ(server.arrivals("payment/tickets").front().status, 200);
    EXPECT_EQ(findEnd(), Time::now() + 30 * Time::DAY);

    // The server sells the same ticket.
    const long later = findEnd() + 30 * Time::DAY;
    server.game.act(playerId, [&](server::Call& call) {
        call.player.find("monthly_ticket", "amenity_label", "season_pass").set("ticket_end_datetime", later);
    });
    // Asking for the tickets sends a notice again, now with the earlier end of thirty days. The
    // server's row says sixty by then and must keep the later date.
    payment->queryTicketStatus(caller.done(), caller.failed());
    EXPECT_TRUE(support::pumpUntil([&] { return server.arrivals("payment/tickets").size() == 2; }));
    EXPECT_EQ(findEnd(), later) << "a late notice shortens nothing";
    EXPECT_EQ(caller.hear(), "done");

    Deployment settings = Deployment::current();
    // The purchase itself still succeeds, because the host's shop handles it. The notice that
    // follows is the third, and the server turns it down with 403.
    settings.paymentAppSecret = "guessed";
    Deployment::install(settings);
    ASSERT_EQ(submit("night_pass"), "done");
    EXPECT_TRUE(support::pumpUntil([&] { return server.arrivals("payment/tickets").size() == 3; }));
    EXPECT_EQ(server.arrivals("payment/tickets").back().status, 403);
}

TEST(PretendShop, HandsOverWhatWasOrderedEvenIfItIsSoldNoMore)
{
    const support::Device device;
    const support::TempFolder project;
    const std::string table = "server/data/tables/ticket_shop.json";
    project.write(table, R"({ "pass": { "id": "pass", "name": "A Pass", "price": "25", "ticket_valid_days": 30,
        "amenity_label": "pass" } })");
    desktop::PretendShop shop(project.path(), project.path("books"));
    std::string order;
    ASSERT_EQ(shop.order("pass", order), desktop::PretendShop::DONE);
    ASSERT_EQ(shop.pay(order), desktop::PretendShop::DONE);
    // The table is emptied between payment and delivery, so the price of 25 and the ticket must
    // come from what was kept with the order.
    project.write(table, "{}");
    EXPECT_EQ(shop.finish(), desktop::PretendShop::DONE);
    EXPECT_EQ(shop.getTickets().size(), 1u);
    EXPECT_EQ(shop.getSpent(), 25);
}

TEST(PretendShop, HandsOverAnOrderThatNamesItsProductOnly)
{
    const support::Device device;
    const support::TempFolder project;
    project.write("server/data/tables/ticket_shop.json",
        R"({ "pass": { "id": "pass", "price": "25", "ticket_valid_days": 30, "amenity_label": "pass" } })");
    const std::string player = "player " + UserData::getInstance()->getID();
    // The opposite case: the order in the books has no price or days, so they must be looked up in
    // the table. It is already "paid", so finish() can follow at once, and the doubled braces are
    // how fmt writes a single one.
    project.write("books",
        fmt::format(R"({{ "{}": {{ "orders": [{{ "id": "1", "product_id": "pass", "state": "paid" }}] }} }})", player));
    desktop::PretendShop shop(project.path(), project.path("books"));
    EXPECT_EQ(shop.finish(), desktop::PretendShop::DONE);
    EXPECT_EQ(shop.getTickets().size(), 1u);
    EXPECT_EQ(shop.getSpent(), 25);
}

TEST(PaymentTimes, ReadOnlyTheZonesThatTheServiceWrites)
{
    // Ten o'clock at +0900 is 01:00 UTC, 32400 seconds before the plain Z time, and at -0130 it is
    // 5400 seconds after it. An offset with a colon is not applied, so that row equals the Z row,
    // and text that is no time gives -1.
    const std::pair<const char*, long> times[] = {
        { "2016-04-01T10:00:00+0900", 1459472400 },
        { "2016-04-01T10:00:00-0130", 1459510200 },
        { "2016-04-01T10:00:00Z", 1459504800 },
        { "2016-04-01T10:00:00+09:00", 1459504800 },
        { "soon", -1 },
    };
    for (const auto& [text, time] : times)
        EXPECT_EQ(Payment::convertToUnixTime(text), time) << text;
}

TEST(PaymentErrors, SpeakTheGamesOwnWordsForTheCodesItKnows)
{
    const auto read = [](int level, int code) {
        return storvex::PaymentError::Builder()
            .setErrorLevel(storvex::ErrorLevelType(level))
            .setErrorCode(code)
            .setErrorMessage("its own")
            .build()
            .errorMessage();
    };
    // At level 1 a known code replaces the service's message and an unknown one, 7006, leaves it
    // alone. Level 2 gives a general text with the code at its end, even for 0, and level 3 keeps
    // the service's words.
    EXPECT_EQ(read(1, 17100), "課金がキャンセルされました。");
    EXPECT_EQ(read(1, 7006), "its own");
    EXPECT_EQ(read(2, 0), "システムに内部エラーが発生しました。エラーコード:0");
    EXPECT_EQ(read(3, 1), "its own");
}

}
