/*
 * Answers reads from a copy in memory while writes go on to the disk. `diskMutex` puts the writers
 * in order, and `valuesMutex` guards the two maps for short moments only. `init` has to run before
 * stored keys can be read. A late text waits in `pending`, where readers look first, until its
 * queued task moves it to `values`.
 */
#include "game/userdata/appdata/AppData.h"

#include "engine/dispatch/Queue.h"

namespace korvan {

AppData* AppData::getInstance()
{
    static auto* instance = new AppData;
    return instance;
}

void AppData::init()
{
    std::lock_guard diskLock(diskMutex);
    std::map<std::string, std::string> stored;
    dao.findAll(stored);

    std::lock_guard lock(valuesMutex);
    values = std::move(stored);
    pending.clear();
}

std::string AppData::get(const std::string& key) const
{
    if (const auto render = findPending(key))
        return (*render)();

    std::lock_guard lock(valuesMutex);
    auto found = values.find(key);
    return found == values.end() ? "" : found->second;
}

bool AppData::put(const std::string& key, const std::string& value)
{
    std::lock_guard diskLock(diskMutex);
    {
        std::lock_guard lock(valuesMutex);
        values[key] = value;
        pending.erase(key);
    }
    return dao.insertOrUpdate(key, value);
}

void AppData::putLater(const std::string& key, Render render)
{
    {
        std::lock_guard lock(valuesMutex);
        pending[key] = std::make_shared<const Render>(std::move(render));
    }
    // Two calls for one key before the queue runs leave two tasks: the first writes the newer
    // text, the second finds nothing pending.
    engine::serialQueue("App Data").async([this, key] { writePending(key); });
}

std::shared_ptr<const AppData::Render> AppData::findPending(const std::string& key) const
{
    std::lock_guard lock(valuesMutex);
    auto found = pending.find(key);
    return found == pending.end() ? nullptr : found->second;
}

void AppData::writePending(const std::string& key)
{
    std::lock_guard diskLock(diskMutex);
    const auto render = findPending(key);
    if (!render)
        return;

    // Runs without `valuesMutex`, so readers go on, but under `diskMutex`: a render must not call
    // `put`, `deleteData` or `init`.
    const std::string value = (*render)();
    {
        std::lock_guard lock(valuesMutex);
        values[key] = value;
        // `putLater` may have replaced the render meanwhile, and the newer one then stays for its
        // own task. `at` finds the key, because whoever erases it holds `diskMutex`.
        if (pending.at(key) == render)
            pending.erase(key);
    }
    dao.insertOrUpdate(key, value);
}

bool AppData::deleteData(const std::string& key)
{
    std::lock_guard diskLock(diskMutex);
    {
        std::lock_guard lock(valuesMutex);
        values.erase(key);
        pending.erase(key);
    }
    return dao.deleteByIdentifier(key);
}

}
