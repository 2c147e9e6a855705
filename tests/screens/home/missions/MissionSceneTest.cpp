/*
 * Plays the missions scene against a test server: collecting rewards, turning pages, changing
 * tabs, and coping with lost, late, useless or refused answers. The fixture is itself the
 * OnlineScreen, so tests call tap, wait and answer directly, while MissionList finds rows and tabs
 * for them. Changes through server alter what the server knows, and device.update alters the rows
 * that the game holds. Tests compare the short texts of describeTabs and describeRow, the requests
 * that arrived and the sounds gathered in heard. State has to be prepared before enter, which
 * fetches the list.
 */
#include "desktop/pilot/readStory.h"
#include "engine/graphics/nodes/Sprite.h"
#include "engine/text/Label.h"
#include "game/base/StringResource.h"
#include "game/screens/story/NovelLayer.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/screens/home/bonuses/Calendar.h"
#include "tests/screens/home/missions/MissionList.h"
#include "tests/support/Ears.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Masters.h"
#include "tests/support/OnlineScreen.h"

#include <gmock/gmock.h>

namespace {

using namespace korvan;
using namespace support;
using testing::HasSubstr;
using testing::Not;
using enum HomeOrderGroupCategory;

enum SceneTag { COLLECT_ALL = 1, CHARA = 6 };
// Tags are unique only under one parent: 1 is the button for collecting all in the scene but the
// done mark in a row. Use SceneTag with part and RowTag with partOfRow. MissionList writes the two
// collect buttons as plain 8 and 1, so a changed tag has to be changed there too.
enum RowTag { DONE = 1, REST_TIME = 2, COLLECT = 8, COUNT = 9, BAR = 11, AMOUNT = 13, REWARD = 15, BONUS = 22 };
// The frame marks the selected row. Its tag depends on the kind of list, and asking a normal row
// for the daily one would find another node or none.
constexpr int DAILY_FRAME = 23;
constexpr int NORMAL_FRAME = 24;

// A new player has achieved mission 101 of the daily group, 201 and 202 of the normal one and 401 of the limited one.
class Missions : public testing::Test, public OnlineScreen {
protected:
    explicit Missions(engine::Size display = NORMAL_DISPLAY)
        : OnlineScreen(display)
    {
        // With the introduction marked as read, enter leads straight to the list. The test of the
        // first visit takes this back.
        UserSettings::setReadHomeOrderTutorialNovel(HomeOrderScene::TutorialNovelId);
        settle();
        // The order matters: the server's clock is set, the call brings that time to the game, and
        // only then is the reboot time worked out from it.
        server.game.setTime(noonOf(14));
        call("time");
        Time::getInstance()->updateRebootTime();
        // Sounds are gathered as the frames go by, so a short one isn't missed between two
        // questions.
        follow([this](float) { heard += Ears::hear(); });
    }

    // Since the last question.
    std::string takeHeard()
    {
        // Settling comes first, so sounds that are still on their way belong to this answer and
        // not to the next.
        settle();
        return std::exchange(heard, "");
    }

    void enter()
    {
        HomeOrderScene::open();
        // A failed ASSERT leaves only this helper, and the calling test runs on. The first failure
        // reported is therefore the one to look at.
        ASSERT_TRUE(waitUntil(MissionList::scene));
        wait(0.3f);
    }

    void leave()
    {
        back();
        step(2);
        ASSERT_FALSE(MissionList::scene());
    }

    void enterWithoutGroups(std::initializer_list<const char*> ids)
    {
        // The empty answer keeps the refresh from undoing the rows written below, where state 1
        // takes a group out of the list. Those rows stay for later visits in the same test, so a
        // second call adds to the first.
        server.script("home_order/refresh", fault::answer("{}"));
        for (const char* id : ids)
            device.update("home_order_group", fmt::format(R"({{"home_order_group_master_id":"{}","state":1}})", id));
        enter();
    }

    void achieveAllOfTheFirstPage()
    {
        // This must happen before enter. Together with 201 and 202, which are ready from the
        // start, it makes all five missions of the normal group collectable.
        server.editPlayer([](server::Player& rider) {
            json::set(rider.row("user_info"), "level", 3);
            json::set(rider.find("unit_box", "a", "1"), "b", 15);
            for (const char* id : { "10102", "10103" })
                rider.put("quest_book", "b", json::object({ { "a", "cleared" }, { "b", id }, { "c", json::array() } }));
        });
    }

    // The tabs from the left, the open one in brackets, each with the number on its badge.
    static std::string describeTabs()
    {
        // Each category has an open and a closed tab, each with its own badge, and a hidden tab or
        // badge adds nothing. A new player thus reads "[daily]1 normal2 limited1". A badge left on
        // a hidden tab would show up as a stray number.
        const struct {
            const char* name;
            int tab;
            int count;
        } looks[] = { { "[daily]", 9, 23 }, { "daily", 8, 32 }, { "[normal]", 14, 20 }, { "normal", 10, 29 },
            { "[limited]", 16, 17 }, { "limited", 15, 26 } };
        std::string text;
        for (auto [name, tab, count] : looks) {
            text += MissionList::part(tab)->isVisible() ? std::string(text.empty() ? "" : " ") + name : "";
            text += textOf(MissionList::part(count));
        }
        return text;
    }

    static std::string describeRow(const std::string& id)
    {
        // A row may show several of these at once: the group's own row gives "bonus 0/3" at first,
        // "bonus collect" when its reward is ready and "done" at the end.
        std::string text;
        for (auto [tag, name] : { std::pair(BONUS, "bonus "), { COLLECT, "collect" }, { DONE, "done" } })
            text += MissionList::partOfRow(id, tag)->isVisible() ? name : "";
        return text + textOf(MissionList::partOfRow(id, COUNT));
    }

    static std::string textOf(engine::Node* label)
    {
        // A hidden label counts as empty whatever text it still holds. The cast isn't checked, so
        // pass only nodes that are labels.
        return label->isVisible() ? static_cast<engine::Label*>(label)->getString() : "";
    }
    static engine::Texture* charaPicture()
    {
        return static_cast<engine::Sprite*>(MissionList::part(CHARA))->getTexture();
    }
    // At least one such request must have arrived, because back() on an empty list is undefined.
    std::string lastCall(const char* path) const { return server.arrivals(path).back().body; }

    std::string heard;
    MissionList list{ *this };
    UserData& player = *UserData::getInstance();
};

TEST_F(Missions, EachRowShowsWhereItStands)
{
    enter();
    EXPECT_EQ(describeTabs(), "[daily]1 normal2 limited1");
    EXPECT_EQ(describeRow(""), "bonus 0/3");
    EXPECT_EQ(describeRow("101"), "collect");
    EXPECT_EQ(textOf(list.partOfRow("101", AMOUNT)), "x500");
    EXPECT_THAT(textOf(list.partOfRow("101", REST_TIME)), HasSubstr("h left"));

    list.switchTo(NORMAL);
    EXPECT_EQ(describeTabs(), "daily1 [normal]2 limited1");
    EXPECT_EQ(describeRow("203"), "1/3");
    // 1 of 3 is 33.3 percent.
    EXPECT_NEAR(static_cast<ProgressBarNode*>(list.partOfRow("203", BAR))->getValue(), 33.3, 0.1);
    EXPECT_EQ(textOf(list.partOfRow("203", AMOUNT)), "");
    EXPECT_EQ(list.partOfRow("203", REWARD)->getChildren().size(), 1u);
    EXPECT_EQ(textOf(list.partOfRow("203", REST_TIME)), "");
}

TEST_F(Missions, ACategoryWithoutMissionsHasNoTab)
{
    enterWithoutGroups({ "1" });
    EXPECT_EQ(describeTabs(), "[normal]2 limited1");
    // The daily tab is hidden now, and a tap on its place must not open the category.
    list.switchTo(DAILY);
    EXPECT_EQ(list.scene()->getCurrentCategory(), NORMAL);
    leave();

    // Group 1 is still marked from the first call, so no category is left, and the scene falls
    // back to the daily one with its empty note.
    enterWithoutGroups({ "2", "4" });
    EXPECT_EQ(describeTabs(), "");
    EXPECT_EQ(list.scene()->getCurrentCategory(), DAILY);
    EXPECT_TRUE(shows(tableText("order_no_order")) && shows("Nothing more for now"));
    EXPECT_FALSE(list.part(COLLECT_ALL)->isVisible());
    // Nothing is expected afterwards: the tap only has to be survived while there is no row to
    // speak for.
    tap(list.part(CHARA));
}

TEST_F(Missions, OfTwoEventsTheOneWithRewardsIsOpenAndItsTabTurnsToTheOther)
{
    constexpr int OPEN_TAB = 16;
    Masters::put("home_order_group", R"([{"id": "9", "category": 2, "home_order_master_ids": ["402"]}])");
    server.script("home_order/refresh", fault::answer("{}"));
    device.update("home_order_group", R"({"home_order_group_master_id": "9", "state": 0})");
    // Mission 401 loses its reward and 402 gets one, so the limited category should open on group
    // 9 although 4 comes first by number.
    for (auto [group, mission, state] : { std::tuple("4", "401", 0), { "9", "402", 1 } })
        device.update("home_order",
            fmt::format(R"({{"home_order_group_master_id": "{}", "home_order_master_id": "{}", "state": {}}})", group,
                mission, state));

    enter();
    list.switchTo(LIMITED);
    for (const char* group : { "9", "4", "9" }) {
        EXPECT_EQ(MissionList::layer()->getHomeOrderGroupMasterId(), group);
        EXPECT_THAT(describeTabs(), HasSubstr("[limited]1")) << "the reward of group 9 waits whichever is listed";
        // Tapping the tab that is already open goes on to the other event, hence 9, 4 and 9 again.
        // The second of waiting lets the button rest before the next tap.
        tap(MissionList::part(OPEN_TAB));
        wait(1);
    }
}

TEST_F(Missions, TheCharacterOfTheSelectedRowStepsInAndSpeaks)
{
    enter();
    EXPECT_TRUE(shows("There you are!") && list.partOfRow("101", DAILY_FRAME)->isVisible());
    wait(3);
    EXPECT_THAT(takeHeard(), HasSubstr("hello"));
    // The reference keeps the first texture alive. Otherwise its address could be given to the
    // next one, and comparing the pointers below would prove nothing.
    engine::Ref<engine::Texture> first = charaPicture();
    const engine::Point home = list.part(CHARA)->getPosition();
    tap(list.row("101"));
    // Row 101 is selected already, so neither the click nor the greeting is repeated.
    EXPECT_THAT(takeHeard(), Not(testing::AnyOf(HasSubstr("decide01"), HasSubstr("hello"))));

    tap(list.row("102"));
    // The tap falls into the change to 102 and is ignored, so the text and the frame below belong
    // to 102.
    tap(list.row("103")); // too early
    wait(0.3f);
    EXPECT_TRUE(shows("If it isn't in the register"));
    EXPECT_TRUE(list.partOfRow("102", DAILY_FRAME)->isVisible() && !list.partOfRow("101", DAILY_FRAME)->isVisible());
    EXPECT_NE(charaPicture(), first.get());
    // The character has to end exactly where it stood, or each selection would shift it a little.
    EXPECT_EQ(list.part(CHARA)->getPosition(), home);

    wait(3);
    takeHeard();
    tap(list.part(CHARA));
    EXPECT_THAT(takeHeard(), HasSubstr("hello"));
    tap(list.row(""));
    wait(0.3f);
    EXPECT_TRUE(shows("A tidy day deserves a gem"));
}

TEST_F(Missions, ASelectionOutlivesItsRowAndAChangeOfTabsInTheMiddleOfIt)
{
    enter();
    tap(list.row("102"));
    // The tab changes while the character is still being exchanged. The normal list must show its
    // own line at once, and the daily one must still have 102 selected when it comes back.
    list.switchTo(NORMAL);
    EXPECT_TRUE(shows("One letter, one door"));

    // Scrolls far enough to bring row 205 within reach, and the wait lets the list come to rest so
    // that the tap doesn't miss.
    drag({ 700, 100 }, { 700, 480 }, 0.2f);
    wait(2);
    EXPECT_FALSE(list.partOfRow("205", NORMAL_FRAME)->isVisible());
    tap(list.row("205"));
    list.layer()->scrollToTop();
    wait(0.3f);
    // The selected row is out of sight now, and neither of the rows at the top may wear its frame.
    EXPECT_FALSE(list.partOfRow("201", NORMAL_FRAME)->isVisible() || list.partOfRow("", NORMAL_FRAME)->isVisible());

    list.switchTo(DAILY);
    EXPECT_TRUE(shows("If it isn't in the register"));
    tap(list.row("103"));
    wait(0.3f);
    EXPECT_TRUE(shows("ring the big bell"));
}

TEST_F(Missions, ARewardIsPaidOnceAndNothingAnswersWhileItIsAnnounced)
{
    enter();
    const long drops = player.getSC();
    list.collect("101");
    ASSERT_TRUE(waitForText("You received 500 Drops!"));
    // Three ways to interfere during the announcement: another collection, a change of tab and
    // leaving. The single request and the daily tab still being open show that none got through.
    tap(list.part(COLLECT_ALL));
    list.switchTo(NORMAL);
    back();
    list.rest();

    EXPECT_EQ(lastCall("home_order/reward"), R"({"home_order_group_master_id":"1","home_order_master_ids":["101"]})");
    // The star takes in home_order/reward_complete as well, so the group's reward wasn't asked for
    // either.
    EXPECT_EQ(server.arrivals("home_order/reward*").size(), 1u);
    EXPECT_EQ(player.getSC(), drops + 500);
    EXPECT_THAT(takeHeard(), HasSubstr("success01"));
    EXPECT_EQ(describeRow("101"), "done");
    EXPECT_EQ(textOf(list.partOfRow("101", REST_TIME)), "");
    EXPECT_EQ(describeRow(""), "bonus 1/3");
    EXPECT_EQ(describeTabs(), "[daily] normal2 limited1");
    EXPECT_FALSE(list.part(COLLECT_ALL)->isVisible());
    leave();
}

TEST_F(Missions, CollectingAllTakesTheMissionsAndThenTheGroupWhichTurnsThePage)
{
    achieveAllOfTheFirstPage();
    enter();
    list.switchTo(NORMAL);
    // The first press takes the five missions in one request and leaves the group's own reward,
    // which is the 1 on the open tab. The second press takes that one, and the next group follows
    // after a dialog.
    list.collectAll();
    for (const char* gain : { "received Gems x5", "x3!", "the artifact Street Atlas", "3,000 Drops", "x2!" })
        ASSERT_TRUE(waitForText(gain)) << gain;
    list.rest();
    EXPECT_THAT(lastCall("home_order/reward"), HasSubstr(R"(["201","202","203","204","205"])"));
    EXPECT_EQ(describeRow(""), "bonus collect");
    EXPECT_EQ(describeTabs(), "daily2 [normal]1 limited2") << "the other lists follow";

    list.collectAll();
    ASSERT_TRUE(waitForText("You received Pip the Apprentice x1!"));
    list.rest();
    EXPECT_EQ(lastCall("home_order/reward_complete"), R"({"home_order_group_master_id":"2"})");
    EXPECT_EQ(describeRow(""), "done");
    ASSERT_TRUE(answer("A new one has arrived"));
    EXPECT_TRUE(shows("Every Lane in Lampwick") && shows("The rooftops count as lanes too"));
    EXPECT_EQ(describeTabs(), "daily2 [normal]1 limited2")
        << "one of its missions is about units, and is reached already";
}

TEST_F(Missions, AfterALostAnswerThePageKnowsWhatIsStillToCollect)
{
    achieveAllOfTheFirstPage();
    enter();
    list.switchTo(NORMAL);
    // The server pays 201, but the game never hears of it and still offers it. Collecting all then
    // names 201 again and is refused as outdated. After that the row is done, and the next request
    // holds only the other four.
    server.script("home_order/reward", fault::lostAnswer(), 1);
    list.collect("201");
    ASSERT_TRUE(answer("api_generic_error_communication_traffic"));
    list.collectAll(); // with the one that is taken
    ASSERT_TRUE(answer("api_outdated_screen_error"));
    settle();
    EXPECT_EQ(describeRow("201"), "done");

    list.collectAll();
    list.rest();
    EXPECT_THAT(lastCall("home_order/reward"), HasSubstr(R"(["202","203","204","205"])"));
    // The same loss at the end of a group: it is paid on the server while the page still shows it.
    // It must turn once the player has been to another category and back.
    server.script("home_order/reward_complete", fault::lostAnswer(), 1);
    list.collectAll();
    ASSERT_TRUE(answer("api_generic_error_communication_traffic"));
    list.switchTo(DAILY);
    list.collect("101");
    list.rest();
    list.switchTo(NORMAL);
    EXPECT_TRUE(answer("A new one has arrived")) << "the finished page turns";
}

TEST_F(Missions, TheLastGroupLeavesAnEmptyList)
{
    signDays(server, { 14 });
    enter();
    for (int press = 0; press < 3; ++press) {
        list.collectAll();
        // A press during an announcement would be ignored, so each one is finished before the
        // next.
        list.rest();
    }
    ASSERT_TRUE(answer("You finished all Daily missions!"));
    wait(0.3f);
    EXPECT_TRUE(shows("All Daily missions are done.") && shows("Nothing more for now"));
    // The finished daily list stays open with its note until another tab is chosen, and then its
    // tab is gone.
    list.switchTo(LIMITED);
    EXPECT_EQ(describeTabs(), "normal2 [limited]2");
}

TEST_F(Missions, AButtonThatIsScrolledOutOfSightTakesNoTap)
{
    achieveAllOfTheFirstPage();
    enter();
    list.switchTo(NORMAL);
    engine::Node* rows = list.layer()->getScroll()->getScrollLayer();
    const float windowBottom = list.layer()->getScroll()->getViewRect().origin.y;
    // This is how far the rows must move for the middle of the button to lie on the lower edge of
    // the window. With the edge at 80 and the button at 30 they rise by 50.
    const float rise = windowBottom - centerOf(*list.partOfRow("204", COLLECT)).y;
    list.layer()->getScroll()->scrollToPoint({ 0, rows->getPositionY() + rise }, false);
    step();
    // Measured again after the scroll. 10 below this point the button is cut off and must not
    // react, while 10 above it is in sight and pays.
    const engine::Point halfHidden = centerOf(*list.partOfRow("204", COLLECT));
    tap(halfHidden - engine::Point{ 0, 10 });
    settle();
    EXPECT_TRUE(server.arrivals("home_order/reward*").empty());

    wait(1);
    tap(halfHidden + engine::Point{ 0, 10 });
    EXPECT_TRUE(waitForText("You received 3,000 Drops!"));
}

TEST_F(Missions, AnAnswerThatFailsOrNamesNothingLeavesTheScreenUsable)
{
    enter();
    allowInLog("home_order/reward");
    server.script("home_order/reward", fault::error(19110107), 1);
    list.collect("101");
    ASSERT_TRUE(answer("dialog_daily_sign_message_inactive"));
    // An empty object, an empty list, and a list whose entries have no usable content. After each
    // the row must still offer its reward, because nothing was named as paid.
    for (const char* body : { "{}", R"({"home_order_reward":[]})", R"({"home_order_reward":[{"data":{}},7]})" }) {
        server.script("home_order/reward", fault::answer(body), 1);
        list.collect("101");
        list.rest();
        EXPECT_EQ(describeRow("101"), "collect");
    }
    list.collect("101");
    list.rest();
    EXPECT_EQ(describeRow("101"), "done");
    // One error, three useless answers and the one that pays make 5 requests.
    EXPECT_EQ(server.arrivals("home_order/reward").size(), 5u);
}

TEST_F(Missions, AGroupWhoseTimeHasRunOutSendsThePlayerHome)
{
    enter();
    // The window is moved into the distant past while the page is open. The game has to find this
    // out by itself before it asks, so no request may arrive.
    Masters::put("schedule", R"([{ "id": "120010", "open_at": 1, "close_at": 2 }])");
    list.collect("101");
    ASSERT_TRUE(answer("The time for these Daily missions has run out."));
    EXPECT_EQ(trail, "returnToHome");
    EXPECT_TRUE(server.arrivals("home_order/reward*").empty());
}

TEST_F(Missions, YesterdaysRewardIsNotAskedForAfterMidnight)
{
    enter();
    server.game.setTime(noonOf(15));
    // Only the clock moves on here. The reboot time worked out in the constructor still belongs to
    // the 14th, so the open page is now yesterday's.
    call("time");
    list.collect("101");
    ASSERT_TRUE(answer("The time for these Daily missions has run out."));
    EXPECT_TRUE(server.arrivals("home_order/reward*").empty());
}

TEST_F(Missions, TheFirstVisitBeginsWithAStoryThatHoldsTabsVoiceAndBackKey)
{
    UserSettings::resetHomeOrderTutorialNovelStatus();
    settle();
    enter();
    EXPECT_THAT(takeHeard(), Not(HasSubstr("hello")));
    ASSERT_TRUE(findFront<NovelLayer>());
    // The story lies over the list. Neither the tab nor the back key may work beneath it, so the
    // scene is still there with the daily list open.
    list.switchTo(NORMAL);
    back();
    step(2);
    ASSERT_TRUE(list.scene());
    EXPECT_EQ(list.scene()->getCurrentCategory(), DAILY);

    ASSERT_TRUE(desktop::readStory(*this));
    list.switchTo(NORMAL);
    EXPECT_EQ(list.scene()->getCurrentCategory(), NORMAL);
    leave();
    enter();
    // Reading the story to its end is remembered, so the second visit goes straight to the list.
    EXPECT_FALSE(findFront<NovelLayer>());
}

TEST_F(Missions, LateAnswersFindThePlayerGone)
{
    server.script("home_order/*", fault::slow(std::chrono::milliseconds(60)));
    HomeOrderScene::open();
    // Another scene comes up before the slow answer does, and the missions must not open on top of
    // it when it arrives.
    engine::Director::getInstance().pushScene(SceneBase::create());
    settle();
    EXPECT_FALSE(list.scene());

    enter();
    list.collect("101");
    engine::Director::getInstance().popScene();
    settle();
    // The scene is left with its request still under way. The reward is recorded all the same,
    // though no page is there to announce it.
    EXPECT_EQ(HomeOrder::get("1", "101")->getState(), HomeOrder::RECEIVED);

    // Goes in and out five times with a change of character under way at each exit, which would
    // show up if a scene were kept alive by it.
    expectNothingLeftBehind(5, [&] {
        enter();
        tap(list.row("102"));
        leave();
    });
}

class MissionPictures : public Missions, public testing::WithParamInterface<bool> {
protected:
    MissionPictures()
        : Missions(GetParam() ? WIDE_DISPLAY : NORMAL_DISPLAY)
    {
    }
};

TEST_P(MissionPictures, AreDrawn)
{
    signDays(server, { 13, 14 });
    enter();
    savePicture("missions-daily");
    list.switchTo(LIMITED);
    savePicture("missions-event");
    list.switchTo(NORMAL);
    list.collect("201");
    list.rest();
    savePicture("missions-career");
    list.collect("202");
    // Stops in the middle of the announcement to get it into the picture; rest comes only
    // afterwards.
    ASSERT_TRUE(waitForText("You received"));
    wait(0.3f);
    savePicture("missions-reward");
    list.rest();

    list.switchTo(DAILY);
    for (int press = 0; press < 2; ++press) {
        list.collectAll();
        list.rest();
    }
    // The finished page is saved before the dialog is answered, and the empty one after it.
    savePicture("missions-finished");
    ASSERT_TRUE(answer("You finished"));
    wait(0.3f);
    savePicture("missions-empty");
}

// Without a prefix the names stay short: AreDrawn/0 has the normal display and AreDrawn/1 the wide
// one.
INSTANTIATE_TEST_SUITE_P(, MissionPictures, testing::Bool());

}
