/*
 * Remembers calls whose answers were lost: noteLost() records them, demandRefetchBefore() holds
 * other calls back, and noteHeard() settles them, all at once when the refetch is answered.
 */
#include "game/net/LostAnswers.h"

#include <algorithm>
#include <string_view>

namespace korvan {

namespace {

// These touch nothing that a player owns. Most come before the device has its player at all.
constexpr std::string_view HARMLESS[] = { "time", "keyword_list", "user/login", "user/register" };

bool isHarmless(const LostAnswers::Call& call)
{
    return std::ranges::count(HARMLESS, call.path) > 0;
}

}

bool LostAnswers::demandRefetchBefore(const Call& call) const
{
    // The same path with other parameters is another call and has to wait.
    return !calls.empty() && call.path != REFETCH && !isHarmless(call) && std::ranges::count(calls, call) == 0;
}

void LostAnswers::noteLost(const Call& call)
{
    hasMovedChain = true;
    // A harmless call leaves only the flag behind, so it never forces a refetch.
    if (!isHarmless(call) && std::ranges::count(calls, call) == 0)
        calls.push_back(call);
}

bool LostAnswers::noteHeard(const Call& call)
{
    // Read before the flag is reset, which would falsify it.
    const bool wasInDoubt = mayHaveMovedChain();
    hasMovedChain = false;
    if (call.path != REFETCH) {
        std::erase(calls, call);
        return false;
    }
    calls.clear();
    return wasInDoubt;
}

}
