#pragma once

#include "content/builder/source/Scope.h"

namespace content {

// The SVG of the look `text`: its lines as outlines in the box, made smaller where they wouldn't fit.
std::string drawLettering(const Scope& settings);

}
