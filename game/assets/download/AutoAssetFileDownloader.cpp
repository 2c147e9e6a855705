/*
 * Downloads files on a thread of its own with libcurl's multi interface, and checks each against
 * its CRC32. download adds a job to the waiting list and wakes the thread; run turns jobs into
 * Transfers, drives them all at once and reports each result through the engine queue. The mutex
 * guards the waiting list; transfers belongs to the thread until the destructor has joined it.
 * Jobs may be queued before start, but none moves until then.
 */
#include "game/assets/download/AutoAssetFileDownloader.h"

#include "engine/dispatch/Queue.h"
#include "engine/files/Files.h"
#include "game/assets/list/CRC32.h"
#include "game/net/HttpRequest.h"
#include "game/userdata/storage/LocalStorage.h"

#include <curl/curl.h>

#include <algorithm>
#include <cstdio>
#include <utility>

namespace korvan {

using autoasset::Arrival;
using autoasset::CRC32;

namespace {

constexpr long KEPT_CONNECTIONS = 10;
constexpr long CONNECT_SECONDS = 5;
constexpr long SLOWEST_BYTES_PER_SECOND = 1024;
// A transfer below 1024 bytes a second for 15 seconds is broken off. There is no limit on the
// total time, so a large file may take long.
constexpr long SLOWEST_FOR_SECONDS = 15;
constexpr long FOUND = 200; // by its HTTP status
constexpr int LONGEST_SLEEP_MILLISECONDS = 60'000; // sockets, libcurl's timers and new jobs all end it sooner

std::FILE* createFile(const std::string& path)
{
    if (std::FILE* file = std::fopen(path.c_str(), "wbe"))
        return file;
    engine::files::createDirectories(engine::files::folderOf(path));
    return std::fopen(path.c_str(), "wbe");
}

}

// One job on its way into its file. The checksum is taken as the bytes pass, so the file is never read back.
class AutoAssetFileDownloader::Transfer {
public:
    Transfer(CURLM* multi, Job job)
        : job(std::move(job))
        , multi(multi)
    {
    }

    ~Transfer()
    {
        if (file)
            std::fclose(file);
        if (handle)
            curl_multi_remove_handle(multi, handle);
        curl_easy_cleanup(handle);
    }

    static Transfer& of(CURL* handle)
    {
        Transfer* transfer = nullptr;
        curl_easy_getinfo(handle, CURLINFO_PRIVATE, &transfer);
        return *transfer;
    }

    bool begin()
    {
        file = createFile(job.path);
        LocalStorage::getInstance()->disableBackup(job.path);
        handle = curl_easy_init();
        if (!file || !handle)
            return false;

        curl_easy_setopt(handle, CURLOPT_URL, job.url.c_str());
        curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT, CONNECT_SECONDS);
        curl_easy_setopt(handle, CURLOPT_LOW_SPEED_LIMIT, SLOWEST_BYTES_PER_SECOND);
        curl_easy_setopt(handle, CURLOPT_LOW_SPEED_TIME, SLOWEST_FOR_SECONDS);
        curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
        // libcurl unpacks the body before it calls receive, so the checksum covers the plain
        // bytes.
        curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "gzip,deflate");
        curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, 1L);
        curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, receive);
        curl_easy_setopt(handle, CURLOPT_WRITEDATA, this);
        curl_easy_setopt(handle, CURLOPT_PRIVATE, this);
        HttpRequest::enableSSL(handle);
        return curl_multi_add_handle(multi, handle) == CURLM_OK;
    }

    // The checksum alone tells whether the file now holds the wanted bytes: an error page fails it too.
    Arrival end(CURLcode result)
    {
        // Closing writes out what is still buffered, so a full disk may show only here. The
        // exchange keeps the destructor from closing it again.
        const bool isWritten = std::fclose(std::exchange(file, nullptr)) == 0;
        const bool isWhole = result == CURLE_OK && isWritten;
        const bool isIntact = checksum == job.crc32;
        long status = 0;
        curl_easy_getinfo(handle, CURLINFO_RESPONSE_CODE, &status);
        // A 404 page ends with CURLE_OK and a wrong checksum, yet counts as a plain failure; the
        // same mismatch with status 200 counts as damaged.
        return { isWhole && isIntact, isWhole && !isIntact && status == FOUND };
    }

    Job job;

private:
    static size_t receive(char* bytes, size_t size, size_t count, void* self)
    {
        auto& transfer = *static_cast<Transfer*>(self);
        transfer.checksum = CRC32::crc32(bytes, size * count, transfer.checksum);
        // A count smaller than what came makes libcurl end the transfer with an error, so end
        // never takes it as whole.
        return std::fwrite(bytes, 1, size * count, transfer.file);
    }

    CURLM* multi = nullptr;
    CURL* handle = nullptr;
    std::FILE* file = nullptr;
    uint32_t checksum = 0;
};

AutoAssetFileDownloader::AutoAssetFileDownloader()
{
    curl_global_init(CURL_GLOBAL_DEFAULT);
    multi = curl_multi_init();
    curl_multi_setopt(multi, CURLMOPT_MAXCONNECTS, KEPT_CONNECTIONS);
}

AutoAssetFileDownloader::~AutoAssetFileDownloader()
{
    if (thread.joinable()) {
        isEnding = true;
        // Ends the poll at once; otherwise the join could wait for up to a minute.
        curl_multi_wakeup(multi);
        thread.join();
    }
    // The Transfers take their handles out of multi, so they must go before it is cleaned up.
    transfers.clear();
    curl_multi_cleanup(multi);
}

void AutoAssetFileDownloader::start()
{
    if (!thread.joinable())
        thread = std::thread([this] { run(); });
}

void AutoAssetFileDownloader::download(
    const std::string& url, const std::string& path, uint32_t crc32, Completion onDone)
{
    std::lock_guard lock(mutex);
    waiting.push_back({ url, path, crc32, std::move(onDone) });
    curl_multi_wakeup(multi);
}

void AutoAssetFileDownloader::run()
{
    while (!isEnding) {
        const bool hasStarted = startNextJob();
        int running = 0;
        curl_multi_perform(multi, &running);
        const bool hasFinished = finishEndedTransfers();
        // Sleeps only after a round that changed nothing: more jobs may wait behind the one just
        // started, and an ended transfer may free a path for another. A wake-up sent before the
        // poll begins isn't lost, but makes it return at once.
        if (!hasStarted && !hasFinished)
            curl_multi_poll(multi, nullptr, 0, LONGEST_SLEEP_MILLISECONDS, nullptr);
    }
}

// A job whose path is in transfer waits its turn, and then finds the file done.
bool AutoAssetFileDownloader::startNextJob()
{
    std::unique_lock lock(mutex);
    const auto next = std::ranges::find_if(waiting, [this](const Job& job) { return !transfers.contains(job.path); });
    if (next == waiting.end())
        return false;

    Job job = std::move(*next);
    waiting.erase(next);
    // begin reads and opens files, and download must not wait for that.
    lock.unlock();
    begin(std::move(job));
    return true;
}

void AutoAssetFileDownloader::begin(Job job)
{
    // Also serves a second job for the same path and checksum, without any traffic.
    if (CRC32::execute(job.path) == job.crc32)
        return report(job, true);

    auto transfer = std::make_unique<Transfer>(multi, std::move(job));
    if (!transfer->begin())
        return report(transfer->job, false);
    // Only the pointer moves; the Transfer stays where it is, and so the address that libcurl
    // holds remains valid.
    transfers.emplace(transfer->job.path, std::move(transfer));
}

bool AutoAssetFileDownloader::finishEndedTransfers()
{
    const size_t countBefore = transfers.size();
    int unread = 0;
    while (const CURLMsg* message = curl_multi_info_read(multi, &unread)) {
        if (message->msg != CURLMSG_DONE)
            continue;
        Transfer& transfer = Transfer::of(message->easy_handle);
        report(transfer.job, transfer.end(message->data.result));
        // Erased by iterator, because the path belongs to the Transfer that is destroyed here. The
        // message is no longer valid once the handle is removed, so its result is read before.
        transfers.erase(transfers.find(transfer.job.path));
    }
    return transfers.size() < countBefore;
}

// The completion leaves this thread whole: what it holds belongs to the engine thread.
void AutoAssetFileDownloader::report(Job& job, Arrival arrival)
{
    if (job.onDone)
        engine::engineQueue().async([onDone = std::exchange(job.onDone, nullptr), arrival] { onDone(arrival); });
}

}
