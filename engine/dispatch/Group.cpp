#include "engine/dispatch/Group.h"

#include <algorithm>
#include <condition_variable>
#include <thread>

namespace engine {

// Shared with the helpers on the global queue, which may start only after the group has gone.
struct Group::Work {
    std::mutex mutex;
    std::condition_variable changed;
    std::deque<Block> pending;
    int unfinished = 0;
    int helpers = 0;

    void runPending(std::unique_lock<std::mutex>& lock)
    {
        while (!pending.empty()) {
            Block block = std::move(pending.front());
            pending.pop_front();
            lock.unlock();
            block();
            block = nullptr;
            lock.lock();
            if (--unfinished == 0)
                changed.notify_all();
        }
    }
};

Group::Group()
    : work(std::make_shared<Work>())
{
}

void Group::async(Block block)
{
    std::lock_guard lock(work->mutex);
    work->pending.push_back(std::move(block));
    ++work->unfinished;
    work->changed.notify_all();
    if (work->helpers >= getWidth() - 1)
        return;

    ++work->helpers;
    globalQueue().async([work = work] {
        std::unique_lock lock(work->mutex);
        work->runPending(lock);
        --work->helpers;
    });
}

void Group::wait()
{
    std::unique_lock lock(work->mutex);
    while (work->unfinished > 0) {
        work->runPending(lock);
        work->changed.wait(lock, [this] { return work->unfinished == 0 || !work->pending.empty(); });
    }
}

int Group::getWidth()
{
    static const int width = std::max(2, static_cast<int>(std::thread::hardware_concurrency()));
    return width;
}

}
