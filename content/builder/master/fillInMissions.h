#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// A mission that forbids skills, but names none, gets the ids of all that a player can use.
void fillInMissions(const MasterSources& sources);

}
