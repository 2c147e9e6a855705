#pragma once

#include "server/game/Call.h"

namespace server {

// For a call that is repeated, because its answer was lost: sends the first answer, with the player's rows as they are
// now.
void answerAgain(Call& call, const Row& first);

}
