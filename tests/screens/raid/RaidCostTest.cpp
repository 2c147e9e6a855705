/*
 * Checks that the raid cost on the device grows back as it does on the server, what happens when
 * the pace changes in between, and how items restore it. setCost() and moveClocks() keep the two
 * sides in step: one writes on the server and fetches the result, the other moves both clocks by
 * the same amount. askServer() then gives the server's own count to compare with the device's.
 */
#include "game/userdata/raids/RaidCost.h"
#include "game/app/SceneBase.h"
#include "game/screens/raid/RaidCostRecoverDialog.h"
#include "game/screens/raid/cost/RaidCostIndicatorNode.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/raids/RaidItem.h"
#include "server/game/goods/Goods.h"
#include "tests/support/GameCalls.h"
#include "tests/support/OnlineScreen.h"

using namespace korvan;
using support::OnlineScreen;

namespace {

class RaidCostTest : public testing::TestWithParam<engine::Size> {
protected:
    void setCost(int cost)
    {
        screen.server.game.act(UserData::getInstance()->getID(), [&](server::Call& call) {
            call.player.row("raid_cost").set("cost", cost);
            // The time is set along with the cost, so that recovery counts from now and not from
            // an older update.
            call.player.row("raid_cost").setTime("cost_updated_at", call.now);
        });
        support::call("raid/refresh");
    }
    // On the server and on the device.
    void moveClocks(long seconds)
    {
        screen.server.game.advanceTime(seconds);
        Time::getInstance()->setServerTime(std::to_string(Time::getInstance()->getCurrentTime(true) + seconds));
        screen.wait(1.1f);
    }
    int askServer()
    {
        int cost = 0;
        screen.server.game.act(UserData::getInstance()->getID(),
            [&](server::Call& call) { cost = server::countHeld(call, server::Good::RaidCost); });
        return cost;
    }

    OnlineScreen screen{ GetParam(), "veteran" };
};

}

TEST_P(RaidCostTest, ComesBackOnTheGaugeAsItDoesOnTheServer)
{
    support::call("raid/refresh");
    const auto gauge = RaidCostIndicatorNode::create(screen.token());
    gauge->setPosition({ 400, 300 });
    screen.add(gauge);
    const auto spend = [&] {
        setCost(5);
        screen.wait(1.1f);
        return RaidCost::get()->getCost();
    };
    EXPECT_EQ(spend(), 5);
    // The steps add up to 17400 seconds and aren't undone in between, so a remainder lost at one
    // stop could show at the next. By the end the cost has reached its maximum.
    for (const long seconds : { 900, 500, 7000, 9000 }) {
        moveClocks(seconds);
        EXPECT_EQ(RaidCost::get()->getCost(), askServer()) << seconds;
    }
    EXPECT_EQ(RaidCost::get()->getCost(), RaidCost::MAX_COST);

    // On Saturdays it comes back faster, and only the server can count across that.
    constexpr long TO_SATURDAY = 3 * Time::DAY - 6 * Time::HOUR;
    EXPECT_EQ(spend(), 5);
    // Three days less six hours are 66 hours. The device must not guess the gain: it tells of the
    // change, goes back to the title and keeps the 5.
    moveClocks(TO_SATURDAY);
    EXPECT_TRUE(screen.answer("dialog_raid_cost_recovery_rate_changed"));
    screen.settle();
    EXPECT_EQ(screen.trail, "title");
    EXPECT_EQ(RaidCost::get()->getCost(), 5);
}

TEST_P(RaidCostTest, AScreenThatOpensAfterAChangeOfPaceTellsOfItUnlessTheServerHasCountedAcross)
{
    const auto openGauge = [&] {
        const auto gauge = RaidCostIndicatorNode::create(screen.token());
        screen.open(SceneBase::create())->addChild(gauge);
        return gauge;
    };
    setCost(5);
    // Created before the clocks move and added to no scene, so the gauge opened later isn't the
    // first one.
    RaidCostIndicatorNode::create(screen.token());
    moveClocks(3 * Time::DAY - Time::HOUR);
    // This refresh is what parts the two halves: after it the new gauge can offer its dialog,
    // while the next one, opened without it, has to report the change of pace.
    support::call("raid/refresh");
    EXPECT_TRUE(openGauge()->showRecoverDialog());

    moveClocks(Time::DAY);
    openGauge();
    EXPECT_TRUE(screen.answer("dialog_raid_cost_recovery_rate_changed"));
}

TEST_P(RaidCostTest, IsRestoredByItemsOfWhichTheLastMayLeadPastTheMaximum)
{
    constexpr int PLUS_FLASK = 17, PLUS_CUP = 29, MINUS_CUP = 28;
    setCost(7);
    const auto choose = [&] {
        RaidCostRecoverDialog::open({});
        EXPECT_TRUE(screen.waitForText("Raid cost"));
        screen.wait(0.5f);
        // One of the two cups is taken back again. From 7 the choice leads to 32, which is 25 more
        // and well past the 20 of the gauge.
        for (const int button : { PLUS_CUP, PLUS_CUP, MINUS_CUP, PLUS_FLASK, PLUS_FLASK })
            screen.tap(screen.find({ button }, screen.findFront<RaidCostRecoverDialog>()));
    };
    choose();
    screen.savePicture("raid-cost");
    EXPECT_TRUE(screen.shows("32/20"));
    screen.server.script("raid/cost/recover", server::fault::error(10100211), 1);
    screen.tapText("Restore");
    EXPECT_TRUE(screen.answer("api_unscheduled_error"));
    ASSERT_TRUE(screen.waitUntil([&] { return !screen.findFront<RaidCostRecoverDialog>(); }));
    // A refused request must leave the cost as it was. The dialog has closed by then, so the
    // choice is made afresh.
    EXPECT_EQ(RaidCost::get()->getCost(), 7);

    choose();
    screen.tapText("Restore");
    ASSERT_TRUE(screen.waitUntil([&] { return !screen.findFront<RaidCostRecoverDialog>(); }));
    EXPECT_EQ(RaidCost::get()->getCost(), 32);
    EXPECT_EQ(RaidItem::get("2")->getQuantity(), 5);
    RaidCostRecoverDialog::open({});
    EXPECT_TRUE(screen.waitForText("You are well rested"));
}

INSTANTIATE_TEST_SUITE_P(Displays, RaidCostTest, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));
