#pragma once

#include "game/assets/download/Arrival.h"

#include <atomic>
#include <cstdint>
#include <functional>
#include <list>
#include <memory>
#include <mutex>
#include <string>
#include <thread>
#include <unordered_map>

namespace korvan {

// Sees to it that a file with a given checksum lies at a given path, fetching it only when it doesn't yet.
// One thread of its own drives all transfers over shared connections; it neither retries nor limits their number,
// which is the dispatcher's business. Completions arrive on the engine thread.
class AutoAssetFileDownloader {
public:
    using Completion = std::function<void(autoasset::Arrival)>;

    AutoAssetFileDownloader();
    // Breaks off what is under way, without completing it.
    ~AutoAssetFileDownloader();

    // Later calls do nothing.
    void start();

    void download(const std::string& url, const std::string& path, uint32_t crc32, Completion onDone);

private:
    struct Job {
        std::string url;
        std::string path;
        uint32_t crc32 = 0;
        Completion onDone;
    };
    class Transfer;

    void run();
    bool startNextJob();
    void begin(Job job);
    bool finishEndedTransfers();
    static void report(Job& job, autoasset::Arrival arrival);

    void* multi = nullptr; // the libcurl multi handle
    std::unordered_map<std::string, std::unique_ptr<Transfer>> transfers; // by path; the thread's own

    std::mutex mutex; // guards the next one
    std::list<Job> waiting;

    std::thread thread; // no std::jthread, which a phone's C++ library may lack
    std::atomic<bool> isEnding = false;
};

}
