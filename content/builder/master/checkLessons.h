#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// Refuses a lesson that nobody could finish.
void checkLessons(const MasterSources& sources);

}
