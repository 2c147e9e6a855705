#include <chrono>
#include <ctime>

// The linker sends the tests' calls of time() here (cmake/Tests.cmake). Every test begins at the same noon, for the
// device and the server alike, so none meets a change of day or month by chance.
extern "C" std::time_t __wrap_time(std::time_t* copy)
{
    constexpr std::time_t NOON_IN_UTC_8 = 1'781'064'000; // on 10 June 2026
    static const auto start = std::chrono::steady_clock::now();

    const std::time_t now = NOON_IN_UTC_8 + (std::chrono::steady_clock::now() - start) / std::chrono::seconds(1);
    if (copy)
        *copy = now;
    return now;
}
