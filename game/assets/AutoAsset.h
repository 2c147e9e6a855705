#pragma once

#include "game/assets/AssetToken.h"
#include "game/assets/Dispatcher.h"
#include "game/assets/list/AssetLists.h"
#include "game/assets/list/HashedName.h"

#include <cstdint>
#include <vector>

namespace autoasset {

class LocalState;

// The asset system: from a generic name to a file on the device. It picks the file's variant for this device, knows
// whether the wanted version is packaged, stored or still on the content host, and has the missing ones downloaded.
// Screens come here through AssetFileUtils::prepareAssets and getAssetPath. Engine thread only.
class AutoAsset {
public:
    using MasterType = AssetLists::MasterType;
    using enum AssetLists::MasterType;

    enum FileLocation { LOCATION_NONE, LOCATION_PRELOAD, LOCATION_STORAGE, LOCATION_REMOTE };

    using Token = korvan::AssetToken;
    using Names = korvan::AssetNames;
    using Progress = std::function<void(float fraction)>;
    using Completion = std::function<void(bool success, Token token)>;
    using Transfer = std::function<void(
        const std::string& url, const std::string& localPath, uint32_t crc32, Dispatcher::TransferCompletion done)>;
    using DownloadListener = std::function<void(const std::string& name, const std::string& localPath)>;

    static AutoAsset* getInstance();
    AutoAsset();
    ~AutoAsset();

    // Has one of three outcomes:
    // - everything is on the device: returns the token, and calls nothing;
    // - storage is short: returns null, puts the missing bytes into `shortage`, and calls nothing;
    // - else returns null and calls `onDone` exactly once: later, or from inside this call when no list is loaded or
    //   a reset is under way.
    Token requestAssets(const Names& names, Dispatcher::Priority priority, int64_t* shortage = nullptr,
        Progress onProgress = {}, Completion onDone = {});

    // While paused, nothing is fetched ahead of need.
    void pause() { dispatcher.pause(); }
    void resume() { dispatcher.resume(); }

    // The local path of a file that the token grants, or without a token of a packaged file; else "".
    std::string getAssetPath(const Token& token, std::string_view name) const;
    // The path of a listed name (a variant, not a generic name): its stored copy, or else its packaged one.
    std::string getLocalAssetPath(const HashedName& name) const;
    std::string getPreloadedAssetPath(const HashedName& name) const;
    static bool isPathSecure(std::string_view path);

    // These ask the current list, or the packaged one while there is no other.
    bool getFileExists(std::string_view name) const { return lists.hasFile(name); }
    // Whether the file is usable without a download.
    bool getFileAvailable(std::string_view name) const;
    FileType getFileType(std::string_view name) const { return lists.getInfo(name).fileType; }
    // The file's variant and everything that it needs, in name order.
    void enumerateRelatedFiles(
        std::string_view name, const std::function<void(const std::string&, FileType)>& visit) const
    {
        lists.enumerateRelatedFiles(name, visit);
    }

    // Where the version of a listed name that the current list wants is to be had.
    FileLocation getLatestFileLocation(std::string_view name) const;

    // Replace the list of a slot. A missing or damaged list leaves the slot empty and gives false.
    bool loadMaster(const std::string& path, MasterType type) { return lists.load(path, type); }
    bool loadMasterFromBytes(std::string bytes, MasterType type) { return lists.loadFromBytes(std::move(bytes), type); }
    bool getMasterLoaded(MasterType type) const { return lists.get(type) != nullptr; }
    std::string getMasterUUID(MasterType type) const { return lists.getUUID(type); }

    // Opens the record of downloaded files. One that belongs to other lists, as after an update of the application,
    // starts afresh, and what these lists don't want from storage is deleted.
    bool prepareLocalState(const std::string& path);
    // Takes files that have turned out to be gone off that record, so that they are downloaded again.
    void forgetDownloads(const std::vector<std::string>& names);
    // The same for a stored file that couldn't be used, and for all that it needs: the next request checks them.
    // Tokens that are in use go on resolving them.
    void distrustDownload(const std::string& localPath);

    // Makes the new list the current one, and deletes the downloads that it has changed or dropped.
    bool upgradeAssetMaster();
    // Cancels all downloads, forgets all but the packaged list, and makes every token stale.
    void reset(std::function<void()> onReset);

    // For screens that outlive a reset: what their tokens granted, as far as the list in force still has it. Once these
    // files have been requested anew, the tokens are good for them again.
    Names getFilesInUse();
    void renewTokens();

    // The set-up, made once by AssetDelivery::start
    void setPreloadPath(const std::string& path);
    const std::string& getPreloadPath() const { return preloadPath; }
    void setStoragePath(const std::string& path) { dispatcher.setStoragePath(path); }
    const std::string& getStoragePath() const { return dispatcher.getStoragePath(); }
    void setUrlPrefix(const std::string& prefix) { dispatcher.setUrlPrefix(prefix); }
    const std::string& getUrlPrefix() const { return dispatcher.getUrlPrefix(); }
    void setConcurrentDownload(int count) { dispatcher.setConcurrentDownload(unsigned(count)); }
    int getConcurrentDownload() const { return int(dispatcher.getConcurrentDownload()); }
    void addEnvironment(const std::string& name) { lists.addEnvironment(name); }
    void setBeginFileDownloadCallback(Transfer transfer);
    void setFileDownloadedCallback(DownloadListener listener) { onFileDownloaded = std::move(listener); }
    void setSystemFreeSizeCallback(std::function<int64_t()> query) { queryFreeSize = std::move(query); }

private:
    bool isStored(const HashedName& name) const;
    std::string getGrantedPath(const TokenInstance& token, const HashedName& name) const;
    void distrust(Names files);
    void deleteNeedlessFiles();
    void saveLocalStateForLoadedLists();
    std::vector<Token> getTokensInUse();
    Names onlyListed(const Names& files) const;

    bool isReady() const;
    Token issueToken(const Names& names);
    void distrustLost(const Names& files);
    Names collectDownloads(const Names& granted) const;
    Names getLocalLockedFiles(const std::string& name) const;
    void recoverStored(Names& downloads);
    bool tryRecoveringFile(const std::string& name);
    int64_t getShortage(const Names& downloads, int64_t totalSize) const;
    void download(const Names& names, int64_t totalSize, Dispatcher::Priority priority, const Token& token,
        const Progress& onProgress, const Completion& onDone);
    void recordDownload(const std::string& name);

    std::string preloadPath;
    AssetLists lists;
    std::unique_ptr<LocalState> localState;
    std::set<std::string, std::less<>> distrusted;
    Dispatcher dispatcher;
    unsigned generation = 0;
    std::vector<std::weak_ptr<TokenInstance>> tokens;
    size_t mostTokensKept = 64; // expired ones included
    DownloadListener onFileDownloaded;
    std::function<int64_t()> queryFreeSize;
};

}
