#pragma once

#include "game/userdata/appdata/AppDataDAO.h"

#include <mutex>

namespace korvan {

// Texts by key that the device remembers across restarts: versions, the last signature, snapshots of interrupted work.
// Any thread may call it, and a reader never waits for the disk.
class AppData {
public:
    static AppData* getInstance();

    // Forgets what it holds and loads every stored key.
    void init();

    // "" when the key is absent.
    std::string get(const std::string& key) const;

    // True when the value is on the disk; this run sees it either way. An empty value is never written, so the old one
    // is back after a restart: only `deleteData` removes a key for good.
    bool put(const std::string& key, const std::string& value);

    bool deleteData(const std::string& key);

private:
    std::mutex diskMutex; // taken first, so that files and values change in the same order
    AppDataDAO dao;
    mutable std::mutex valuesMutex;
    std::map<std::string, std::string> values;
};

}
