/*
 * Runs the benchmarks with the time fixed and the openers filled beforehand, and exits with 1 when
 * an expectation of GoogleTest failed on the way.
 */
#include "desktop/Exit.h"
#include "engine/base/Calendar.h"
#include "game/Openers.h"

#include <benchmark/benchmark.h>
#include <gtest/gtest.h>

namespace {

// The measurements write their own rows.
class SilentReporter : public benchmark::BenchmarkReporter {
public:
    // False would keep the library from running the benchmarks.
    bool ReportContext(const Context&) override { return true; }
    void ReportRuns(const std::vector<Run>&) override {}
};

}

int main(int argc, char** argv)
{
    benchmark::Initialize(&argc, argv);
    engine::beginAtFixedNoon();
    korvan::openers::fillOpeners();
    SilentReporter reporter;
    benchmark::RunSpecifiedBenchmarks(&reporter);
    desktop::exitProcess(testing::UnitTest::GetInstance()->Failed() ? 1 : 0);
}
