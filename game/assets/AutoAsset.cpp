/*
 * Turns asset names into local paths, and keeps the lists, the record of downloads and the tokens
 * in step with each other. A lookup picks the variant, compares the token's generation with the
 * current one, and prefers the stored copy to the packaged one. Tokens resolve once the packaged
 * list, the current list and the record are all there; without a token, the packaged list is
 * enough. Opening the record and upgrading the list change files as well as the record, in an
 * order meant for a process that may die halfway.
 */
#include "game/assets/AutoAsset.h"

#include "engine/base/Log.h"
#include "engine/files/Files.h"
#include "game/assets/LocalState.h"
#include "game/assets/TokenInstance.h"
#include "game/assets/list/Reader.h"

#include <algorithm>
#include <filesystem>
#include <iterator>

namespace autoasset {

namespace {

// Adds no separator, so the folder must end in a slash: "files/" and "a.png" give "files/a.png".
std::string joinPath(std::string_view folder, std::string_view name)
{
    std::string path;
    path.reserve(folder.size() + name.size());
    path.append(folder).append(name);
    return path;
}

// Names come out relative to `folder`, which must end in a slash for them to match the lists. A
// missing folder gives an empty set, and an error midway ends the walk with what was found so far.
AutoAsset::Names findFilesBelow(const std::string& folder)
{
    AutoAsset::Names names;
    std::error_code error;
    using Walk = std::filesystem::recursive_directory_iterator;
    for (Walk walk(folder, error); !error && walk != Walk(); walk.increment(error)) {
        if (!walk->is_directory(error))
            names.insert(walk->path().string().substr(folder.size()));
    }
    return names;
}

}

AutoAsset* AutoAsset::getInstance()
{
    static auto* instance = new AutoAsset;
    return instance;
}

AutoAsset::AutoAsset()
{
    dispatcher.setFileDownloadedCallback([this](const std::string& name) { recordDownload(name); });
}

// Defined here because the header only declares LocalState, and unique_ptr needs the whole type to
// delete it.
AutoAsset::~AutoAsset() = default;

void AutoAsset::setPreloadPath(const std::string& path)
{
    // Strips leading slashes: "//assets/" becomes "assets/". For a path of slashes alone the
    // search gives npos, which min() turns into the length, leaving "".
    preloadPath = path.substr(std::min(path.find_first_not_of('/'), path.size()));
}

void AutoAsset::forgetDownloads(const std::vector<std::string>& names)
{
    if (!localState)
        return;

    for (const std::string& name : names)
        localState->deleteFile(name);
    localState->save();
}

void AutoAsset::distrustDownload(const std::string& localPath)
{
    if (!isReady() || !localPath.starts_with(getStoragePath()))
        return;
    Names files;
    lists.addWithRelatedFiles(localPath.substr(getStoragePath().size()), files);
    // Drops the names that the record doesn't hold, so packaged files among the related ones are
    // left alone.
    std::erase_if(files, [this](const std::string& name) { return !isStored(name); });
    distrust(std::move(files));
}

void AutoAsset::distrust(Names files)
{
    if (files.empty())
        return;
    // The names are copied for the record first, since merge() moves them out of `files`.
    forgetDownloads({ files.begin(), files.end() });
    distrusted.merge(files);
}

bool AutoAsset::prepareLocalState(const std::string& path)
{
    if (!getMasterLoaded(MASTER_PRELOAD) || !getMasterLoaded(MASTER_CURRENT) || path.empty())
        return false;

    if (localState)
        localState->save();
    // The marks belong to the record that is being replaced.
    distrusted.clear();
    localState = std::make_unique<LocalState>(path);
    if (localState->getPreloadUUID() != getMasterUUID(MASTER_PRELOAD)
        || localState->getCurrentUUID() != getMasterUUID(MASTER_CURRENT)) {
        // Whoever dies before the last of these steps finds a record of no lists, and takes them all again.
        localState->reset();
        deleteNeedlessFiles();
        saveLocalStateForLoadedLists();
    }
    return true;
}

// Of the files in storage, those that the package brings by now, or that no list names any more.
void AutoAsset::deleteNeedlessFiles()
{
    const Names stored = findFilesBelow(getStoragePath());
    Names listed = stored;
    // Unlisted names would each draw a warning from collectDownloads().
    std::erase_if(listed, [this](const std::string& name) { return !lists.findInfo(name); });
    // Relies on the record having just been reset: nothing counts as stored, so a listed file is
    // needed if its wanted version isn't packaged, or if its locked group would otherwise mix
    // versions. A stored file whose packaged checksum equals the wanted one is deleted.
    const Names needed = collectDownloads(listed);
    for (const std::string& name : stored) {
        if (!needed.contains(name))
            engine::files::remove(joinPath(getStoragePath(), name));
    }
}

void AutoAsset::saveLocalStateForLoadedLists()
{
    localState->setPreloadUUID(getMasterUUID(MASTER_PRELOAD));
    localState->setCurrentUUID(getMasterUUID(MASTER_CURRENT));
    localState->save();
}

bool AutoAsset::upgradeAssetMaster()
{
    // With no current list there are no downloads to compare, so the new list simply moves in.
    if (!getMasterLoaded(MASTER_CURRENT))
        return lists.upgrade();
    if (!getMasterLoaded(MASTER_PRELOAD) || !getMasterLoaded(MASTER_NEW) || !localState)
        return false;

    std::vector<std::string> stalePaths;
    const auto strike = [&](std::string_view name, Reader::DiffType change) {
        // An added file has no older copy to strike. Paths are gathered here and removed only
        // after the record is saved.
        if (change != Reader::ADDED && localState->deleteFile(std::string(name)))
            stalePaths.push_back(joinPath(getStoragePath(), name));
    };
    // Must run before upgrade(), while both lists are still in their slots.
    lists.get(MASTER_CURRENT)->enumerateDiffs(*lists.get(MASTER_NEW), strike);
    lists.upgrade();

    // The record goes first: whenever the process dies, it names no file that is gone.
    saveLocalStateForLoadedLists();
    for (const std::string& path : stalePaths)
        engine::files::remove(path);
    return true;
}

void AutoAsset::reset(std::function<void()> onReset)
{
    // Drops the record object itself, so that requests naming files fail at once until a new
    // record is opened.
    localState.reset();
    dispatcher.cancelAllJobs([this, onReset = std::move(onReset)] {
        // Every token issued so far now carries an older number, which getAssetPath() refuses. The
        // lists go before `onReset` runs, so it can load new ones.
        ++generation;
        lists.dropDownloaded();
        if (onReset)
            onReset();
    });
}

// The returned tokens are strong references, so none expires while the caller goes through them.
std::vector<AutoAsset::Token> AutoAsset::getTokensInUse()
{
    std::erase_if(tokens, [](const auto& token) { return token.expired(); });
    std::vector<Token> inUse;
    for (const auto& token : tokens)
        inUse.push_back(token.lock());
    return inUse;
}

AutoAsset::Names AutoAsset::onlyListed(const Names& files) const
{
    Names listed;
    std::ranges::copy_if(
        files, std::inserter(listed, listed.end()), [this](const std::string& name) { return getFileExists(name); });
    return listed;
}

AutoAsset::Names AutoAsset::getFilesInUse()
{
    Names files;
    for (const Token& token : getTokensInUse())
        files.merge(onlyListed(token->getFiles()));
    return files;
}

void AutoAsset::renewTokens()
{
    // Collecting anew adds what the list in force now requires beside the old files. Nothing here
    // checks that they are on the device, hence the request that has to come first.
    for (const Token& token : getTokensInUse())
        token->renew(generation, lists.collectFiles(onlyListed(token->getFiles())));
}

bool AutoAsset::isStored(const HashedName& name) const
{
    return localState && !name.text.empty() && localState->fileExists(name);
}

bool AutoAsset::getFileAvailable(std::string_view name) const
{
    if (!getFileExists(name))
        return false;
    // Without a current list, the packaged list is the one that knew the name, so the file is in
    // the package.
    if (!getMasterLoaded(MASTER_CURRENT))
        return true;
    return getLatestFileLocation(lists.resolveVariant(name)) != LOCATION_REMOTE;
}

// The record is asked first, as upgrades strike changed files from it. Otherwise checksums decide:
// packaged 5 and wanted 5 give PRELOAD, packaged 5 and wanted 7 give REMOTE until the download is
// recorded.
AutoAsset::FileLocation AutoAsset::getLatestFileLocation(std::string_view name) const
{
    if (isStored(name))
        return LOCATION_STORAGE;
    const auto wanted = lists.findInfo(name, MASTER_CURRENT);
    if (!wanted)
        return LOCATION_NONE;
    const auto packaged = lists.findInfo(name, MASTER_PRELOAD);
    return packaged && packaged->crc32 == wanted->crc32 ? LOCATION_PRELOAD : LOCATION_REMOTE;
}

// From a name to a path

std::string AutoAsset::getAssetPath(const Token& token, std::string_view name) const
{
    if (name.empty())
        return "";

    std::string path;
    if (!token)
        path = getPreloadedAssetPath(lists.resolveVariant(name, MASTER_PRELOAD));
    else if (token->getGeneration() == generation && isReady())
        path = getGrantedPath(*token, lists.resolveVariant(name, MASTER_CURRENT));
    if (!path.empty() && isPathSecure(path))
        return path;

    engine::logWarning("## NOT FOUND ## {}", name);
    return "";
}

// Three indexes may have to answer, and nearly all of the time is spent waiting for their memory.
std::string AutoAsset::getGrantedPath(const TokenInstance& token, const HashedName& name) const
{
    // Both hints must precede the first lookup, so that the waits for memory overlap; they don't
    // affect the result.
    localState->expect(name);
    lists.get(MASTER_PRELOAD)->expect(name);
    return token.isFileAvailable(name) ? getLocalAssetPath(name) : "";
}

std::string AutoAsset::getLocalAssetPath(const HashedName& name) const
{
    if (!localState || !getMasterLoaded(MASTER_CURRENT))
        return "";
    // A distrusted file is off the record but still resolves to storage, or screens using it would
    // be handed the packaged version or nothing.
    const bool isInStorage = isStored(name) || distrusted.contains(name.text);
    return isInStorage ? joinPath(getStoragePath(), name.text) : getPreloadedAssetPath(name);
}

std::string AutoAsset::getPreloadedAssetPath(const HashedName& name) const
{
    const Reader* packaged = lists.get(MASTER_PRELOAD);
    return packaged && packaged->lists(name) ? joinPath(preloadPath, name.text) : "";
}

bool AutoAsset::isPathSecure(std::string_view path)
{
    // Refuses climbing out of the folder: "../a" and "a/../b" fail, while "a/..b" passes, its dots
    // being part of a name.
    return !path.starts_with("../") && path.find("/../") == path.npos;
}

}
