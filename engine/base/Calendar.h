#pragma once

#include <ctime>

namespace engine {

// The date and the time of day. Whoever needs them asks here, and not the machine.
std::time_t secondsSince1970();

// From here on it is noon (UTC+8) on 10 June 2026, and time goes on from there. Tests and walks begin so, for the
// device and the server alike, since what the game offers changes with the hour, the weekday and the season.
void beginAtFixedNoon();

}
