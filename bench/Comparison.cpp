/*
 * Takes times and writes the rows of the results table. Each kind of row, for a comparison or for
 * a budget of time, memory or count, formats its two values and hands them with their ratio to
 * addRow, which judges the ratio against the goal. Budgets pass a goal of 1. The benchmark library
 * only registers and starts the measurements; the times in the rows come from the functions here.
 */
#include "bench/Comparison.h"

#include <fmt/format.h>

#include <chrono>
#include <cstdlib>
#include <ctime>
#include <fstream>
#include <iostream>
#include <limits>

namespace bench {

namespace {

// 50 microseconds read "50.00 us", but 250 read "0.25 ms", since milliseconds begin at 1e-4.
std::string readable(double seconds)
{
    if (seconds < 1e-6)
        return fmt::format("{:.1f} ns", seconds * 1e9);
    if (seconds < 1e-4)
        return fmt::format("{:.2f} us", seconds * 1e6);
    return fmt::format("{:.2f} ms", seconds * 1e3);
}

void addRow(std::string_view what, std::string_view ours, std::string_view other, double ratio, double goal)
{
    auto row = fmt::format("{:<66} {:>10}  {:<38} {:>6.2f}  <= {:.2f} {}\n", what, ours, other, ratio, goal,
        ratio <= goal ? "met" : "MISSED");
    // Appending lets measurements that run in separate processes fill one table.
    if (const char* table = std::getenv("KORVAN_MEASUREMENTS"))
        std::ofstream(table, std::ios::app) << row;
    else
        std::cout << row << std::flush;
}

}

bool add(const char* name, void (*measurement)())
{
    auto runOnce = [measurement](benchmark::State& state) {
        for ([[maybe_unused]] auto round : state)
            measurement();
    };
    // One iteration keeps the library from repeating the body. The returned pointer turns into
    // true, the value that MEASUREMENT needs to run this during static initialisation.
    return benchmark::RegisterBenchmark(name, runOnce)->Iterations(1);
}

double timeOf(const std::function<void()>& work)
{
    auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

double workOf(const std::function<void()>& work)
{
    const auto now = [] {
        timespec time{};
        // The clock of the calling thread alone: sleeping, and work handed to other threads, don't
        // count.
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
    };
    const double start = now();
    work();
    return now() - start;
}

double fastestOf(int rounds, const std::function<void()>& work)
{
    double fastest = std::numeric_limits<double>::max();
    for (int round = 0; round < rounds; ++round)
        fastest = std::min(fastest, timeOf(work));
    return fastest;
}

void compare(std::string_view what, double ourSeconds, std::string_view other, double otherSeconds, double goal)
{
    addRow(what, readable(ourSeconds), fmt::format("{} {}", readable(otherSeconds), other), ourSeconds / otherSeconds,
        goal);
}

void limit(std::string_view what, double ourSeconds, double goalSeconds)
{
    addRow(what, readable(ourSeconds), readable(goalSeconds) + " budget", ourSeconds / goalSeconds, 1);
}

void limitMemory(std::string_view what, double ourMegabytes, double goalMegabytes)
{
    addRow(what, fmt::format("{:.0f} MB", ourMegabytes), fmt::format("{:.0f} MB budget", goalMegabytes),
        ourMegabytes / goalMegabytes, 1);
}

void limitCount(std::string_view what, int ourCount, int goalCount)
{
    addRow(what, std::to_string(ourCount), fmt::format("{} budget", goalCount),
        static_cast<double>(ourCount) / static_cast<double>(goalCount), 1);
}

}
