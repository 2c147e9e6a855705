/*
 * Holds what a state request needs beyond setting nextState: callbacks tied to the scene's life, a
 * message and a retry state stored before ERROR is requested, and the test whether a touch counts.
 */
#include "game/title/scene/TitleMachine.h"

#include "game/app/loading/describeStorageShortage.h"
#include "game/title/OpeningManager.h"

namespace korvan {

using enum TitleState;

TitleMachine::Callback TitleMachine::requesting(TitleState state)
{
    return whileAlive(&scene, [this, state] { request(state); });
}

void TitleMachine::fail(const std::string& message, TitleState retry)
{
    errorMessage = message;
    retryState = retry;
    request(ERROR);
}

void TitleMachine::failAndOfferRetry(TitleState retry, int64_t neededBytes)
{
    fail(getFailureText("dialog_retry_minus_one", neededBytes), retry);
}

void TitleMachine::doBackToTitle()
{
    OpeningManager::getInstance()->returnToTitle(isReturnFromOpening);
}

bool TitleMachine::isWaitingForPlayer() const
{
    const bool isAtPrompt = currentState == SHOW_START_BUTTON || currentState == IDLE || currentState == GOOGLE_PLAY;
    // A request still pending counts as busy: at IDLE with ERROR requested, this is already false.
    return isAtPrompt && nextState == currentState && !isStartTapped;
}

}
