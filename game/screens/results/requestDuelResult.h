#pragma once

#include "game/ui/layers/LoadingLayer.h"

namespace korvan {

// Has the server settle the player's duel. What that has changed and brought waits in DeathPartyResult, for
// BikeDeathPartyResultScene to show. Without `onFailure`, the standard dialogs tell of one.
void requestDuelResult(std::function<void()> onSettled, LoadingLayer::AnswerCallback onFailure = {});

}
