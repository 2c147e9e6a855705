/*
 * Plays through a raid's screens, from the dealt cards over a boss, its supporters and the
 * confirmation to the battle list and the results. The fixture signs in a player whose lesson is
 * over, and enter() opens the raid; tests of the lesson first turn that back with markPlayed().
 * Device data, master tables and scripted answers set up a situation, and taps, drags and back()
 * drive it. Changes made on the server alone stay unknown to the device until it asks, and some
 * tests depend on that gap.
 */
#include "game/userdata/raids/RaidEvent.h"
#include "game/flow/SceneManager.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/quest/QuestConfirmLayer.h"
#include "game/screens/raid/RaidEntranceScene.h"
#include "game/screens/raid/RaidEventScene.h"
#include "game/screens/raid/RaidIdeaAreaController.h"
#include "game/screens/raid/RaidResultScene.h"
#include "game/screens/raid/battles/RaidBattleListDialog.h"
#include "game/screens/raid/battles/RaidBattleListLayer.h"
#include "game/screens/raid/event/RaidEventLayer.h"
#include "game/screens/raid/event/RaidTarotQAVNode.h"
#include "game/screens/raid/idea/RaidIdeaScene.h"
#include "game/screens/story/NovelLayer.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Masters.h"
#include "tests/support/OnlineScreen.h"
#include "tests/support/putRaid.h"

using namespace korvan;
using engine::visibleSize;
using support::OnlineScreen;

namespace {

// The first raid of the sample, for somebody who has had its lesson.
class RaidEventTest : public testing::TestWithParam<engine::Size>, protected OnlineScreen {
protected:
    RaidEventTest()
        : OnlineScreen(GetParam(), "veteran")
    {
        markPlayed("played");
        support::call("raid/refresh");
        UserSettings::setReadRaidEventNovel("400002");
        UserSettings::setFinishedRaidTutorialPage(RaidTutorialPage::BATTLE_LIST, true);
        wait(0.1f);
    }

    // The status of this quest decides on the lesson: with not_played the first raid gives it,
    // with played it is over.
    void markPlayed(const char* status)
    {
        device.update("quest_book", fmt::format(R"({{ "a": "{}", "b": "450101", "c": [] }})", status));
    }

    // BATTLE opens straight on the battle list, which the tests of that list rely on. The first
    // half second catches the cards while they are being dealt, and the rest lets them come to a
    // stop before anything is tapped.
    void enter(RaidEventScene::PreviousScene previous = RaidEventScene::PreviousScene::HOME)
    {
        engine::Director::getInstance().replaceScene(RaidEventScene::create(token(), "10001", previous));
        wait(0.5f);
        savePicture("raid-dealing");
        wait(2);
        settle();
    }

    RaidEventLayer* layer() { return findFront<RaidEventLayer>(); }
    std::vector<RaidTarotQAVNode*> cards()
    {
        // The predicate turns every node down, so the search goes on through the whole tree and
        // serves just to collect. Sorting by x makes index 0 the leftmost card. The pointers
        // belong to the scene, so callers fetch them anew after a change.
        std::vector<RaidTarotQAVNode*> all;
        findFront([&](engine::Node& node) {
            if (auto* card = dynamic_cast<RaidTarotQAVNode*>(&node))
                all.push_back(card);
            return false;
        });
        std::ranges::sort(all, {}, [](auto* card) { return card->getPosition().x; });
        return all;
    }
    // To its end, by its skip button.
    void readStory()
    {
        // A failed assertion leaves just this helper and not the test. The loop gives up after 60
        // taps, half a second apart, so a story that never closes costs 30 seconds and doesn't
        // hang the run.
        ASSERT_TRUE(waitUntil([&] { return findFront<NovelLayer>() != nullptr; }));
        for (int taps = 0; findFront<NovelLayer>() && taps < 60; ++taps) {
            tap(visibleSize().center());
            wait(0.5f);
        }
    }
    // Taps where the lesson points.
    void follow()
    {
        ASSERT_TRUE(waitUntil([&] { return findFront<TutorialLayer>() != nullptr; }));
        wait(0.6f);
        // A back key pressed during a lesson must not end it; otherwise there would be no layer
        // left to ask for the place to tap.
        back();
        const auto& target = findFront<TutorialLayer>()->getTouchRect();
        tap(target.center());
        wait(2.5f);
        settle();
    }
    void openCard(size_t index)
    {
        tap(cards().at(index)->getColliderPosition());
        wait(2);
        settle();
    }
};

}

TEST_P(RaidEventTest, ATouchThatStopsTheCardsOpensNone)
{
    enter();
    const auto place = cards()[1]->getColliderPosition();
    // A quick pull of 60 points in 0.05 seconds sets the cards coasting. The tap right after it
    // lands on a card, but counts as the touch that stops them.
    drag(place - engine::Point(60, 0), place, 0.05f);
    tap(place);
    wait(2);
    EXPECT_FALSE(findFront<NovelLayer>() || findFront<RaidEventDialog>());
}

TEST_P(RaidEventTest, TheCardsCoastAsFastOnAPhoneWithHalfTheFrames)
{
    enter();
    const auto coast = [this](int frameRate) {
        const auto place = cards()[1]->getColliderPosition();
        drag(place - engine::Point(60, 0), place, 0.05f);
        const float start = cards()[1]->getColliderPosition().x;
        // A tenth of a second at either rate: 60 / 10 gives 6 frames of 1/60 s, and 30 / 10 gives
        // 3 of 1/30 s. If speed were lost per frame and not per second, the two ways would differ.
        for (int frame = 0; frame < frameRate / 10; ++frame)
            runFrame(1.f / static_cast<float>(frameRate));
        const float way = cards()[1]->getColliderPosition().x - start;
        wait(2);
        return way;
    };
    const float way = coast(60);
    // Without this, two ways of nothing at all would agree as well.
    EXPECT_GT(way, 10);
    EXPECT_NEAR(coast(30), way, 2);
}

TEST_P(RaidEventTest, ACardLeadsToItsBossAndOnToTheQuest)
{
    enter();
    ASSERT_EQ(cards().size(), 4u);
    savePicture("raid-event");
    openCard(1);
    back(); // doesn't cut the boss's story off
    readStory();
    wait(2);
    settle();
    ASSERT_TRUE(findFront<RaidEventDialog>());
    savePicture("raid-boss");
    tapText("Defences");
    wait(0.5f);
    savePicture("raid-resists");
    back();
    settle();
    EXPECT_FALSE(findFront<RaidEventDialog>());

    openCard(2);
    tapText("Defences");
    EXPECT_TRUE(shows("It withstands nothing in particular."));
    savePicture("raid-no-resists");
    back();
    settle();

    // Leaves a single one of this unit, too few for the boss of the last card, so its battle is
    // refused for lack of units.
    device.update("material_box", R"({ "unit_master_id": "35", "quantity": 1, "favorite": false })");
    openCard(3);
    savePicture("raid-boss-units");
    tapText("To battle!");
    EXPECT_TRUE(answer("raid_event_modal_shortage_unit"));
    back();
    settle();
    wait(1);

    openCard(0);
    // The map is emptied so that the battle button has to fetch the lenders and meets status 500.
    // The boss's dialog stays open through that, and after behave() the same button works.
    server.script("supporter/rental_frame", server::fault::status(500));
    SceneManager::getInstance()->resetRentalUnitMap();
    tapText("To battle!");
    EXPECT_TRUE(answer("api_generic_error_communication_traffic"));
    server.behave();
    tapText("To battle!");
    settle();
    wait(1);
    savePicture("raid-supporters");
    EXPECT_TRUE(tapText("Ride without a supporter"));
    settle();
    EXPECT_TRUE(findFront<QuestConfirmLayer>());
}

TEST_P(RaidEventTest, OnlyTheDeckThatRidesMustBeWithinTheLimit)
{
    enter();
    openCard(0);
    // The limit is written back unchanged next to the level, so a full box can't be what stops the
    // ride.
    const int room = UserData::getInstance()->getLimitOfHoldingUnits();
    // A level that allows the third deck, and not the first two.
    device.signIn(fmt::format(R"({{ "max_number_of_units": {}, "level": 20 }})", room));
    tapText("To battle!");
    settle();
    wait(1);
    tapText("Ride without a supporter");
    settle();
    wait(1);
    tapText("Start");
    EXPECT_TRUE(answer("dialog_modal81.cost_over"));
    settle();
    for (int deck = 1; deck <= 2; ++deck) {
        drag({ 800, 350 }, { 300, 350 }, 0.2f);
        wait(1.5f);
    }
    tapText("Start");
    wait(1);
    EXPECT_TRUE(tapText("OK")) << "calls for help";
}

TEST_P(RaidEventTest, ARideCountsAsPaidOnceTheServerMayHaveTakenItsPrice)
{
    enter();
    openCard(0);
    tapText("To battle!");
    settle();
    wait(1);
    tapText("Ride without a supporter");
    settle();

    const std::string raidId = RaidEvent::get("10001")->getSpot("1")->getRaidId();
    const auto isMarkedAsPaid = [&] { return UserSettings::getIsFailedRaidQuestStart(raidId); };
    const auto start = [&] {
        wait(1);
        EXPECT_TRUE(tapText("Start"));
        wait(1);
        EXPECT_TRUE(tapText("OK"));
    };
    server.script("quest/start", server::fault::error(10380103), 1);
    start();
    EXPECT_TRUE(answer("api_locked_quest_error"));
    EXPECT_FALSE(isMarkedAsPaid()) << "a refused ride costs nothing, so the next one isn't free";

    // While the server is away the try doesn't arrive, so it isn't among the four counted at the
    // end: refused, lost, price changed and silent.
    server.goAway();
    start();
    EXPECT_TRUE(answer("api_generic_error_communication_traffic"));
    EXPECT_FALSE(isMarkedAsPaid()) << "nor does one that the server has never heard of";
    server.comeBack();

    // Here the request has arrived and just its answer is lost, so the device can't know and has
    // to keep the mark.
    server.script("quest/start", server::fault::lostAnswer(), 1);
    start();
    EXPECT_TRUE(answer("api_generic_error_communication_traffic"));
    EXPECT_TRUE(isMarkedAsPaid()) << "the server may have taken the price";
    // This refusal shows that no price was taken, so it clears the mark left by the lost answer.
    server.script("quest/start", server::fault::error(10100212), 1);
    start();
    EXPECT_TRUE(answer("api_price_has_changed_error"));
    EXPECT_FALSE(isMarkedAsPaid()) << "it hasn't, so the screens name it again";

    // The mark is checked while the answer is still out, so it must be written before that answer
    // and not on its arrival.
    server.script("quest/start", server::fault::silence());
    start();
    EXPECT_TRUE(waitUntil([&] { return server.arrivals("quest/start").size() == 4; }));
    EXPECT_TRUE(isMarkedAsPaid()) << "the game may end before it hears that the ride is paid for";
}

TEST_P(RaidEventTest, TheMarkOfBoostTimeComesAndGoesWithIt)
{
    constexpr int MARK = 19;
    enter();
    const auto* mark = find({ MARK }, layer());
    EXPECT_TRUE(mark->isVisible());
    // The hours add up, since now() already includes the first step: the mark is gone one hour on
    // and back three hours after that, four from the start.
    for (const int hours : { 1, 3 }) {
        Time::getInstance()->setServerTime(std::to_string(Time::now() + hours * Time::HOUR));
        EXPECT_TRUE(waitUntil([&] { return mark->isVisible() == (hours == 3); })) << hours;
    }
}

// As when the answer to a start is lost, and friends win the battle then.
TEST_P(RaidEventTest, ACardTurnsWithItsBattle)
{
    enter();
    const std::string raidId = RaidEvent::get("10001")->getSpot("1")->getRaidId();
    // Changes the raid on the server alone, in the name of the player on the device. The steps
    // capture nothing, which lets them pass as plain function pointers.
    const auto change = [&](void (*step)(const server::Call& call, const server::Raid& raid)) {
        server.game.act(
            UserData::getInstance()->getID(), [&](server::Call& call) { step(call, server::Raid::get(call, raidId)); });
    };
    change([](const server::Call& call, const server::Raid& raid) { raid.begin(call.now); });
    openCard(3); // any way back from anywhere asks for news
    back();
    settle();
    wait(1.5f);
    savePicture("raid-card-turned");
    EXPECT_EQ(cards()[3]->findMovie("mc_TarotShadow")->GetLabel(), "_right") << "also once its boss has been seen";
    openCard(0);
    EXPECT_TRUE(answer("raid_event_spawned_battle"));
    settle();
    wait(1);

    // A blow as strong as all the raid's health ends the battle in one go. The device isn't told,
    // so the next tap still speaks of the battle, and the one after that finds the new boss.
    change(
        [](const server::Call& call, const server::Raid& raid) { raid.strike(raid.join(call.player), raid.getHp()); });
    openCard(0);
    EXPECT_TRUE(answer("raid_event_spawned_battle")) << "the device has heard of nothing yet";
    settle();
    wait(1.5f);
    openCard(0);
    EXPECT_TRUE(findFront<RaidEventDialog>()) << "the next boss has come";
}

// Before anything is paid for.
TEST_P(RaidEventTest, WhatBarsABattleIsSaidAtItsBossAndAtItsCall)
{
    // No cost is left during the whole test, and yet the full box and the closed schedule are what
    // gets reported, so both must be looked at before the cost.
    device.update("raid_cost", R"({ "cost": 0, "cost_updated_at": "9999999999" })");
    enter();
    openCard(0);
    const auto setRoom = [&](int units) { device.signIn(fmt::format(R"({{ "max_number_of_units": {} }})", units)); };
    const int room = UserData::getInstance()->getLimitOfHoldingUnits();
    setRoom(1);
    tapText("To battle!");
    EXPECT_TRUE(waitForText("Your unit box is full"));
    wait(0.5f);
    savePicture("raid-box-full");
    back();
    settle();
    setRoom(room);
    // Open from 1 to 2, the schedule is long closed. The row put further down has no close_at and
    // so opens it again.
    support::Masters::put("schedule", R"([{ "id": "400000", "open_at": 1, "close_at": 2 }])");
    tapText("To battle!");
    EXPECT_TRUE(answer("api_unscheduled_error"));
    settle();
    back();
    settle();
    wait(1);

    layer()->goToRaidBattleList(true);
    settle();
    wait(0.5f);
    const auto tapCall = [&] { tap(findFront<RaidBattleListScrollLayer>()->getCell(0)); };
    tapCall();
    EXPECT_TRUE(answer("api_unscheduled_error"));
    settle();
    wait(0.5f);
    support::Masters::put("schedule", R"([{ "id": "400000", "open_at": 1 }])");
    setRoom(1);
    tapCall();
    EXPECT_TRUE(waitForText("Your unit box is full"));
}

TEST_P(RaidEventTest, TheListTellsHowBattlesStandAndACallIsAnsweredFromIt)
{
    enter();
    EXPECT_TRUE(tapText("Battles"));
    settle();
    wait(0.5f);
    ASSERT_TRUE(findFront<RaidBattleListLayer>());
    savePicture("raid-calls");
    const auto row = [&](int index) { return findFront<RaidBattleListScrollLayer>()->getCell(index); };
    // Holding the row opens its details, while the plain tap further down answers the call.
    hold(centerOf(*row(0)), 0.8f);
    settle();
    wait(1.5f);
    ASSERT_TRUE(findFront<RaidBattleListDialog>());
    savePicture("raid-details");
    tapText("OK");
    settle();
    wait(1.2f);

    tap(row(0));
    settle();
    wait(1);
    EXPECT_TRUE(shows("Ride without a supporter"));
    back();
    settle();
    wait(1);
    tapText("Taking part");
    settle();
    wait(0.5f);
    savePicture("raid-no-battles");
    EXPECT_TRUE(shows("You are in no battle."));
    back();
    settle();
    EXPECT_FALSE(findFront<RaidBattleListLayer>());
    back();
    EXPECT_TRUE(waitUntil(engine::runningSceneAs<HomeScene>));
}

TEST_P(RaidEventTest, TheLastRideOfABattleIsMadeGoodWhenItNeverBegan)
{
    const std::string own = UserData::getInstance()->getID();
    support::putRaid(server, own);
    server.game.act(own, [](server::Call& call) {
        const server::Raid raid = server::Raid::get(call, "r1");
        raid.begin(call.now);
        // The rides used up are set to the boss's own limit, so the next one is one too many. The
        // note after it counts the battle among those the player has joined.
        raid.join(call.player).set("rides", raid.boss.integer("battle_count_limit"));
        server::getRaidNotes(call.player).append("joined", "r1");
    });
    enter(RaidEventScene::PreviousScene::BATTLE);
    const auto tapBattle = [&] { tap(findFront<RaidBattleListScrollLayer>()->getCell(0)); };
    tapBattle();
    EXPECT_TRUE(answer("api_raid_battle_resume_count_limit_is_over"));
    settle();
    wait(0.5f);
    // Marks the last start as failed, so the ride that never began is still owed and the same tap
    // now gets past the limit.
    UserSettings::setIsFailedRaidQuestStart("r1");
    tapBattle();
    EXPECT_TRUE(waitForText("Ride without a supporter"));
}

TEST_P(RaidEventTest, ABattleThatIsOverPaysFromTheList)
{
    const std::string raidId = RaidEvent::get("10001")->getSpot("1")->getRaidId();
    support::putWonRaid(server, UserData::getInstance()->getID(), raidId, 5000);
    support::call("raid/refresh");
    enter(RaidEventScene::PreviousScene::BATTLE);
    savePicture("raid-battles");
    tap(findFront<RaidBattleListScrollLayer>()->getCell(0));
    settle();
    EXPECT_GE(UserData::getInstance()->getRaidTotalPoint(), 2600);
    ASSERT_TRUE(waitUntil(engine::runningSceneAs<RaidResultScene>));
    wait(8);
    tap(visibleSize().center());
    wait(0.5f);
    tapText("OK");
    EXPECT_TRUE(waitForText("You are in no battle."));
}

TEST_P(RaidEventTest, TheListStaysInItsPlaceWhenARewardIsCollected)
{
    for (const char* raidId : { "r1", "r2", "r3", "r4", "r5" })
        support::putWonRaid(server, UserData::getInstance()->getID(), raidId, 5000);
    support::call("raid/refresh");
    enter(RaidEventScene::PreviousScene::BATTLE);
    // Scrolls the five rows away from where they start, so that an unchanged place can't simply be
    // the list's first position.
    drag({ 400, 100 }, { 400, 300 }, 0.3f);
    wait(1.5f);
    const auto getPlace = [this] { // from the top
        const FastScrollView* view = findFront<RaidBattleListScrollLayer>()->getScroll();
        return view->getScrollLayer()->getPositionY() + view->getScrollSize().height;
    };
    const float place = getPlace();
    tap(findFront<RaidBattleListScrollLayer>()->getCell(3));
    ASSERT_TRUE(waitUntil(engine::runningSceneAs<RaidResultScene>));
    wait(8);
    tap(visibleSize().center());
    wait(0.5f);
    tapText("OK");
    settle();
    wait(1);
    // The list is a row shorter by now, yet the place must be exactly the same and not merely
    // near.
    EXPECT_EQ(getPlace(), place);
}

TEST_P(RaidEventTest, TheLessonLeadsToTheBattleHoweverOftenItIsInterrupted)
{
    markPlayed("not_played");
    UserSettings::setReadRaidEventNovel("400002");
    enter();
    readStory();
    savePicture("raid-lesson");
    follow();
    ASSERT_TRUE(findFront<RaidEventDialog>());

    // Entered anew with the boss seen but the battle not begun, the lesson has to start over at
    // the card.
    enter(); // as after a restart
    readStory();
    follow();
    readStory();
    savePicture("raid-lesson-boss");
    // Without cost the lesson's battle button leads to the shortage dialog. Cancel brings the
    // lesson back, so the next follow() can press on with 20 to spend.
    device.update("raid_cost", R"({ "cost": 0, "cost_updated_at": "9999999999" })");
    follow();
    EXPECT_TRUE(answer("dialog_modal82.9.shortage", "Cancel"));
    device.update("raid_cost", R"({ "cost": 20, "cost_updated_at": "9999999999" })");
    follow();
    wait(1);
    EXPECT_TRUE(shows("Ride without a supporter"));
    tapText("Back");
    settle();
    readStory();
    follow();
    EXPECT_TRUE(tapText("Ride without a supporter"));
    settle();
    wait(1);
    tapText("Start");
    readStory();
    // The quest turns to played just before the scripted refusal. That leaves the lesson nothing
    // to wait for, so afterwards neither the boss's dialog nor a lesson may remain.
    markPlayed("played"); // by a start whose answer got lost
    server.script("quest/start", server::fault::error(10650131), 1);
    follow();
    EXPECT_TRUE(answer("api_raid_enemy_is_already_dead"));
    settle();
    EXPECT_TRUE(findFront<QuestConfirmLayer>());
    tapText("Back");
    settle();
    wait(1);
    EXPECT_FALSE(findFront<RaidEventDialog>() || layer()->isLessonDue()) << "there is nothing left to teach";
}

TEST_P(RaidEventTest, TheLessonEndsWithItsRaid)
{
    markPlayed("not_played");
    enter();
    // One story and one tap for the card, then the same for its boss. The boss's dialog is there
    // after both, the second time with the supporters open as well.
    for (const char* step : { "a card", "its boss" }) {
        readStory();
        follow();
        wait(1);
        EXPECT_TRUE(findFront<RaidEventDialog>()) << step;
    }
    EXPECT_TRUE(tapText("Ride without a supporter"));
    settle();
    wait(1);
    tapText("Start");
    readStory();
    // The raid closes in the tables and at the server together, while the quest stays not_played.
    // So it is the closed raid that ends the lesson and not a finished ride.
    support::Masters::put("schedule", R"([{ "id": "400000", "open_at": 1, "close_at": 2 }])");
    server.script("quest/start", server::fault::error(10100211), 1);
    follow();
    EXPECT_TRUE(answer("api_unscheduled_error"));
    settle();
    tapText("Back");
    settle();
    wait(1);
    EXPECT_FALSE(findFront<RaidEventDialog>() || layer()->isLessonDue());
    back();
    EXPECT_TRUE(waitUntil(engine::runningSceneAs<HomeScene>));
}

TEST_P(RaidEventTest, ShowsNoMenuBeforeItsStoryHasBeenTold)
{
    engine::Director::getInstance().replaceScene(
        RaidEventScene::create(token(), "10002", RaidEventScene::PreviousScene::HOME));
    // A single frame, to catch the menu if it flashed up before the story.
    step();
    EXPECT_FALSE(shows("Battles"));
    readStory();
    EXPECT_TRUE(waitForText("Battles"));
}

TEST_P(RaidEventTest, TheLessonIsGivenInTheFirstRaidOnly)
{
    markPlayed("not_played");
    for (const char* eventId : { "10001", "10002" }) {
        const auto scene = RaidEventScene::create(token(), eventId, RaidEventScene::PreviousScene::HOME);
        engine::Director::getInstance().replaceScene(scene);
        wait(0.5f);
        EXPECT_EQ(layer()->isLessonDue(), std::string(eventId) == "10001");
    }
}

TEST_P(RaidEventTest, ARaidThatHasLeftTheTablesLeadsToTheMapAndOneThatHasClosedKeepsItsLook)
{
    support::Masters::put("raid_event_master",
        R"([{ "id": "9", "schedule_id": "none", "header_image_path": "old.png", "qav_path": "old.qav" }])");
    AssetNames files;
    RaidEventScene::getRequiredContentAssets(files, "9");
    EXPECT_TRUE(files.contains("old.png") && files.contains("old.qav")) << "rewards are still collected there";

    // The tables know no raid 8, so the entrance has nothing to go back to and opens the map.
    UserSettings::setLastAccessedRaidEvent("8");
    step();
    engine::Director::getInstance().replaceScene(RaidEntranceScene::create(token()));
    EXPECT_TRUE(waitUntil(engine::runningSceneAs<RaidIdeaScene>));
}

TEST_P(RaidEventTest, ARaidThatIsOverGivesWayToTheMapOnceAnotherOneCanBeEntered)
{
    UserSettings::setLastAccessedRaidEvent("10001");
    UserSettings::setFinishedRaidTutorialPage(RaidTutorialPage::STORY_TOWER, true);
    step();
    support::Masters::put("schedule", R"([{ "id": "400000", "open_at": 1, "close_at": 2 }])");
    engine::Director::getInstance().replaceScene(RaidEntranceScene::create(token()));
    EXPECT_TRUE(waitUntil(engine::runningSceneAs<RaidEventScene>)) << "its points can still be spent there";

    // The raid and the map share a schedule other than the closed 400000, so there is something to
    // enter while the raid visited last stays over.
    support::Masters::put("raid_event_master", R"([{ "id": "10002", "schedule_id": "120000" }])");
    support::Masters::put("raid_idea_master", R"([{ "id": "100", "schedule_id": "120000" }])");
    engine::Director::getInstance().replaceScene(RaidEntranceScene::create(token()));
    EXPECT_TRUE(waitUntil(engine::runningSceneAs<RaidIdeaScene>));
}

// The tests run once on each display, so the places they tap or drag by fixed numbers must fit
// both.
INSTANTIATE_TEST_SUITE_P(Displays, RaidEventTest, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));
