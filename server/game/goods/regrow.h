#pragma once

#include "server/game/Schedules.h"

namespace server {

// Points that come back with time, as of `countedTo`.
struct Regrowth {
    int points;
    std::time_t countedTo;
};

// How many seconds a point takes at `time`, by a table of campaigns.
inline long getSecondsPerPoint(Tables& tables, const char* table, long usual, std::time_t time)
{
    for (const Row& campaign : tables.all(table)) {
        if (isOnSchedule(tables, campaign, time))
            return campaign.integer("recovery_time");
    }
    return usual;
}

// What has come back by `now`, across every change of rate. The part of a point that has run is kept, but not when that
// would date the count before the rate of now: the client can't count across a change.
inline Regrowth regrow(Tables& tables, const char* table, long usual, Regrowth held, int maximum, std::time_t now)
{
    long rate = getSecondsPerPoint(tables, table, usual, held.countedTo);
    while (held.points < maximum && held.countedTo + rate <= now) {
        ++held.points;
        held.countedTo += rate;
        rate = getSecondsPerPoint(tables, table, usual, held.countedTo);
    }
    const bool startsAnew = held.points >= maximum || rate != getSecondsPerPoint(tables, table, usual, now);
    return { held.points, startsAnew ? now : held.countedTo };
}

}
