#pragma once

#include "server/game/Call.h"

namespace server {

// Closes the run that the request names, won or lost, alone or shared. Asked again, it answers the same and pays
// nothing.
void endRun(Call& call);

}
