/*
 * Runs checks one after another and keeps the message of each SourceError once, until report
 * throws them joined. Other exceptions pass through gather.
 */
#include "content/builder/source/Faults.h"

#include <fmt/ranges.h>

#include <algorithm>

namespace content {

void Faults::gather(const std::function<void()>& check)
{
    try {
        check();
    } catch (const SourceError& fault) {
        if (std::ranges::find(messages, fault.what()) == messages.end())
            messages.emplace_back(fault.what());
    }
}

void Faults::report() const
{
    if (!messages.empty())
        throw SourceError(fmt::to_string(fmt::join(messages, "\n")));
}

}
