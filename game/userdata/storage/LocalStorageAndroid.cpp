/*
 * Gets the two data directories and the free space from the host's Java activity.
 * setupLocalStorage() stores the directories in static members, from which paths are then built
 * without asking again; before it has run they are empty, and a name would become a path at the
 * root.
 */
#include "game/userdata/storage/LocalStorageAndroid.h"

#include "game/platform/host/HostActivity.h"

namespace korvan {

namespace {
std::string askForDirectory(const char* method)
{
    return activity::call<std::string>(method, "()Ljava/lang/String;");
}

std::string inDirectory(const std::string& directory, const std::string& name)
{
    return name.empty() ? directory : directory + "/" + name;
}
}

LocalStorage* LocalStorage::getInstance()
{
    // Never deleted, so it outlasts whatever still uses it while the process ends.
    static auto* instance = new LocalStorageAndroid;
    return instance;
}

void LocalStorageAndroid::setupLocalStorage()
{
    _AssetDataDirectory = askForDirectory("getKorvanAssetDataDirectory");
    _JsonDirectory = askForDirectory("getKorvanJsonDirectory");
}

std::string LocalStorageAndroid::getAssetFilePath(const std::string& name) const
{
    return inDirectory(_AssetDataDirectory, name);
}

std::string LocalStorageAndroid::getJsonFilePath(const std::string& name) const
{
    return inDirectory(_JsonDirectory, name);
}

int64_t LocalStorageAndroid::getAvailableSize()
{
    return activity::call<int64_t>("getAvailableSize", "()Ljava/lang/Long;");
}

}
