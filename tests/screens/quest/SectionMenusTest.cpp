// The menus that list sections: special quests and quest memories.
#include "engine/scene/Director.h"
#include "game/app/SceneBase.h"
#include "game/app/web/WebViewLayer.h"
#include "game/base/ColorUtil.h"
#include "game/battle/rules/QuestStart.h"
#include "game/master/duels/DeathPartyMaster.h"
#include "game/master/story/ChapterMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/screens/duel/DeathPartySectionMenuLayer.h"
#include "game/screens/duel/letters/DeathPartyReceiveInviteLayer.h"
#include "game/screens/quest/QuestMemoryTypeMenuLayer.h"
#include "game/screens/quest/QuestMenuLayer.h"
#include "game/screens/quest/SpecialSectionMenuLayer.h"
#include "game/screens/quest/menus/QuestMemoryMenuLayer.h"
#include "game/screens/quest/menus/SideStorySectionMenuLayer.h"
#include "game/screens/quest/menus/SpecialQuestMenuLayer.h"
#include "game/screens/results/BikeDeathPartyResultScene.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Masters.h"
#include "tests/support/OnlineScreen.h"

#include <fmt/format.h>
#include <gmock/gmock.h>

namespace {

using namespace korvan;
using support::Masters;
using support::NORMAL_DISPLAY;
using support::WIDE_DISPLAY;
using testing::ElementsAre;

// Quest IDs and statuses go into the "quest_book" table under the keys "b" and "a". A quest with
// such a row counts as unlocked even as "not_played"; the tests leave a quest locked by giving it
// no row.
void putBook(support::Screen& screen, const std::string& questId, const char* status = "not_played")
{
    // The doubled braces are how fmt writes a literal brace, so the call sends { "b": "20001",
    // "a": "not_played" } for quest 20001.
    screen.device.update("quest_book", fmt::format(R"({{ "b": "{}", "a": "{}" }})", questId, status));
}

// Order is kept as the menu has it, so ElementsAre on the result checks the sorting as well as the
// choice of sections.
std::vector<std::string> idsOf(const QuestSectionMenuBaseLayer::Sections& sections)
{
    std::vector<std::string> ids;
    for (const auto& section : sections)
        ids.push_back(section->getID());
    return ids;
}

// One section for each thing that can keep one from a menu. Of their quests, 20001 and 20002 are unlocked.
void putSections(const char* chapterId)
{
    // "locked" holds just 20003, which needs a book of its own, while "open" pairs it with 20002
    // and so stays playable. "over" and "duel that is over" use a schedule that the special quests
    // treat as ended.
    Masters::put("section", R"([
        { "id": "open", "quest_list": ["20002", "20003"] },
        { "id": "for several", "quest_list": ["20001"] },
        { "id": "locked", "quest_list": ["20003"] },
        { "id": "empty", "quest_list": [] },
        { "id": "over", "quest_list": ["20002"], "schedule_ids": ["120001"] },
        { "id": "duel", "quest_list": ["20002", "20001"], "death_party_master_id": "1" },
        { "id": "duel that is over", "death_party_master_id": "1", "schedule_ids": ["120001"] },
        { "id": "7001", "quest_list": ["20002", "70001"] }])");
    // The chapter decides which menu sees the sections: the special quests read chapter "2", and
    // the memories test passes chapter "10" itself. The list has the same order as the rows above,
    // and the expected results follow it.
    Masters::put("chapter",
        fmt::format(R"([{{ "id": "{}", "section_list": ["open", "for several", "locked", "empty",
        "over", "duel", "duel that is over", "7001"] }}])",
            chapterId));
}

// Runs its tests once for each display size given at the end of the file, so that the saved
// pictures cover both layouts.
class SectionMenus : public testing::TestWithParam<engine::Size> {
protected:
    // Shows the menu and waits until it has come in. Callers pass a temporary Ref and get a plain
    // reference back, so the menu has to stay on the screen for as long as the test uses it.
    template <class Menu>
    Menu& open(const engine::Ref<Menu>& menu)
    {
        menu->showWithBlack();
        screen.wait(0.4f);
        return *menu;
    }

    support::Screen screen{ GetParam() };
};

}

// Works through the filter in stages, adding books between the calls. The static
// getAvailableSections is asked first, so no menu has to be built to see which sections are left.
TEST(SectionMenu, ListsWhatScheduleBooksAndProgressLeave)
{
    support::Screen screen;
    putBook(screen, "20001");
    putBook(screen, "20002");
    putSections("2");
    // "locked" and "empty" have no unlocked quest and "over" has ended. "duel" has two unlocked
    // quests and still has to wait for progress in the story.
    EXPECT_THAT(idsOf(SpecialSectionMenuLayer::getAvailableSections()), ElementsAre("open", "for several", "7001"));

    // These two clears change the list together: "duel" comes in and "7001", whose quest 70001 is
    // now done, goes out.
    putBook(screen, UserData::MAIN_SCENARIO_CHAPTER_2_LAST_QUEST_ID, "cleared");
    putBook(screen, "70001", "cleared");
    EXPECT_THAT(idsOf(SpecialSectionMenuLayer::getAvailableSections()), ElementsAre("open", "for several", "duel"));

    // With true as the second argument, "open", "for several" and "duel" shrink to "for several".
    // "duel" stays out although it holds the same quest, 20001.
    const auto forRoom = SpecialSectionMenuLayer::create(screen.token(), true);
    EXPECT_THAT(idsOf(forRoom->getSections()), ElementsAre("for several"));

    // The same sections under a chapter of memories. Here "over" is listed in spite of its ended
    // schedule, while "duel" and "7001" are not.
    putSections("10");
    const auto past = ChapterMaster::get("10");
    EXPECT_THAT(idsOf(QuestMemoryMenuLayer::getAvailableSections(*past)), ElementsAre("open", "for several", "over"));
}

// The two recommended sections with the latest open_at move to the front, latest first: 300, then
// 200. The others keep the order of the chapter, so "plain" comes before "oldest", although
// "oldest" is recommended too.
TEST(SectionMenu, RecommendsTheTwoThatOpenedLast)
{
    support::Screen screen;
    putBook(screen, "20001");
    // The opening times lie far in the past and there is no close_at, so the three schedules are
    // open and differ just in their age.
    Masters::put("schedule", R"([{ "id": "s1", "open_at": 100 }, { "id": "s2", "open_at": 200 },
        { "id": "s3", "open_at": 300 }])");
    Masters::put("section", R"([{ "id": "plain", "quest_list": ["20001"] },
        { "id": "newest", "quest_list": ["20001"], "schedule_ids": ["s3"], "is_recommendation": true },
        { "id": "oldest", "quest_list": ["20001"], "schedule_ids": ["s1"], "is_recommendation": true },
        { "id": "newer", "quest_list": ["20001"], "schedule_ids": ["s2"], "is_recommendation": true }])");
    Masters::put("chapter", R"([{ "id": "2", "section_list": ["plain", "newest", "oldest", "newer"] }])");

    const auto menu = SpecialSectionMenuLayer::create(screen.token());
    menu->showWithBlack();
    EXPECT_THAT(idsOf(menu->getSections()), ElementsAre("newest", "newer", "plain", "oldest"));
}

// Checks that a menu which is already on the screen drops a section when its schedule closes,
// without being opened again.
TEST(SectionMenu, AnEventThatEndsGoesFromTheOpenList)
{
    support::Screen screen;
    putBook(screen, "20001");
    const long now = Time::now();
    // Open since a minute ago and for 50 seconds more, which leaves time for the first check
    // before the clock is moved.
    Masters::put("schedule", fmt::format(R"([{{ "id": "s1", "open_at": {}, "close_at": {} }}])", now - 60, now + 50));
    Masters::put("section", R"([{ "id": "ends", "quest_list": ["20001"], "schedule_ids": ["s1"] }])");
    Masters::put("chapter", R"([{ "id": "2", "section_list": ["ends"] }])");
    const auto menu = SpecialSectionMenuLayer::create(screen.token());
    menu->showWithBlack();
    screen.wait(0.4f);
    EXPECT_THAT(idsOf(menu->getSections()), ElementsAre("ends"));

    // Ten seconds past close_at. Nothing is called on the menu itself: it has to notice the new
    // time while the frames of these four seconds run.
    Time::getInstance()->setServerTime(std::to_string(now + 60));
    screen.wait(4);
    EXPECT_TRUE(menu->getItems().empty());
    EXPECT_TRUE(screen.shows("There is nothing here just now."));
    screen.savePicture("special-quests-none");
}

// The label counts whole days. With a part of the first day gone, a week has six days and some
// hours left, and the hours are dropped.
TEST(SectionMenu, TellsHowLongARankingsTermStillLasts)
{
    support::Screen screen;
    putBook(screen, "410101");
    // The chapter lists one section, so the text that is looked for can't come from the row of
    // another.
    Masters::put("chapter", R"([{ "id": "2", "section_list": ["4101"] }])");
    SpecialSectionMenuLayer::create(screen.token())->showWithBlack();
    screen.wait(0.4f);
    EXPECT_TRUE(screen.shows("6 d left")) << "a week that began this morning";
}

// The notice that asks for it leads to this list.
TEST(SectionMenu, ShowsThePracticeRideWithoutScrolling)
{
    support::Screen screen;
    // Unlocking the quests of each section in the chapter makes the list as long as the tables
    // allow, which is the hardest case for a row that has to be in view at once.
    for (const auto& section : ChapterMaster::getSpecialQuestChapter()->getSections()) {
        for (const std::string& quest : section->getQuestMasterIds())
            putBook(screen, quest);
    }
    SpecialSectionMenuLayer::create(screen.token())->showWithBlack();
    screen.wait(0.4f);
    const engine::Node* practice = screen.findText("Riding Together");
    // Stops here when the text isn't found, because the next line reads through the pointer.
    ASSERT_TRUE(practice);
    // World coordinates count upwards from the lower edge of the screen, so a label whose origin
    // is above 0 isn't cut off at the bottom.
    EXPECT_GT(practice->getWorldBoundingBox().origin.y, 0);
}

// Quest 20406 counts as done when it has been "played"; the other quests of section 2004 are
// "cleared". The section has to show its clear mark with this mixture.
TEST(SectionMenu, TheRidingSchoolIsClearedOnceItsLostQuestIsLost)
{
    support::Screen screen;
    Masters::put("chapter", R"([{ "id": "2", "section_list": ["2004"] }])");
    for (const std::string& quest : SectionMaster::get("2004")->getQuestMasterIds())
        putBook(screen, quest, quest == "20406" ? "played" : "cleared");
    const auto menu = SpecialSectionMenuLayer::create(screen.token());
    menu->showWithBlack();
    screen.wait(0.4f);
    EXPECT_TRUE(menu->getItemByIndex(0)->getClearSprite()->isVisible());
}

// Just 20002 is unlocked, so "for several" with its single quest 20001 drops out. "duel" is listed
// without the clear at the end of chapter 2 that the special quests ask for.
TEST(SectionMenu, TheSideStoriesOfAnyChapterLeadToTheirQuests)
{
    support::Screen screen;
    putBook(screen, "20002");
    putSections("2");
    const auto menu = SideStorySectionMenuLayer::create(
        screen.token(), ScenarioMaster::get(ScenarioMaster::SPECIAL_SCENARIO_ID), ChapterMaster::get("2"));
    EXPECT_THAT(idsOf(menu->getSections()), ElementsAre("open", "duel", "7001"));
    menu->show();
    screen.wait(0.4f);
    screen.tap(menu->getItemByIndex(0));
    screen.wait(0.4f);
    ASSERT_TRUE(screen.findFront<QuestMenuLayer>());
    // The list of "open" begins with 20002; its other quest, 20003, has no book.
    EXPECT_EQ(screen.findFront<QuestMenuLayer>()->getQuests().front()->getID(), "20002");
}

// Two rules in one run: a second tap before the list has come in opens nothing more, and the
// callback comes when the last unread section is opened, not on later visits.
TEST(SectionMenu, OpensOneListForTwoTapsAndTellsWhenAllIsRead)
{
    support::Screen screen;
    putBook(screen, "20001");
    putBook(screen, "20003");
    // 2001 is the one section marked unread, so opening it is what makes the whole map read.
    UserSettings::replaceReadSpecialQuestMap({ { "2001", false }, { "2002", true } });
    int timesAllRead = 0;
    const auto menu = SpecialSectionMenuLayer::create(screen.token());
    menu->setOnAllSectionsReadCallback([&] { ++timesAllRead; });
    menu->show();
    screen.wait(0.4f);

    // The second round opens the same section when nothing is unread any more. It must leave
    // timesAllRead at 1.
    for (int round = 0; round < 2; ++round) {
        screen.tap(menu->getItemByIndex(1));
        // Comes before any wait. If it opened another list, one would still be there after the
        // single back() below.
        screen.tap(menu->getItemByIndex(1));
        screen.wait(0.4f);
        EXPECT_TRUE(screen.findFront<QuestMenuLayer>());
        screen.back();
        screen.wait(1.1f);
        EXPECT_FALSE(screen.findFront<QuestMenuLayer>());
        // The menu has to stand at its own place again after the list is closed, or the taps of
        // the next round would miss.
        EXPECT_NEAR(menu->getPositionX(), 0, 0.01);
    }
    EXPECT_EQ(timesAllRead, 1);
    EXPECT_TRUE(UserSettings::getReadSpecialQuestMap().at("2001"));
}

// Both menus have to cope with tables that have no rows: no items, and a text in their place
// instead of a failure.
TEST(SectionMenu, SaysThatThereIsNothingWhereTheTablesHaveNothing)
{
    support::Screen screen;
    // Has to come before the menus are created, since they are checked for what these tables give
    // them.
    Masters::loadEmpty();
    const engine::Ref<AbsMenuLayer> menus[] = { SpecialSectionMenuLayer::create(screen.token()),
        QuestMemoryMenuLayer::create(screen.token(), 3) };
    for (const auto& menu : menus) {
        menu->showWithoutAnimation(false);
        EXPECT_EQ(menu->getItemCount(), 0);
        EXPECT_TRUE(screen.shows("There is nothing here just now."));
        // Taken away before the next one is shown, so that the text found in the second round
        // belongs to the second menu.
        menu->removeFromParent();
    }
    EXPECT_EQ(QuestMemoryTypeMenuLayer::create(screen.token())->getItemCount(), 0);
}

// Opens the practice section twice. The lesson lies over the list of quests the first time, and
// finishing it is what keeps it away the second time.
TEST(SectionMenu, TheFirstVisitToThePracticeRideIsALesson)
{
    support::Screen screen;
    putBook(screen, "70001");
    // This mark alone doesn't count as having had the lesson: the check inside the loop still
    // expects false until the lesson has been tapped through.
    UserSettings::readNovelId("t_multi_02");
    const auto menu = SpecialSectionMenuLayer::create(screen.token());
    menu->show();
    screen.wait(0.4f);
    for (const bool isFirst : { true, false }) {
        menu->openSection(UserData::MULTIPLAY_TUTORIAL_SECTION_ID);
        screen.wait(0.6f);
        auto* lesson = screen.findFront<TutorialLayer>();
        // Ends the test when the lesson is absent in the first round, where it is used below. In
        // the second round it has to be null, and the loop ends before touching it.
        ASSERT_EQ(lesson != nullptr, isFirst);
        if (!isFirst)
            break;
        EXPECT_FALSE(UserSettings::isReadMultiPlayTutorialNovel("t_multi_02"));
        screen.tap(lesson->getTouchRect().center());
        screen.wait(0.6f);
        EXPECT_TRUE(UserSettings::isReadMultiPlayTutorialNovel("t_multi_02"));
        // The list that was under the lesson has to go, so that the second openSection starts from
        // the menu as the first did.
        screen.findFront<QuestMenuLayer>()->removeFromParent();
    }
}

// An invasion that has been ridden at every difficulty can be new among the memories.
TEST(SectionMenu, AQuestIsNewCompleteOrClearedAndNeverTwoOfThese)
{
    support::Screen screen;
    // A copy, because the place is changed on the next line: with the scenario of the memories the
    // list judges the quest by its status as a memory.
    QuestPlace place = *QuestStart::of("430101");
    place.scenario = ScenarioMaster::get(ScenarioMaster::QUEST_MEMORY_SCENARIO_ID);
    // As many cleared difficulties as the quest has, which is what earns the complete mark instead
    // of the clear mark.
    screen.device.update("quest_difficulty_achievement",
        fmt::format(R"({{ "quest_id": "430101", "cleared_difficulty": {} }})",
            QuestMaster::get("430101")->getQuestDifficultyMaster()->getDifficultyList().size()));
    for (const char* status : { "not_played", "cleared" }) {
        // "a" is the status in the story and "i" the one as a memory. The story stays cleared in
        // both rounds, so the marks have to follow "i" alone.
        screen.device.update("quest_book", fmt::format(R"({{ "b": "430101", "a": "cleared", "i": "{}" }})", status));
        const auto list = QuestMenuLayer::create(screen.token(), place);
        list->showWithoutAnimation(false);
        const auto* row = static_cast<MenuItemSimpleNode*>(list->getItemByIndex(0));
        // The string_view makes this a comparison of the text; two char pointers would be compared
        // by address.
        const bool isNew = status == std::string_view("not_played");
        EXPECT_EQ(row->getNewSprite()->isVisible(), isNew);
        EXPECT_EQ(row->getCompleteSprite()->isVisible(), !isNew);
        EXPECT_FALSE(row->getClearSprite()->isVisible());
        list->removeFromParent();
    }
}

// The open list has to recolour its row when the stamina changes, in both directions, which is why
// the loop goes back to too little at the end.
TEST(SectionMenu, AQuestThatStaminaDoesntReachIsMarkedUntilItDoes)
{
    support::Screen screen;
    putBook(screen, "20002");
    const auto list = QuestMenuLayer::create(screen.token(), *QuestStart::of("20002"));
    list->show();
    // One frame passes before the colour is read, so the list has that long to take up the new
    // stamina.
    const auto getColor = [&] {
        screen.step();
        return static_cast<MenuItemSimpleNode*>(list->getItemByIndex(0))->getBattleCountLabel()->getColor();
    };
    for (const bool isEnough : { false, true, false }) {
        UserData::getInstance()->setStamina(isEnough ? 99 : 0);
        EXPECT_EQ(getColor(), isEnough ? ColorUtil::normalStringColor() : ColorUtil::disabledStringColor());
    }
}

// The text is absent before the ticket arrives, so its appearance shows that the open list reacts
// to the new row by itself.
TEST(SectionMenu, ThePassThatIsBoughtOverAListTellsItsBonusThere)
{
    support::Screen screen;
    putBook(screen, "10101");
    const auto list = QuestMenuLayer::create(screen.token(), *QuestStart::of("10101"));
    list->show();
    screen.wait(0.4f);
    EXPECT_FALSE(screen.shows("Rank experience x1.5"));
    // A ticket that starts now and ends in a day, so it is valid at the moment when the list looks
    // at it.
    screen.device.put(UserData::TYPE_MONTHLY_TICKET, "season_pass",
        fmt::format(R"({{ "amenity_label": "season_pass", "ticket_start_datetime": {}, "ticket_end_datetime": {} }})",
            Time::now(), Time::now() + Time::DAY));
    screen.wait(0.4f);
    EXPECT_TRUE(screen.shows("Rank experience x1.5"));
}

// Prices may change while a list is open. The tap then brings a message and the new price instead
// of picking the quest at the old one.
TEST(SectionMenu, APriceThatHasRisenIsShownBeforeItsQuestCanBePicked)
{
    support::Screen screen;
    putBook(screen, "20002");
    const auto list = QuestMenuLayer::create(screen.token(), *QuestStart::of("20002"));
    list->show();
    screen.wait(0.4f);
    // Half of the usual 10, because a campaign is running. The campaign put next names no
    // sections, so the new price is shown as the full 12 and not as 6.
    ASSERT_TRUE(screen.shows("Stamina 5"));
    Masters::put("quest_campaign", R"([{ "id": "1", "section_master_ids": [] }])");
    Masters::put("quest", R"([{ "id": "20002", "name": "Fresh", "stamina": 12 }])");
    ASSERT_TRUE(screen.tapText("1. "));
    EXPECT_TRUE(screen.shows("This quest's stamina cost has changed."));
    EXPECT_TRUE(screen.shows("Stamina 12"));
}

// The same end of a campaign, but noticed without a tap: the list has to correct its prices when
// its scene comes back to the front.
TEST(SectionMenu, AnOfferGoesWithItsPriceWhileThePlayerIsElsewhere)
{
    support::Screen screen;
    putBook(screen, "20002");
    QuestMenuLayer::create(screen.token(), *QuestStart::of("20002"))->show();
    screen.wait(0.4f);
    ASSERT_TRUE(screen.shows("Half stamina"));
    Masters::put("quest_campaign", R"([{ "id": "1", "section_master_ids": [] }])");
    // An empty scene stands for whatever the player went to see. The frames after the push and
    // after the pop let each change of scene take effect.
    engine::Director::getInstance().pushScene(engine::Scene::create());
    screen.step(2);
    engine::Director::getInstance().popScene();
    screen.step(2);
    EXPECT_TRUE(screen.shows("Stamina 10"));
    EXPECT_FALSE(screen.shows("Half stamina"));
}

// Opens one duel section in five states of the current duel and checks which screen comes up.
TEST(SectionMenu, ADuelGoesOnWhereItStands)
{
    support::OnlineScreen screen;
    putBook(screen, UserData::MAIN_SCENARIO_CHAPTER_2_LAST_QUEST_ID, "cleared");
    Masters::put("section", R"([{ "id": "duel", "death_party_master_id": "1" }])");
    Masters::put("chapter", R"([{ "id": "2", "section_list": ["duel"] }])");
    // With the opening novel marked as read, the section leads straight to the screen that belongs
    // to the duel's state.
    UserSettings::setReadDeathPartySectionOpenNovel(DeathPartyMaster::get("1")->getOpenSectionNovelId());
    screen.device.put(UserData::TYPE_DEATH_PARTY_STATUS, UserData::getInstance()->getID(), R"({ "grade": 1 })");
    screen.server.script("death_party/result", support::fault::answer("{}"));
    const auto menu = SpecialSectionMenuLayer::create(screen.token());
    menu->show();
    // An hour ahead, so that the duels in the table don't time out while the loop runs.
    const long later = Time::now() + Time::HOUR;
    // Names the screen that is open now, or gives "" so that waitUntil goes on waiting. The
    // invitation is looked for before the menu, so it wins if both are there.
    const auto findOpened = [&]() -> std::string {
        if (engine::runningSceneAs<BikeDeathPartyResultScene>())
            return "result";
        if (screen.findFront<DeathPartyReceiveInviteLayer>())
            return "invitation";
        return screen.findFront<DeathPartySectionMenuLayer>() ? "menu" : "";
    };
    // Status 2 depends on the side: the host gets the menu and the other player the invitation.
    // Status 5 leads both to the result.
    const struct {
        int host, status;
        const char* leadsTo;
    } DUELS[] = { { 0, 0, "menu" }, { 0, 2, "invitation" }, { 1, 2, "menu" }, { 0, 5, "result" }, { 1, 5, "result" } };
    for (const auto& duel : DUELS) {
        screen.device.put(UserData::TYPE_DEATH_PARTY_CURRENT, UserData::getInstance()->getID(),
            fmt::format(
                R"({{ "death_party_master_id": "1", "host": {}, "matching_status": {}, "matching_timeout": {} }})",
                duel.host, duel.status, later));
        menu->openSection("duel");
        EXPECT_TRUE(screen.waitUntil([&] { return findOpened() == duel.leadsTo; })) << duel.host << duel.status;
        // Clears away whichever screen came up, so that the next case starts from the section menu
        // and can't find the screen of the case before.
        if (auto* opened = screen.findFront<DeathPartySectionMenuLayer>())
            opened->removeFromParent();
        if (auto* letter = screen.findFront<DeathPartyReceiveInviteLayer>())
            letter->dismiss();
        engine::Director::getInstance().popToRootScene();
        screen.step(2);
    }
}

// The book's counters use up today's clears. The row isn't changed afterwards, so the step from 0
// to 3 has to come from the clock alone.
TEST(SectionMenu, ANewDayBringsNewPlaysToTheOpenListOfQuests)
{
    support::Screen screen;
    const long now = Time::now();
    screen.device.update(
        "quest_book", fmt::format(R"({{ "b": "20002", "a": "played", "d": 1, "e": 0, "f": "{}" }})", now));
    QuestMenuLayer::create(screen.token(), *QuestStart::of("20002"))->show();
    screen.wait(0.4f);
    EXPECT_TRUE(screen.shows("0 more clears"));
    // Exactly one day on is another date at whatever hour the test runs.
    Time::getInstance()->setServerTime(std::to_string(now + Time::DAY));
    screen.wait(2);
    EXPECT_TRUE(screen.shows("3 more clears"));
}

// Mixes new, cleared, read and unread sections for the picture, then follows one section to its
// own kind of list and on to a web page.
TEST_P(SectionMenus, SpecialQuests)
{
    for (const char* id : { "20001", "20006", "20401", "420101" })
        putBook(screen, id);
    putBook(screen, "20003", "cleared");
    putBook(screen, "20004", "cleared");
    putBook(screen, "20005", "cleared");
    putBook(screen, "410101", "cleared");
    UserSettings::replaceReadSpecialQuestMap({ { "2001", false }, { "2004", false } });
    auto& menu = open(SpecialSectionMenuLayer::create(screen.token()));
    screen.savePicture("special-quests");
    menu.openSection("2003");
    screen.wait(0.5f);
    screen.savePicture("special-quests-list");
    EXPECT_TRUE(screen.findFront<SpecialQuestMenuLayer>());
    screen.tap(screen.findFront<SpecialQuestMenuLayer>()->getTouchableRect().center());
    screen.wait(0.5f);
    // The list has to stay underneath while the web page is open over it.
    EXPECT_TRUE(screen.findFront<SpecialQuestMenuLayer>());
    EXPECT_TRUE(screen.findFront<WebViewLayer>());
}

// Goes from the types through the memories to the quests, and checks there that the story and the
// memories keep separate results for one quest.
TEST_P(SectionMenus, QuestMemories)
{
    for (const char* id : { "10603", "10604", "20605", "30604" })
        putBook(screen, id, "cleared");
    EXPECT_TRUE(QuestBook::isClearedIn(ScenarioMaster::QUEST_MEMORY_SCENARIO_ID, "10604")) << "an old book, for both";
    // With "i" in the row the two results part: 10603 is cleared as a memory only, 10604 in the
    // story only. The rows of the list below come in this order.
    screen.device.update("quest_book",
        R"([{ "b": "10603", "a": "played", "i": "cleared" }, { "b": "10604", "a": "cleared", "i": "not_played" }])");
    auto& types = open(QuestMemoryTypeMenuLayer::create(screen.token()));
    screen.savePicture("quest-memory-types");
    screen.tap(types.getItemByIndex(0));
    screen.wait(0.5f);
    ASSERT_TRUE(screen.findFront<QuestMemoryMenuLayer>());
    screen.savePicture("quest-memories");
    screen.tap(screen.findFront<QuestMemoryMenuLayer>()->getItemByIndex(0));
    screen.wait(0.5f);
    auto* list = screen.findFront<QuestMenuLayer>();
    ASSERT_TRUE(list);
    screen.savePicture("quest-memory-quests");
    for (const int row : { 0, 1 }) {
        const auto* marks = static_cast<MenuItemSimpleNode*>(list->getItemByIndex(row));
        EXPECT_EQ(marks->getClearSprite()->isVisible(), row == 0) << "cleared as a memory only";
        EXPECT_EQ(marks->getNewSprite()->isVisible(), row == 1) << "cleared in the story only";
    }
}

// The names end in /Normal or /Wide, decided by a width above 1200. Names have to be unique, so a
// further size needs a case of its own here.
INSTANTIATE_TEST_SUITE_P(Display, SectionMenus, testing::Values(NORMAL_DISPLAY, WIDE_DISPLAY),
    [](auto display) { return display.param.width > 1200 ? "Wide" : "Normal"; });
