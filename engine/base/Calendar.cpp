/*
 * Tells the time as the machine's clock plus a shared offset, which is zero until beginAtFixedNoon
 * sets it.
 */
#include "engine/base/Calendar.h"

namespace engine {

namespace {
constexpr std::time_t FIXED_NOON = 1'781'064'000;
std::atomic<std::time_t> secondsFromMachine = 0;
}

std::time_t secondsSince1970()
{
    return std::time(nullptr) + secondsFromMachine;
}

void beginAtFixedNoon()
{
    secondsFromMachine = FIXED_NOON - std::time(nullptr);
}

}
