#pragma once

#include "game/base/Visit.h"

#include <atomic>
#include <map>
#include <memory>
#include <mutex>
#include <string>

namespace korvan {

class FileDownloadHttpRequest;
class StagedVersion;

// One attempt to bring the master data, and the asset list that comes with it, to the version that the server has
// announced; or to a newer one, when that can't be had and the server names another by now. Nothing in force is touched
// until every table has been unpacked and checked, and the stored version changes last: an attempt that fails, or is
// killed, leaves the old tables answering.
class StateUpdateMasterData {
public:
    enum Type { DOWNLOAD = 1, UNPACK = 2 };

    // Blocks, so it belongs on a background queue. The engine thread must keep running: it takes over the asset list.
    bool update();

    // What made the attempt fail, such as "unit.dat is missing or damaged"; "" while nothing has.
    std::string getFailure() const;

    // What the archive and its tables take on the device, roughly; 0 until the host has told the archive's size. For
    // when the attempt is over.
    int64_t getNeededRoom() const { return archiveSize * ROOM_PER_ARCHIVE_BYTE; }

    static std::string getUrlOfMasterData();

    // For a progress bar, from any thread: percent of the download, then files unpacked.
    Type getType() const { return type; }
    int getCurrent() const;
    int getTotal() const;

    // For developers: fetches the files that stand in for single tables (see MasterData::getReplacedList).
    void loadReplaceMasterDataJson();

    // For developers: add the rows of one JSON table from below "static/" on the game server, or from a file.
    static bool processMasterData(const std::string& type, const std::string& path);
    static bool processEachMasterData(const std::map<std::string, std::string>& fileNamesByType);
    static bool processMasterDataFromFile(const std::string& type, const std::string& path);

private:
    void loadReplaceMasterDataFiles();
    bool fetchReplacement(const std::string& fileName);
    bool bringTo(long long version);
    void startAnew();
    bool fetch(const std::string& url, const std::string& path);
    bool download(long long version, const std::string& archivePath);
    void publish(std::shared_ptr<FileDownloadHttpRequest> running);
    bool installArchive(const std::string& archivePath, long long version);
    bool unpack(const StagedVersion& staged, const std::string& archivePath);
    bool readAssetList(const std::string& archivePath);
    bool commit(const StagedVersion& staged, long long version);
    bool switchTables(const StagedVersion& staged, long long version);
    void handOverAssetList();
    bool fail(std::string reason);

    static constexpr int64_t ROOM_PER_ARCHIVE_BYTE = 5;

    Visit visit;
    int64_t archiveSize = 0;
    bool isHostSilent = false;
    std::atomic<Type> type = DOWNLOAD;
    std::atomic<int> unpackedCount = 0;
    std::atomic<int> fileCount = 0;
    std::string assetList;
    std::string assetListId;

    mutable std::mutex mutex;
    std::shared_ptr<FileDownloadHttpRequest> request; // while it runs
    std::string failure;
};

}
