#include "engine/base/Ref.h"

#include <mutex>

namespace engine {

namespace {
// Far from zero, so that a destructor may take and drop references to its object without killing it twice.
constexpr int DYING = 1 << 30;

constinit std::mutex lifelineMutex;
}

// What weak references share with their object, and what is left of it afterwards.
struct RefCounted::Lifeline {
    const RefCounted* object;
};

void RefCounted::destroy() const
{
    if (lifeline) {
        std::lock_guard lock(lifelineMutex);
        lifeline->object = nullptr;
    }
    references.store(DYING, std::memory_order_relaxed);
    dispose();
}

std::shared_ptr<RefCounted::Lifeline> RefCounted::getLifeline() const
{
    std::lock_guard lock(lifelineMutex);
    if (!lifeline)
        lifeline = std::make_shared<Lifeline>(getReferenceCount() < DYING ? this : nullptr);
    return lifeline;
}

bool RefCounted::retainIfAlive(Lifeline& lifeline)
{
    std::lock_guard lock(lifelineMutex);
    if (!lifeline.object)
        return false;

    auto& references = lifeline.object->references;
    for (int count = references.load(); count > 0;) {
        if (references.compare_exchange_weak(count, count + 1))
            return true;
    }
    return false;
}

}
