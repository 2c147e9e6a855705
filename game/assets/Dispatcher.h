#pragma once

#include "game/assets/download/Arrival.h"

#include <chrono>
#include <functional>
#include <memory>
#include <set>
#include <string>
#include <unordered_map>
#include <vector>

namespace autoasset {

// Turns requests for sets of files (jobs) into downloads of single files (works): a file that several jobs need is
// fetched once, the most urgent go first, only so many run at a time, and each gets three attempts. When one file after
// another fails, thirty in a row or, once nothing has arrived for a minute, six, those that wait fail at once. One that
// arrived damaged, or twice in a row of others, is fetched again only when the player waits for it.
// Engine thread only. Any callback may call back into the dispatcher.
class Dispatcher {
public:
    // Larger is served first.
    enum Priority : unsigned {
        PRIORITY_TIPS = 0,
        PRIORITY_PRELOAD = 1,
        PRIORITY_LOADING_LAYER = 2,
        PRIORITY_UPCOMING = 3, // the home, the picked quest, the battle
        PRIORITY_SCREEN = 4, // the player is waiting for it
    };

    using Completion = std::function<void(bool success)>;
    using FileCallback = std::function<void(const std::string& name)>;
    using TransferCompletion = std::function<void(Arrival)>;
    // Starts one transfer, and calls `done` exactly once, on the engine thread.
    using Transfer = std::function<void(
        const std::string& name, const std::string& url, const std::string& localPath, TransferCompletion done)>;

    void setStoragePath(const std::string& path);
    const std::string& getStoragePath() const { return storagePath; }
    void setUrlPrefix(const std::string& prefix);
    const std::string& getUrlPrefix() const { return urlPrefix; }
    void setConcurrentDownload(unsigned count);
    unsigned getConcurrentDownload() const { return concurrentDownload; }

    void setBeginFileDownloadCallback(Transfer callback) { transfer = std::move(callback); }
    // How long nothing may arrive before the host counts as gone.
    void setPatience(std::chrono::seconds value) { patience = value; }
    // Told of every file that has arrived, before the jobs that wait for it.
    void setFileDownloadedCallback(FileCallback callback) { onFileDownloaded = std::move(callback); }

    // `onFile` hears of each file that arrives; `onDone` runs once, after the last, with true when all arrived.
    void scheduleJob(const std::set<std::string>& names, Priority priority, FileCallback onFile, Completion onDone);

    // While paused, only what the player waits for starts; running transfers go on to their end.
    void pause() { paused = true; }
    void resume();

    // Fails every job, and calls back once no transfer runs any longer. Until then new jobs fail at once.
    void cancelAllJobs(std::function<void()> onCancelled);

private:
    struct Job;
    struct Work;

    static bool isLessUrgent(const std::shared_ptr<Work>& one, const std::shared_ptr<Work>& other);
    bool isCancelling() const { return !cancelCallbacks.empty(); }
    void noteLife();
    bool isGivenUp() const;
    bool canStartNext() const;
    std::shared_ptr<Work> takeMostUrgent();
    void dispatchNext();
    bool isWorthFetching(const Work& work) const;
    void attempt(const std::shared_ptr<Work>& work, int attemptsLeft);
    void endTransfer(const Work& work, bool success);
    void complete(const Work& work, bool success);
    void failQueued();
    void finishCancelling();

    std::string storagePath;
    std::string urlPrefix;
    unsigned concurrentDownload = 3;
    Transfer transfer;
    FileCallback onFileDownloaded;

    std::unordered_map<std::string, std::shared_ptr<Work>> works; // queued or executing
    std::vector<std::shared_ptr<Work>> queue; // a heap
    std::set<std::string> damaged; // the addresses of what arrived so
    std::set<std::string> suspected; // of what did once, perhaps for the line's sake
    unsigned executing = 0;
    int failuresInARow = 0; // of files, since one has arrived
    std::chrono::steady_clock::time_point lastLife;
    std::chrono::seconds patience{ 60 };
    bool dispatching = false;
    bool paused = false;
    std::vector<std::function<void()>> cancelCallbacks;
};

}
