/*
 * Passes requests for files through a table of works by name and a heap ordered by priority to the
 * transfer callback, and hands each outcome back to the waiting jobs. scheduleJob fills both and
 * calls dispatchNext, which starts attempt while there is room; attempt repeats or ends in
 * endTransfer, which settles the failure counters and goes on to complete. There the name leaves
 * the table before the jobs are told, so their callbacks may schedule again.
 */
#include "game/assets/Dispatcher.h"

#include "engine/base/Log.h"

#include <algorithm>
#include <utility>

namespace autoasset {

namespace {
constexpr int ATTEMPTS = 3;
constexpr int FAILURES_OF_A_CUT_LINE = 6;
constexpr int FAILURES_OF_A_SICK_HOST = 30;
}

struct Dispatcher::Job {
    size_t remainingWorks = 0;
    FileCallback onFile;
    Completion onDone;
    bool success = true;

    // Of a job with three files, one of them failed, onFile hears twice, and onDone gets false
    // with the last, whichever that is.
    void finishWork(const std::string& name, bool hasArrived)
    {
        success = success && hasArrived;
        if (hasArrived && onFile)
            onFile(name);
        if (--remainingWorks == 0 && onDone)
            onDone(success);
    }
};

struct Dispatcher::Work {
    std::string name;
    Priority priority = PRIORITY_TIPS;
    std::vector<std::shared_ptr<Job>> jobs;
};

void Dispatcher::setStoragePath(const std::string& path)
{
    storagePath = path.starts_with('/') ? path : '/' + path;
}

void Dispatcher::setUrlPrefix(const std::string& prefix)
{
    urlPrefix = prefix.ends_with('/') ? prefix : prefix + '/';
}

void Dispatcher::setConcurrentDownload(unsigned count)
{
    if (count == 0) {
        engine::logWarning("The job dispatcher requires at least one download stream to operate. "
                           "Falling back to the minimum configuration (1).");
    }
    concurrentDownload = std::max(count, 1u);
}

void Dispatcher::scheduleJob(
    const std::set<std::string>& names, Priority priority, FileCallback onFile, Completion onDone)
{
    if (!transfer)
        engine::logWarning("File downloader callback is required for job scheduling");
    const bool canRun = transfer && !isCancelling();
    if (!canRun || names.empty()) {
        if (onDone)
            onDone(canRun);
        return;
    }

    // Idle time would otherwise count as silence, and a streak of failures left from before would
    // fail the new queue at its first failure.
    if (executing == 0 || isGivenUp())
        noteLife(); // a new request is a new try

    const auto job = std::make_shared<Job>(names.size(), std::move(onFile), std::move(onDone));
    bool isReordered = false;
    for (const std::string& name : names) {
        std::shared_ptr<Work>& work = works[name];
        if (!work) {
            work = std::make_shared<Work>(name, priority);
            queue.push_back(work);
            // push_heap needs a valid heap, which a raised priority may have broken; from then on
            // names are just appended, and make_heap orders them before dispatchNext pops one.
            if (!isReordered)
                std::ranges::push_heap(queue, isLessUrgent);
        } else if (work->priority < priority) {
            work->priority = priority;
            isReordered = true;
        }
        work->jobs.push_back(job);
    }
    if (isReordered)
        std::ranges::make_heap(queue, isLessUrgent);
    dispatchNext();
}

bool Dispatcher::isLessUrgent(const std::shared_ptr<Work>& one, const std::shared_ptr<Work>& other)
{
    return one->priority < other->priority;
}

std::shared_ptr<Dispatcher::Work> Dispatcher::takeMostUrgent()
{
    std::ranges::pop_heap(queue, isLessUrgent);
    auto work = std::move(queue.back());
    queue.pop_back();
    return work;
}

bool Dispatcher::canStartNext() const
{
    const bool hasRoom = executing < concurrentDownload && !isCancelling();
    // The front has the highest priority, so if it is below PRIORITY_SCREEN, the whole queue is.
    return hasRoom && !queue.empty() && (!paused || queue.front()->priority >= PRIORITY_SCREEN);
}

// A transfer may end inside the call that starts it; the outer loop then fills the room.
void Dispatcher::dispatchNext()
{
    if (std::exchange(dispatching, true))
        return;
    while (canStartNext()) {
        const auto work = takeMostUrgent();
        if (!isWorthFetching(*work)) {
            complete(*work, false); // without a try, which would tell of the host
            continue;
        }
        ++executing;
        attempt(work, ATTEMPTS);
    }
    dispatching = false;
}

void Dispatcher::resume()
{
    paused = false;
    dispatchNext();
}

bool Dispatcher::isWorthFetching(const Work& work) const
{
    return work.priority >= PRIORITY_SCREEN || !damaged.contains(urlPrefix + work.name);
}

// A damaged file below PRIORITY_SCREEN gets no second attempt. With failuresInARow at 0 its
// address goes straight into damaged; with 2 it goes into suspected first, and into damaged when
// it ends so again without an intact arrival in between. The priority is read after each transfer,
// as a later job may have raised it.
void Dispatcher::attempt(const std::shared_ptr<Work>& work, int attemptsLeft)
{
    if (attemptsLeft == 0)
        return endTransfer(*work, false);

    const std::string url = urlPrefix + work->name;
    transfer(work->name, url, storagePath + work->name, [this, work, url, attemptsLeft](Arrival arrival) {
        if (arrival.isIntact)
            return endTransfer(*work, !isCancelling());
        const bool mayHelp = work->priority >= PRIORITY_SCREEN || !arrival.isDamaged;
        const int left = mayHelp && !isGivenUp() && !isCancelling() ? attemptsLeft - 1 : 0;
        // One after another, they may come from the line: a hotspot answers everything with its login page.
        if (arrival.isDamaged && left == 0 && (failuresInARow == 0 || !suspected.insert(url).second))
            damaged.insert(url);
        engine::logWarning("Failed to download from URL: {}", url);
        attempt(work, left);
    });
}

void Dispatcher::endTransfer(const Work& work, bool success)
{
    if (success && onFileDownloaded)
        onFileDownloaded(work.name);
    ++failuresInARow;
    if (success) {
        suspected.erase(urlPrefix + work.name);
        noteLife();
    }
    --executing;
    if (isGivenUp())
        failQueued();
    complete(work, success);
    finishCancelling();
}

void Dispatcher::noteLife()
{
    failuresInARow = 0;
    lastLife = std::chrono::steady_clock::now();
}

// A host that answers at once, though without some files, may have the others.
bool Dispatcher::isGivenUp() const
{
    const bool isSilent = std::chrono::steady_clock::now() - lastLife >= patience;
    return failuresInARow >= (isSilent ? FAILURES_OF_A_CUT_LINE : FAILURES_OF_A_SICK_HOST);
}

void Dispatcher::failQueued()
{
    // The queue is emptied first, since callbacks may add new works to it, which must not fail
    // along with the old.
    for (const auto& work : std::exchange(queue, {}))
        complete(*work, false);
}

void Dispatcher::complete(const Work& work, bool success)
{
    // With the name gone, a callback that asks for it again gets a new work, instead of growing
    // the list of jobs being looped over.
    works.erase(work.name);
    dispatchNext();
    for (const auto& job : work.jobs)
        job->finishWork(work.name, success);
}

void Dispatcher::cancelAllJobs(std::function<void()> onCancelled)
{
    cancelCallbacks.push_back(std::move(onCancelled));
    // A callback may itself cancel and, with nothing running, finish the cancelling; what is
    // scheduled after that must stay queued, so each round checks.
    while (isCancelling() && !queue.empty())
        complete(*takeMostUrgent(), false);
    finishCancelling();
}

void Dispatcher::finishCancelling()
{
    if (executing > 0)
        return;
    // Emptied before the calls, so that isCancelling is false and the callbacks can schedule jobs.
    for (const auto& callback : std::exchange(cancelCallbacks, {}))
        callback();
}

}
