/*
 * Moves the opening from state to state and brings the game back to the title. Steps call
 * request(), which only sets nextState; the next update() makes it current, stores its number
 * where isStored() allows, and enters it. So an update enters one state at most, and a later
 * request replaces one that still waits. returnToTitle() ends the opening with stop() and then
 * swaps the scenes in two timed stages.
 */
#include "game/title/OpeningManager.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/TextureCache.h"
#include "engine/input/Input.h"
#include "engine/timeline/TimelineCache.h"
#include "game/app/loading/AsyncResourceLoader.h"
#include "game/app/openScreen.h"
#include "game/battle/room/PhotonManager.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/title/scene/OpeningScene.h"
#include "game/ui/ZOrder.h"
#include "game/userdata/opening/OpeningRun.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

// returnToTitle() waits for both, 0.2 + 0.05 = 0.25 seconds, so the screen is fully black for a
// moment before the scenes go.
constexpr float FADE_SECONDS = 0.2f;
constexpr float BLACK_SECONDS = 0.05f;

constexpr int LAST_ATTACK = 7;

void freezeAndFadeOut(Scene& scene)
{
    Input::getInstance().removeAllListeners(&scene);
    scene.forEachInSubtree([](Node& node) { node.stopAllActions(); });
    scene.unscheduleAll();

    // The black layer is added after the sweep above, which would otherwise stop its fade too.
    auto black = ColorLayer::create({ 0, 0, 0, 0 });
    black->runAction(actions::easeIn(actions::fadeIn(FADE_SECONDS), 2));
    scene.addChild(black, ZOrder::TOP);
}

// An opening that is cut off while it is told begins anew, and one that is over only waits to be saved.
bool isStored(OpeningManager::State left, OpeningManager::State entered)
{
    using enum OpeningManager::State;
    // By the enum's numbers, leaving 2 to 7 or 15 stores nothing: the step from 4 to 5 keeps the
    // older number on the device. ERROR isn't stored either, because update() reads the stored
    // state to get out of it.
    const bool wasTold = (left >= SECRET_NOVEL && left <= BEFORE_BATTLE_SCENARIO) || left == SECRET_NOVEL_LAST;
    return !wasTold && entered != SAVE_OPENING_STATUS && entered != ERROR;
}

}

OpeningManager::OpeningManager()
{
    initialize();
}

void OpeningManager::initialize()
{
    stop();
    OpeningRun::getInstance()->initialize();
    quest = nullptr;
    startNovel.clear();
    asyncResourceLoader = nullptr;

    const int stored = UserSettings::getOpeningState();
    const bool isToBeSaved = stored >= BATTLE_END && stored <= END;
    // A stored 14 to 17 becomes END and a 19 stays SAVED; both states are then equal, so update()
    // enters nothing. A stored 10, from the middle of the battle, gives NONE with OLD_TITLE next,
    // and the opening begins again.
    currentState = stored == SAVED ? SAVED : isToBeSaved ? END : NONE;
    nextState = currentState == NONE ? OLD_TITLE : currentState;
}

void OpeningManager::startOpening()
{
    if (!OpeningRun::getInstance()->getIsOpeningPlaying())
        start(PREPARE_BATTLE_STAND_ALONE, false);
}

void OpeningManager::startSecretOpening(bool withBattle)
{
    start(withBattle ? PREPARE_BATTLE_STAND_ALONE : SECRET_NOVEL, true);
}

void OpeningManager::start(State first, bool isSecret)
{
    // stop() has to come first, as it clears the playing flag that is set below. With currentState
    // at NONE, the first state counts as a change and gets entered.
    stop();
    OpeningRun::getInstance()->initialize();
    OpeningRun::getInstance()->setIsOpeningPlaying(true);
    OpeningRun::getInstance()->setIsSecretOpening(isSecret);
    currentState = NONE;
    request(first);
    driveItself();
}

void OpeningManager::driveItself()
{
    agenda.everyFrame(TIMER, [this](float seconds) { update(seconds); });
}

// Other enemies than the opening's are as strong as their rows say, and stories can be skipped again.
void OpeningManager::stop()
{
    ++openingCount;
    agenda.cancel(TIMER);
    OpeningRun::getInstance()->setIsOpeningPlaying(false);
}

OpeningManager::Callback OpeningManager::whileItLasts(Callback call)
{
    // The count is copied when the callback is made. One made while it was 3 does nothing once
    // stop() has raised it to 4.
    return [this, call = std::move(call), count = openingCount] {
        if (count == openingCount)
            call();
    };
}

OpeningManager::Callback OpeningManager::requesting(State state)
{
    return whileItLasts([this, state] { request(state); });
}

bool OpeningManager::changeState()
{
    if (currentState == nextState)
        return false;
    const State left = std::exchange(currentState, nextState);
    if (isStored(left, currentState))
        UserSettings::setOpeningState(currentState);
    return true;
}

std::optional<TitleState> OpeningManager::update(float)
{
    if (!changeState())
        return std::nullopt;
    if (currentState != ERROR) {
        enter(currentState);
        return std::nullopt;
    }
    // currentState is ERROR by now, so the update after this one sees a change and enters the last
    // stored state again.
    request(static_cast<State>(UserSettings::getOpeningState()));
    return TitleState::UPDATE_MASTER_DATA;
}

void OpeningManager::saved(bool isSecretOpening)
{
    // With both states equal, update() doesn't enter SAVED as a step.
    currentState = nextState = SAVED;
    if (UserSettings::getOpeningState() != SAVED)
        UserSettings::setOpeningState(SAVED);
    if (!isSecretOpening)
        return;

    UserSettings::setStartSecretOpening(true);
    UserSettings::setFinishedSecretOpening(true);
}

// What the battle tells, and what is shown in it

void OpeningManager::enemyAttack()
{
    auto* run = OpeningRun::getInstance();
    // Counted before onEnemyActed(), which reads the count: the seventh attack finds 7 >=
    // LAST_ATTACK and requests the slow-down.
    run->setEnemyAttackCount(run->getEnemyAttackCount() + 1);
    onEnemyActed();
}

void OpeningManager::enemyModeChange()
{
    auto* run = OpeningRun::getInstance();
    run->setEnemyModeChangeCount(run->getEnemyModeChangeCount() + 1);
    onEnemyActed();
}

void OpeningManager::enemyNovelFinish()
{
    auto* run = OpeningRun::getInstance();
    run->setEnemyNovelFinishCount(run->getEnemyNovelFinishCount() + 1);
    onEnemyActed();
}

// Once the end has begun, nothing that the enemy does calls it off.
void OpeningManager::onEnemyActed()
{
    if (nextState > BATTLE_WAITING_ACTION)
        return;
    const bool wasLast = OpeningRun::getInstance()->getEnemyAttackCount() >= LAST_ATTACK;
    request(wasLast ? BATLLE_SLOW_DOWN : BATTLE_WAITING_ACTION);
}

bool OpeningManager::isStopState(const std::string& questId) const
{
    // Reads nextState, not currentState, so the ride stands still from the request on, before
    // update() has entered the state.
    return OpeningRun::isOpeningQuest(questId) && nextState >= BATTLE_STOP && nextState <= SAVED;
}

bool OpeningManager::isSlowDownState() const
{
    return nextState >= BATLLE_SLOW_DOWN && nextState <= BATTLE_END;
}

engine::Ref<engine::Node> OpeningManager::getScreenEffect()
{
    return battle.createFrost(token, OpeningRun::getInstance()->getEnemyModeChangeCount());
}

void OpeningManager::showBackground(Node& background, float distance)
{
    if (OpeningRun::getInstance()->getEnemyModeChangeCount() > 0)
        battle.slidePillars(token, background, distance);
}

// Back to the title

void OpeningManager::returnToTitle(bool isReturnFromOpening)
{
    // Comes first, so that neither the timer nor a late callback moves the opening on while the
    // screen fades.
    stop();
    if (Scene* scene = runningScene())
        freezeAndFadeOut(*scene);
    closeEveryWay();
    BikeLoggerManager::getInstance()->stopLogger({});

    // The timer is the manager's own, so the way back holds even if the fading scene is replaced meanwhile.
    agenda.once("leave", FADE_SECONDS + BLACK_SECONDS, [=, this] { replaceScenesWithTitle(isReturnFromOpening); });
}

// An empty scene stands in for a frame, so that the old ones have let go of their pictures before the title loads its.
void OpeningManager::replaceScenesWithTitle(bool isReturnFromOpening)
{
    // Goes down to the root and then replaces that too, so the empty scene is alone on the stack.
    Director::getInstance().popToRootScene();
    Director::getInstance().replaceScene(Scene::create());
    agenda.once("enter", 0, [isReturnFromOpening] {
        PhotonManager::getInstance()->dissConnect();
        TextureCache::getInstance().removeUnused();
        QAV::TimelineCache::getInstance().removeUnused();
        Input::getInstance().setEnabled(true);
        Director::getInstance().popToRootScene();
        Director::getInstance().replaceScene(OpeningScene::create(isReturnFromOpening));
    });
}

std::vector<std::string> OpeningManager::getProhibitedQuestIdList()
{
    return UserSettings::getProhibitedQuestIdList();
}

void OpeningManager::setProhibitedQuestIdList(const std::vector<std::string>& questIds)
{
    UserSettings::saveProhibitedQuestIdList(questIds);
}

}
