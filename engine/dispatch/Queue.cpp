#include "engine/dispatch/Queue.h"

#include <atomic>
#include <condition_variable>
#include <future>
#include <map>
#include <string>
#include <thread>

namespace engine {

namespace {

constexpr size_t MOST_GLOBAL_THREADS = 64;

std::atomic<std::thread::id> engineThread = std::this_thread::get_id();
std::atomic<int> backgroundBlocks = 0;
thread_local const Queue* queueOfThisThread = nullptr;

// Starts threads as they are needed, up to a limit. With a limit of one it is a serial queue.
class WorkerQueue final : public Queue {
public:
    explicit WorkerQueue(size_t mostThreads)
        : mostThreads(mostThreads)
    {
    }

    void async(Block block) override
    {
        ++backgroundBlocks;
        std::lock_guard lock(mutex);
        blocks.push_back(std::move(block));
        if (blocks.size() > idleThreads && threads < mostThreads) {
            ++threads;
            std::thread(&WorkerQueue::work, this).detach();
        }
        blockArrived.notify_one();
    }

    bool isCurrent() const override { return queueOfThisThread == this; }

private:
    [[noreturn]] void work()
    {
        queueOfThisThread = this;
        for (;;) {
            waitForBlock()();
            --backgroundBlocks;
        }
    }

    Block waitForBlock()
    {
        std::unique_lock lock(mutex);
        ++idleThreads;
        blockArrived.wait(lock, [this] { return !blocks.empty(); });
        --idleThreads;
        Block block = std::move(blocks.front());
        blocks.pop_front();
        return block;
    }

    const size_t mostThreads;
    std::mutex mutex;
    std::condition_variable blockArrived;
    std::deque<Block> blocks;
    size_t threads = 0;
    size_t idleThreads = 0;
};

}

void Queue::sync(const Block& block)
{
    if (isCurrent())
        return block();

    auto task = std::make_shared<std::packaged_task<void()>>(std::cref(block));
    auto done = task->get_future();
    async([task] { (*task)(); });
    done.get();
}

void FrameQueue::async(Block block)
{
    std::lock_guard lock(mutex);
    blocks.push_back(std::move(block));
}

bool FrameQueue::isCurrent() const
{
    return isEngineThread();
}

void FrameQueue::drain()
{
    std::unique_lock lock(mutex);
    size_t waiting = blocks.size();
    lock.unlock();

    for (; waiting > 0; --waiting) {
        if (Block block = takeFirst())
            block();
    }
}

bool FrameQueue::isEmpty() const
{
    std::lock_guard lock(mutex);
    return blocks.empty();
}

Block FrameQueue::takeFirst()
{
    std::lock_guard lock(mutex);
    if (blocks.empty())
        return nullptr;
    Block block = std::move(blocks.front());
    blocks.pop_front();
    return block;
}

// The queues are never destroyed: their threads may still use them while the process ends.

FrameQueue& mainQueue()
{
    static auto* queue = new FrameQueue;
    return *queue;
}

FrameQueue& engineQueue()
{
    static auto* queue = new FrameQueue;
    return *queue;
}

Queue& globalQueue()
{
    static auto* queue = new WorkerQueue(MOST_GLOBAL_THREADS);
    return *queue;
}

Queue& serialQueue(std::string_view label)
{
    static constinit std::mutex mutex;
    static auto* queues = new std::map<std::string, WorkerQueue>;
    std::lock_guard lock(mutex);
    return queues->try_emplace(std::string(label), 1).first->second;
}

bool isEngineThread()
{
    return engineThread.load() == std::this_thread::get_id();
}

void becomeEngineThread()
{
    engineThread = std::this_thread::get_id();
}

bool hasBackgroundWork()
{
    return backgroundBlocks > 0;
}

}
