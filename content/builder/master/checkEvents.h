#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// Throws for a raid or a duel that would be paid for and come to nothing: a boss without time to be fought, a duel
// without a score, a quest for riders in company, and a campaign that says nothing about its price.
void checkEvents(const MasterSources& sources);

}
