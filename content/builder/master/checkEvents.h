#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// Throws for a raid or a duel that would be paid for and come to nothing: a duel without a score, and a quest with
// a limit of its own.
void checkEvents(const MasterSources& sources);

}
