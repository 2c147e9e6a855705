#pragma once

#include <functional>
#include <string>
#include <vector>

namespace korvan {

// Puts the downloaded asset list in force and gets what every screen needs. For the engine thread.
class StateAssetPreparation {
public:
    // Installs the list, prepares fonts, texts and the rich loading layer, and starts the background preload.
    // After a failure that has cost the list, the master data counts as outdated, since a new list comes with it.
    static void update(std::function<void(bool succeeded)> done, bool showLoading = true);

    // Names the fonts that should be on the device and aren't.
    static void checkFont(std::function<void(const std::vector<std::string>& missing)> done);
};

}
