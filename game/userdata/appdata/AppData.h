#pragma once

#include "game/userdata/appdata/AppDataDAO.h"

#include <functional>
#include <memory>
#include <mutex>

namespace korvan {

// Texts by key that the device remembers across restarts: versions, the last signature, snapshots of interrupted work.
// Any thread may call it, and a reader never waits for the disk.
class AppData {
public:
    using Render = std::function<std::string()>;

    static AppData* getInstance();

    // Forgets what it holds and loads every stored key.
    void init();

    // "" when the key is absent.
    std::string get(const std::string& key) const;

    // True when the value is on the disk; this run sees it either way. An empty value is never written, so the old one
    // is back after a restart: only `deleteData` removes a key for good.
    bool put(const std::string& key, const std::string& value);

    // For a frame that can't wait: the text is made and written on a queue, unless the key is put or deleted before.
    // Readers see it at once, so `render` must be safe to call from any thread, and more than once.
    void putLater(const std::string& key, Render render);

    bool deleteData(const std::string& key);

private:
    std::shared_ptr<const Render> findPending(const std::string& key) const;
    void writePending(const std::string& key);

    std::mutex diskMutex; // taken first, so that files and values change in the same order
    AppDataDAO dao;
    mutable std::mutex valuesMutex;
    std::map<std::string, std::string> values;
    std::map<std::string, std::shared_ptr<const Render>> pending; // newer than the values
};

}
