// What raid points pay for: the shop and the incubator.
#include "engine/timeline/QAVNode.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/RaidIncubator.h"
#include "game/screens/raid/RaidEventScene.h"
#include "game/screens/raid/event/RaidEventLayer.h"
#include "game/screens/raid/incubator/RaidIncubatorLayer.h"
#include "game/screens/raid/shop/RaidShopDialog.h"
#include "game/screens/raid/shop/RaidShopLayer.h"
#include "game/screens/raid/shop/RaidShopScrollLayer.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/units/EvolveHintDialog.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/raids/RaidItem.h"
#include "tests/screens/raid/RaidScreen.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Masters.h"

using namespace korvan;
using engine::visibleSize;
using support::Masters;

namespace {

// Fixture for both kinds of goods. The constructor brings the raid data to the device and marks
// the incubator's own story as read, so that "Workshop" opens straight onto the incubator; the
// test of that lesson has to undo this first.
class RaidGoodsTest : public RaidScreen {
protected:
    RaidGoodsTest()
    {
        support::call("raid/refresh");
        UserSettings::setReadRaidIncubatorNovel("raid_tutorial_08");
        wait(0.1f);
    }

    // Builds the raid's scene anew on each call, so a second open() within one test acts as a
    // fresh visit. The waits let the scene come to rest before the button is looked for.
    void open(const char* button)
    {
        engine::Director::getInstance().replaceScene(
            RaidEventScene::create(token(), "10001", RaidEventScene::PreviousScene::HOME));
        wait(3);
        settle();
        tapText(button);
        settle();
        wait(0.5f);
    }

    // The mark on the incubator's button.
    bool isAlertShown() { return find({ 35 }, findFront<RaidEventLayer>())->isVisible(); }
    static int getPoints() { return UserData::getInstance()->getRaidTotalPoint(); }

    // Looks inside each cell for a text equal to the whole name, so a part of a name finds
    // nothing. The cast relies on the list holding RaidShopContentNode cells alone. The result is
    // null if no offer bears the name, and callers have to check it.
    RaidShopContentNode* offer(const std::string& name)
    {
        for (const auto& cell : findFront<RaidShopScrollLayer>()->getCells()) {
            if (findFront([&](auto& node) { return node.getReadableText() == name; }, cell.node))
                return static_cast<RaidShopContentNode*>(cell.node.get());
        }
        return nullptr;
    }
    // What the button asks for happens, but the player hears nothing of it.
    void loseAnswer(const char* path, const char* button)
    {
        // The fault is good for one request, so pressing the same button again afterwards gets a
        // real answer. That second press is what shows whether the lost one is booked twice.
        server.script(path, server::fault::lostAnswer(), 1);
        tapText(button);
        ASSERT_TRUE(waitForText("OK"));
        wait(0.5f);
        tapText("OK");
        settle();
        wait(1);
    }
    void exchange(const std::string& name)
    {
        auto* cell = offer(name);
        // A failed assertion leaves only this helper, not the test that called it; the name is
        // added so that the failure tells which offer was missing.
        ASSERT_TRUE(cell) << name;
        tap(cell->getExchangeButton());
        wait(0.5f);
    }
};

}

TEST_P(RaidGoodsTest, TheShopGivesWhatItShowsAndTellsWhyItDoesNot)
{
    open("Shop");
    ASSERT_TRUE(findFront<RaidShopLayer>());
    savePicture("raid-shop");
    exchange("Cup of Cocoa");
    ASSERT_TRUE(findFront<RaidShopDialog>());
    savePicture("raid-shop-dialog");
    // The purchase is made on the server, but the device doesn't learn of it. The repeat below has
    // to end as one purchase: 2000 - 100 = 1900 points and 3 - 1 = 2 left. Booked twice, it would
    // be 1800 and 1.
    loseAnswer("raid/shop/exchange", "Yes");
    exchange("Cup of Cocoa");
    tapText("Yes");
    ASSERT_TRUE(waitForText("Cup of Cocoa x1 is yours!"));
    wait(0.3f);
    savePicture("raid-shop-success");
    EXPECT_EQ(getPoints(), 1900);
    EXPECT_TRUE(shows("2 left"));
    EXPECT_EQ(RaidItem::get("1")->getQuantity(), 7);
    back();
    EXPECT_TRUE(findFront<RaidShopLayer>()) << "not while the success is told";
    wait(2);

    server.script("raid/shop/exchange", server::fault::error(10100211), 1);
    exchange("Cup of Cocoa");
    tapText("Yes");
    EXPECT_TRUE(answer("api_unscheduled_error"));
    settle();
    // Only the device's record is changed, and the refusal comes before any "Yes" is tapped, so it
    // is the device that refuses here. Together with the scripted error above, it must leave the
    // 1900 points alone.
    device.update("raid_item", R"({ "raid_item_master_id": "1", "quantity": 999 })");
    exchange("Cup of Cocoa");
    EXPECT_TRUE(answer("You have no room for 1 more of Cup of Cocoa."));
    settle();
    EXPECT_EQ(getPoints(), 1900);

    // Four drags of 400 each take the list to its end, and the wait lets it stop, since the
    // lantern's nodes are tapped where they stand.
    for (int drags = 0; drags < 4; ++drags)
        drag(visibleSize().center() - engine::Point(0, 200), visibleSize().center() + engine::Point(0, 200));
    wait(1);
    auto* lantern = offer("Wishing Lantern");
    ASSERT_TRUE(lantern);
    savePicture("raid-shop-end");
    tap(lantern->getRequiredUnitNodeList().at(1));
    wait(0.5f);
    EXPECT_TRUE(findFront<EvolveHintDialog>());
    // The first back closes the hint and the second leaves the shop, with a pause between them so
    // that each meets a screen at rest.
    back();
    wait(0.5f);
    back();
    settle();
    EXPECT_FALSE(findFront<RaidShopLayer>());
}

TEST_P(RaidGoodsTest, TheShopCountsAnewWhenItsDayTurnsBeforeThePlayersEyes)
{
    open("Shop");
    exchange("Cup of Cocoa");
    tapText("Yes");
    ASSERT_TRUE(waitForText("is yours!"));
    wait(2.5f);
    // Server and device keep separate clocks, so both are moved on by one day. The purchase before
    // took the offer from 3 to 2, and the new day has to bring it back to 3.
    server.game.advanceTime(Time::DAY);
    Time::getInstance()->setServerTime(std::to_string(Time::getInstance()->getCurrentTime(true) + Time::DAY));
    wait(2.5f);
    EXPECT_TRUE(answer("raid_shop_exchange_error_reset"));
    settle();
    wait(1.5f);
    EXPECT_TRUE(shows("3 left"));
    EXPECT_FALSE(shows("The shop has just filled its shelves.")) << "one notice is enough";
}

TEST_P(RaidGoodsTest, AnOfferThatEndsUnderItsQuestionLeavesTheShop)
{
    open("Shop");
    exchange("Cup of Cocoa");
    // The offers' schedule is closed while the question is already on the screen: both times lie
    // far in the past. The "Yes" then has to be refused, the list built anew without the offer,
    // and all 2000 points kept.
    Masters::put("schedule", R"([{ "id": "400000", "open_at": 1, "close_at": 2 }])");
    tapText("Yes");
    EXPECT_TRUE(answer("raid_shop_exchange_error_close"));
    EXPECT_TRUE(waitForText("The shelves are empty."));
    EXPECT_EQ(getPoints(), 2000);
}

TEST_P(RaidGoodsTest, AnEmptyShopSaysSo)
{
    // Moves the seven offers to a schedule under which none is open. The doubled braces are how
    // fmt writes a single brace.
    for (const char* id : { "1", "2", "3", "4", "5", "6", "7" })
        Masters::put("raid_shop_item_master", fmt::format(R"([{{ "id": "{}", "schedule_master_id": "none" }}])", id));
    open("Shop");
    savePicture("raid-shop-empty");
    EXPECT_TRUE(shows("The shelves are empty."));
}

TEST_P(RaidGoodsTest, TheIncubatorFillsUntilItsUnitCanBeTakenOut)
{
    const auto progress = [] { return RaidIncubator::get("1")->getProgress(); };
    // Sets the progress on the server, and the refresh after it carries the 60 to the device.
    // Starting there leaves 40 to be added by the loop below.
    server.game.act(UserData::getInstance()->getID(), [](server::Call& call) {
        call.player.open("raid_incubator", "raid_incubator_master_id", "1").set("progress", 60);
    });
    support::call("raid/refresh");
    open("Workshop");
    ASSERT_TRUE(findFront<RaidIncubatorLayer>());
    EXPECT_TRUE(isAlertShown());
    savePicture("raid-incubator");
    // Hands over a check that fails as soon as one QAVNode holds both movies at once, so an old
    // glow has to be gone when the next one is put in.
    follow([this](float) {
        EXPECT_FALSE(findFront([](auto& node) {
            auto* glow = dynamic_cast<engine::QAVNode*>(&node);
            return glow && glow->findMovie("glow1") && glow->findMovie("glow2");
        })) << "only one glow is ever seen";
    });
    while (progress() < 100) {
        const int before = progress();
        ASSERT_TRUE(tapText("Add to it"));
        // Waits for the number to grow by whatever a step is worth, so the loop doesn't depend on
        // its size. The data runs ahead of the picture, which is why the button for taking the
        // unit out must still be hidden after settle().
        ASSERT_TRUE(waitUntil([&] { return progress() > before; }));
        settle();
        EXPECT_FALSE(shows("Take it out!")) << "not before the show of the step is over";
        wait(0.9f);
        savePicture("raid-incubator-step");
        wait(2);
    }
    savePicture("raid-incubator-full");
    // There is no record at all for a unit the player doesn't hold, and that counts as 0. Of the
    // three attempts to take it out, one fails, one loses its answer and one succeeds, and
    // together they may add just one unit.
    const auto held = MaterialUnit::get("40");
    const int lanterns = held ? held->getCount() : 0;
    server.script("raid/incubator/earn", server::fault::error(10100211), 1);
    tapText("Take it out!");
    EXPECT_TRUE(answer("api_unscheduled_error"));
    settle();
    wait(1.2f);
    loseAnswer("raid/incubator/earn", "Take it out!");
    tapText("Take it out!");
    ASSERT_TRUE(waitForText("Wishing Lantern x1 is yours!"));
    wait(3);
    settle();
    EXPECT_EQ(MaterialUnit::get("40")->getCount(), lanterns + 1);
    EXPECT_EQ(progress(), 0);
    EXPECT_TRUE(shows("0/100"));

    tap(find({ 34 }, findFront<RaidIncubatorLayer>()));
    EXPECT_TRUE(waitUntil(engine::runningSceneAs<UnitStatusScene>));
    wait(1);
    back();
    wait(1);
    EXPECT_TRUE(waitUntil([&] { return findFront<RaidIncubatorLayer>() != nullptr; }));
    wait(1);
    back();
    settle();
    EXPECT_FALSE(findFront<RaidIncubatorLayer>());
    EXPECT_FALSE(isAlertShown()) << "only until the first unit is out";
}

TEST_P(RaidGoodsTest, TheIncubatorsLessonComesAgainUntilItHasBeenRead)
{
    // Makes the lessons unread again and then marks the raid's own story as read once more, so
    // that only the incubator's story is left to come up.
    UserSettings::resetRaidNovelStatus();
    UserSettings::setReadRaidEventNovel("400002");
    wait(0.1f);
    for (const char* visit : { "first", "after a restart" }) {
        open("Workshop");
        ASSERT_TRUE(waitUntil([this] { return findFront<NovelLayer>() != nullptr; })) << visit;
        // Going back must not lead out of the incubator while the story plays. As it hasn't been
        // read to its end, the second visit has to start it again.
        back();
        EXPECT_TRUE(findFront<RaidIncubatorLayer>());
    }
    // Reads the story by tapping, for at most 60 taps or 30 seconds, so that a story that doesn't
    // end fails the checks below instead of holding up the run.
    for (int taps = 0; findFront<NovelLayer>() && taps < 60; ++taps) {
        tap(visibleSize().center());
        wait(0.5f);
    }
    tapText("Add to it");
    EXPECT_TRUE(waitUntil([] { return getPoints() == 1900; }));
    open("Workshop");
    wait(1);
    EXPECT_FALSE(findFront<NovelLayer>());
}

TEST_P(RaidGoodsTest, AnIncubatorThatIsOverOrHasNewPricesSaysSo)
{
    const auto close = [](const char* schedule) {
        Masters::put("schedule", fmt::format(R"([{{ "id": "{}", "open_at": 1, "close_at": 2 }}])", schedule));
    };
    open("Workshop");
    close("400000");
    tapText("Add to it");
    EXPECT_TRUE(answer("raid_incubator_schedule_error_proceed"));
    settle();
    wait(1.2f);
    // After the first refusal the player is still in the incubator and can tap the same button
    // again; closing this other schedule leads to the title instead. Neither attempt may cost a
    // point.
    close("99042");
    tapText("Add to it");
    EXPECT_TRUE(answer("api_under_maintenance_error"));
    settle();
    EXPECT_EQ(trail, "title");
    EXPECT_EQ(getPoints(), 2000);
}

// Each of the seven tests runs once per display, as the size given here is what RaidScreen passes
// on as GetParam().
INSTANTIATE_TEST_SUITE_P(Displays, RaidGoodsTest, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));
