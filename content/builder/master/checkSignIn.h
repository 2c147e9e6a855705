#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// Throws for the first reward of the sign-in calendar that would bring nothing.
void checkSignIn(const MasterSources& sources);

}
