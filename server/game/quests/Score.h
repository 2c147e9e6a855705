#pragma once

#include "server/game/quests/Run.h"

namespace server {

// What a ranking or a duel makes of the ride that the request's "score" reports: the score that the player was shown.
int64_t countScore(const Call& call, const Run& run);

}
