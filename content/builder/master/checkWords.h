#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// Throws for all words that the game and its server don't know, in the fields by which a price, a reward, a condition
// or a skill would come to nothing.
void checkWords(const MasterSources& sources);

}
