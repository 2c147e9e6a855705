/*
 * Checks what pops up when a player arrives at home, in which order, and that the board can be
 * touched afterwards. Facts about the player are written to the device, the tables or the settings
 * before the arrival; playThrough() then goes through what appears and notes it in the trail,
 * which is compared word by word. The rest of the tests cover what a trail can't show: touches
 * during a pause, lessons, open menus, side trips to other scenes and the ways to leave the
 * summary of supporters. State stays on the device between two arrivals of one test, which is how
 * things shown once are told from those that return.
 */
#include "engine/text/Label.h"
#include "game/app/web/WebViewLayer.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/flow/SceneManager.h"
#include "game/net/identity/RegisterUser.h"
#include "game/platform/host/ActivityEntries.h"
#include "game/screens/events/RankingScene.h"
#include "game/screens/home/arrival/supporters/HomeSupportUserListScene.h"
#include "game/screens/home/arrival/supporters/HomeSupportUserNode.h"
#include "game/screens/home/bonuses/HomeLoginBonus2Layer.h"
#include "game/screens/home/bonuses/MonthCardLoginBonusLayer.h"
#include "game/screens/home/hub/HomeLayer.h"
#include "game/ui/dialogs/AbsDialog.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/screens/home/arrival/Homecoming.h"
#include "tests/support/GameCalls.h"
#include "tests/support/Masters.h"
#include "tests/support/Rider.h"

#include <sstream>
#include <thread>

using namespace engine;
using namespace korvan;
using support::Masters;

namespace {

// Both kinds of bonus have the same content and differ by the row's key alone, so they can be
// granted side by side.
void grantBonus(Homecoming& screen, const char* row)
{
    screen.device.put(UserData::TYPE_LOGIN_BONUS, row, R"({ "login_bonus_campaign_id": "1", "login_day_count": 3 })");
}

// For tables that hold one row per player, under the player's own id. Writing again replaces the
// row, which the facts below make use of.
void putOwnRow(Homecoming& screen, const char* type, const std::string& row)
{
    screen.device.put(type, UserData::getInstance()->getID(), row);
}

// What can be true of a player, by the words that the table below uses.
const std::map<std::string, void (*)(Homecoming&)> FACTS = {
    { "chapter1", [](Homecoming& screen) { screen.clearQuest("10604"); } },
    { "multiplayKnown", [](Homecoming& screen) { screen.clearQuest("70001"); } },
    { "profiles",
        [](Homecoming& screen) {
            // The stories of units need both: a cleared quest and a released story.
            screen.clearQuest("10103");
            screen.releaseStory("1");
        } },
    { "renewalRead", [](Homecoming&) { UserSettings::setReadRenewalTutorialNovel(); } },
    { "rentalRead", [](Homecoming&) { UserSettings::setReadRentalUnitTutorialNovel("rental_unit_tutorial"); } },
    { "newcomer", [](Homecoming&) { UserData::getInstance()->setTutorialProgress(4); } },
    { "artifact", [](Homecoming& screen) { screen.device.update("artifact_box", R"({ "id": "1" })"); } },
    { "campaigns",
        [](Homecoming&) {
            // "first" has the highest priority of those that may be shown. The two with priority 5
            // are decided by their ids, and 120 goes before 13. "closed" and "locked" would beat
            // them all with 20, but one has a schedule that doesn't exist and the other waits for
            // a quest that isn't cleared.
            Masters::put("home_campaign_novel", R"([
                { "id": "13", "novel_id": "third", "priority": 5 }, { "id": "120", "novel_id": "second", "priority": 5 },
                { "id": "2", "novel_id": "first", "priority": 9 },
                { "id": "3", "novel_id": "closed", "priority": 20, "schedule_ids": ["no such"] },
                { "id": "4", "novel_id": "locked", "priority": 20, "visible_quest_master_id_list": ["40605"] }])");
        } },
    { "supported", [](Homecoming& screen) { screen.addSupportedUser("Ada", true); } },
    { "loginBonus", [](Homecoming& screen) { grantBonus(screen, "loginbonus2"); } },
    { "ticketBonus", [](Homecoming& screen) { grantBonus(screen, "monthly_ticket_login_bonus"); } },
    { "monthCard",
        [](Homecoming&) {
            UserData::getInstance()->sethasBuyMonthCard(true);
            UserData::getInstance()->setMonthCardCount(12);
        } },
    { "duelGrade",
        [](Homecoming& screen) {
            // The grade is a position in the list counted from 0: grade 1 picks the second entry
            // and with it "grade1". The fact "gradeUnknown" sets 7, which is beyond these two
            // entries, and then nothing may appear.
            Masters::put("death_party_grade", R"([{ "id": "1", "grades": [{}, { "novel_id": "grade1" }] }])");
            putOwnRow(screen, UserData::TYPE_DEATH_PARTY_STATUS, R"({ "grade": 1 })");
            putOwnRow(screen, UserData::TYPE_DEATH_PARTY_CURRENT, R"({ "death_party_master_id": "1" })");
        } },
    { "gradeUnknown",
        [](Homecoming& screen) { putOwnRow(screen, UserData::TYPE_DEATH_PARTY_STATUS, R"({ "grade": 7 })"); } },
    { "invited",
        [](Homecoming& screen) {
            // The timeout is the largest signed 32-bit number, so the invitation doesn't run out
            // during the test. The row replaces the one from "duelGrade" but keeps its master id,
            // so both facts can be true together.
            putOwnRow(screen, UserData::TYPE_DEATH_PARTY_CURRENT,
                R"({ "death_party_master_id": "1", "matching_status": 2, "matching_timeout": 2147483647 })");
        } },
    { "friendRequests", [](Homecoming&) { UserSettings::setFriendRequestIds("7,8"); } },
    { "lesson",
        [](Homecoming&) {
            // Puts the player one step before lesson 2. As the lesson isn't one held at home, the
            // arrival goes on as usual.
            Masters::put("tutorial_content", R"([{ "id": "2", "type": "friend" }])");
            UserData::getInstance()->setTutorialProgress(1);
        } },
    { "storeWithoutNews",
        [](Homecoming& screen) {
            // The host's answer has to be in place before the channel is asked for in the next
            // line.
            screen.device.host.answer("TDAdTracking.GetTDChannelID", "TD_PF_16_store");
            RegisterUser::getInstance()->getChannelIDStr();
        } },
    { "storiesMissing",
        [](Homecoming&) {
            // Points both tables to stories that don't exist. It overwrites the grades from
            // "duelGrade", so it has to come after that word in a row.
            Masters::put("home_campaign_novel", R"([{ "id": "2", "novel_id": "no such", "priority": 9 }])");
            Masters::put("death_party_grade", R"([{ "id": "1", "grades": [{}, { "novel_id": "no such" }] }])");
        } },
};

// The first two have functions of their own in come(); the other three are variations of a return
// from battle.
enum Way { TITLE, RETURN, BATTLE, QUEST_LIST, DUEL_WON };

struct Arrival {
    const char* name;
    Way way;
    // Words from FACTS, applied from left to right. They are read with a stream, so extra spaces
    // between them do no harm.
    std::string facts;
    // Compared as a whole with the trail, so here the order and each single space count.
    std::string first;
    std::string second; // on coming the same way again
};

// Ends with a space, so that further words can be added directly. This and BONUSES have to stay
// above the table, because globals in one file are initialized from top to bottom.
const std::string VETERAN = "chapter1 multiplayKnown renewalRead rentalRead ";
const std::string BONUSES = " loginBonus monthCard ticketBonus ";

// A row reads like this: "OneStoryAStart" has two tutorial stories due, but the first start shows
// the one about lending and the second the one about artifacts. The news return with each start,
// while supporters and bonuses that were shown don't come again.
const Arrival ARRIVALS[] = {
    { "NewPlayer", TITLE, "", "news", "rental_unit_tutorial news" },
    { "NewPlayersMorning", TITLE, "supported" + BONUSES, "news supporters loginBonus monthCard ticketBonus",
        "rental_unit_tutorial news" },
    { "RenewalSkipsTheNews", TITLE, "chapter1 multiplayKnown supported loginBonus", "t_home_second_00 loginBonus",
        "rental_unit_tutorial news supporters" },
    { "OneStoryAStart", TITLE, "renewalRead artifact", "rental_unit_tutorial news", "artifact_tutorial news" },
    { "LendingIsStillLocked", TITLE, "renewalRead newcomer", "news", "news" },
    { "CampaignsByPriorityThenId", TITLE, VETERAN + "campaigns", "first news second", "third news" },
    { "Everything", TITLE, VETERAN + "artifact supported profiles duelGrade invited friendRequests" + BONUSES,
        "artifact_tutorial news supporters loginBonus monthCard ticketBonus unitStories grade1 invited friendRequests",
        "news invited" },
    { "MultiplayStoryComesFirst", TITLE, "chapter1 loginBonus profiles", "t_multi_01 unitStories",
        "t_home_second_00 loginBonus" },
    { "LessonThatWaitsForARide", TITLE, VETERAN + "lesson loginBonus", "news loginBonus", "news" },
    { "StoreWithoutNews", TITLE, VETERAN + "storeWithoutNews supported", "supporters", "" },
    { "Return", RETURN, VETERAN + "supported artifact campaigns loginBonus", "loginBonus first", "second" },
    { "NothingSpeaksIntoAStory", RETURN, VETERAN + "campaigns profiles ticketBonus", "first ticketBonus unitStories",
        "second" },
    { "AfterBattle", BATTLE, VETERAN + "loginBonus profiles", "loginBonus music unitStories", "music" },
    { "BackToAQuestList", QUEST_LIST, VETERAN + "duelGrade" + BONUSES, "grade1", "" },
    { "InvitingComesAlone", DUEL_WON, VETERAN + "duelGrade invited friendRequests", "invite", "invite" },
    { "GradeBeyondTheList", RETURN, VETERAN + "duelGrade gradeUnknown", "", "" },
    { "StoriesMissing", TITLE, VETERAN + "duelGrade storiesMissing loginBonus", "news loginBonus", "news" },
};

void come(Homecoming& screen, Way way)
{
    if (way == TITLE)
        return screen.comeFromTitle();
    if (way == RETURN)
        return screen.comeBack();

    // Queued for each of the three ways, though "music" is expected in the trail only after a
    // battle, where the flag below asks for the line. In the others it must stay silent.
    SceneManager::getInstance()->pushOneLineMessage("New music has opened!");
    screen.comeFromBattle({ .showsOpenMusicLineMessage = way == BATTLE,
        .showsQuestSection = way != BATTLE,
        .sendsDeathPartyInvitation = way == DUEL_WON });
}

// What a row of the supporters' list says beside its thumbnail.
std::string textsOf(const Node& row)
{
    // Takes the visible labels in the order of the children and ends each with a bar, so hidden
    // parts such as a missing friend mark leave no trace. The row needs at least one child.
    std::string texts;
    for (const auto& part : row.getChildren().front()->getChildren()) {
        if (auto* label = dynamic_cast<Label*>(part.get()); label && label->isVisible())
            texts += label->getString() + "|";
    }
    return texts;
}

class WhatPopsUp : public testing::TestWithParam<Arrival> {};

}

TEST_P(WhatPopsUp, InOrderAndThenTheBoardIsFree)
{
    // Comes before the facts, because they write to its device and to the player it has signed in.
    Homecoming screen;
    std::istringstream facts(GetParam().facts);
    // at() throws on a word that isn't in FACTS, so a misspelt fact fails the test instead of
    // being ignored.
    for (std::string fact; facts >> fact;)
        FACTS.at(fact)(screen);
    // Settings take effect after a frame, so the facts that change them need one before the first
    // arrival.
    screen.step();

    // Comes the same way twice without resetting anything. The trail is emptied by the exchange,
    // so the second text holds just what the second arrival showed.
    for (const std::string& expected : { GetParam().first, GetParam().second }) {
        come(screen, GetParam().way);
        ASSERT_TRUE(screen.playThrough()) << screen.trail;
        EXPECT_EQ(std::exchange(screen.trail, ""), expected);
        EXPECT_TRUE(screen.isBoardAlive());
    }
}

INSTANTIATE_TEST_SUITE_P(Arrival, WhatPopsUp, testing::ValuesIn(ARRIVALS), [](auto row) { return row.param.name; });

TEST(Arrival, NoTouchReachesTheBoardWhileAStepWaitsEvenAfterAPop)
{
    Homecoming screen;
    screen.clearQuest("10103");
    screen.releaseStory("1");
    screen.comeBack();

    // The line about the story comes after a second in which nothing can be seen.
    int touches = 0;
    // Counts what gets through to the board. It returns false and so doesn't claim the touch,
    // which leaves the board's behaviour as it was.
    screen.home().getHomeLayer()->addListener({ .onBegan = [&](const Touch&) { return ++touches, false; } });
    // The first round meets story 1 after coming back, the second meets story 2 after a scene was
    // popped. Story 3 is released at the end of the second round, but no round checks it.
    for (const char* nextStory : { "2", "3" }) {
        // Half a second lies in the middle of the silent second: the step is waiting, though
        // nothing on the screen says so. Neither a tap nor back may have an effect now.
        screen.wait(0.5f);
        screen.tap(Point(20, 300));
        screen.back();
        EXPECT_FALSE(screen.isBoardAlive());
        EXPECT_EQ(touches, 0);
        EXPECT_FALSE(screen.home().isShowingDialog());

        EXPECT_TRUE(screen.playThrough());
        EXPECT_TRUE(screen.isBoardAlive());

        screen.releaseStory(nextStory);
        screen.letAnotherSceneComeAndGo();
        // Reset because the checks above may have touched the board themselves.
        touches = 0;
    }
}

TEST(Arrival, NothingSpeaksIntoALessonAtHome)
{
    Homecoming screen;
    // Unlike the friend lesson in the table of facts, this one begins at home. It takes the place
    // of the whole arrival, so not even the news may open.
    Masters::put("tutorial_content", R"([{ "id": "2", "type": "enhance" }])");
    UserData::getInstance()->setTutorialProgress(1);
    screen.comeFromTitle();
    ASSERT_TRUE(screen.waitUntil([&] { return screen.findFront<TutorialLayer>() != nullptr; }));
    EXPECT_FALSE(screen.home().getArrival().isRunning());
    EXPECT_FALSE(screen.findFront<WebViewLayer>());
}

// They come with the first answer after midnight. The new day then leads to the title, which asks for everything anew.
TEST(Arrival, TellsOnceOfTheMonthCardsGemsOfANewDay)
{
    Homecoming screen;
    // Changes the same player on the server: a month card that is valid for ten more days.
    support::Rider::withId(screen.server, UserData::getInstance()->getID()).act([](server::Call& call) {
        call.player.notes.open("month_card").setTime("expires_at", call.now + 10 * Time::DAY);
    });
    support::call("payment/product_list");
    UserData::getInstance()->reloadDataToCache(); // as after a restart
    support::call("user_data");

    // The first return tells of the gems. The user_data answer after it must not bring them up
    // again, so the second trail stays empty.
    for (const char* expected : { "monthCard", "" }) {
        screen.comeBack();
        ASSERT_TRUE(screen.playThrough()) << screen.trail;
        EXPECT_EQ(std::exchange(screen.trail, ""), expected);
        support::call("user_data");
    }
}

TEST(Arrival, TellsOfThemOnceTheMenuThatIsStillOpenHasClosed)
{
    Homecoming screen;
    screen.comeBack();
    ASSERT_TRUE(screen.playThrough());
    UserData::getInstance()->sethasBuyMonthCard(true);
    UserData::getInstance()->setMonthCardCount(12);

    // Opens the menu, then lets a scene come and go above it, so home is entered again with the
    // menu still open. The bonus has to wait and may not appear on top of it.
    screen.home().getHomeLayer()->onSmartphonePressed();
    screen.letAnotherSceneComeAndGo();
    EXPECT_TRUE(screen.waitUntil([&] { return !screen.home().isBoardCovered(); }));
    EXPECT_EQ(screen.findFront<MonthCardLoginBonusLayer>(), nullptr);

    // Closing the menu is what sets the waiting bonus free; no further arrival is needed.
    screen.back();
    EXPECT_TRUE(screen.waitUntil([&] { return screen.findFront<MonthCardLoginBonusLayer>() != nullptr; }));
    EXPECT_TRUE(screen.playThrough());
    EXPECT_EQ(screen.trail, "monthCard");
    EXPECT_TRUE(screen.isBoardAlive());
}

TEST(Arrival, GoesOnAfterALookAtARankingThatTheNewsLeadTo)
{
    Homecoming screen;
    grantBonus(screen, "loginbonus2");
    screen.comeFromTitle();
    ASSERT_TRUE(screen.findFront<WebViewLayer>());
    // The link is sent while the news are open and the login bonus is still due, so the arrival is
    // interrupted halfway.
    std::thread([] {
        desktop::callNative(KORVAN_ACTIVITY_ENTRY(onNativeBridge), "korvan-native://ranking?ranking_id=1");
    }).join();
    ASSERT_TRUE(screen.waitUntil([] { return runningSceneAs<RankingScene>() != nullptr; }));
    screen.settle();
    screen.wait(1);
    screen.savePicture("ranking-from-the-news");
    // The bonus belongs to home and must not open while the ranking is in front.
    EXPECT_FALSE(screen.findFront<HomeLoginBonus2Layer>());

    screen.back();
    screen.wait(1);
    ASSERT_TRUE(screen.playThrough());
    // After the return the arrival goes on with the next step. The news aren't in the trail, as
    // they were left by the link and must not open a second time.
    EXPECT_EQ(screen.trail, "loginBonus");
    EXPECT_TRUE(screen.isBoardAlive());
}

TEST(SupportHistory, IsCountedAndForgottenHoweverTheSummaryIsLeft)
{
    Homecoming screen;
    // The button, the dialog's cancel button and the back key. Each has to count the supporters as
    // seen.
    const std::function<void()> exits[] = {
        [&] { screen.tapText("OK"); },
        [&] { screen.tap(screen.findFront<AbsDialog>()->getCancelButton()); },
        [&] { screen.back(); },
    };
    // Otherwise the story about lending would come before the news from the second start on, and
    // the back below would meet it instead.
    UserSettings::setReadRentalUnitTutorialNovel("rental_unit_tutorial");
    const std::string lost = tableText("common_chip_is_over");
    for (const auto& leave : exits) {
        // Compares addresses, so leave has to be a reference into the array; a copy would never
        // match. It is true in the first round alone, where the purse is already at its maximum
        // and the earned chips are lost, which the summary then has to say.
        const bool isFull = &leave == std::begin(exits);
        UserData::getInstance()->setSC2(isFull ? CurrencyUtil::MaxSc2() : 0);
        for (bool isFriend : { true, false, false })
            screen.addSupportedUser("Ada", isFriend);
        screen.comeFromTitle();
        screen.step();
        // Closes the news, behind which the summary of supporters waits.
        screen.back();
        screen.wait(0.3f);
        EXPECT_TRUE(screen.shows("along: 3\nYou have earned 20 Chips"));
        EXPECT_EQ(screen.shows(lost), isFull);

        leave();
        screen.wait(0.3f);
        // Whichever way was taken, the box must be empty; else the next round would count more
        // than its three supporters.
        EXPECT_TRUE(UserData::getInstance()->getSupportedUserBox().empty());
        EXPECT_TRUE(screen.isBoardAlive());
    }
}

class OnBothDisplays : public testing::TestWithParam<bool> {
protected:
    // The flag picks the display: false is the normal one, true the wide one.
    Homecoming screen{ GetParam() ? support::WIDE_DISPLAY : support::NORMAL_DISPLAY };
};

TEST_P(OnBothDisplays, TheSupportersListSurvivesALookAtAUnit)
{
    // The leader runs from 2 to 6 and decides the rest: even numbers are friends, and the last
    // argument is three times the leader. Juniper gets 6, a friend with 18; Pip gets 5, no friend,
    // with 15. The comma keeps the increment inside the loop's single statement.
    for (int leader = 2; const char* name : { "Marigold", "風の郵便屋", "Old Tam of the Viaduct", "Pip", "Juniper" })
        screen.addSupportedUser(name, leader % 2 == 0, leader * 3), ++leader;
    screen.comeFromTitle();
    screen.wait(0.3f);
    screen.savePicture("arrival-news");
    screen.tapText("Close");
    screen.wait(0.5f);
    screen.savePicture("arrival-supporters");

    screen.tapText("Details");
    screen.wait(0.5f);
    screen.savePicture("arrival-supporter-list");
    auto* list = screen.findFront<HomeSupportUserListScene>();
    ASSERT_TRUE(list);
    EXPECT_EQ(list->getListLayer()->getItems().size(), 5u);
    // Opening the list already forgets the supporters on the device, so from here on it lives on
    // its own copy of them.
    EXPECT_TRUE(UserData::getInstance()->getSupportedUserBox().empty());

    auto& row = static_cast<HomeSupportUserNode&>(*list->getListLayer()->getItems().front());
    // Juniper was added last and stands first. Pip's row below has no "Friend", since his number
    // is odd.
    EXPECT_EQ(textsOf(row), "Juniper|Rank|85|Last seen 1 d ago|Friend|");
    EXPECT_EQ(textsOf(*list->getListLayer()->getItems()[1]), "Pip|Rank|68|Last seen 22 h ago|");

    // A long press opens the unit in a scene above the list, hence the count of two.
    screen.hold(screen.centerOf(*row.getUnitNode()), 1.2f);
    ASSERT_EQ(Director::getInstance().getSceneCount(), 2);
    // Somebody new arrives during the look at the unit. Coming back must neither forget this one
    // unseen nor free the board while the list is still open.
    screen.addSupportedUser("Latecomer", false);
    screen.back();
    screen.step();
    EXPECT_EQ(UserData::getInstance()->getSupportedUserBox().size(), 1u);
    EXPECT_TRUE(screen.home().isBoardCovered());

    screen.tapText("OK");
    screen.step(2);
    EXPECT_TRUE(screen.isBoardAlive());
}

TEST_P(OnBothDisplays, TheMorningBringsALoginBonus)
{
    grantBonus(screen, "loginbonus2");
    screen.comeBack();
    // Leaves the bonus time to play its entrance, so that the picture and the text show it
    // complete.
    screen.wait(4);
    screen.savePicture("arrival-login-bonus");
    EXPECT_TRUE(screen.shows("Today's gift"));
    EXPECT_TRUE(screen.playThrough());
}

INSTANTIATE_TEST_SUITE_P(Arrival, OnBothDisplays, testing::Bool());
