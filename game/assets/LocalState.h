#pragma once

#include "game/assets/list/NameIndex.h"

#include <deque>
#include <string>

namespace autoasset {

// The record of which downloaded files lie intact in storage, valid for one packaged and one current asset list.
// On disk it is the two lists' UUIDs and then one name a line, so that noting a download is a single append.
// Only `addFileAndSave`, `reset` and `save` write.
class LocalState {
public:
    // Loads the record, when there is one.
    explicit LocalState(std::string path);
    LocalState(const LocalState&) = delete;
    LocalState& operator=(const LocalState&) = delete;

    const std::string& getPreloadUUID() const { return preloadUUID; }
    void setPreloadUUID(const std::string& uuid) { preloadUUID = uuid; }
    const std::string& getCurrentUUID() const { return currentUUID; }
    void setCurrentUUID(const std::string& uuid) { currentUUID = uuid; }

    bool fileExists(const HashedName& name) const;
    void expect(const HashedName& name) const { index.expect(name); }
    void addFileAndSave(const std::string& name);
    // False when the name wasn't recorded.
    bool deleteFile(const std::string& name);

    void reset();
    bool save();

private:
    void load();
    bool insert(const std::string& name);
    bool append(const std::string& name) const;

    std::string path;
    std::string preloadUUID;
    std::string currentUUID;
    std::deque<std::string> names; // all that were ever recorded; the index points into them
    std::vector<bool> isRecorded; // by their position
    NameIndex index;
    bool canAppend = false; // the file on disk ends in a whole line, and belongs to these lists
};

}
