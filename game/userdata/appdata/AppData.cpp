#include "game/userdata/appdata/AppData.h"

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
}

std::string AppData::get(const std::string& key) const
{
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
    }
    return dao.insertOrUpdate(key, value);
}

bool AppData::deleteData(const std::string& key)
{
    std::lock_guard diskLock(diskMutex);
    {
        std::lock_guard lock(valuesMutex);
        values.erase(key);
    }
    return dao.deleteByIdentifier(key);
}

}
