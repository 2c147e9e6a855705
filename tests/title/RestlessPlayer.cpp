/*
 * Plays at random, from a seed, to find out whether the game can be upset, and then looks for a
 * way home by calmer means. makeMove() rolls one move, mostly a tap on a target that was pressed
 * less than others. findWayHome() repeats takeStepHome() until the home board can be touched, and
 * changes its approach the longer the same screen stays. Both name the screen through
 * nameOfScreen(), which serves as the key for counting. note() writes each step to a diary along
 * with what the game has logged meanwhile.
 */
#include "tests/title/RestlessPlayer.h"

#include "desktop/Folders.h"
#include "desktop/pilot/AutoRider.h"
#include "desktop/pilot/Pupil.h"
#include "desktop/pilot/shortcuts.h"
#include "engine/controls/Control.h"
#include "engine/scene/View.h"
#include "game/app/loading/AssetDownloadLayer.h"
#include "game/base/StringResource.h"
#include "game/battle/scene/BikeScene.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/home/PageLinks.h"
#include "game/screens/home/hub/HomeLayer.h"
#include "game/screens/story/NovelLayer.h"
#include "game/ui/dialogs/AbsDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/decks/DeckBox.h"
#include "tests/support/visitAllAreas.h"
#include "tests/title/Player.h"
#include "tests/title/trouble/CalmPlayer.h"

#include <cxxabi.h>

using namespace engine;
using namespace korvan;

namespace {

// With this many steps used up, findWayHome() gives up and returns false.
constexpr int STEPS_HOME = 80;
constexpr Point CORNER{ 1096, 604 };
constexpr int TAPS_ON_A_STORY = 20;
constexpr Point ANYWHERE{ 568, 12 };

// Buttons that end something, the more final first.
constexpr const char* WAYS_OUT[] = { "Yes", "Give up", "OK", "Close", "Retry", "No" };

std::string nameOf(const Node& node)
{
    int status = 0;
    // The demangled name is allocated with malloc, hence free as the deleter. It is null on
    // failure, which gives "?".
    std::unique_ptr<char, void (*)(void*)> name(
        abi::__cxa_demangle(typeid(node).name(), nullptr, nullptr, &status), std::free);
    const std::string full = name ? name.get() : "?";
    // From "korvan::HomeScene" this leaves "HomeScene". Without a colon, rfind() gives npos, npos
    // + 1 is 0, and the name stays whole.
    return full.substr(full.rfind(':') + 1);
}

// The walk goes through the whole subtree, but only the first visible text that isn't empty is
// kept.
std::string readText(Node& node)
{
    std::string text;
    node.forEachInSubtree([&](Node& part) {
        if (text.empty() && part.isVisible())
            text = part.getReadableText();
    });
    return text;
}

}

RestlessPlayer::RestlessPlayer(support::Game& game, const std::string& name, unsigned seed)
    : game(game)
    , random(seed)
{
    const auto folder = desktop::buildFolder() / "restless";
    std::filesystem::create_directories(folder);
    diary.open(folder / (name + ".log"));
}

void RestlessPlayer::note(const std::string& step)
{
    // Log lines not yet copied go in before the new step, so they stand under the step during
    // which they came. The index remembers how far the copying got.
    const auto lines = game.log.lines();
    for (; complaints < lines.size(); ++complaints)
        diary << "    ! " << lines[complaints] << '\n';
    // std::endl flushes, so the last step is in the diary even if the game crashes on it.
    diary << nameOfScreen() << ": " << step << std::endl;
}

void RestlessPlayer::makeMove()
{
    ++visits[nameOfScreen()];
    // Three times in four, loading is waited out for up to five seconds. Otherwise the move is
    // made in the middle of it. The void() after the comma lets the expression be returned from a
    // void method.
    if (isLoading() && roll(4) != 0)
        return std::ignore = game.waitUntil([this] { return !isLoading(); }, std::chrono::seconds(5)), void();

    // Nine of the 24 numbers choose a special move, with two of them for the back key. The other
    // 15 fall through to a tap on a target.
    switch (roll(24)) {
    case 0: return note("tap anywhere"), game.tap(anyPlace());
    case 1: return note("drag"), game.drag(anyPlace(), anyPlace(), 0.1f);
    case 2: return note("hold"), game.hold(pickTarget().place, 0.7f);
    case 3: return pressTwoTargets();
    case 4: return leaveAndReturn();
    case 5:
    case 6: return note("back"), game.back();
    case 7: return note("wait"), game.wait(0.4f);
    case 8: return rideOn();
    default: break;
    }

    const Target target = pickTarget();
    note("tap " + target.name);
    game.tap(target.place);
    // One time in four the next move follows at once, while the game may still be busy with this
    // tap.
    if (roll(4) != 0) {
        std::ignore = game.waitUntil(desktop::Pilot::isIdle, std::chrono::seconds(3));
        game.wait(0.5f);
    }
}

std::vector<RestlessPlayer::Target> RestlessPlayer::findTargets()
{
    auto* scene = SceneBase::getRunning();
    Node* front = scene ? scene->getTopBackableLayer() : nullptr;
    // One time in eight the whole scene is searched although a layer covers it, so that things
    // below the layer are tapped too.
    if (!front || roll(8) == 0)
        front = runningScene();

    std::vector<Target> targets;
    const std::string screen = nameOfScreen();
    front->forEachInSubtree([&](Node& node) {
        auto* control = dynamic_cast<Control*>(&node);
        const bool isText = !control && !node.getReadableText().empty() && roll(3) == 0; // a row of a list, perhaps
        if (!(control && control->isEnabled()) && !isText)
            return;
        const Point place = support::Game::centerOf(node);
        // Taps go to the centre, so a node whose centre lies off the screen is no target.
        if (node.isVisibleInTree() && Rect({}, visibleSize()).contains(place))
            targets.push_back(
                { fmt::format("{}/{} {} '{}'", screen, nameOf(node), node.getTag(), readText(node)), place });
    });
    return targets;
}

// Draws up to four targets and takes the one pressed least so far, which favours what is new
// without ruling out the rest. If the draws have counts 3, 1, 1 and 2, the second is taken: an
// equal count doesn't replace an earlier draw. The count goes up here, whatever the caller then
// does with the place.
RestlessPlayer::Target RestlessPlayer::pickTarget()
{
    constexpr int GLANCES = 4;
    const auto targets = findTargets();
    if (targets.empty())
        return { "anywhere", anyPlace() };

    const Target* freshest = &targets[roll(targets.size())];
    for (int glance = 1; glance < GLANCES; ++glance) {
        const Target& other = targets[roll(targets.size())];
        if (pressed[other.name] < pressed[freshest->name])
            freshest = &other;
    }
    ++pressed[freshest->name];
    return *freshest;
}

// What lies in front decides: a dialog under a download's layer can't be answered before the layer has gone.
bool RestlessPlayer::isLoading() const
{
    // The frontmost of these three kinds is found, and only a layer counts as loading. With none
    // of them there, nothing is loading.
    Node* front = game.findFront([](Node& node) {
        return dynamic_cast<AbsDialog*>(&node) || dynamic_cast<AssetDownloadLayer*>(&node)
            || dynamic_cast<LoadingLayer*>(&node);
    });
    return front && !dynamic_cast<AbsDialog*>(front);
}

// Half of the rides are won at once. The others are left running, for rideOn() and the other moves
// to deal with.
void RestlessPlayer::startRide()
{
    constexpr const char* QUESTS[] = { "10101", "20001", "40605", "20003", "410101" };
    const std::string quest = QUESTS[roll(std::size(QUESTS))];
    note("ride quest " + quest);
    if (!desktop::startQuest(game, quest))
        note("no ride");
    else if (roll(2) == 0)
        win();
}

void RestlessPlayer::win()
{
    note("win");
    std::ignore = CalmPlayer(game).playUntil([] { return !BikeScene::getRunning(); });
}

// Any number will do, as it wraps around: with 7 roads, number 9 takes the one at index 2. The
// home scene must be running, since its layer is searched for the button.
void RestlessPlayer::startRoad(size_t number)
{
    const auto roads = support::findRoadsFromHome();
    const int road = roads[number % roads.size()];
    note(fmt::format("take the road of button {}", road));
    game.tap(game.find({ road }, runningSceneAs<HomeScene>()->getHomeLayer()));
    game.wait(0.5f);
}

void RestlessPlayer::startEvent()
{
    constexpr const char* SECTIONS[] = { "4101", "4301", "4401" };
    const std::string section = SECTIONS[roll(std::size(SECTIONS))];
    note("follow a link to section " + section);
    pageLinks::openSpecialQuest(section);
    std::ignore = game.waitUntil(desktop::Pilot::isIdle);
    game.wait(1);
}

Point RestlessPlayer::anyPlace()
{
    return Point(roll(visibleSize().width), roll(visibleSize().height));
}

// Both fingers are down together, and the first is lifted while the second still holds. The second
// then ends as a release or as a cancelled touch, half of the time each. Both picks may turn out
// to be the same target.
void RestlessPlayer::pressTwoTargets()
{
    const Target first = pickTarget();
    const Target second = pickTarget();
    note("press " + first.name + " and " + second.name);
    game.press(first.place, 0);
    game.press(second.place, 1);
    game.release(0);
    if (roll(2))
        game.release(1);
    else
        game.cancelTouch(1);
}

void RestlessPlayer::rideOn()
{
    // Without a ride, or in a paused one, this move does nothing and leaves no note.
    if (!BikeScene::getRunning() || BikeScene::getRunning()->isPaused())
        return;
    if (roll(2) == 0)
        return win();
    note("ride");
    desktop::AutoRider(game).rideFor(30);
}

void RestlessPlayer::leaveAndReturn()
{
    note("leave and return");
    // No frame runs between the two calls, so the game has to cope with a return that follows at
    // once.
    game.application.didEnterBackground();
    game.application.willEnterForeground();
}

bool RestlessPlayer::isOnBoard() const
{
    auto* home = runningSceneAs<HomeScene>();
    // Being in the home scene isn't enough: nothing may cover the board, no layer may be open and
    // the buttons must take touches.
    return home && !home->isBoardCovered() && !home->getTopBackableLayer() && home->isHomeLayerTouchable();
}

bool RestlessPlayer::findWayHome()
{
    std::string lastScreen;
    int triesHere = 0;
    // Each search for home starts with fresh counts, so ways taken in an earlier one don't count
    // against their buttons.
    waysTaken.clear();
    for (int step = 0; step < STEPS_HOME; ++step) {
        if (!game.waitUntil([this] { return desktop::Pilot::isIdle() && !isLoading(); }, 3 * support::Game::PATIENCE)) {
            note("something never ends");
            return false;
        }
        game.wait(1.2f);
        if (!isOnBoard())
            game.wait(0.6f); // the home's buttons rest for half a second whenever it asks about raids
        if (isOnBoard()) {
            note("home again");
            return true;
        }
        // exchange() hands back the former name, which is compared with the new one just stored. A
        // new screen gives 0, and the same one again gives 1, 2, 3 and so on. An opened or closed
        // layer changes the name and so starts the count anew.
        triesHere = std::exchange(lastScreen, nameOfScreen()) == lastScreen ? triesHere + 1 : 0;
        takeStepHome(triesHere);
    }
    return false;
}

// The order of the branches is the plan. A lesson comes first, as long as it is in front. Then
// tries 2 and 3 of each four break the routine, in case the sensible way leads nowhere. Tries 0
// and 1 start from the title, read a story or tap a way out. On a screen with none of these, the
// steps are back, corner, two taps, a random target, and back again.
void RestlessPlayer::takeStepHome(int triesHere)
{
    auto* scene = SceneBase::getRunning();
    const bool isCovered = scene && scene->getTopBackableLayer();
    auto* story = game.findFront<NovelLayer>();
    // This doesn't replace the step: the dialog with the error is still there and is dealt with
    // below.
    if (game.shows(tableText("api_deck_cost_over_error")))
        takeMemberOut();
    if (game.findFront<TutorialLayer>()) {
        note("do as the lesson says");
        std::ignore = desktop::Pupil(game).obey();
    } else if (triesHere % 4 == 3) {
        const Target target = pickTarget();
        note("calmly tap " + target.name);
        game.tap(target.place);
    } else if (triesHere % 4 == 2) {
        note("calmly tap a place twice"); // which scratches a stamp, for one
        const Point place = anyPlace();
        game.tap(place);
        game.wait(0.5f);
        game.tap(place);
    } else if (game.title() && !isCovered) {
        note("start again");
        // Returns at home or in a ride; the next step goes on from either.
        Player(game).play();
    } else if (story && !story->getIsDetached()) {
        note("read " + story->getNovelId());
        for (int tap = 0; tap < TAPS_ON_A_STORY; ++tap) {
            game.tap(ANYWHERE);
            game.wait(0.25f);
        }
    } else if (tapWayOut()) {
        return;
    } else if (triesHere % 4 == 1) {
        note("calmly tap the corner"); // to pause or to go home, where the back key rests
        game.tap(CORNER);
    } else {
        note("calmly back");
        game.back();
    }
}

// The server counts what a unit costs that the tables lack, and the deck editor can't.
void RestlessPlayer::takeMemberOut()
{
    const auto decks = DeckBox::get();
    const int shown = DeckManager::getInstance()->getCurrentSelectDeckIndex();
    int slot = Deck::MEMBER_COUNT;
    // Goes down from the last slot to the first filled one. Slots count from 1, and the search
    // stops there even if that one is empty too.
    while (slot > 1 && decks->getDeckByIndex(shown).getUnitId(slot).empty())
        --slot;
    note(fmt::format("take member {} out of the deck", slot));
    decks->setUnitAt(shown, slot, "");
}

bool RestlessPlayer::tapWayOut()
{
    const auto ways = findWaysOut();
    // Among equal counts min_element takes the first, so the order of WAYS_OUT decides. With "Yes"
    // and "No" both untried, the steps tap "Yes", then "No", then "Yes" again. This leads out of a
    // dialog that one answer keeps bringing back.
    const auto least = std::ranges::min_element(ways, {}, [this](const Target& way) { return waysTaken[way.name]; });
    if (least == ways.end())
        return false;
    ++waysTaken[least->name];
    note("calmly tap " + least->name);
    game.tap(least->place);
    return true;
}

// Of what lies in front only: a button below it can't be pressed.
std::vector<RestlessPlayer::Target> RestlessPlayer::findWaysOut()
{
    auto* scene = SceneBase::getRunning();
    // A scene of another kind knows no layers, so there a dialog is looked for directly.
    Node* front = scene ? scene->getTopBackableLayer() : game.findFront<AbsDialog>();
    auto* dialog = dynamic_cast<AbsDialog*>(front);
    if (!front)
        front = runningScene();

    std::vector<Target> ways;
    // The text is part of the name, so two dialogs of the same type on one screen are counted
    // apart.
    const std::string place = fmt::format("{} '{}'", nameOfScreen(), readText(*front));
    for (const std::string_view way : WAYS_OUT) {
        if (game.title() && way == "Yes")
            continue; // it would end the game
        const auto saysIt = [way](Node& node) { return node.getReadableText() == way && node.isVisibleInTree(); };
        if (const Node* label = game.findFront(saysIt, front))
            ways.push_back({ fmt::format("{} at {}", way, place), support::Game::centerOf(*label) });
    }
    // Some large dialogs have only the cross in their corner.
    const Button* cross = dialog ? dialog->getCancelButton() : nullptr;
    // The cross goes in last, so on equal counts a button with words is preferred.
    if (cross && cross->isVisibleInTree())
        ways.push_back({ "the cross at " + place, support::Game::centerOf(*cross) });
    return ways;
}

std::string RestlessPlayer::nameOfScreen() const
{
    Node* scene = runningScene();
    auto* withLayers = dynamic_cast<SceneBase*>(scene);
    Node* top = withLayers ? withLayers->getTopBackableLayer() : nullptr;
    // Gives the scene's type alone, or with a plus and the type of its top layer, and "nothing"
    // between scenes.
    return scene ? nameOf(*scene) + (top ? "+" + nameOf(*top) : "") : "nothing";
}
