#pragma once

#include "content/builder/Build.h"

namespace content {

// Every step, in the order in which they run.
std::span<const Step> getSteps();

void copyPlainFiles(Build& build);
void buildTextTable(Build& build);
void deliverAssets(Build& build);

}
