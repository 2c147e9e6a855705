#pragma once

#include "content/builder/assets/AssetList.h"

#include <filesystem>

namespace content {

// Lists every file below a folder, and works out the rest from the files themselves:
// - the kind, from the ending;
// - the related files: whichever others a font, sheet, particle system, animation or layout names in its text;
// - a lock on a file that finds its pictures beside itself, so that they can't lie apart on the device;
// - variants: "sky@pvr.png" is what "sky.png" stands for in the environment "pvr".
AssetList catalogue(const std::filesystem::path& folder);

// The files of `list` whose names match one of the shell patterns, and all that they need.
AssetList selectFiles(const AssetList& list, const std::vector<std::string>& patterns);

}
