#pragma once

#include <benchmark/benchmark.h>

#include <functional>
#include <string_view>

// Declares a measurement. Its body runs once, in a process of its own, and adds rows to the table of ./measure.
#define MEASUREMENT(name)                                                                                              \
    static void name();                                                                                                \
    [[maybe_unused]] static const bool name##IsRegistered = bench::add(#name, name);                                   \
    static void name()

namespace bench {

bool add(const char* name, void (*measurement)());

// The seconds that `work` takes.
double timeOf(const std::function<void()>& work);

// The seconds that this thread works on it: unlike the time that passes, they don't grow with the machine's other work.
double workOf(const std::function<void()>& work);

// The seconds of the fastest of `rounds` runs: the one that the machine's other work disturbed least.
double fastestOf(int rounds, const std::function<void()>& work);

// A row that sets our time against another's, taken in the same run. The goal is the highest allowed ratio.
void compare(std::string_view what, double ourSeconds, std::string_view other, double otherSeconds, double goal);

// A row for a time that has a budget.
void limit(std::string_view what, double ourSeconds, double goalSeconds);

// The same for memory.
void limitMemory(std::string_view what, double ourMegabytes, double goalMegabytes);

// The same for something that can be counted.
void limitCount(std::string_view what, int ourCount, int goalCount);

}
