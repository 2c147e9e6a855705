/*
 * Repeats news in the answers for as long as calls stay in the stretch in which it was told.
 * noteTold stamps a record with that stretch, isUnheard compares the stamp with the present one,
 * and tellUntilHeard uses both to repeat or drop a record.
 */
#include "server/game/news.h"

#include "server/game/state/CallChain.h"

namespace server {

namespace {

constexpr char TOLD[] = "told";
constexpr char ARRIVALS[] = "arrivals"; // of a player's notes
constexpr char IDS[] = "ids"; // of those, a list for each section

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

void tellUntilHeard(Call& call, const char* note, const std::function<void(const Row& news)>& tell)
{
    const Row news = call.player.notes.object(note);
    if (!news)
        return;
    // A record without a stamp was never told, so it must not be dropped here, although isUnheard
    // is false for it.
    if (news.has(TOLD) && !isUnheard(call, news))
        return call.player.notes.erase(note);
    tell(news);
    noteTold(call, news);
}

// What was told before is told once more.
void noteArrival(const Player& player, const char* section, const std::string& id)
{
    const Row arrivals = player.notes.open(ARRIVALS);
    // With the old stamp left on, a call from another stretch would drop the record and the new id
    // with it, untold.
    arrivals.erase(TOLD);
    arrivals.open(IDS).append(section, id);
}

void tellArrivals(Call& call)
{
    tellUntilHeard(call, ARRIVALS, [&](const Row& arrivals) {
        for (auto [section, ids] : json::members(arrivals.object(IDS))) {
            for (const json_t* id : json::items(ids)) {
                // The row may have gone since it was noted.
                if (const Row row = call.player.find(section, "id", json::text(id)))
                    call.send(section, row);
            }
        }
    });
}

}
