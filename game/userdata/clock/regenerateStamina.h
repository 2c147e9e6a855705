#pragma once

namespace korvan {

struct Stamina {
    long points = 0;
    long updatedAt = 0;

    bool operator==(const Stamina&) const = default;
};

// The stamina that the time since its update has made of it; the raid cost comes back in the same way. Seconds beyond
// the whole points still count toward the next one, unless it is full. More than the maximum is kept; without a rate it
// is full at once.
inline Stamina regenerateStamina(Stamina stored, long maximum, long secondsPerPoint, long now)
{
    if (stored.points > maximum)
        return { stored.points, now };
    long gained = secondsPerPoint >= 1 ? (now - stored.updatedAt) / secondsPerPoint : maximum - stored.points;
    if (stored.points + gained >= maximum)
        return { maximum, now };
    return { stored.points + gained, stored.updatedAt + gained * secondsPerPoint };
}

}
