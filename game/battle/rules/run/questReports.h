#pragma once

#include "game/base/Json.h"

// What the server is told of a run when it ends or goes on after a defeat.
namespace korvan {

class BikeState;
class GameServerRequest;

namespace questReports {

// These two also settle the run: from then on it is won, with the missions that it has cleared, or lost.
std::shared_ptr<GameServerRequest> buildWin(BikeState& run);
std::shared_ptr<GameServerRequest> buildLoss(BikeState& run);

std::shared_ptr<GameServerRequest> buildRetry(const BikeState& run);

// The run in figures.
JsonPtr buildLog(const BikeState& run);

}

}
