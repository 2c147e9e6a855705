/*
 * Holds the prompt that a lesson is showing and decides whether a touch may move the bike.
 * checkTutorialEvents takes prompts from the course as the bike reaches them, and update counts
 * how long one has been shown. A tap or swipe then ends it if it is the right answer, and
 * BattleScript is told of both start and end.
 */
#include "game/battle/ride/controller/RideLesson.h"

#include "game/base/callIfSet.h"
#include "game/battle/ride/BikeRide.h"
#include "game/battle/ride/TutorialManager.h"
#include "game/battle/rules/BattleScript.h"
#include "game/battle/stages/BikeNode.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"

namespace korvan {

namespace {
using enum TutorialEventMaster::Trigger;
}

void RideLesson::reset()
{
    // The time needs no reset, as executeTutorialEvent sets it to 0 with each new prompt.
    tutorialEvent = nullptr;
    tutorialControlEnabled = false;
}

void RideLesson::update(float dt)
{
    if (tutorialEvent)
        tutorialTime += dt;
}

void RideLesson::checkTutorialEvents()
{
    if (ride.course.getTutorialPartsCount() < 1)
        return;
    if (const auto* event = ride.course.popTutorialEvent(ride.motion.position.x))
        executeTutorialEvent(event->getTutorialEventMaster());

    if (auto* tutorial = TutorialManager::getInstance(); tutorial->getWaitingNovel()) {
        // Cleared before the callback, so one request starts the novel once.
        tutorial->setWaitingNovel(false);
        callIfSet(ride.events.playTutorialQuestStartNovel);
    }
}

bool RideLesson::executeTutorialEvent(const std::shared_ptr<TutorialEventMaster>& event)
{
    if (tutorialEvent || !event || event->getTrigger() == UNKNOWN)
        return false;
    tutorialEvent = event;
    tutorialTime = 0;
    BattleScript::ofRun().onPrompt(event);
    return true;
}

void RideLesson::finishTutorial()
{
    tutorialEvent = nullptr;
    BattleScript::ofRun().onPrompt(nullptr);
}

bool RideLesson::answerWithTap(bool goDown)
{
    if (!tutorialEvent)
        return !isSteering();
    // Read before finishTutorial drops the event, because the result still depends on it.
    const auto trigger = tutorialEvent->getTrigger();
    // On a split screen the hop is the only way to the drop that the lesson waits for.
    if (goDown)
        return trigger == SWIPE;
    if (trigger == SWIPE || trigger == SKILL || tutorialTime < ride.behavior.getTapDisableTimeOnTutorial())
        return false;

    if (trigger == YOU_HAVE_CONTROL)
        enableTutorialControl();
    finishTutorial();
    return trigger == TAP;
}

bool RideLesson::answerWithSwipe()
{
    // A swipe during a prompt for something else leaves that prompt standing, and moves the bike
    // only if the player has control.
    if (!tutorialEvent || tutorialEvent->getTrigger() != SWIPE)
        return !isSteering();
    finishTutorial();
    ride.bike->runFirstJumpAction();
    BattleVoiceEngine::getInstance()->play(ride.token, BattleVoiceEngine::JUMP);
    return true;
}

bool RideLesson::isSteering() const
{
    return ride.course.getTutorialPartsCount() > 0 && !tutorialControlEnabled;
}

}
