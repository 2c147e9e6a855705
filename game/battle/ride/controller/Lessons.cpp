#include "game/battle/ride/BikeActionController.h"

#include "game/base/callIfSet.h"
#include "game/battle/ride/BikeMapSequence.h"
#include "game/battle/ride/TutorialManager.h"
#include "game/battle/rules/BattleScript.h"

// A lesson's road steers the bike, until the player has been given control.
namespace korvan {

bool BikeActionController::isSteeredByTutorial() const
{
    return mapSequence->getTutorialPartsCount() > 0 && !tutorialControlEnabled;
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
    BattleScript::ofRun().onPrompt(event);
    return true;
}

void BikeActionController::finishTutorial()
{
    tutorialEvent = nullptr;
    BattleScript::ofRun().onPrompt(nullptr);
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

}
