#pragma once

#include "content/builder/master/MasterSources.h"

namespace content {

// Throws for all rows whose "?" would open an empty page.
void checkHelpPages(const MasterSources& sources);

}
