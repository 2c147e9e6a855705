#include "game/battle/ride/BikeActionController.h"

#include "game/base/callIfSet.h"
#include "game/battle/ride/BikeMapSequence.h"
#include "game/battle/ride/TutorialManager.h"
#include "game/battle/ride/touch/BikeTouchController.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/stages/BikeNode.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"
#include "game/title/OpeningManager.h"

namespace korvan {

void BikeActionController::updateActionControllerTouchState(float dt)
{
    if (tutorialEvent)
        tutorialTime += dt;
    touchController->updateTouch(dt, getRideState() == RideState::OnGround);
}

bool BikeActionController::isSteeredByTutorial() const
{
    return mapSequence->getTutorialPartsCount() > 0 && !tutorialControlEnabled;
}

bool BikeActionController::onJumpHandler(bool goDown, float delay)
{
    if (endingMode || (tutorialEvent ? !answerTutorialEventWithTap(goDown) : isSteeredByTutorial()))
        return false;
    if (goDown && !motion.canGoDownAfterJumping(delay))
        return false;
    return !OpeningManager::getInstance()->isStopState(battle.getQuest()->getQuestId()) && motion.jump();
}

// True when the touch is also to be a jump.
bool BikeActionController::answerTutorialEventWithTap(bool goDown)
{
    using enum TutorialEventMaster::Trigger;
    const auto trigger = tutorialEvent->getTrigger();
    // On a split screen the hop is the only way to the drop that the lesson waits for.
    if (goDown)
        return trigger == SWIPE;
    if (trigger == SWIPE || trigger == SKILL || tutorialTime < behavior.getTapDisableTimeOnTutorial())
        return false;

    if (trigger == YOU_HAVE_CONTROL)
        enableTutorialControl();
    finishTutorial();
    return trigger == TAP;
}

void BikeActionController::onGoDownHandler(bool force)
{
    if (endingMode)
        return;
    if (tutorialEvent && tutorialEvent->getTrigger() == TutorialEventMaster::SWIPE) {
        finishTutorial();
        bike->runFirstJumpAction();
        BattleVoiceEngine::getInstance()->play(assetToken, BattleVoiceEngine::JUMP);
    } else if (isSteeredByTutorial()) {
        return;
    }
    motion.goDown(force);
}

void BikeActionController::checkTutorialEvents()
{
    if (mapSequence->getTutorialPartsCount() < 1)
        return;
    if (const auto* event = mapSequence->popTutorialEvent(motion.position.x))
        executeTutorialEvent(event->getTutorialEventMaster());

    if (auto* tutorial = TutorialManager::getInstance(); tutorial->getWaitingNovel()) {
        tutorial->setWaitingNovel(false);
        callIfSet(callbacks.playTutorialQuestStartNovel);
    }
}

bool BikeActionController::executeTutorialEvent(const std::shared_ptr<TutorialEventMaster>& event)
{
    if (tutorialEvent || !event || event->getTrigger() == TutorialEventMaster::UNKNOWN)
        return false;
    tutorialEvent = event;
    tutorialTime = 0;
    callIfSet(callbacks.onTutorialStarted, event);
    return true;
}

void BikeActionController::finishTutorial()
{
    tutorialEvent = nullptr;
    callIfSet(callbacks.onTutorialFinished);
}

}
