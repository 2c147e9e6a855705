/*
 * Downloads an archive with the master tables and the asset list, unpacks it into a staged
 * version, and switches over to that. bringTo carries one version through: download, unpack as a
 * group of tasks, then commit, which stores the list, installs and loads the tables, and stores
 * the version last. Steps report trouble through fail, whose false result ends the chain. The
 * mutex guards the failure text and the running request, since other threads may ask for them
 * meanwhile.
 */
#include "game/title/steps/StateUpdateMasterData.h"

#include "engine/base/Log.h"
#include "engine/dispatch/Group.h"
#include "engine/files/Files.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/assets/download/FileDownloadHttpRequest.h"
#include "game/assets/list/Reader.h"
#include "game/base/Deployment.h"
#include "game/master/MasterData.h"
#include "game/master/store/StagedVersion.h"
#include "game/net/DebugParameter.h"
#include "game/net/GameServerRequest.h"
#include "game/userdata/appdata/AppDataVersion.h"
#include "game/userdata/storage/LocalStorage.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr int FULL_PERCENT = 100;

std::string urlOfVersion(long long version)
{
    return fmt::format("{}masterdata/{}/{}", Deployment::current().getContentEndpoint(), version, MASTER_ARCHIVE_NAME);
}

bool loadVersion(long long version)
{
    MasterData* store = MasterData::getInstance();
    store->setVersion(version);
    store->initAll(MasterData::ROW_CACHE_SIZE);
    return store->loadSucceeded();
}

// A store that has it loaded already is left alone: screens may be reading from it.
void returnToStoredVersion()
{
    const long long stored = AppDataVersion::getMasterDataVersion();
    const MasterData* store = MasterData::getInstance();
    if (store->getVersion() != stored || !store->isInitialized())
        loadVersion(stored);
}

}

std::string StateUpdateMasterData::getUrlOfMasterData()
{
    return urlOfVersion(AppDataVersion::getResponseMasterDataVersion());
}

bool StateUpdateMasterData::update()
{
    // Read once: an answer that arrives meanwhile may announce another.
    const long long announced = AppDataVersion::getResponseMasterDataVersion();
    if (bringTo(announced))
        return true;
    // A host that gave no answer at all ends the attempt; after any other failure the game server
    // is asked for its current version.
    if (isHostSilent)
        return false;

    // A newer version may have taken its place, and nobody would ever hear of it while only the host is asked.
    GameServerRequest("time").send();
    // With 41 announced before and 42 now, 42 is tried. If it is still 41, or 0, there is nothing
    // else to try.
    const long long newest = AppDataVersion::getResponseMasterDataVersion();
    return newest != 0 && newest != announced && bringTo(newest);
}

bool StateUpdateMasterData::bringTo(long long version)
{
    startAnew();
    const long long oldVersion = MasterData::getInstance()->getVersion();
    const std::string archivePath = LocalStorage::getInstance()->getJsonFilePath(MASTER_ARCHIVE_NAME);

    const bool isInstalled = download(version, archivePath) && installArchive(archivePath, version);
    LocalStorage::removeFile(archivePath);
    if (!isInstalled) {
        engine::logWarning("Master data {} is not installed: {}", version, getFailure());
        // The failure may have come after loadVersion had already switched the store to the new
        // version, so the store is compared with the stored one and loaded again if they differ.
        returnToStoredVersion();
        return false;
    }

    // Only an older folder goes. From 41 to 42, that of 41 is deleted; when 42 is installed over
    // 42, both share one folder, and deleting it would take the new tables.
    if (oldVersion < version)
        LocalStorage::removeDirectory(MasterData::getFolderOfVersion(oldVersion));
    // Waits for the handover, because it moves the list text out of this object, which must live
    // until then.
    engine::mainQueue().sync([this] { handOverAssetList(); });
    return true;
}

void StateUpdateMasterData::startAnew()
{
    // update can call bringTo twice on one object. A failure left from the first round would make
    // every unpacking task skip its work, and an old count would spoil the comparison with
    // fileCount.
    std::lock_guard lock(mutex);
    failure.clear();
    type = DOWNLOAD;
    unpackedCount = 0;
}

bool StateUpdateMasterData::download(long long version, const std::string& archivePath)
{
    if (version < 0)
        return fail("the announced version is negative");
    if (visit.isOver())
        return fail("the player has left");
    if (!fetch(urlOfVersion(version), archivePath))
        return fail("the archive can't be downloaded");

    // Replacements are optional: whether they arrive isn't checked here. With the switch off, the
    // list left by an earlier run is removed.
    if (DebugParameter::getInstance()->isReplaceMasrerData())
        loadReplaceMasterDataJson();
    else
        LocalStorage::removeFile(MasterData::getReplacementPath(MasterData::REPLACEMENT_LIST_NAME));
    return true;
}

bool StateUpdateMasterData::fetch(const std::string& url, const std::string& path)
{
    LocalStorage::createDirectory(engine::files::folderOf(path));
    auto running = std::make_shared<FileDownloadHttpRequest>(url, path);
    publish(running);
    running->send();
    // Replacement files come through here too, so the largest size is kept: after 40 MB and then 1
    // MB it stays at 40, and getNeededRoom gives 200 MB.
    archiveSize = std::max(archiveSize, static_cast<int64_t>(running->getDownloadTotal()));
    publish(nullptr);
    isHostSilent = running->getStatus() == HttpRequest::STATUS_NO_RESPONSE;
    return running->isSuccess();
}

void StateUpdateMasterData::publish(std::shared_ptr<FileDownloadHttpRequest> running)
{
    std::lock_guard lock(mutex);
    request = std::move(running);
}

bool StateUpdateMasterData::installArchive(const std::string& archivePath, long long version)
{
    const StagedVersion staged(archivePath);
    return unpack(staged, archivePath) && commit(staged, version);
}

bool StateUpdateMasterData::unpack(const StagedVersion& staged, const std::string& archivePath)
{
    // One for each task started below, the last 1 being the asset list: 3 JSON tables and 18
    // delivered packed ones make 22. Set before the type, so whoever sees UNPACK finds the total
    // ready.
    fileCount =
        static_cast<int>(JSON_TABLES.size() + std::ranges::count_if(PACKED_TABLES, &PackedTableInfo::isDelivered) + 1);
    type = UNPACK;

    engine::Group group;
    auto start = [&](std::string_view name, auto task) {
        group.async([this, name = std::string(name), task] {
            // After a failure, tasks that haven't begun do nothing. They don't count as unpacked
            // either, so the final comparison still fails.
            if (!getFailure().empty())
                return;
            if (task())
                ++unpackedCount;
            else
                fail(name + " is missing or damaged, or there is no room for it");
        });
    };
    start(ASSET_LIST_ENTRY_NAME, [&] { return readAssetList(archivePath); });
    for (const JsonTableInfo& table : JSON_TABLES)
        start(table.getFileName(), [&] { return staged.add(table); });
    for (const PackedTableInfo& table : PACKED_TABLES) {
        if (table.isDelivered())
            start(table.fileName, [&] { return staged.add(table); });
    }
    // The tasks hold references to `staged` and `archivePath`, so none may outlive this call.
    group.wait();
    return unpackedCount == fileCount;
}

bool StateUpdateMasterData::readAssetList(const std::string& archivePath)
{
    assetList = LocalStorage::getFileDataFromZip(archivePath, ASSET_LIST_ENTRY_NAME).value_or("");
    if (auto list = autoasset::Reader::fromBytes(assetList))
        assetListId = list->getUUID();
    return !assetListId.empty();
}

// The assets go first. Killed after them, the device still has the old master version, so the server sends it here
// again.
bool StateUpdateMasterData::commit(const StagedVersion& staged, long long version)
{
    const std::string listPath = AssetFileUtils::getNewDefinitionPath();
    const std::optional<std::string> oldList = engine::files::read(listPath);
    const std::string oldListId = AppDataVersion::getAutoAssetDataVersion();

    const bool isListStored =
        engine::files::write(listPath, assetList) && AppDataVersion::setAutoAssetDataVersion(assetListId);
    if (isListStored ? switchTables(staged, version) : fail("the asset list can't be stored")) {
        LocalStorage::getInstance()->disableBackup(listPath);
        return true;
    }

    AppDataVersion::setAutoAssetDataVersion(oldListId);
    // Without an old list, or when it can't be written back, the file is removed, so that the list
    // of the refused version doesn't stay behind.
    if (!oldList || !engine::files::write(listPath, *oldList))
        engine::files::remove(listPath);
    return false;
}

bool StateUpdateMasterData::switchTables(const StagedVersion& staged, long long version)
{
    if (!staged.install(version))
        return fail("the unpacked tables can't be moved into place");
    // Loading is the last test before the version is stored. Tables that fail it leave the old
    // number in place, by which returnToStoredVersion finds its way back.
    if (!loadVersion(version))
        return fail("the unpacked tables can't be loaded");
    return AppDataVersion::setMasterDataVersion(version) || fail("the version can't be stored");
}

void StateUpdateMasterData::handOverAssetList()
{
    auto* assets = autoasset::AutoAsset::getInstance();
    assets->loadMasterFromBytes(std::move(assetList), autoasset::AutoAsset::MASTER_NEW);
    assets->setUrlPrefix(AssetFileUtils::getBaseAssetUrl());
}

bool StateUpdateMasterData::fail(std::string reason)
{
    std::lock_guard lock(mutex);
    // Several unpacking tasks may fail together; the first reason is kept.
    if (failure.empty())
        failure = std::move(reason);
    return false;
}

std::string StateUpdateMasterData::getFailure() const
{
    std::lock_guard lock(mutex);
    return failure;
}

int StateUpdateMasterData::getCurrent() const
{
    std::lock_guard lock(mutex);
    if (!request)
        return unpackedCount;

    // 30 of 120 bytes give 25. An unknown size gives 0 instead of a division by zero, and more
    // bytes than expected stay at 100.
    const double expected = request->getDownloadTotal();
    return expected > 0 ? static_cast<int>(std::min(request->getDownloadNow() / expected, 1.0) * FULL_PERCENT) : 0;
}

int StateUpdateMasterData::getTotal() const
{
    std::lock_guard lock(mutex);
    return request ? FULL_PERCENT : fileCount.load();
}

}
