// The half of the asset system that turns a request into a token, by way of downloads where it must.
#include "game/assets/AutoAsset.h"

#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "game/assets/LocalState.h"
#include "game/assets/TokenInstance.h"
#include "game/assets/list/CRC32.h"
#include "game/assets/list/Reader.h"

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <iterator>

namespace autoasset {

namespace {

constexpr std::chrono::milliseconds LONGEST_RECOVERY(500); // beyond that, the game would seem to hang

int64_t sizeOnDisk(const std::string& path)
{
    std::error_code error;
    const auto size = std::filesystem::file_size(path, error);
    return error ? 0 : int64_t(size);
}

}

bool AutoAsset::isReady() const
{
    return getMasterLoaded(MASTER_PRELOAD) && getMasterLoaded(MASTER_CURRENT) && localState;
}

AutoAsset::Token AutoAsset::requestAssets(
    const Names& names, Dispatcher::Priority priority, int64_t* shortage, Progress onProgress, Completion onDone)
{
    if (!names.empty() && !isReady()) {
        if (onDone)
            onDone(false, nullptr);
        return nullptr;
    }

    const Token token = issueToken(names);
    const bool isAwaited = priority >= Dispatcher::PRIORITY_SCREEN;
    if (isAwaited)
        distrustLost(token->getFiles());
    Names downloads = collectDownloads(token->getFiles());
    if (isAwaited)
        recoverStored(downloads);
    if (downloads.empty())
        return token;

    int64_t totalSize = 0;
    for (const std::string& name : downloads)
        totalSize += lists.getInfo(name).size;
    const int64_t missingBytes = getShortage(downloads, totalSize);
    if (missingBytes <= 0)
        download(downloads, totalSize, priority, token, onProgress, onDone);
    else if (shortage)
        *shortage = missingBytes;
    return nullptr;
}

AutoAsset::Token AutoAsset::issueToken(const Names& names)
{
    if (tokens.size() >= mostTokensKept) {
        std::erase_if(tokens, [](const auto& token) { return token.expired(); });
        mostTokensKept = std::max(mostTokensKept, 2 * tokens.size());
    }
    auto token = std::make_shared<TokenInstance>(generation, lists.collectFiles(names));
    tokens.push_back(token);
    return token;
}

// A phone that cleans up may have taken files of which the record still tells. To look for them takes some microseconds
// each, so what is asked for ahead of need, amid the frames of another screen, goes by the record.
void AutoAsset::distrustLost(const Names& files)
{
    Names lost;
    std::ranges::copy_if(files, std::inserter(lost, lost.end()),
        [this](const std::string& name) { return isStored(name) && !engine::files::exists(getStoragePath() + name); });
    distrust(std::move(lost));
}

AutoAsset::Names AutoAsset::collectDownloads(const Names& granted) const
{
    Names downloads;
    for (const std::string& name : granted) {
        const auto info = lists.findInfo(name);
        if (!info) {
            engine::logWarning("{} is none in assets.", name);
            continue;
        }
        if (getLatestFileLocation(name) == LOCATION_REMOTE)
            downloads.insert(name);
        if (info->localLock)
            downloads.merge(getLocalLockedFiles(name));
    }
    return downloads;
}

// The packaged members of a locked group, when its other members aren't: they would mix two versions.
AutoAsset::Names AutoAsset::getLocalLockedFiles(const std::string& name) const
{
    Names packaged;
    bool hasDownloadedMember = false;
    for (const std::string& member : lists.get(lists.getInForce())->getRelatedFiles(name, false)) {
        const std::string_view variant = lists.resolveVariant(member);
        const FileLocation location = getLatestFileLocation(variant);
        if (location == LOCATION_PRELOAD)
            packaged.emplace(variant);
        else if (location != LOCATION_NONE)
            hasDownloadedMember = true;
    }
    return hasDownloadedMember ? packaged : Names();
}

// After an update of the application the record begins anew, though most files still lie there. The downloader would
// come upon six of them in a frame; here a frame has room for hundreds.
void AutoAsset::recoverStored(Names& downloads)
{
    const auto end = std::chrono::steady_clock::now() + LONGEST_RECOVERY;
    std::erase_if(downloads,
        [&](const std::string& name) { return std::chrono::steady_clock::now() < end && tryRecoveringFile(name); });
}

bool AutoAsset::tryRecoveringFile(const std::string& name)
{
    const FileInfo wanted = lists.getInfo(name);
    const std::string path = getStoragePath() + name;
    if (sizeOnDisk(path) != wanted.size || CRC32::execute(path) != wanted.crc32)
        return false;
    recordDownload(name);
    return true;
}

int64_t AutoAsset::getShortage(const Names& downloads, int64_t totalSize) const
{
    const int64_t freeSize = queryFreeSize ? queryFreeSize() : totalSize;
    if (totalSize <= freeSize)
        return 0;

    // An unrecorded copy is either found intact or overwritten: its room isn't needed a second time.
    for (const std::string& name : downloads)
        totalSize -= std::min<int64_t>(sizeOnDisk(getStoragePath() + name), lists.getInfo(name).size);
    return totalSize > 0 ? totalSize - freeSize : 0;
}

void AutoAsset::download(const Names& names, int64_t totalSize, Dispatcher::Priority priority, const Token& token,
    const Progress& onProgress, const Completion& onDone)
{
    auto onFile = [this, token, totalSize, onProgress](const std::string& name) {
        token->addDownloadSize(lists.getInfo(name).size);
        if (onProgress)
            onProgress(totalSize > 0 ? std::min(float(token->getDownloadedSize()) / float(totalSize), 1.0f) : 1.0f);
    };
    auto onJobDone = [this, token, onProgress, onDone](bool success) {
        if (success && onProgress)
            onProgress(1.0f);
        const bool isGranted = success && isReady() && token->getGeneration() == generation;
        if (onDone)
            onDone(isGranted, isGranted ? token : nullptr);
    };
    dispatcher.scheduleJob(names, priority, onFile, onJobDone);
}

void AutoAsset::setBeginFileDownloadCallback(Transfer transfer)
{
    dispatcher.setBeginFileDownloadCallback(
        [this, transfer = std::move(transfer)](const std::string& name, const std::string& url,
            const std::string& localPath, Dispatcher::TransferCompletion done) {
            const auto wanted = lists.findInfo(name, MASTER_CURRENT);
            if (!wanted)
                return done(false);

            // An upgrade during the transfer makes what arrives the wrong version; the next attempt asks for the right
            // one.
            transfer(url, localPath, wanted->crc32, [this, name, crc32 = wanted->crc32, done](Arrival arrival) {
                done(lists.getInfo(name).crc32 == crc32 ? arrival : Arrival(false));
            });
        });
}

// A screen may have taken the file over while it waited for the downloader, and uses it by now.
void AutoAsset::recordDownload(const std::string& name)
{
    if (!localState || isStored(name))
        return;

    localState->addFileAndSave(name);
    const std::string path = getLocalAssetPath(name);
    if (onFileDownloaded && isPathSecure(path))
        onFileDownloaded(name, path);
}

}
