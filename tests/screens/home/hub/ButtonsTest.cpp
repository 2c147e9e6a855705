/*
 * Taps the hub's buttons and checks where they lead, what holds them back and what becomes of the
 * menus they open. Areas outside the hub are not entered: HubScreen notes their names in its
 * trail, so an empty trail means that nothing was opened there. Menus, dialogs and a few real
 * scenes are looked up directly instead. A usual test prepares user data and masters, enters a
 * fresh board, pushes a button, lets things settle and then reads the trail, the front layer or
 * the requests the server received.
 */
#include "engine/input/Input.h"
#include "game/app/SceneBase.h"
#include "game/base/StringResource.h"
#include "game/flow/SceneManager.h"
#include "game/screens/home/missions/HomeOrderScene.h"
#include "game/screens/home/signin/DailySignScene.h"
#include "game/screens/units/HomeUnitTopScene.h"
#include "game/screens/units/UnitMenuLayer.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/HubScreen.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

using namespace engine;
using namespace korvan;
using namespace korvan::homeTags;
using namespace support;

namespace {

// Doubled braces are how fmt writes a literal one, so "100" and "120000" give a list with one row
// of that id and that schedule_id. Putting an id again changes its schedule, on which the test of
// the closed raids relies.
void putRaid(const std::string& id, const std::string& scheduleId)
{
    Masters::put("raid_idea_master", fmt::format(R"([{{ "id": "{}", "schedule_id": "{}" }}])", id, scheduleId));
}

// On a fresh board: what the areas were asked for.
std::string trailOfTap(HubScreen& town, int button)
{
    // Entering comes before the clearing, so whatever the previous board noted is gone and the
    // result holds this tap alone.
    town.enter();
    town.trail.clear();
    town.push(button);
    town.settle();
    return town.trail;
}

}

TEST(HubButtons, EachLeadsToItsArea)
{
    const std::pair<int, const char*> ROADS[] = { { STORY, "story" }, { SPECIAL, "specialQuests" },
        { INVASION, "invasion" }, { MULTI, "multiplay" }, { RAID, "raid" }, { GACHA, "gachaMenu" }, { SHOP, "shop" } };

    HubScreen town;
    town.unlockEverything();
    putRaid("100", "120000");
    for (auto [button, area] : ROADS)
        EXPECT_EQ(trailOfTap(town, button), area);
    // The unit menu opens as a layer on the hub itself, so no area is noted for it.
    EXPECT_EQ(trailOfTap(town, UNIT_LABO), "");
    EXPECT_TRUE(town.findFront<UnitMenuLayer>());
    EXPECT_EQ(town.server.arrivals("raid/refresh").size(), 1u);
}

TEST(HubButtons, MissionsSignInAndTheChoiceOfTheUnitOpenByThemselves)
{
    HubScreen hub;
    UserSettings::setReadHomeOrderTutorialNovel(HomeOrderScene::TutorialNovelId);
    hub.enter();
    hub.push(MISSIONS);
    EXPECT_TRUE(hub.waitUntil([] { return runningSceneAs<HomeOrderScene>(); }));
    EXPECT_EQ(hub.server.arrivals("home_order/refresh").size(), 1u);

    // Goes back to the same board and not to a fresh one, so the three buttons are tried one after
    // another on a single visit.
    Director::getInstance().popScene();
    hub.settle();
    hub.push(DAILY_SIGN);
    EXPECT_TRUE(hub.waitUntil([] { return runningSceneAs<DailySignScene>(); }));

    Director::getInstance().popScene();
    hub.settle();
    hub.push(FAVORITE);
    EXPECT_TRUE(hub.waitUntil([] { return runningSceneAs<HomeUnitTopScene>(); }));
}

TEST(HubButtons, ALockedOneLooksItAndSaysWhy)
{
    // Each row names the button, the two pictures of which exactly one may be shown, and the text
    // that explains the lock.
    const struct {
        int button, openArt, lockedArt;
        const char* text;
    } LOCKS[] = {
        { GACHA, GACHA_OPEN, GACHA_LOCKED, "dialog_modal69.1" },
        { SPECIAL, SPECIAL_OPEN, SPECIAL_LOCKED, "dialog_modal69.2" },
        { INVASION, INVASION_OPEN, INVASION_LOCKED, "dialog_modal69.4" },
        { MULTI, MULTI_OPEN, MULTI_LOCKED, "dialog_modal69.8" },
        { RAID, RAID_OPEN, RAID_LOCKED, "dialog_modal69.14" },
    };

    HubScreen town;
    town.setTutorialStep(0);
    town.enter();
    for (const auto& lock : LOCKS) {
        EXPECT_TRUE(town.isShown(lock.lockedArt) && !town.isShown(lock.openArt)) << lock.text;
        // A locked button is dimmed to 192 of 255 but still takes the tap, since it has to say why
        // it is locked.
        EXPECT_EQ(town.node(lock.button)->getOpacity(), 192);
        town.push(lock.button);
        EXPECT_TRUE(town.answer(lock.text));
    }
    // Calls the board directly, past the button, to show that the lock also holds on this road.
    town.layer->moveToGacha("1"); // as a banner does
    town.settle();
    EXPECT_TRUE(town.answer("dialog_modal69.1"));
    EXPECT_EQ(town.trail, "");

    town.setTutorialStep(6);
    town.unlockEverything();
    town.enter();
    for (const auto& lock : LOCKS) {
        EXPECT_TRUE(town.isShown(lock.openArt) && !town.isShown(lock.lockedArt)) << lock.text;
        EXPECT_EQ(town.node(lock.button)->getOpacity(), 255);
    }
}

TEST(HubButtons, OfTwoQuickTapsOnlyTheFirstActs)
{
    HubScreen town;
    town.unlockEverything();
    town.enter();
    town.wait(0.5f); // until it takes touches
    // Posts the raw touch, one frame for each phase. Three taps therefore take six frames, about a
    // tenth of a second, and the later ones arrive before the first has led anywhere.
    const auto tapWithoutLooking = [&](int button) {
        for (const auto phase : { Input::TouchPhase::Began, Input::TouchPhase::Ended }) {
            Input::getInstance().postTouch(phase, 0, town.centerOf(*town.node(button)));
            town.step();
        }
    };
    for (const int button : { SHOP, STORY, INVASION })
        tapWithoutLooking(button);
    EXPECT_TRUE(town.waitUntil([&] { return town.trail == "shop"; })) << town.trail;

    town.wait(1.1f);
    town.back();
    town.wait(1.1f);
    town.tap(town.node(STORY));
    // The story appears once, from this tap. The one dropped earlier was not kept for later.
    EXPECT_TRUE(town.waitUntil([&] { return town.trail == "shop story"; })) << town.trail;
}

TEST(HubButtons, ListenAsSoonAsThePlayerIsBackFromAScreen)
{
    HubScreen hub;
    hub.enter();
    hub.wait(0.5f); // until it takes touches
    hub.tap(hub.node(DAILY_SIGN));
    ASSERT_TRUE(hub.waitUntil([] { return runningSceneAs<DailySignScene>(); }));
    hub.wait(0.5f);
    Director::getInstance().popScene();
    // A single frame has to do here, whereas a fresh board is given half a second before it is
    // touched.
    hub.step();
    EXPECT_TRUE(hub.layer->canTouchButton());
}

TEST(HubButtons, ASwitchedOffBoardListensOnlyToLinks)
{
    HubScreen town;
    town.enter();
    town.layer->setEnable(false);
    for (int button : { STORY, GACHA, BANNER_AREA })
        town.push(button);
    EXPECT_EQ(town.trail, "");

    // A link calls this method without a touch, so the switch that silenced the three buttons
    // above does not stop it.
    town.layer->onGachaPressed();
    town.settle();
    EXPECT_EQ(town.trail, "gachaMenu");
}

TEST(HubButtons, TheHeartBesideTheUnitListensAtAnyTime)
{
    HubScreen town;
    town.enter();
    town.layer->setEnable(false);
    town.push(FAVORITE);
    EXPECT_TRUE(town.waitUntil([] { return runningSceneAs<HomeUnitTopScene>(); }));
}

TEST(HubButtons, OnlyOneIsHeldAndItRisesWithItsArt)
{
    HubScreen town;
    town.enter();
    // Switched off, the board still lights its buttons, but letting go of one does not lead away
    // from the board in the middle of the test.
    town.layer->setEnable(false);
    auto isLit = [&](int tag) { return dynamic_cast<Button&>(*town.node(tag)).isHighlighted(); };
    const int captionLevel = town.node(SPECIAL_OPEN)->getLocalZOrder();

    town.press(town.centerOf(*town.node(SPECIAL)), 0);
    town.press(town.centerOf(*town.node(GACHA)), 1);
    EXPECT_TRUE(isLit(SPECIAL));
    EXPECT_FALSE(isLit(GACHA));
    // The second finger never got a button, so lifting it must not end the hold of the first.
    town.release(1);
    // The caption is a node apart from the button, so it has to be raised by the same 100 levels
    // while the button is held, and lowered again afterwards.
    EXPECT_EQ(town.node(SPECIAL_OPEN)->getLocalZOrder(), captionLevel + 100);

    town.release(0);
    EXPECT_EQ(town.node(SPECIAL_OPEN)->getLocalZOrder(), captionLevel);
    // The hold must be given back on release, otherwise no other button could light up.
    town.press(town.centerOf(*town.node(STORY)));
    EXPECT_TRUE(isLit(STORY));
}

TEST(HubButtons, ADiamondsCornerBelongsToItsNeighbour)
{
    HubScreen town;
    town.unlockEverything();
    town.enter();
    const Point inBothSquares = town.centerOf(*town.node(STORY)) + Point(70, 30);
    // Makes sure that the point really lies in both bounding boxes; if the layout moved, the tap
    // below would prove nothing about overlapping corners.
    ASSERT_TRUE(town.node(INVASION)->getWorldBoundingBox().contains(inBothSquares));
    town.tap(inBothSquares);
    town.settle();
    EXPECT_EQ(town.trail, "story");
}

TEST(HubButtons, ANewDayHoldsBackWhatDependsOnTheDate)
{
    HubScreen town;
    town.unlockEverything();
    putRaid("100", "120000");
    // UNIT_LABO stands last because the check after the loop looks for the menu it leaves open.
    for (int button : { SPECIAL, INVASION, MULTI, RAID, GACHA, MISSIONS, UNIT_LABO }) {
        // The flag is down while the board is entered and goes up afterwards, so the new day meets
        // a board that is already standing.
        SceneManager::getInstance()->setForceReboot(false);
        town.enter();
        SceneManager::getInstance()->setForceReboot(true);
        town.push(button);
        // Compares two truths: the notice must appear for each button except UNIT_LABO, and for
        // that one it must not.
        EXPECT_EQ(town.shows(tableText("dialog_date_is_changed")), button != UNIT_LABO) << button;
    }
    EXPECT_TRUE(town.findFront<UnitMenuLayer>());
}

TEST(HubButtons, CoOpAsksForThePracticeRideAndSoundDecksAndRoomInTheBox)
{
    HubScreen town;
    // The main chapter is done but the practice quest is not, so the dialog offers the way to it.
    town.clearQuests({ UserData::MAIN_SCENARIO_CHAPTER_1_LAST_QUEST_ID });
    EXPECT_EQ(trailOfTap(town, MULTI), "");
    EXPECT_TRUE(town.answer("dialog_multiplay_tutorial_quest_not_cleared", "Go there"));
    EXPECT_EQ(town.trail, "specialQuests");

    town.unlockEverything();
    // A box that is exactly full still lets the player in. With n units a limit of n passes, and n
    // - 1 is refused.
    UserData::getInstance()->setLimitOfHoldingUnits(UserData::getInstance()->getUnitBoxSize());
    EXPECT_EQ(trailOfTap(town, MULTI), "multiplay");
    UserData::getInstance()->setLimitOfHoldingUnits(UserData::getInstance()->getUnitBoxSize() - 1);
    EXPECT_EQ(trailOfTap(town, MULTI), "");
    const int units = UserData::getInstance()->getUnitBoxSize();
    EXPECT_TRUE(town.shows(tableText("dialog_error_unit_box_full", units, units - 1)));

    // The limit is still one short here and nothing restores it, so the artifact is expected to be
    // reported ahead of the full box.
    DeckBox::get()->setArtifactAt(0, 0, "sold");
    EXPECT_EQ(trailOfTap(town, MULTI), "");
    EXPECT_TRUE(town.answer("dialog_error_invalid_artifact"));
    EXPECT_EQ(town.trail, "decks");

    // The artifact is still the sold one, so the cost is expected to be reported before it. With a
    // maximum of 1, the deck is over.
    Masters::put("user_info_master", R"([{ "id": "1", "level_table": { "1": { "max_cost": 1 } } }])");
    EXPECT_EQ(trailOfTap(town, MULTI), "");
    EXPECT_TRUE(town.answer("dialog_error_cost_over"));
    EXPECT_EQ(town.trail, "decks");
}

TEST(HubButtons, ARaidThatIsAPlaceholderOrStillAheadIsOnlyAnnounced)
{
    HubScreen town;
    town.unlockEverything();
    town.putSchedule("tomorrow", 86400, 2 * 86400);
    putRaid("100", "120001");
    // Raid 99 gets the schedule under which 100 opens elsewhere, so it is the id that keeps it
    // closed. Raid 100 is held back by its dates, one to two days ahead.
    for (auto [id, schedule] : { std::pair("99", "120000"), std::pair("100", "tomorrow") }) {
        putRaid(id, schedule);
        EXPECT_EQ(trailOfTap(town, RAID), "");
        EXPECT_TRUE(town.answer("raid_will_open")) << id;
    }
    // A raid that is merely announced must not cost a request.
    EXPECT_TRUE(town.server.arrivals("raid/refresh").empty());
}

TEST(HubButtons, AScratchCardComesFirstAndTheGachaMenuWaitsBeneath)
{
    HubScreen town;
    town.device.update("scratch", R"({ "scratch_master_id": "1", "rest_scratch_count": 1 })");
    EXPECT_EQ(trailOfTap(town, GACHA), "scratchCard");
    // The card is a scene of its own on top of the hub. Popping it brings back the same board,
    // with the gacha menu already open.
    EXPECT_FALSE(town.layer->isOnStage());

    Director::getInstance().popScene();
    town.step();
    EXPECT_TRUE(town.layer->getMenu(HomeMenu::Gacha)->isOnStage());
}

TEST(HubButtons, WithoutAnyGachaTheBoardStaysAlive)
{
    HubScreen town;
    HubScreen::offerGachas({});
    town.enter();
    // Asks for a gacha that is not on offer. The board must not stay locked waiting for a menu
    // that cannot come.
    town.layer->moveToGacha("1");
    town.settle();
    EXPECT_TRUE(town.layer->canTouchButton());
}

TEST(HubMenus, OneThatHasClosedIsForgottenEvenWhileOthersHoldIt)
{
    const std::pair<int, HomeMenu> MENUS[] = { { UNIT_LABO, HomeMenu::Unit }, { GACHA, HomeMenu::Gacha },
        { SHOP, HomeMenu::Shop }, { SPECIAL, HomeMenu::SpecialSection }, { SMARTPHONE, HomeMenu::Smartphone } };

    HubScreen town;
    town.enter();
    for (auto [button, kind] : MENUS) {
        town.push(button);
        // The strong reference keeps the menu alive past its closing, so an empty getMenu below
        // means that the board has let go of it, and not merely that the menu was destroyed.
        Ref<AbsMenuLayer> menu = town.layer->getMenu(kind);
        ASSERT_TRUE(menu) << button;
        // Touches beside the menu, which closes it.
        town.tap({ 300, 300 });
        town.wait(0.5f);
        EXPECT_FALSE(town.layer->getMenu(kind)) << button;
        WeakRef<AbsMenuLayer> watched = menu;
        menu = nullptr;
        // Once the test's own reference is gone the menu must die; a hidden owner would keep the
        // weak reference alive.
        EXPECT_FALSE(watched.lock()) << button;
    }
    // Resuming after the menus have gone must not reach for one of them.
    town.layer->onResumed();
}

TEST(HubMenus, ALessonKeepsItsMenuOpen)
{
    constexpr int DECK_LESSON = 1, GACHA_LESSON = 2, FRIEND_LESSON = 5;
    const struct {
        int step, button;
        bool canClose;
    } CASES[] = { { DECK_LESSON, UNIT_LABO, false }, { GACHA_LESSON, GACHA, false }, { FRIEND_LESSON, UNIT_LABO, true },
        { FRIEND_LESSON, GACHA, true } };

    HubScreen town;
    for (auto [step, button, canClose] : CASES) {
        town.setTutorialStep(step);
        // The trail is of no interest here; the call is used to enter a fresh board and open the
        // menu.
        trailOfTap(town, button);
        auto* menu = town.findFront<AbsMenuLayer>();
        ASSERT_TRUE(menu) << step << " " << button;
        // The deck lesson holds the unit menu and the gacha lesson the gacha menu, while the
        // friend lesson holds neither.
        EXPECT_EQ(menu->getDissmissEnabled(), canClose) << step << " " << button;
    }
}

TEST(HubMenus, AnswersThatComeAfterTheBoardHasGoneDoNothing)
{
    HubScreen town;
    town.unlockEverything();
    town.startFestival();
    putRaid("100", "120000");
    // Delayed by 50 milliseconds, the answer to goToRaid comes after the leave that directly
    // follows it.
    for (const char* path : { "raid/*", "sign_in/list" })
        town.server.script(path, fault::slow(std::chrono::milliseconds(50)));

    town.expectNothingLeftBehind(4, [&] {
        town.enter();
        town.wait(5);
        town.layer->goToRaid();
        town.leave();
        town.settle();
    });
    // One request for each of the four rounds shows that the calls did go out. With the empty
    // trail, it means that their late answers opened nothing.
    EXPECT_EQ(town.server.arrivals("raid/refresh").size(), 4u);
    EXPECT_EQ(town.trail, "");
}

TEST(HubWarp, ShakesAndThenHandsOver)
{
    HubScreen town;
    town.enter();
    town.layer->runWarp(town.layer, [&] { town.note("shake"); }, [&] { town.note("transition"); });
    town.wait(0.5f);
    // The first callback has run within half a second while the second is still due. It follows
    // within the next three.
    EXPECT_EQ(town.trail, "shake");
    town.wait(3);
    EXPECT_EQ(town.trail, "shake transition");
}
