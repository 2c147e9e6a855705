#include "game/userdata/storage/LocalStorageAndroid.h"

#include "engine/device/Jni.h"

namespace korvan {

namespace {
constexpr char ACTIVITY[] = "net/quorlith/velmoria/KorvanActivity";

std::string askForDirectory(const char* method)
{
    return engine::jni::callStatic<std::string>(ACTIVITY, method, "()Ljava/lang/String;");
}

std::string inDirectory(const std::string& directory, const std::string& name)
{
    return name.empty() ? directory : directory + "/" + name;
}
}

LocalStorage* LocalStorage::getInstance()
{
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
    return engine::jni::callStatic<int64_t>(ACTIVITY, "getAvailableSize", "()Ljava/lang/Long;");
}

}
