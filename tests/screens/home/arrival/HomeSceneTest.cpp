/*
 * Plays the home as a player meets it and checks what it shows, sends and stores. A test first
 * writes master records, settings or scripted answers, then lets a home enter through a Homecoming
 * helper, which also runs the frame of the change. After that, settle() takes in the server's
 * answers and wait() lets time pass for clocks and animations, so where both are needed they come
 * in that order. The last suite overlaps a hundred visits per pass and checks that they leave
 * nothing behind and that the board can still be used.
 */
#include "game/Openers.h"
#include "game/app/openScreen.h"
#include "game/battle/rules/QuestStart.h"
#include "game/flow/SceneManager.h"
#include "game/master/music/MusicMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/screens/events/InvasionQuestMenuLayer.h"
#include "game/screens/events/InvasionSectionMenuLayer.h"
#include "game/screens/events/RankingQuestMenuLayer.h"
#include "game/screens/home/bonuses/HomeLoginBonus2Layer.h"
#include "game/screens/home/hub/HomeLayer.h"
#include "game/screens/home/hub/scenery/HomeBackgroundLayer.h"
#include "game/screens/quest/PlayModeSelectLayer.h"
#include "game/screens/quest/QuestMemoryTypeMenuLayer.h"
#include "game/screens/quest/QuestMenuLayer.h"
#include "game/screens/quest/SpecialSectionMenuLayer.h"
#include "game/screens/quest/pickedQuest.h"
#include "game/ui/layers/ModalLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/events/Collaboration.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/screens/home/arrival/Homecoming.h"
#include "tests/support/HeldAnswer.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

using namespace engine;
using namespace korvan;
using namespace std::chrono_literals;
using support::Masters;
namespace fault = support::fault;

namespace {

// A negative secondsLeft gives a season that is already over: -10 closes it ten seconds before
// now.
void putSeason(const std::string& id, long secondsLeft)
{
    const long now = Time::now();
    Masters::put("schedule", fmt::format(R"([{{ "id": "{}", "open_at": 1, "close_at": {} }}])", id, now + secondsLeft));
}

// The fields are spliced in raw behind a comma, so they must hold at least one JSON pair and no
// trailing comma. The options made here share music 5 and differ in what the caller adds.
void putMusic(const std::string& id, const std::string& fields)
{
    Masters::put("music_option",
        fmt::format(
            R"([{{ "id": "{}", "music_master_id": "5", "home_image_path": "common/bg/home_map.jpg.plist", {} }}])", id,
            fields));
}

}

TEST(HomeMusic, ThePlayersChoiceStandsUnlessACampaignForcesItself)
{
    Homecoming screen;
    // A fresh HomeMusic chooses on each call, so whatever is remembered about campaigns that have
    // had their turn must live outside the object.
    auto choose = [](const std::string& own) {
        UserSettings::setMusicOptionMasterId(own);
        HomeMusic().choose();
        return UserSettings::getMusicOptionMasterId();
    };
    // Neither forced option can win yet, despite the high priorities 9 and 8: the season of "over"
    // has closed, and "locked" waits for quest 40605. A choice that is closed or unknown falls
    // back to 10012.
    putSeason("past", -10);
    putMusic("own", R"("order": 2)");
    putMusic("over", R"("schedule_ids": ["past"], "force_priority": 9)");
    putMusic("locked", R"("force_priority": 8, "open_quest_master_id": "40605", "is_unchangeable": true)");
    EXPECT_EQ(choose("own"), "own");
    EXPECT_EQ(choose("over"), "10012");
    EXPECT_EQ(choose("unknown"), "10012");

    // Forced options take one turn each, highest priority first. With 2 and 1 on offer, three
    // calls give strong, mild and then the player's own again.
    putMusic("mild", R"("force_priority": 1)");
    putMusic("strong", R"("force_priority": 2)");
    EXPECT_EQ(choose("own"), "strong");
    EXPECT_EQ(choose("own"), "mild");
    EXPECT_EQ(choose("own"), "own");

    // With its quest cleared, priority 8 beats the rest. Being unchangeable, it wins the second
    // call too instead of giving way after one turn.
    screen.clearQuest("40605");
    EXPECT_EQ(choose("own"), "locked");
    EXPECT_EQ(choose("own"), "locked");
}

TEST(HomeMusic, TheHomeFetchesWhatThePlayerMayChangeTo)
{
    Homecoming screen;
    putMusic("other", R"("order": 2)");
    // The added option uses music 5, whose file has to be among those fetched although the test
    // doesn't choose that option.
    const auto fetched = filesOf<HomeScene>(HomeScene::getArgumentsAtTime(Time::now()));
    EXPECT_TRUE(fetched.contains(MusicMaster::get("5")->getPath()));
}

class EndOfSeason : public testing::Test {
protected:
    static constexpr int SECONDS_LEFT = 60;

    void SetUp() override
    {
        putSeason("soon", SECONDS_LEFT);
        putMusic("seasonal", R"("schedule_ids": ["soon"])");
        UserSettings::setMusicOptionMasterId("seasonal");
    }

    // The arrival's answers come first, since each sets the clock back to the server's.
    void outlastTheSeason()
    {
        screen.settle();
        // 62 seconds waited against 60 left, so the result doesn't hang on the exact second of
        // closing.
        screen.wait(SECONDS_LEFT + 2);
    }

    Homecoming screen;
};

TEST_F(EndOfSeason, LeadsToTheTitle)
{
    screen.comeBack();
    outlastTheSeason();
    // The key is pressed after the season has ended, and the dialog has to be the one about music,
    // not the usual question about the title.
    screen.back();
    ASSERT_TRUE(screen.answer("dialog_music_schedule_over"));
    EXPECT_EQ(screen.trail, "title");
}

TEST_F(EndOfSeason, PassesUnnoticedAfterAChangeOfMusic)
{
    screen.comeBack();
    UserSettings::setMusicOptionMasterId("10012");
    // The running home is told once the new setting is stored. From then on the season of the
    // option it entered with must no longer matter.
    screen.home().setMusicOptionId();
    outlastTheSeason();
    EXPECT_FALSE(screen.home().isShowingDialog());
}

TEST_F(EndOfSeason, ChangesTheTownOnceDuringTheTutorial)
{
    UserData::getInstance()->setTutorialProgress(0);
    screen.comeBack();
    // The Ref keeps the old layer in memory. Without it a new layer could be created at the same
    // address and pass for the old one.
    const Ref<Node> before = screen.home().getBgLayer();
    outlastTheSeason();
    const Ref<Node> after = screen.home().getBgLayer();
    // Two more frames would reveal a town that is exchanged again after the season's end.
    screen.step(2);
    EXPECT_NE(after, before);
    EXPECT_EQ(after, screen.home().getBgLayer());
    EXPECT_EQ(UserSettings::getMusicOptionMasterId(), "10012");
}

TEST(HomeScene, TheBackKeyClosesALayerAndThenAsksForTheTitle)
{
    Homecoming screen;
    screen.comeBack();
    ModalLayer::create()->show();
    screen.back();
    screen.step(2);
    EXPECT_FALSE(screen.home().isShowingDialog());

    screen.back();
    ASSERT_TRUE(screen.answer("dialog_go_title", "No"));
    EXPECT_TRUE(screen.isBoardAlive());

    // The story button switches the key off, and a trip to the background brings it back.
    screen.home().setAndroidBackKeyEnabled(false);
    screen.home().willResignActive();
    screen.back();
    ASSERT_TRUE(screen.answer("dialog_go_title", "Yes"));
    EXPECT_EQ(screen.trail, "title");
    // One logout in total: the Yes causes it, and the No before it must not have.
    EXPECT_EQ(screen.device.host.transcript("SdkJniHelper.logout").size(), 1u);
}

TEST(HomeScene, ANewDayShowsNothingButItsDialog)
{
    Homecoming screen;
    screen.clearQuest("10103");
    // The flag is set before the home enters, so the dialog about the date has to come with the
    // arrival itself.
    SceneManager::getInstance()->setForceReboot(true);
    screen.comeBack();
    ASSERT_TRUE(screen.answer("dialog_date_is_changed"));
    EXPECT_EQ(screen.trail, "title");
}

TEST(HomeScene, TheForegroundBringsThePartnerAppsAnswer)
{
    Homecoming screen;
    screen.comeBack();
    // The status is stored while the home is running and looked at when the app becomes active. A
    // denied one is gone after its dialog, whereas success stays stored and leads to the title.
    UserSettings::setDavoziAuthStatus("denied");
    screen.step();
    screen.home().didBecomeActive();
    ASSERT_TRUE(screen.answer("dialog_error_get_davozi_token"));
    EXPECT_EQ(UserSettings::getDavoziAuthStatus(), "");

    UserSettings::setDavoziAuthStatus("success");
    screen.step();
    screen.home().didBecomeActive();
    ASSERT_TRUE(screen.answer("dialog_success_davozi_status_of_home"));
    EXPECT_EQ(UserSettings::getDavoziAuthStatus(), "success");
    EXPECT_EQ(screen.trail, "title");
}

TEST(HomeScene, AsksForTheBalanceUntilItHasIt)
{
    Homecoming screen;
    using Host = desktop::Host;
    const long gems = UserData::getInstance()->getHC();
    // Three visits make two queries: the failed one is repeated on the second visit, and after
    // that success the third visit doesn't ask.
    for (auto outcome : { Host::Outcome::FAILURE, Host::Outcome::SUCCESS, Host::Outcome::SUCCESS }) {
        screen.device.host.script(Host::Service::PAYMENT_ACCOUNT, outcome);
        screen.comeBack();
        screen.settle();
    }
    EXPECT_EQ(screen.device.host.transcript("DepositBook.queryBalance").size(), 2u);
    EXPECT_EQ(UserData::getInstance()->getHC(), gems);
}

TEST(CampaignNotices, AnInstalledPartnerAppIsReportedOnce)
{
    Homecoming screen;
    for (bool isInstalled : { false, true, true }) {
        screen.device.host.answer("KorvanActivity.getInstalledUrlScheme", isInstalled ? "pigeonpost://" : "");
        screen.comeBack();
        screen.settle();
        // The bool counts as 0 or 1, so the expected totals are 0, 1 and 1: no report without the
        // app, one when it is found and no second one on the next visit.
        EXPECT_EQ(screen.server.arrivals("collaboration").size(), isInstalled);
    }
    EXPECT_EQ(Collaboration::get("1")->getCount(), 1);
}

TEST(CampaignNotices, HiddenCodesGoOneByOneUntilTakenOrRefusedForGood)
{
    Homecoming screen;
    // Campaigns 7 and 8 are open, 9 names a schedule that doesn't exist, and code 1 has no
    // campaign in this list. So 1 and 9 stay on the phone, which gives the "19" below.
    Masters::put("serial_campaign", R"([{ "id": "7" }, { "id": "8" }, { "id": "9", "schedule_ids": ["no such"] }])");
    auto codesLeftAfter = [&](server::Fault answer, const std::string& another = "7") {
        for (std::string id : { "1", "7", "8", "9" })
            UserSettings::setSerialCode(id, id);
        screen.step();
        // The answer is held before the home arrives, so that the first request is caught on its
        // way. The home then both arrives and comes to the foreground, yet the counts below leave
        // no room for a code sent twice.
        support::HeldAnswer code(screen.server, "exchange_serial_code", answer);
        screen.comeBack();
        screen.home().didBecomeActive();
        EXPECT_TRUE(screen.waitUntil([&] { return code.isAsked(); }));
        UserSettings::setSerialCode("7", another); // the phone hands it over while the first is on its way
        screen.step();
        code.letGo();
        screen.settle();
        std::string left;
        for (std::string id : { "1", "7", "8", "9" })
            left += UserSettings::getSerialCode(id);
        return left;
    };
    screen.allowInLog("exchange_serial_code");
    // Codes 7 and 8 make the first 2 requests. In the second run 7 is replaced by "new" while
    // under way, and the answer to the old code must not wipe the newer one: 7, new and 8 add 3
    // requests, 5 in all.
    EXPECT_EQ(codesLeftAfter(fault::answer("{}")), "19");
    EXPECT_EQ(screen.server.arrivals("exchange_serial_code").size(), 2u);
    EXPECT_EQ(codesLeftAfter(fault::answer("{}"), "new"), "19");
    EXPECT_EQ(screen.server.arrivals("exchange_serial_code").size(), 5u);
    // A server failure keeps all four codes for another try. Error 10490102 drops one of them; as
    // each code is one character long, the length counts those left.
    EXPECT_EQ(codesLeftAfter(fault::status(500)), "1789");
    EXPECT_EQ(codesLeftAfter(fault::error(10490102)).size(), 3u);
}

class QuestMenus : public testing::Test {
protected:
    QuestMenus()
    {
        for (const char* id : { "410101", "420101", "430101" })
            screen.clearQuest(id);
    }

    // The first quest of the list in front.
    template <class List>
    std::string firstQuestOf()
    {
        // An empty string stands for a missing list as well as for one without quests, so a
        // comparison fails instead of the test crashing.
        const auto* list = screen.findFront<List>();
        return list && !list->getQuests().empty() ? list->getQuests().front()->getID() : "";
    }

    void restore(const HomeArrival::QuestList& list)
    {
        screen.comeFromBattle({ .showsQuestSection = true, .questList = list });
        // The answers come first, then 0.7 seconds for the menus to move in. An open menu doesn't
        // count as covering the board.
        screen.settle();
        screen.wait(0.7f);
        EXPECT_FALSE(screen.home().isBoardCovered());
    }

    Homecoming screen;
};

TEST_F(QuestMenus, AreRestoredByScenario)
{
    screen.allowInLog("quest/deck");
    screen.server.script("quest/deck", fault::status(500), 1);
    restore({ "2", "7", "4101" });
    EXPECT_EQ(firstQuestOf<RankingQuestMenuLayer>(), "410101");
    // The invasion list is restored twice and has to open both times, with its section menu still
    // there, although one request for decks is scripted to fail.
    for (int answer = 0; answer < 2; ++answer) {
        restore({ "4", "4", "4301" });
        EXPECT_EQ(firstQuestOf<InvasionQuestMenuLayer>(), "430101");
        EXPECT_TRUE(screen.findFront<InvasionSectionMenuLayer>());
    }
    EXPECT_EQ(screen.server.arrivals("quest/deck").size(), 2u);
    // Scenario 4201 comes back differently depending on the ids before it: with 10 the memory menu
    // belongs to it, even though the second id is unknown; with 1 no menu opens; with 2 the
    // special sections lie behind it.
    restore({ "10", "no such", "4201" });
    EXPECT_EQ(firstQuestOf<QuestMenuLayer>(), "420101");
    EXPECT_TRUE(screen.findFront<QuestMemoryTypeMenuLayer>());
    restore({ "1", "1", "4201" });
    EXPECT_FALSE(screen.findFront<AbsMenuLayer>());

    restore({ "2", "2", "4201" });
    EXPECT_EQ(firstQuestOf<QuestMenuLayer>(), "420101");
    const auto* sections = screen.findFront<SpecialSectionMenuLayer>();
    ASSERT_TRUE(sections);
    // The sections wait to the left of the screen while the quest list is in front. The first back
    // brings them to x 0 again, the second closes them and frees the board.
    EXPECT_LT(sections->getPositionX(), 0);
    screen.back();
    screen.wait(0.5f);
    EXPECT_NEAR(sections->getPositionX(), 0, 0.01);
    screen.back();
    screen.wait(0.5f);
    EXPECT_TRUE(screen.isBoardAlive());
}

TEST_F(QuestMenus, LeaveNothingNewThatTheyHaveOpened)
{
    UserSettings::replaceReadSpecialQuestMap({ { "4201", false } });
    // A restore has to count as reading, so the flag turns true without a tap on the entry.
    restore({ "2", "2", "4201" });
    EXPECT_TRUE(UserSettings::getReadSpecialQuestMap()["4201"]);
}

TEST_F(QuestMenus, OpenOnTheNewHomeAndNotOnTheSceneThatIsLeft)
{
    // The way home starts from a stack of several scenes and has to end with one. The menu must be
    // a child of the new home, or it would vanish with the scene that leaves.
    for (int depth = 0; depth < 3; ++depth)
        Director::getInstance().pushScene(SceneBase::create());
    screen.step();
    goToMultiplayTutorial();
    screen.step(4);
    EXPECT_EQ(Director::getInstance().getSceneCount(), 1);
    const auto* sections = screen.findFront<SpecialSectionMenuLayer>();
    ASSERT_TRUE(sections);
    EXPECT_EQ(sections->getParent(), &screen.home());
    screen.settle();
    EXPECT_FALSE(screen.findFront<HomeLoginBonus2Layer>()) << "the arrival waits until the menu is closed";

    screen.back();
    screen.wait(0.5f);
    EXPECT_TRUE(screen.isBoardAlive());
}

TEST_F(QuestMenus, TheBackKeyStepsOutOfWhatHasItsOwnWayBack)
{
    restore({ "4", "4", "4301" });
    // The quest list and the section menu behind it take one press each.
    for (int menu = 0; menu < 2; ++menu) {
        EXPECT_TRUE(screen.findFront<AbsMenuLayer>());
        screen.back();
        screen.wait(0.5f);
    }
    EXPECT_FALSE(screen.findFront<AbsMenuLayer>());

    screen.clearQuest(UserData::MULTIPLAY_TUTORIAL_QUEST_ID);
    PlayModeSelectLayer::open(screen.home(), *QuestStart::of("20001"));
    screen.settle();
    screen.wait(0.5f);
    screen.tapText("Ride together");
    screen.wait(1);
    // The first press returns from riding together to the choice of modes and leaves the layer
    // open; the second closes it.
    screen.back();
    screen.wait(1);
    EXPECT_TRUE(screen.shows("Ride alone"));
    screen.back();
    screen.wait(1);
    EXPECT_FALSE(screen.findFront<PlayModeSelectLayer>());
}

// Each visit is cut short at another moment, with calls of earlier homes still on their way.
class ManyVisits : public testing::Test {
protected:
    void SetUp() override
    {
        screen.server.script("*", fault::slow(25ms));
        screen.device.host.answer("KorvanActivity.getInstalledUrlScheme", "pigeonpost://");
        screen.clearQuest("10103");
        screen.clearQuest("20605");
    }

    // Remainders mix the visits: by 3 the way in, by 4 the number of back presses, by 7 whether
    // another scene interrupts. Round 8 comes from battle, presses nothing and is interrupted. The
    // mix repeats after 84 rounds.
    void visit(int round)
    {
        screen.releaseStory("1");
        screen.addSupportedUser("Ada", true);
        if (round % 3 == 0)
            screen.comeFromTitle();
        else if (round % 3 == 1)
            screen.comeBack();
        else
            screen.comeFromBattle({ .showsQuestSection = true, .questList = { { "4", "4", "4301" } } });
        screen.home().didBecomeActive();
        for (int key = 0; key < round % 4; ++key)
            screen.back();
        if (round % 7 < 2)
            screen.letAnotherSceneComeAndGo();
    }

    void expectBoardToComeAlive()
    {
        screen.settle();
        screen.wait(0.7f);
        // This comes before the menus are dismissed, because it can end with a menu still open.
        EXPECT_TRUE(screen.playThrough());
        while (auto* menu = screen.findFront<AbsMenuLayer>()) {
            menu->dismiss();
            screen.wait(0.5f);
        }
        // A tap may still fall on what is just closing, so a player taps again.
        EXPECT_TRUE(screen.waitUntil([this] { return screen.isBoardAlive(); }));
    }

    Homecoming screen;
};

TEST_F(ManyVisits, TwoHundredLeaveNothingBehindAndNoDeadScreen)
{
    screen.expectNothingLeftBehind(2, [&] {
        for (int round = 0; round < 100; ++round) {
            SCOPED_TRACE(round);
            visit(round);
            // Rounds 0, 20, 40, 60 and 80 are played until the board answers; the others are left
            // to the next visit.
            if (round % 20 == 0)
                expectBoardToComeAlive();
        }
        // The last home has to leave too, and pending answers have to come in, before the pass can
        // be judged.
        Director::getInstance().replaceScene(SceneBase::create());
        screen.settle();
    });
}
