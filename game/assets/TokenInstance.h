#pragma once

#include "game/assets/list/NameIndex.h"

#include <cstdint>
#include <set>
#include <string>
#include <string_view>

namespace autoasset {

// The files granted to one request: variants resolved, related files included, all of them on the device.
// A token from before a reset of the asset system (an older generation) resolves nothing, until it is renewed.
class TokenInstance {
public:
    TokenInstance(unsigned generation, std::set<std::string> granted) { renew(generation, std::move(granted)); }
    TokenInstance(const TokenInstance&) = delete;
    TokenInstance& operator=(const TokenInstance&) = delete;

    void renew(unsigned newGeneration, std::set<std::string> granted)
    {
        generation = newGeneration;
        files = std::move(granted);
        index = NameIndex(std::vector<std::string_view>(files.begin(), files.end()));
    }

    // From now on it also grants what another of its generation does.
    void widen(const TokenInstance& other)
    {
        if (other.generation != generation)
            return;
        std::set<std::string> granted = files;
        granted.insert(other.files.begin(), other.files.end());
        renew(generation, std::move(granted));
    }

    unsigned getGeneration() const { return generation; }
    const std::set<std::string>& getFiles() const { return files; }
    bool isFileAvailable(const HashedName& name) const { return index.find(name).has_value(); }

    int64_t getDownloadedSize() const { return downloadedSize; }
    void addDownloadSize(int64_t bytes) { downloadedSize += bytes; }

private:
    unsigned generation = 0;
    std::set<std::string> files;
    NameIndex index;
    int64_t downloadedSize = 0;
};

}
