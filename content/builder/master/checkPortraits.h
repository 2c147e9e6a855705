#pragma once

#include "content/builder/master/References.h"

namespace content {

// Throws for the first unit or artifact without its two pictures. Code names them by the row's id, so no field leads
// to them.
void checkPortraits(const MasterSources& sources, const References::HasFile& hasFile);

}
