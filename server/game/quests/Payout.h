#pragma once

#include "server/game/quests/Run.h"

namespace server {

// Pays a won run from its record, clears its quest and opens what follows. Of the request it believes only which of
// the drawn boxes were picked up and which of the quest's missions were met.
void payWin(Call& call, const Run& run);

// Opens what the loss of this quest opens.
void noteLoss(Call& call, const Run& run);

}
