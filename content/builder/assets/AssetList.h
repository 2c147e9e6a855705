#pragma once

#include "game/assets/list/FileInfo.h"

#include <map>
#include <string>
#include <vector>

namespace content {

// An asset list in the making: what autoasset::Reader will read.
struct AssetList {
    struct Variant {
        std::string environment;
        std::string name;
    };

    std::map<std::string, autoasset::FileInfo> files;
    std::map<std::string, std::vector<std::string>> related;
    std::map<std::string, std::vector<Variant>> variants; // the first one whose environment is active wins
    uint32_t timestamp = 0;

    // Lists a file with the size and checksum of these bytes.
    autoasset::FileInfo& add(const std::string& name, std::string_view bytes);

    // The list's file. Its UUID is derived from all the rest, so the same contents always give the same version.
    std::string toBytes() const;
};

}
