// The invasions' menu, the quests of a section, and the way to open one with a key.
#include "game/app/SceneBase.h"
#include "game/base/StringResource.h"
#include "game/master/story/ChapterMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/screens/events/InvasionQuestMenuLayer.h"
#include "game/screens/events/InvasionSectionMenuLayer.h"
#include "game/screens/events/decks/InvasionInfoScene.h"
#include "game/screens/events/invasions/InvasionSectionMenuControlDialog.h"
#include "game/screens/quest/QuestOpenConfirmDialog.h"
#include "game/screens/shop/ShopTierDialog.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/userdata/Refetch.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/clock/gameDay.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Masters.h"
#include "tests/support/OnlineScreen.h"
#include "tests/support/Rider.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace {

using namespace korvan;
using support::NORMAL_DISPLAY;
using support::WIDE_DISPLAY;
using testing::ElementsAre;
namespace fault = support::fault;

// Of the dialog for order and filters
constexpr int BY_ELEMENT = 10, REBIRTHS = 13;
// Of a rebirth's panel
constexpr int BARONS_HELD = 23;
// Of an invasion's picture
constexpr int TOMORROW = 24;

// Gives each test a veteran who is signed in at a server of its own, and short ways to open the
// menu and a section and to read what is listed.
class InvasionMenu : public testing::TestWithParam<engine::Size> {
protected:
    InvasionMenu()
    {
        // Noted as read before the menu is opened, so that the tutorial's novel doesn't come up in
        // front of it.
        UserSettings::setReadInvasionTutorialNovel("t_kourin_00");
        screen.step();
    }

    // The reference is to the layer on the screen, so it holds only as long as the menu is not
    // closed. Layers opened above it don't matter.
    InvasionSectionMenuLayer& open()
    {
        InvasionSectionMenuLayer::open();
        screen.settle();
        screen.wait(1);
        return *screen.findFront<InvasionSectionMenuLayer>();
    }

    // Joins the ids of the current tab in their order, so one comparison covers both which
    // sections are listed and how they are sorted. An empty tab gives an empty text.
    std::string list(const InvasionSectionMenuLayer& menu) const
    {
        std::string ids;
        for (const auto& section : menu.getSections())
            ids += (ids.empty() ? "" : " ") + section->getID();
        return ids;
    }

    // Goes by id instead of a touch, so the section needn't be scrolled into view, but the menu
    // has to be open and hold it.
    void openSection(const char* id)
    {
        screen.findFront<InvasionSectionMenuLayer>()->openSection(id);
        screen.settle();
        screen.wait(1);
    }

    support::OnlineScreen screen{ GetParam(), "veteran" };
};

}

TEST_P(InvasionMenu, ListsWhatIsOpenAndWhatWaits)
{
    auto& menu = open();
    EXPECT_EQ(list(menu), "4305 4302 4307 4303 4301 4308");
    screen.savePicture("invasions");
    screen.tapText("Later");
    EXPECT_EQ(list(menu), "4304 4306");
    screen.wait(0.2f);
    screen.savePicture("invasions-later");

    // Returns the dialog so that a tag can be looked up within it alone. The label is a parameter
    // because the button's text tells whether a filter is set.
    const auto openDialog = [this](const char* label) {
        screen.tapText(label);
        screen.wait(0.4f);
        return screen.findFront<InvasionSectionMenuControlDialog>();
    };
    auto* orders = openDialog("Filter off");
    screen.savePicture("invasions-order");
    screen.tap(screen.find({ BY_ELEMENT }, orders));
    screen.wait(1);
    EXPECT_EQ(list(menu), "4306 4304") << "fire comes before light";
    EXPECT_TRUE(screen.shows("Order: Element"));

    // Decides which page the dialog opens with, so it has to be set before the dialog is opened
    // again.
    UserSettings::setDefaultInvasionSectionMenuControlDialogMenuType(UnitBoxControlDialogMenuType::FILTER);
    screen.step();
    auto* filters = openDialog("Filter off");
    screen.savePicture("invasions-filter");
    // A filter takes effect while the dialog is still open, as the list is checked before going
    // back. Unlike the choice of an order above, it leaves the dialog to be closed.
    screen.tap(screen.find({ REBIRTHS }, filters));
    EXPECT_EQ(list(menu), "4306");
    screen.back();
    screen.wait(0.4f);
    // The filter holds for both tabs: of the six sections listed at first, only 4301 is left here.
    screen.tapText("Open now");
    EXPECT_EQ(list(menu), "4301");
    EXPECT_TRUE(screen.shows("Filter on"));

    screen.back();
    screen.wait(0.5f);
    EXPECT_TRUE(screen.findFront<InvasionSectionMenuLayer>()) << "only a touch beside the list closes it";
    screen.tap(engine::Point(500, 40));
    screen.wait(0.5f);
    EXPECT_FALSE(screen.findFront<InvasionSectionMenuLayer>());
}

TEST_P(InvasionMenu, AnInvasionIsNoLongerOpenWhenItsTimeIsOver)
{
    const long now = Time::now();
    // Section 4303 hangs on this schedule. It has been open for 60 seconds and has 50 left, so the
    // test can lead the clock over its end.
    support::Masters::put(
        "schedule", fmt::format(R"([{{ "id": "430001", "open_at": {}, "close_at": {} }}])", now - 60, now + 50));
    auto& menu = open();
    EXPECT_THAT(list(menu), testing::HasSubstr("4303"));
    // Moves the list away from its start without animation, so that a jump back would be noticed.
    menu.getScroll()->scrollToPoint({ 0, -60 }, false);
    // Looks up the last item on each call, because its index drops by one when 4303 goes. As 4303
    // stands above it, the removal would shift it if the menu didn't make up for that.
    const auto placeOfLast = [&] { return menu.getBoundingBoxByIndex(std::ssize(menu.getItems()) - 1).minY(); };
    const float place = placeOfLast();
    for (const int second : { 50, 52 }) { // it still counts as open in the last one
        // Sets the clock forward instead of waiting for it; the wait after it gives the open menu
        // time to notice.
        Time::getInstance()->setServerTime(std::to_string(now + second));
        screen.wait(1.5f);
    }
    screen.wait(2);
    EXPECT_THAT(list(menu), testing::Not(testing::HasSubstr("4303")));
    EXPECT_NEAR(placeOfLast(), place, 0.5) << "it stays under the finger";
    // An invasion that is over isn't dropped but moves to the other tab.
    screen.tapText("Later");
    EXPECT_THAT(list(menu), testing::HasSubstr("4303"));
}

TEST_P(InvasionMenu, AnInvasionLeavesTheOnesToComeWhenItBegins)
{
    const long now = Time::now();
    support::Masters::put("schedule", fmt::format(R"([{{ "id": "430001", "open_at": {} }}])", now + 50));
    auto& menu = open();
    screen.tapText("Later");
    EXPECT_THAT(list(menu), testing::HasSubstr("4303"));
    // Exactly the second of open_at, which already counts as open. The schedule has no end, so
    // nothing else can change the list.
    Time::getInstance()->setServerTime(std::to_string(now + 50));
    screen.wait(2.5f);
    EXPECT_THAT(list(menu), testing::Not(testing::HasSubstr("4303")));
}

TEST_P(InvasionMenu, AnEmptyTabSaysWhatIsMissing)
{
    const auto chapter = ChapterMaster::getInvasionQuestChapter();
    // An empty chapter clears both tabs at once. It has to be put before the menu is opened, which
    // builds its lists from it.
    support::Masters::put("chapter", fmt::format(R"([{{ "id": "{}", "section_list": [] }}])", chapter->getID()));
    open();
    EXPECT_TRUE(screen.shows("There is nothing here just now."));
    screen.tapText("Later");
    EXPECT_TRUE(screen.shows("Nothing waits for a key or a date."));
}

TEST_P(InvasionMenu, ARebirthTellsHowManyOfItsPrizesThePlayerHas)
{
    // Two more units with the same g of 31 join the one that the player has from the start, which
    // makes the 3 below.
    screen.device.update("unit_box", R"([{ "a": "one", "g": "31" }, { "a": "two", "g": "31" }])");
    open();
    openSection("4301");
    screen.savePicture("invasion-rebirth");
    EXPECT_EQ(screen.find({ BARONS_HELD })->getReadableText(), "3") << "one was there before";
}

TEST_P(InvasionMenu, ShowsHowOthersHaveClearedAQuest)
{
    const auto& menu = open();
    screen.drag({ 1000, 100 }, { 1000, 300 });
    screen.wait(1.5f);
    // Taken after the list has come to rest, since it is compared exactly at the end.
    const float place = menu.getScroll()->getScrollLayer()->getPositionY();
    openSection("4302");
    ASSERT_TRUE(screen.findFront<InvasionQuestMenuLayer>());
    EXPECT_TRUE(screen.shows("Cleared alone"));
    screen.savePicture("invasion-quests");
    screen.drag({ 1000, 100 }, { 1000, 500 });
    screen.wait(1.5f);
    screen.savePicture("invasion-quests-decks");

    screen.tapText("Cleared alone");
    // Opening the section has fetched the decks of others, so they can be asked for only from here
    // on.
    InvasionInfoSceneParams params = InvasionInfoSceneParams::of(QuestMaster::get("430201"));
    for (const auto& [name, type] : { std::pair("alone", InvasionInfoType::SOLO),
             { "together", InvasionInfoType::MULTI }, { "fastest", InvasionInfoType::FAST_CLEAR } }) {
        EXPECT_FALSE(params.getDecks(type).empty()) << name;
        // Opens the scene directly with each kind of deck selected, and going back leads to the
        // quests each time, so the next round starts from the same place.
        params.selected = type;
        InvasionInfoScene::open(params);
        screen.settle();
        screen.wait(1);
        screen.savePicture(std::string("invasion-decks-") + name);
        screen.back();
        screen.wait(1);
    }
    EXPECT_TRUE(screen.findFront<InvasionQuestMenuLayer>());
    EXPECT_EQ(menu.getScroll()->getScrollLayer()->getPositionY(), place) << "the list below is as it was left";
}

// An update of the player's data takes the decks of others away.
TEST_P(InvasionMenu, ShowsItsQuestAlsoWhenItComesBackShorter)
{
    open();
    screen.tapText("Later");
    openSection("4306");
    ASSERT_TRUE(screen.shows("Cleared alone"));

    // Another scene covers the menu while the decks are deleted, so it finds them missing when it
    // comes back and has to lay out a shorter list.
    engine::Director::getInstance().pushScene(SceneBase::create());
    screen.wait(0.2f);
    UserData::getInstance()->deleteByType(UserData::TYPE_QUEST_DECK_LIST);
    UserData::getInstance()->deleteByType(UserData::TYPE_QUEST_DECK_MULTI_LIST);
    engine::Director::getInstance().popScene();
    screen.wait(1);
    screen.savePicture("invasion-quests-shorter");
    EXPECT_FALSE(screen.shows("Cleared alone"));
    EXPECT_TRUE(screen.shows("Open with a key"));
}

TEST_P(InvasionMenu, AKeyOpensAQuestForAnHour)
{
    auto& menu = open();
    screen.tapText("Later");
    openSection("4306");
    screen.savePicture("invasion-closed");
    // A short drag gives the list a place of the player's own, which differs from where it would
    // start.
    screen.drag({ 1000, 100 }, { 1000, 150 }, 0.5f);
    screen.wait(1);
    // Held across the opening, so the comparison below counts on the menu updating this layer in
    // place rather than building another.
    const auto* rows = screen.findFront<InvasionQuestMenuLayer>()->getScroll()->getScrollLayer();
    const float place = rows->getPositionY();
    const int keys = UserData::getInstance()->getQuestOpenKey();
    screen.tapText("Open with a key");
    screen.wait(0.5f);
    ASSERT_TRUE(screen.findFront<QuestOpenKeyConfirmDialog>());
    screen.savePicture("invasion-key");
    screen.tapText("Yes");
    ASSERT_TRUE(screen.answer("The Baron's Encore is open for an hour.\nMake the most of it!"));
    screen.wait(0.5f);
    EXPECT_EQ(UserData::getInstance()->getQuestOpenKey(), keys - 1);
    EXPECT_EQ(rows->getPositionY(), place) << "it stays where the player has left it";
    screen.savePicture("invasion-opened");

    screen.findFront<InvasionQuestMenuLayer>()->dismiss();
    screen.wait(0.6f);
    EXPECT_THAT(list(menu), testing::HasSubstr("4306")) << "the menu goes on with what is open";

    openSection("4306");
    EXPECT_FALSE(screen.shows("Open with a key"));
    // Adds to the clock as it stands, so the two calls below add up to 25 hours.
    const auto letPass = [this](long seconds) {
        Time::getInstance()->setServerTime(std::to_string(Time::getInstance()->getCurrentTime(true) + seconds));
        screen.wait(2);
    };
    letPass(Time::HOUR);
    EXPECT_TRUE(screen.shows("Open with a key")) << "the hour is over";
    // One of the day's three openings is used up, which leaves 2. After another day there are 3
    // again.
    EXPECT_TRUE(screen.shows(tableText("dialog_quest_open_count_label", 2)));
    letPass(Time::DAY);
    EXPECT_TRUE(screen.shows(tableText("dialog_quest_open_count_label", 3)));
}

TEST_P(InvasionMenu, WhatNoKeyOpensAnyMoreCanBeOpenedAgainTheNextDay)
{
    // 20 o'clock of the next game day: the day's number times its length is midnight in the game's
    // own time zone, and taking the zone off turns it into server time. Being ahead of now, it
    // only moves the clock forward.
    const long evening = (gameDayOf(Time::now()) + 1) * Time::DAY - GAME_TIME_ZONE + 20 * Time::HOUR;
    Time::getInstance()->setServerTime(std::to_string(evening));
    // Three openings, the last of them two hours ago: its hour is over, so the quest is closed
    // again, and no key is accepted for the rest of the day.
    const auto useUp = [evening](json_t* book) {
        json::set(book, UserData::KEY_QUESTBOOK_OPENED_COUNT, 3);
        json::set(book, UserData::KEY_QUESTBOOK_OPENED_AT, std::to_string(evening - 2 * Time::HOUR));
    };
    ASSERT_TRUE(UserData::getInstance()->changeRow(UserData::TYPE_QUEST_BOOK, "430601", useUp));
    const auto& menu = open();
    screen.tapText("Later");
    // Makes sure that 4306 stands second, since isBarred looks at the item with index 1.
    ASSERT_THAT(list(menu), testing::StartsWith("4304 4306"));
    const auto isBarred = [&] { return screen.find({ TOMORROW }, menu.getItemByIndex(1))->isVisible(); };
    EXPECT_TRUE(isBarred());
    // 20 plus 5 hours is one o'clock of the following day, so the count starts anew while the menu
    // stays open.
    Time::getInstance()->setServerTime(std::to_string(evening + 5 * Time::HOUR));
    screen.wait(2);
    EXPECT_FALSE(isBarred());
}

TEST_P(InvasionMenu, WithoutAKeyGemsOpenAQuest)
{
    // A second hand on the game's own player, by which the test changes that player's rows at the
    // server.
    const auto own = support::Rider::withId(screen.server, UserData::getInstance()->getID());
    // The change reaches the server alone; the game learns of it from the user_data call, so that
    // has to come last.
    const auto leave = [&](int keys, int gems) {
        own.act([=](server::Call& call) {
            call.player.row("quest_open_key").set("count", keys);
            call.player.row("hard_currency").set("hc", gems);
        });
        support::call("user_data");
    };
    // A failed ASSERT in here ends only this lambda, and the test goes on after the call.
    const auto ask = [&] {
        screen.tapText("Open with a key");
        screen.wait(0.5f);
        ASSERT_TRUE(screen.findFront<QuestOpenHcConfirmDialog>());
    };
    open();
    screen.tapText("Later");
    openSection("4306");

    // The price is 5, as 7 gems leave 2 at the end. With 4 the player is one short and is led to
    // the shop instead.
    leave(0, 4);
    ask();
    screen.tapText("Yes");
    screen.wait(1);
    screen.savePicture("invasion-no-gems");
    screen.tapText("OK");
    screen.settle();
    screen.wait(1);
    screen.savePicture("invasion-gem-shop");
    ASSERT_TRUE(screen.findFront<ShopTierDialog>());
    // The shop lies above the quests and has to go before the button can be tapped again.
    screen.findFront<ShopTierDialog>()->dismiss();
    screen.wait(1);

    leave(0, 7);
    ask();
    screen.savePicture("invasion-gems");
    screen.tapText("Yes");
    ASSERT_TRUE(screen.answer("The Baron's Encore is open for an hour.\nMake the most of it!"));
    EXPECT_EQ(UserData::getInstance()->getHC(), 2);
}

INSTANTIATE_TEST_SUITE_P(Displays, InvasionMenu, testing::Values(NORMAL_DISPLAY, WIDE_DISPLAY),
    [](const auto& info) { return info.param == NORMAL_DISPLAY ? "Normal" : "Wide"; });

TEST(InvasionQuests, ShowTheDecksOfOthersAgainAfterAllDataWasFetchedAnew)
{
    support::OnlineScreen screen(NORMAL_DISPLAY, "veteran");
    UserSettings::setReadInvasionTutorialNovel("t_kourin_00");
    screen.step();
    InvasionSectionMenuLayer::open();
    screen.settle();
    screen.wait(1);
    screen.findFront<InvasionSectionMenuLayer>()->openSection("4302");
    ASSERT_TRUE(screen.waitForText("Cleared alone"));

    // Fetching everything anew takes the decks of others away, and noteDone then has the open menu
    // ask for them again.
    support::call("user_data");
    Refetch::noteDone();
    // The decks have to be seen to go first; otherwise the next line would be met by the old ones
    // still on the screen.
    EXPECT_TRUE(screen.waitUntil([&] { return !screen.shows("Cleared alone"); }));
    EXPECT_TRUE(screen.waitUntil([&] { return screen.shows("Cleared alone"); }));
}

TEST(InvasionQuests, OpenThoughTheDecksOfOthersCannotBeHad)
{
    support::OnlineScreen screen(NORMAL_DISPLAY, "veteran");
    // The error scripted below leaves a line in the log, which has to be allowed beforehand.
    screen.allowInLog("quest/deck");
    UserSettings::setReadInvasionTutorialNovel("t_kourin_00");
    screen.step();
    InvasionSectionMenuLayer::open();
    screen.settle();
    screen.wait(1);
    // Fails the call for decks just once. It is set after the menu has opened and before the
    // section is, because opening the section makes that call.
    screen.server.script("quest/deck", fault::error(10380103), 1);
    screen.findFront<InvasionSectionMenuLayer>()->openSection("4301");
    screen.settle();
    EXPECT_FALSE(screen.findFront<InvasionQuestMenuLayer>());
    // The quests come up only after the player has gone back from the message about the failed
    // call.
    screen.back();
    screen.settle();
    screen.wait(1);
    EXPECT_TRUE(screen.findFront<InvasionQuestMenuLayer>());
}
