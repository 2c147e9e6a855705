#include "server/game/news.h"

#include "server/game/state/CallChain.h"

namespace server {

namespace {

constexpr char TOLD[] = "told";

std::string getStretch(const Call& call)
{
    return CallChain(call.store, call.player).getStretch(call.request);
}

}

void noteTold(const Call& call, const Row& news)
{
    news.set(TOLD, getStretch(call));
}

bool isUnheard(const Call& call, const Row& news)
{
    return !news.text(TOLD).empty() && news.text(TOLD) == getStretch(call);
}

bool isHeard(const Call& call, const Row& news)
{
    return news.has(TOLD) && !isUnheard(call, news);
}

}
