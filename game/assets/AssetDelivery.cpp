/*
 * Brings the asset system from the packaged list to the downloaded ones. start() connects
 * downloader, storage and texture choice, then loads the packaged list. adoptNewList() loads a
 * waiting list and records its UUID as the asset version, from which the download address is
 * built. loadDownloadedLists() loads the current list and, if a new one waits, upgrades to it and
 * moves its file into the current one's place.
 */
#include "game/assets/AssetDelivery.h"

#include "engine/files/Files.h"
#include "engine/files/UnusableFiles.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/assets/download/AutoAssetFileDownloader.h"
#include "game/userdata/appdata/AppDataVersion.h"
#include "game/userdata/storage/LocalStorage.h"

namespace korvan {

using autoasset::AutoAsset;

namespace {

constexpr int CONCURRENT_DOWNLOADS = 6;
constexpr char PACKAGED_LIST[] = "preload/asset_master.bin";
constexpr char PACKAGED_FILES[] = "preload/files/";

struct CompressedTextures {
    std::string_view extension;
    const char* environment;
};

// The first that the driver has decides.
constexpr CompressedTextures COMPRESSED_TEXTURES[] = {
    { "GL_IMG_texture_compression_pvrtc", "pvr" },
    { "GL_AMD_compressed_ATC_texture", "ktx" },
    { "GL_ATI_texture_compression_atitc", "ktx" },
};

AutoAsset& assets()
{
    return *AutoAsset::getInstance();
}

void connectDownloader()
{
    // Never deleted, because the callback bound below keeps this bare pointer.
    static auto* downloader = new AutoAssetFileDownloader;
    downloader->start();
    assets().setBeginFileDownloadCallback(std::bind_front(&AutoAssetFileDownloader::download, downloader));
    AssetFileUtils::setPauseAssetDownloadCallback([] { assets().pause(); });
    AssetFileUtils::setResumeAssetDownloadCallback([] { assets().resume(); });
}

// A list that stayed although it is damaged would fail every start from now on.
bool loadOrDelete(const std::string& path, AutoAsset::MasterType slot)
{
    if (assets().loadMaster(path, slot))
        return true;
    AssetFileUtils::deleteFile(path);
    return false;
}

// The files of a list lie on the content host in a folder named after its UUID.
bool fetchFilesOf(AutoAsset::MasterType slot)
{
    const std::string uuid = assets().getMasterUUID(slot);
    // A list without a UUID leaves the stored version alone, and an unchanged UUID is not written
    // again. The version has to be stored before the prefix is set, because getBaseAssetUrl reads
    // it back.
    const bool isNew = !uuid.empty() && uuid != AppDataVersion::getAutoAssetDataVersion();
    if (isNew && !AppDataVersion::setAutoAssetDataVersion(uuid))
        return false;
    assets().setUrlPrefix(AssetFileUtils::getBaseAssetUrl());
    return true;
}

bool upgradeToNewList()
{
    const std::string newList = AssetFileUtils::getNewDefinitionPath();
    // Each step runs only if the one before succeeded, so a list that fails to load or upgrade
    // never replaces the current file.
    return loadOrDelete(newList, AutoAsset::MASTER_NEW) && assets().upgradeAssetMaster()
        && AssetFileUtils::moveFile(newList, AssetFileUtils::getCurrentDefinitionPath())
        && assets().prepareLocalState(AssetFileUtils::getLocalStatePath());
}

}

std::string AssetDelivery::chooseTextureEnvironment(std::string_view extensions)
{
    // The spaces around both strings make only whole names match, the first and last included.
    // Otherwise a longer name that merely begins with a listed one would count.
    const std::string names = fmt::format(" {} ", extensions);
    // The table's order decides, not the driver's: a driver that names ATC first and PVRTC second
    // still gets "pvr".
    for (const auto& [extension, environment] : COMPRESSED_TEXTURES) {
        if (names.find(fmt::format(" {} ", extension)) != names.npos)
            return environment;
    }
    return "def";
}

bool AssetDelivery::start(const std::string& textureEnvironment)
{
    connectDownloader();
    engine::files::listenForUnusable([](const std::string& path) { assets().distrustDownload(path); });
    assets().setConcurrentDownload(CONCURRENT_DOWNLOADS);
    assets().setStoragePath(AssetFileUtils::getAutoAssetFilePath());
    assets().setPreloadPath(PACKAGED_FILES);
    // OWN_ROOM is held back from downloads: with 500 free and 100 held back, 400 are reported.
    assets().setSystemFreeSizeCallback(
        [] { return LocalStorage::getInstance()->getAvailableSize() - LocalStorage::OWN_ROOM; });
    assets().addEnvironment("android");
    assets().addEnvironment(textureEnvironment);
    return assets().loadMaster(PACKAGED_LIST, AutoAsset::MASTER_PRELOAD);
}

// The file stays where it is; loadDownloadedLists finds it there and completes the upgrade.
bool AssetDelivery::adoptNewList()
{
    return loadOrDelete(AssetFileUtils::getNewDefinitionPath(), AutoAsset::MASTER_NEW)
        && fetchFilesOf(AutoAsset::MASTER_NEW);
}

bool AssetDelivery::loadDownloadedLists()
{
    if (const std::string currentList = AssetFileUtils::getCurrentDefinitionPath(); engine::files::exists(currentList))
        loadOrDelete(currentList, AutoAsset::MASTER_CURRENT);
    bool isReady = assets().prepareLocalState(AssetFileUtils::getLocalStatePath());
    if (engine::files::exists(AssetFileUtils::getNewDefinitionPath()))
        isReady = upgradeToNewList();
    return isReady && fetchFilesOf(AutoAsset::MASTER_CURRENT);
}

}
