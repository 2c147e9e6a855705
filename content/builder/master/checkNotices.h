#pragma once

#include "content/builder/master/References.h"

namespace content {

// Throws for the first row with a notice that has no page.
void checkNotices(const MasterSources& sources, const References::HasFile& hasFile);

}
