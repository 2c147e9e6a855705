#pragma once

#include <deque>
#include <functional>
#include <mutex>
#include <string_view>

namespace engine {

using Block = std::function<void()>;

// Somewhere to send work. All queues live as long as the process and take blocks from any thread.
// For once-only work, use a function's static variable or std::call_once.
class Queue {
public:
    // Never runs the block inside this call.
    virtual void async(Block block) = 0;

    // Returns when the block has run. Called from the queue's own thread, runs it at once instead of deadlocking.
    void sync(const Block& block);

    virtual bool isCurrent() const = 0;

protected:
    virtual ~Queue() = default;
};

// A queue that the engine thread empties at a fixed point of each frame.
class FrameQueue final : public Queue {
public:
    void async(Block block) override;
    bool isCurrent() const override;

    // Runs the waiting blocks in order. What they post waits for the next drain.
    void drain();

    bool isEmpty() const;

private:
    Block takeFirst();

    mutable std::mutex mutex;
    std::deque<Block> blocks;
};

// Drained after a frame has been drawn.
FrameQueue& mainQueue();

// Drained at the start of a frame, after the input: "run this on the engine thread".
FrameQueue& engineQueue();

// Runs blocks side by side. It grows when all its threads are busy, so a block may sleep or wait.
Queue& globalQueue();

// The queue of that label, made at first use. Runs its blocks in order, on a thread of its own.
Queue& serialQueue(std::string_view label);

// The engine thread is the one that loaded the program, until the host names another.
bool isEngineThread();
void becomeEngineThread();

// Whether any block of the global or a serial queue is waiting or running: how a test knows that things have settled.
bool hasBackgroundWork();

}
