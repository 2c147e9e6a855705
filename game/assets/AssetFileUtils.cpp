/*
 * Helpers for asset names, paths and addresses, and for changing files on the device. Names are
 * looked up in the asset system, and the download address follows from the stored asset version.
 * Pausing and resuming go through two replaceable callbacks, so callers need not know the
 * downloader.
 */
#include "game/assets/AssetFileUtils.h"

#include "engine/files/Files.h"
#include "game/assets/AutoAsset.h"
#include "game/base/Deployment.h"
#include "game/base/Json.h"
#include "game/base/StringResource.h"
#include "game/userdata/appdata/AppDataVersion.h"
#include "game/userdata/storage/LocalStorage.h"

#include <cstdio>

namespace korvan {

using autoasset::AutoAsset;

namespace {
// Both start as functions that do nothing, because calling an empty std::function throws. A pause
// before the callbacks are set has no effect.
std::function<void()> pauseDownloads = [] {};
std::function<void()> resumeDownloads = [] {};
}

AssetNames AssetFileUtils::expandAssetFiles(const AssetNames& files)
{
    AssetNames expanded;
    for (const std::string& name : files)
        AutoAsset::getInstance()->enumerateRelatedFiles(name, [&](const auto& file, auto) { expanded.insert(file); });
    return expanded;
}

// Gives the sheet only if the asset lists know it, and otherwise the path unchanged. `found` may
// be null.
std::string AssetFileUtils::resolveCompressedTexturePath(const std::string& path, bool* found)
{
    const std::string sheet = path + SHEET_ENDING;
    const bool isListed = AutoAsset::getInstance()->getFileExists(sheet);
    if (found)
        *found = isListed;
    return isListed ? sheet : path;
}

bool AssetFileUtils::initializeStringResource(const std::string& path)
{
    // An unreadable file is parsed as empty text. Without a table, the strings loaded before stay
    // as they are.
    const JsonPtr table = json::parse(engine::files::read(path).value_or(""));
    if (table)
        StringResource::getInstance()->init(table.get());
    return table != nullptr;
}

std::string AssetFileUtils::getAssetBasePath()
{
    // Asked for once and kept for the rest of the run. "/data/a" becomes "/data/a/", while an
    // empty folder stays empty, since a slash alone would mean the root.
    static const std::string folder = LocalStorage::getInstance()->getAssetFilePath("");
    return folder.empty() || folder.ends_with('/') ? folder : folder + '/';
}

std::string AssetFileUtils::getBaseAssetUrl()
{
    const std::string version = AppDataVersion::getAutoAssetDataVersion();
    // Without a stored version there is no folder to name, so the address is empty.
    return version.empty() ? "" : Deployment::current().getContentEndpoint() + "assets/" + version + '/';
}

bool AssetFileUtils::deleteFile(const std::string& path)
{
    // Also false when there was no such file.
    return std::remove(path.c_str()) == 0;
}

bool AssetFileUtils::deleteDirectory(const std::string& path)
{
    return engine::files::removeTree(path);
}

bool AssetFileUtils::copyFile(const std::string& source, const std::string& target)
{
    return engine::files::copy(source, target);
}

bool AssetFileUtils::moveFile(const std::string& source, const std::string& target)
{
    // A bare file name is refused, as it names no folder to create.
    if (target.find('/') == target.npos)
        return false;
    createDirectory(engine::files::folderOf(target));
    // On Android, rename replaces an existing target in one step but fails between file systems. A
    // folder that could not be created shows up here as a failure too.
    return std::rename(source.c_str(), target.c_str()) == 0;
}

bool AssetFileUtils::createDirectory(const std::string& path)
{
    return engine::files::createDirectories(path);
}

void AssetFileUtils::pauseAssetDownload()
{
    pauseDownloads();
}

void AssetFileUtils::resumeAssetDownload()
{
    resumeDownloads();
}

void AssetFileUtils::setPauseAssetDownloadCallback(std::function<void()> callback)
{
    pauseDownloads = std::move(callback);
}

void AssetFileUtils::setResumeAssetDownloadCallback(std::function<void()> callback)
{
    resumeDownloads = std::move(callback);
}

}
