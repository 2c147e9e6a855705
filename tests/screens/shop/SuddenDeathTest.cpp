/*
 * Kills the game's process in the middle of a gem purchase and checks in a second process what the
 * player is credited. Both processes build a Life on the same folder, which is handed to the
 * server and to the device, so the second one knows only what the first one stored there. The
 * cases stop the purchase at different moments by silencing either the payment service or the
 * answer to the commit.
 */
#include "game/net/GameServerRequest.h"
#include "game/screens/shop/GemPurchase.h"
#include "game/userdata/UserData.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Device.h"
#include "tests/support/GameCalls.h"
#include "tests/support/LocalServer.h"
#include "tests/support/LogCapture.h"
#include "tests/support/Pump.h"

#include <thread>

using namespace korvan;
using desktop::Host;

namespace {

constexpr int GEMS_BEFORE = 100;

// One life of the game on the same phone, whose shop is open and shows nothing.
struct Life {
    explicit Life(const support::TempFolder& folder)
        : server(folder.path("server.sqlite"))
        , device(folder)
    {
        GemPurchase::getInstance()->setScreen({
            .isOpen = [] { return true; },
            .setBusy = [](bool) {},
            .showMessage = [](const std::string&, const std::string&) {},
            .reloadProducts = [] {},
        });
    }

    static long gems() { return UserData::getInstance()->getHC(); }

    // Members are built in this order, so the log already listens while the server and the device
    // start.
    support::LogCapture log{ engine::LogLevel::Debug };
    support::LocalServer server;
    support::Device device;
};

// The server does its work, but its answer never comes.
server::Response hang(const server::Request& request, const std::function<server::Response()>& usual)
{
    // The usual work is done and its response dropped, so the server has credited the gems while
    // the game still waits.
    usual();
    return support::fault::silence()(request, usual);
}

}

TEST(KilledPurchase, IsCreditedOnceAfterTheRestart)
{
    const struct {
        const char* moment;
        Host::Outcome payment;
        server::Fault commit;
        const char* lastCall;
        int gained;
    } CASES[] = {
        { "while the SDK is paying", Host::Outcome::NO_ANSWER, {}, "payment/purchase", 0 },
        { "before the commit has arrived", Host::Outcome::SUCCESS, support::fault::silence(), "", 6 },
        { "after the server has credited it", Host::Outcome::SUCCESS, hang, "payment/purchase_commit", 6 },
    };
    for (const auto& each : CASES) {
        SCOPED_TRACE(each.moment);
        const support::TempFolder folder;
        // Filled inside the child processes. It is declared out here so that it outlives
        // buyAndHang, and the purchase is still pending when the process is killed.
        std::optional<Life> life;
        const auto buyAndHang = [&] {
            life.emplace(folder);
            life->server.editPlayer([](server::Player& player) { player.row("hard_currency").set("hc", GEMS_BEFORE); });
            support::signUp();
            life->device.host.script(Host::Service::PAYMENT, each.payment);
            if (each.commit)
                life->server.script("payment/purchase_commit", each.commit);
            const auto product = storvex::Product::Builder().setIdentifier("gems_small").setPrice(6).build();
            GemPurchase::getInstance()->sendOrderInfoToGameServer(product);
            EXPECT_TRUE(support::pumpUntil([&] {
                const bool hasArrived = !*each.lastCall || !life->server.arrivals(each.lastCall).empty();
                const bool isPaying = !life->device.host.calls("SdkJniHelper.pay").empty();
                // A purchase is kept as unfinished once the payment has succeeded: 1 is expected
                // where 6 gems will be gained, 0 while the SDK hasn't answered.
                return hasArrived && isPaying && UnfinishedPurchase::getAll().size() == (each.gained > 0 ? 1u : 0u);
            }));
            EXPECT_EQ(life->log.count("trade-"), 0) << "a receipt is nobody else's business";
        };
        ASSERT_TRUE(support::killChildProcessAfter(
            {}, buyAndHang, [] { std::this_thread::sleep_for(std::chrono::milliseconds(1)); }));

        EXPECT_TRUE(support::runInChildProcess([&] {
            life.emplace(folder);
            EXPECT_EQ(UnfinishedPurchase::getAll().empty(), each.gained == 0);
            // A second refresh would show a purchase that is credited twice: 100 and 6 make 106,
            // while 112 would be one credit too many.
            for (int time = 0; time < 2; ++time) {
                GemPurchase::getInstance()->refresh();
                EXPECT_TRUE(support::pumpUntil([] { return UnfinishedPurchase::getAll().empty(); }));
            }
            support::call("user_data");
            EXPECT_EQ(Life::gems(), GEMS_BEFORE + each.gained);
        }));
    }
}
