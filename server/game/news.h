// News that an answer tells once. Its record remembers by which calls, so that they are told again while the device may
// not have heard any of those.
#pragma once

#include "server/game/Call.h"

namespace server {

void noteTold(const Call& call, const Row& news);

bool isUnheard(const Call& call, const Row& news);

// For news that was told and that the device has heard for sure.
bool isHeard(const Call& call, const Row& news);

}
