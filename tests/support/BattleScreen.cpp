/*
 * Puts the real battle scene before a test and drives it frame by frame through the rider. `start`
 * and `resume` first open a plain scene, then bring up the battle from the shared BikeState or
 * from the saved run. `fight` builds on `start` and `rideTo`. `playActions` reads `scene()`, so it
 * needs a battle that is already running.
 */
#include "tests/support/BattleScreen.h"

#include "desktop/pilot/fixChances.h"
#include "desktop/pilot/shortcuts.h"
#include "game/battle/ride/TutorialManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/scene/BikeLoadingScene.h"
#include "game/battle/scene/lessons/BattleLesson.h"

namespace support {

using namespace korvan;

BattleScreen::BattleScreen(engine::Size display, const std::string& player)
    : OnlineScreen(display, player)
{
    seed(1);
}

void BattleScreen::seed(uint32_t number)
{
    desktop::fixChances(number);
    server.game.seed(number);
}

bool BattleScreen::start(const std::string& questId)
{
    return start(desktop::requestQuest(*this, questId));
}

bool BattleScreen::start(const std::shared_ptr<BikeQuest>& quest, bool isTrainingMode)
{
    open(SceneBase::create());
    // A quest that couldn't be had arrives as null and ends in false, like one that the state
    // refuses.
    if (!quest || !state.initializeQuest(quest, isTrainingMode))
        return false;
    state.setIsHostQuest(true);
    quest->preloadStageMasters();
    quest->setScript(BattleLesson::createFor(quest->getQuestId()));
    return open(BikeScene::create(battleToken, false)) != nullptr;
}

bool BattleScreen::resume()
{
    open(SceneBase::create());
    BikeLoadingScene::resumeSavedRun();
    return waitUntil(BikeScene::getRunning);
}

bool BattleScreen::fight(const std::string& questId)
{
    return fight(desktop::requestQuest(*this, questId));
}

bool BattleScreen::fight(const std::shared_ptr<BikeQuest>& quest)
{
    if (!start(quest) || !rideTo(BikeSceneState::Idle))
        return false;
    // Comes after the ride, which would otherwise pass over the flat road too.
    TutorialManager::getInstance()->setEnableFlatMode(true);
    return true;
}

void BattleScreen::openRoad()
{
    TutorialManager::getInstance()->setEnableFlatMode(false);
}

bool BattleScreen::playActions(const std::function<void()>& eachFrame)
{
    // Skills that the rider adds could keep the queue from running empty. Its old setting returns
    // below, even when the minute has run out.
    const bool usedSkills = std::exchange(rider.usesSkills, false);
    const bool isQuiet = rider.rideUntil(
        [&] {
            if (eachFrame)
                eachFrame();
            return !scene().getCurrentAction() && !state.getActionQueue().getNextPlayableAction();
        },
        60);
    rider.usesSkills = usedSkills;
    return isQuiet;
}

bool BattleScreen::rideTo(BikeSceneState wanted)
{
    // `scene()` dereferences the running battle, so each frame tests first that there is one.
    return rider.rideUntil([&] { return BikeScene::getRunning() && scene().getSceneState() == wanted; });
}

}
