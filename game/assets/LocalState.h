#pragma once

#include <string>
#include <string_view>
#include <unordered_set>

namespace autoasset {

// The record of which downloaded files lie intact in storage, valid for one packaged and one current asset list.
// On disk it is the two lists' UUIDs and then one name a line, so that noting a download is a single append.
// Only `addFileAndSave`, `reset` and `save` write.
class LocalState {
public:
    // Loads the record, when there is one.
    explicit LocalState(std::string path);

    const std::string& getPreloadUUID() const { return preloadUUID; }
    void setPreloadUUID(const std::string& uuid) { preloadUUID = uuid; }
    const std::string& getCurrentUUID() const { return currentUUID; }
    void setCurrentUUID(const std::string& uuid) { currentUUID = uuid; }

    bool fileExists(std::string_view name) const { return files.contains(name); }
    void addFileAndSave(const std::string& name);
    // False when the name wasn't recorded.
    bool deleteFile(const std::string& name) { return files.erase(name) > 0; }

    void reset();
    bool save();

private:
    struct NameHash {
        using is_transparent = void;

        // Not noexcept on purpose: the set then keeps each name's hash, instead of rehashing those it walks past.
        size_t operator()(std::string_view name) const { return std::hash<std::string_view>()(name); }
    };

    void load();
    bool append(const std::string& name) const;

    std::string path;
    std::string preloadUUID;
    std::string currentUUID;
    std::unordered_set<std::string, NameHash, std::equal_to<>> files;
    bool canAppend = false; // the file on disk ends in a whole line, and belongs to these lists
};

}
