#pragma once

#include "content/builder/Build.h"

namespace content {

// Both give the bytes of one PNG on which many pictures stand side by side over their names.

std::string drawContactSheet(const Build& build, const std::vector<Path>& pictures);

// Every look with its default settings, and every icon.
std::string drawCatalogue(const Build& build);

}
