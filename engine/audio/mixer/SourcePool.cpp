/*
 * Lends out OpenAL sources and keeps returned ones that still sound until their fade has ended.
 */
#include "engine/audio/mixer/SourcePool.h"

#include <utility>

namespace engine {

std::unique_ptr<Source> SourcePool::take()
{
    auto source = std::make_unique<Source>();
    while (!*source && !fading.empty()) {
        fading.pop_front();
        source = std::make_unique<Source>();
    }
    return *source ? std::move(source) : nullptr;
}

void SourcePool::giveBack(std::unique_ptr<Source> source)
{
    if (!source->fallSilent())
        fading.push_back(std::move(source));
}

void SourcePool::freeSilentOnes()
{
    // Asking also counts towards the fade's limit of servings, so a source goes even while the
    // device's clock stands still.
    std::erase_if(fading, [](const auto& source) { return source->fallSilent(); });
}

}
