/*
 * Passes touches on to the motion, unless the ride is ending or a lesson keeps the bike from the
 * player.
 */
#include "game/battle/ride/BikeActionController.h"

#include "game/battle/ride/touch/BikeTouchController.h"
#include "game/battle/stages/BikeNode.h"
#include "game/master/tutorial/TutorialEventMaster.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"

namespace korvan {

void BikeActionController::updateActionControllerTouchState(float dt)
{
    if (tutorialEvent)
        tutorialTime += dt;
    touchController->updateTouch(dt, getRideState() == RideState::OnGround);
}

bool BikeActionController::onJumpHandler(bool goDown, float delay)
{
    // While a prompt is shown, its answer alone decides; the steering check counts only without
    // one.
    if (endingMode || (tutorialEvent ? !answerTutorialEventWithTap(goDown) : isSteeredByTutorial()))
        return false;
    return (!goDown || motion.canGoDownAfterJumping(delay)) && motion.jump();
}

void BikeActionController::onGoDownHandler(bool force)
{
    if (endingMode)
        return;
    // The right answer to a swipe prompt goes on to goDown below, even while the lesson still
    // steers.
    if (tutorialEvent && tutorialEvent->getTrigger() == TutorialEventMaster::SWIPE) {
        finishTutorial();
        bike->runFirstJumpAction();
        BattleVoiceEngine::getInstance()->play(assetToken, BattleVoiceEngine::JUMP);
    } else if (isSteeredByTutorial()) {
        return;
    }
    motion.goDown(force);
}
}
