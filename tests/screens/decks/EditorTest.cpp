/*
 * Checks the deck editor from the player's side: changing units, artifacts and bikes, and leaving
 * by each of several ways. A change goes into the DeckBox at once and is sent to the server when
 * the player leaves the editor, goes home, enters the garage or puts the application in the
 * background. Most tests therefore make a change, leave, and compare three things: the deck on the
 * device, the units on the page and the number of save calls. Scripted faults and held answers on
 * the server bring about lost, refused or late replies.
 */
#include "engine/input/Input.h"
#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/master/quests/QuestMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/screens/decks/CyclicDeckNode.h"
#include "game/screens/decks/editor/UnitOrganizationArtifactSelectionScene.h"
#include "game/screens/decks/editor/UnitOrganizationUnitSelectionScene.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/units/ArtifactStatusScene.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "tests/screens/decks/DeckEditorScreen.h"
#include "tests/support/GameCalls.h"
#include "tests/support/HeldAnswer.h"
#include "tests/support/SharedRoom.h"

using namespace engine;
using namespace korvan;

namespace {

using Screen = DeckEditorScreen;
using CreateType = UnitOrganizationTopParams::CreateType;

UnitOrganizationTopParams forQuest(const char* id)
{
    // The rule of the quest is applied to the second deck, with which the editor opens, so the
    // tests needn't turn the page first.
    return { .createType = CreateType::QuestConfirm,
        .deckRuleChecker = CyclicDeckRuleChecker::create(nullptr, QuestMaster::get(id), nullptr),
        .beforeSelectDeckIndex = Screen::SECOND_DECK };
}

// Opens the editor, where the second member changes places with the first, and answers with its id.
std::string changeMember(Screen& screen)
{
    // EXPECT and not ASSERT here, because the latter can't be used in a function that returns a
    // value.
    EXPECT_TRUE(screen.open());
    // Place 0 is the leader, so this is the second member. Choosing a unit that is in the deck
    // already makes the two change places.
    const std::string moved = screen.deck(0).getUnitId(2);
    screen.tap(screen.slot(screen.FIRST_MEMBER));
    EXPECT_TRUE(screen.reach<UnitOrganizationUnitSelectionScene>());
    screen.choose(moved);
    EXPECT_TRUE(screen.reach<Screen::Editor>());
    return moved;
}

// A call loses its answer, so the next one fetches all data first.
void fetchAnew(Screen& screen)
{
    screen.server.script("mail/get", support::fault::lostAnswer(), 1);
    // The first call runs into the lost answer, and the second one brings the new fetch with it.
    // The order of the two paths is therefore essential.
    for (const char* path : { "mail/get", "friend/refresh" })
        LoadingLayer::send(std::make_shared<GameServerRequest>(path), nullptr, [](GameServerRequest&) {});
    screen.settle();
    // The second arrival is the new fetch. Without this check a test could pass although no data
    // was replaced.
    ASSERT_EQ(screen.server.arrivals("user_data").size(), 2u);
}

std::string findShownUnit(Screen& screen, int slot)
{
    // Reads the unit from the nodes of the page, whereas deck() reads the stored data. The two can
    // differ when the page wasn't refreshed. An empty place gives an empty id.
    const auto* deck = static_cast<CyclicDeckNode*>(screen.carousel().getCurrentNode());
    const auto unit = deck->getUnitNodes()[slot]->getUnit();
    return unit ? unit->getID() : "";
}

}

TEST(DeckEditor, SwapsALeaderAndAMemberAndSavesWhenThePlayerLeaves)
{
    Screen screen;
    ASSERT_TRUE(screen.open());
    screen.savePicture("deck-editor");
    ASSERT_TRUE(screen.turnPage());
    // Kept from before the swap, so both places can be checked against it.
    const Deck before = screen.deck(1);
    screen.tap(screen.slot(screen.LEADER));
    ASSERT_TRUE(screen.reach<UnitOrganizationUnitSelectionScene>());
    screen.savePicture("deck-unit-selection");
    screen.choose(before.getUnitId(1));
    ASSERT_TRUE(screen.reach<Screen::Editor>());
    ASSERT_TRUE(screen.answer("unit_Deck_Invalid_Artifact")); // the new leader can't carry Vesper's key
    screen.savePicture("deck-editor-changed");
    EXPECT_EQ(screen.deck(1).getUnitId(0), before.getUnitId(1));
    EXPECT_EQ(screen.deck(1).getUnitId(1), before.getUnitId(0));
    // The swap stays on the device until the player leaves.
    EXPECT_EQ(screen.countSaves(), 0);

    screen.tapBack();
    screen.settle();
    EXPECT_EQ(screen.countSaves(), 1);
    EXPECT_EQ(UserData::getInstance()->getCurrentDeckIndex(), 1);
}

TEST(DeckEditor, StaysWithItsChangesWhileTheServerCantBeReached)
{
    Screen screen;
    ASSERT_TRUE(screen.open());
    ASSERT_TRUE(screen.turnPage());
    // Refuses one call, so the first way back fails and leaves the editor open, and the second
    // succeeds. Both calls arrive, which makes two saves.
    screen.server.script("deck", support::fault::error(10340101), 1);
    screen.back();
    ASSERT_TRUE(screen.answer("api_deck_cost_over_error"));
    screen.settle();
    EXPECT_TRUE(runningSceneAs<Screen::Editor>());

    screen.back();
    EXPECT_TRUE(screen.hasClosed());
    EXPECT_EQ(screen.countSaves(), 2);
    EXPECT_EQ(UserData::getInstance()->getCurrentDeckIndex(), 1);
}

TEST(DeckEditor, KeepsItsChangesWhenTheDataIsFetchedAnewAfterALostAnswer)
{
    Screen screen;
    const std::string moved = changeMember(screen);
    fetchAnew(screen);
    // First the stored deck and then the page: the fetched data, which lacks the change, must win
    // in neither.
    EXPECT_EQ(screen.deck(0).getUnitId(1), moved);
    EXPECT_EQ(findShownUnit(screen, 1), moved);
    screen.back();
    EXPECT_TRUE(screen.hasClosed());
    EXPECT_EQ(screen.deck(0).getUnitId(1), moved);
}

// The data comes from another thread: here, after the change had its turn in a frame, and before the editor has.
TEST(DeckEditor, KeepsItsChangesAlsoWhenThatHappensInTheMiddleOfAFrame)
{
    Screen screen;
    const std::string moved = changeMember(screen);
    screen.server.script("mail/get", support::fault::lostAnswer(), 1);
    // Loses its answer, so the call made inside the frame below has to fetch the data first.
    support::call("mail/get");
    engine::Agenda frames;
    const auto callOnce = [&](float) {
        // Cancels itself before it calls, so the call is made in a single frame.
        frames.cancelAll();
        support::call("friend/refresh");
    };
    // The priority of -1 sets the call's turn within the update phase of the frame. The agenda has
    // to live until the screen has settled.
    frames.everyFrame("call", callOnce, engine::Phase::Updates, -1);
    screen.settle();
    EXPECT_EQ(findShownUnit(screen, 1), moved);
}

TEST(DeckEditor, ShowsNoUnitThatTurnsOutToHaveGone)
{
    Screen screen;
    ASSERT_TRUE(screen.open());
    // Empties the place on the server alone. The page still shows the unit, which the next line
    // makes sure of, until the data is fetched.
    screen.server.editPlayer([](server::Player& player) { player.row("deck_box").object("deck1").set("unit4", ""); });
    EXPECT_NE(findShownUnit(screen, 4), "");
    fetchAnew(screen);
    EXPECT_EQ(findShownUnit(screen, 4), "");
}

// New master data brings all of the player's data anew and leads home, whatever the refused call was about.
TEST(DeckEditor, AChangeThatNewMasterDataHasLedPastIsSavedAtHome)
{
    Screen screen;
    const std::string moved = changeMember(screen);
    // Brings the player's data anew while the change is still unsaved. The home has to send it
    // afterwards, and the fetched data must not undo it.
    support::call("user_data");
    HomeScene::returnToHome();
    ASSERT_TRUE(screen.waitUntil(runningSceneAs<HomeScene>));
    screen.settle();
    EXPECT_EQ(screen.countSaves(), 1);
    EXPECT_EQ(screen.deck(0).getUnitId(1), moved);
}

TEST(DeckEditor, KeepsWhatIsChangedWhileTheHomeSavesAnEarlierChange)
{
    Screen screen;
    changeMember(screen);
    // Keeps the answer to the first save back, so that another change can be made while that save
    // is under way.
    support::HeldAnswer answer(screen.server, "deck");
    DeckManager::getInstance()->saveLeftChange();
    ASSERT_TRUE(screen.waitUntil([&] { return answer.isAsked(); }));
    const std::string moved = screen.deck(0).getUnitId(3);
    // Puts the unit of place 3 in place 1 directly in the data, as the editor isn't used for this
    // step. The manager has to be told of it by noteChange().
    DeckBox::get()->setUnitAndReplace(0, 1, moved);
    DeckManager::getInstance()->noteChange();
    answer.letGo();
    screen.settle();
    // The late answer belongs to the earlier change and must not overwrite the newer one.
    EXPECT_EQ(screen.deck(0).getUnitId(1), moved);
    screen.back();
    EXPECT_TRUE(screen.hasClosed());
    EXPECT_EQ(screen.deck(0).getUnitId(1), moved);
    // One save for the change that was held up and one for the change made meanwhile, which
    // leaving the editor sends.
    EXPECT_EQ(screen.countSaves(), 2);
}

TEST(DeckEditor, SavesAChangeOnceWhenThePlayerLeavesTheApplication)
{
    Screen screen;
    const std::string moved = changeMember(screen);
    support::HeldAnswer answer(screen.server, "deck");
    screen.leaveApplication();
    ASSERT_TRUE(screen.waitUntil([&] { return answer.isAsked(); }));
    // Leaves again while the first save is unanswered, and once more after the answer. Neither may
    // send the same change a second time.
    screen.leaveApplication();
    answer.letGo();
    screen.settle();
    screen.leaveApplication();
    screen.settle();
    EXPECT_EQ(screen.countSaves(), 1);
    // Looks at the server's own row, since a count of one doesn't tell what was saved.
    screen.server.editPlayer(
        [&](server::Player& player) { EXPECT_EQ(player.row("deck_box").text("deck1.unit1"), moved); });

    // After that save, turning the page and leaving must still move the current deck.
    ASSERT_TRUE(screen.turnPage());
    screen.back();
    EXPECT_TRUE(screen.hasClosed());
    EXPECT_EQ(UserData::getInstance()->getCurrentDeckIndex(), 1);
}

TEST(DeckEditor, LeavesWithoutACallWhenNothingHasChanged)
{
    Screen screen;
    ASSERT_TRUE(screen.open());
    ASSERT_TRUE(screen.turnPage());
    // Turns forward and back, so the deck shown at the end is the one from the start and there is
    // nothing to tell the server.
    ASSERT_TRUE(screen.turnPage(false));
    screen.back();
    EXPECT_TRUE(screen.hasClosed());
    EXPECT_EQ(screen.countSaves(), 0);
}

TEST(DeckEditor, TheDeckThatWasShownLastIsTheCurrentOneWhateverTheAnswerHolds)
{
    Screen screen;
    // The answer carries no data, so the current deck can't come from it and has to be set by the
    // device.
    screen.server.script("deck", support::fault::answer("{}"));
    ASSERT_TRUE(screen.open());
    ASSERT_TRUE(screen.turnPage());
    screen.tapBack();
    EXPECT_TRUE(screen.hasClosed());
    EXPECT_EQ(UserData::getInstance()->getCurrentDeckId(), "deck2");
}

TEST(DeckEditor, MarksWhatBreaksTheRulesOfTheQuest)
{
    Screen screen;
    // Starts with the opposite of what is expected, so the check at the end also proves that the
    // callback ran.
    bool hasChanged = true;
    auto params = forQuest("20009"); // Ember leads
    params.refreshQuestConfirm = [&](bool changed) { hasChanged = changed; };
    ASSERT_TRUE(screen.open(params));
    screen.savePicture("deck-editor-rule");
    // Tells whether the unit at this place of the shown deck bears the mark of a broken rule.
    const auto isMarked = [&](int place) {
        const auto* deck = static_cast<CyclicDeckNode*>(screen.carousel().getCurrentNode());
        return deck->getUnitNodes()[place]->penetrationSpriteIsVisible();
    };
    EXPECT_TRUE(isMarked(0)) << "Vesper leads";
    EXPECT_FALSE(isMarked(1));
    screen.tap(screen.slot(screen.LEADER));
    ASSERT_TRUE(screen.reach<UnitOrganizationUnitSelectionScene>());
    EXPECT_TRUE(screen.waitForText(tableText("unit_unit_thumbnail.barred")));
    screen.wait(0.6f);
    screen.savePicture("deck-unit-selection-rule");
    // Goes back without choosing, so the quest must hear that nothing changed.
    screen.tapBack();
    ASSERT_TRUE(screen.reach<Screen::Editor>());
    screen.back();
    EXPECT_TRUE(screen.hasClosed());
    EXPECT_FALSE(hasChanged);
}

TEST(DeckEditor, GivesTheLeaderAnArtifactAndTakesItBack)
{
    Screen screen;
    ASSERT_TRUE(screen.open());
    ASSERT_TRUE(screen.turnPage());
    screen.tap(screen.slot(screen.FIRST_ARTIFACT));
    ASSERT_TRUE(screen.reach<UnitOrganizationArtifactSelectionScene>());
    screen.savePicture("deck-artifact-selection");
    // Both reasons for an artifact that doesn't fit this leader have to be shown in the list.
    EXPECT_TRUE(screen.shows(tableText("unit_artifact_other_element")));
    EXPECT_TRUE(screen.shows(tableText("unit_artifact_other_race")));
    screen.tapText("Remove");
    ASSERT_TRUE(screen.reach<Screen::Editor>());
    // An empty id stands for a place without an artifact.
    EXPECT_EQ(screen.deck(1).getArtifactId(0), "");
    screen.savePicture("deck-editor-no-artifact");
}

TEST(DeckEditor, ALongPressShowsWhatStandsThereAndOpensNoSelection)
{
    Screen screen;
    ASSERT_TRUE(screen.open());
    ASSERT_TRUE(screen.turnPage());
    // Held for 0.7 seconds, long enough to count as a long press, which opens the status and not
    // the selection.
    screen.hold(screen.centerOf(*screen.slot(screen.LEADER)), 0.7f);
    ASSERT_TRUE(screen.reach<UnitStatusScene>());
    screen.back();
    ASSERT_TRUE(screen.reach<Screen::Editor>());
    screen.hold(screen.centerOf(*screen.slot(screen.FIRST_ARTIFACT)), 0.7f);
    ASSERT_TRUE(screen.reach<ArtifactStatusScene>());
    screen.back();
    ASSERT_TRUE(screen.reach<Screen::Editor>());
    // A short tap still opens the selection, so the long presses have left no touch behind that
    // blocks the slots.
    screen.tap(screen.slot(screen.FIRST_MEMBER));
    EXPECT_TRUE(screen.reach<UnitOrganizationUnitSelectionScene>());
}

TEST(DeckEditor, SavesItsChangesBeforeTheGarageChangesTheBike)
{
    Screen screen;
    ASSERT_TRUE(screen.open());
    ASSERT_TRUE(screen.turnPage());
    screen.tap(screen.slot(screen.CHANGE_BIKE));
    // Waits for the editor to be covered, without naming the scene that comes instead.
    ASSERT_TRUE(screen.waitUntil([] { return !runningSceneAs<Screen::Editor>(); }));
    screen.wait(0.5f);
    screen.savePicture("deck-bike");
    // Checked while the garage is still open: the save has to come before it and not on the way
    // back.
    EXPECT_EQ(screen.countSaves(), 1);
    screen.back();
    EXPECT_TRUE(screen.reach<Screen::Editor>());
    screen.back();
    EXPECT_TRUE(screen.hasClosed());
}

TEST(DeckEditor, AfterTheGarageTheQuestShowsTheDeckAnew)
{
    Screen screen;
    // Starts as false, as this time the quest has to be told of a change, although no unit was
    // moved and just the garage was visited.
    bool hasChanged = false;
    auto params = forQuest("20009");
    params.refreshQuestConfirm = [&](bool changed) { hasChanged = changed; };
    ASSERT_TRUE(screen.open(params));
    screen.tap(screen.slot(screen.CHANGE_BIKE));
    ASSERT_TRUE(screen.waitUntil([] { return !runningSceneAs<Screen::Editor>(); }));
    screen.wait(0.5f);
    screen.back();
    ASSERT_TRUE(screen.reach<Screen::Editor>());
    screen.back();
    ASSERT_TRUE(screen.hasClosed());
    EXPECT_TRUE(hasChanged);
    EXPECT_EQ(UserData::getInstance()->getCurrentDeckIndex(), Screen::SECOND_DECK) << "which is the one it shows";
}

TEST(DeckEditor, ASelectionsHomeButtonSavesFirstAndStaysWhenThatFails)
{
    Screen screen;
    ASSERT_TRUE(screen.open());
    ASSERT_TRUE(screen.turnPage());
    screen.tap(screen.slot(screen.FIRST_ARTIFACT));
    ASSERT_TRUE(screen.reach<UnitOrganizationArtifactSelectionScene>());
    // One refusal: the first tap on the home button must leave the selection open, and the second
    // one gets through. Both attempts count as saves.
    screen.server.script("deck", support::fault::error(10340101), 1);
    screen.tapHome();
    ASSERT_TRUE(screen.answer("api_deck_cost_over_error"));
    EXPECT_TRUE(runningSceneAs<UnitOrganizationArtifactSelectionScene>());

    screen.wait(1); // for so long a button takes no second tap
    screen.tapHome();
    EXPECT_TRUE(screen.waitUntil(runningSceneAs<HomeScene>));
    EXPECT_EQ(screen.countSaves(), 2);
    EXPECT_EQ(UserData::getInstance()->getCurrentDeckIndex(), 1);
}

TEST(DeckEditor, ItsWayHomeIsHeldUpByNoNoticeAndFreeAgainAfterAnotherMove)
{
    // With a notice the way home must go on. With another move in between it is given up, and a
    // later tap must work again.
    for (const bool isNotice : { true, false }) {
        Screen screen;
        ASSERT_TRUE(screen.open());
        const Point home = screen.centerOf(*screen.findFront<HeaderNode>()->getHomeButton());
        // The touch is pressed and released by hand, so that just two frames pass before the
        // notice or the other move gets in between.
        screen.press(home, 0);
        Input::getInstance().postTouch(Input::TouchPhase::Ended, 0, home);
        screen.step(2); // the decks need no saving
        if (isNotice) {
            CommonDialog::create(nullptr, "A notice")->show();
        } else {
            // An empty move is enough to take the place of the one that leads home.
            moveInNextFrame([] {});
            screen.wait(1);
            EXPECT_TRUE(runningSceneAs<Screen::Editor>());
            screen.tapHome();
        }
        EXPECT_TRUE(screen.waitUntil(runningSceneAs<HomeScene>));
    }
}

TEST(DeckEditor, TakesNoTapUntilItHasSlidBackIn)
{
    Screen screen;
    ASSERT_TRUE(screen.open());
    // Taken while the page is at rest, since the slot's position shifts when the editor slides in
    // later.
    const Point slot = screen.centerOf(*screen.slot(screen.SECOND_MEMBER));
    screen.tap(screen.slot(screen.FIRST_MEMBER));
    ASSERT_TRUE(screen.reach<UnitOrganizationUnitSelectionScene>());
    // Pops the scene directly and runs just two frames, so the editor is running again but still
    // on its way in.
    Director::getInstance().popScene();
    screen.step(2);
    ASSERT_TRUE(runningSceneAs<Screen::Editor>());
    // A whole tap during the slide, which must have opened nothing a second later. The same point
    // works once the editor has come to rest.
    for (const auto phase : { Input::TouchPhase::Began, Input::TouchPhase::Ended })
        Input::getInstance().postTouch(phase, 0, slot);
    screen.wait(0.1f);
    const Node& decks = screen.carousel();
    EXPECT_EQ(decks.getDisplayedOpacity(), decks.getParent()->getDisplayedOpacity()) << "they fade with their page";
    screen.wait(0.9f);
    EXPECT_TRUE(runningSceneAs<Screen::Editor>());
    screen.tap(slot);
    EXPECT_TRUE(screen.waitUntil(runningSceneAs<UnitOrganizationUnitSelectionScene>));
}

TEST(DeckEditor, LeadsBackIntoTheRoomAndLeavesItsWayOutToOneThatHasGone)
{
    Screen screen;
    support::SharedRoom room;
    room.host();
    // Used for both visits. The callbacks leave notes in the screen's trail, which isn't cleared
    // in between, so the second visit adds "gone" to "room".
    const UnitOrganizationTopParams params{ .createType = CreateType::MultiPlay,
        .multiPlayCallback = [&] { screen.note("room"); },
        .multiPlayFailCallback = [&] { screen.note("gone"); } };
    ASSERT_TRUE(screen.open(params));
    // While a room is open, the way home is hidden in the editor as well as in the selection.
    EXPECT_FALSE(screen.findFront<HeaderNode>()->getHomeButton()->isVisibleInTree());
    screen.tap(screen.slot(screen.FIRST_MEMBER));
    ASSERT_TRUE(screen.reach<UnitOrganizationUnitSelectionScene>());
    EXPECT_FALSE(screen.findFront<HeaderNode>()->getHomeButton()->isVisibleInTree());
    screen.tapBack();
    ASSERT_TRUE(screen.reach<Screen::Editor>());
    screen.back();
    ASSERT_TRUE(screen.hasClosed());
    EXPECT_EQ(screen.trail, "room");

    ASSERT_TRUE(screen.open(params));
    // With the relay lost, going back calls the failure callback and closes nothing, so the editor
    // is still running afterwards.
    room.loseRelay();
    screen.back();
    screen.settle();
    EXPECT_EQ(screen.trail, "room gone");
    EXPECT_TRUE(runningSceneAs<Screen::Editor>());
}

TEST(DeckEditor, FindsItsSlotsUnderTheFingerOnAWideDisplay)
{
    Screen screen(support::WIDE_DISPLAY);
    ASSERT_TRUE(screen.open());
    screen.savePicture("deck-editor");
    screen.tap(screen.slot(screen.LAST_MEMBER));
    ASSERT_TRUE(screen.reach<UnitOrganizationUnitSelectionScene>());
    screen.savePicture("deck-unit-selection");
    // The unit of place 3 is put in place 4, the last one, so the tap must have found the right
    // slot on the wide display.
    const std::string chosen = screen.deck(0).getUnitId(3);
    const auto* list = screen.findFront<UnitBoxControlLayer>();
    // Done by hand and not with choose(), so that a picture of the question can be taken before it
    // is answered. The unit has to be among the first five of the list.
    for (int index = 0; index < 5; ++index) {
        if (list->findUnitByIndex(index)->getID() == chosen)
            screen.tap(list->getCell(index));
    }
    screen.wait(0.5f);
    screen.savePicture("deck-unit-replace");
    screen.agree();
    ASSERT_TRUE(screen.reach<Screen::Editor>());
    EXPECT_EQ(screen.deck(0).getUnitId(4), chosen);
}

TEST(DeckEditor, ASwipeFromTheEdgeOfAWideDisplayTurnsThePage)
{
    Screen screen(support::WIDE_DISPLAY);
    ASSERT_TRUE(screen.open());
    // A drag to the right asks for the previous page. From the first deck that wraps round to the
    // last one, so the index goes from 0 to the length less one.
    screen.drag({ 5, 150 }, { 205, 150 }, 0.1f);
    EXPECT_EQ(screen.carousel().getCurrentNodeIndex(), DeckBox::get()->getLength() - 1);
}
