#pragma once

#include <chrono>
#include <functional>

// Parts of a test that run as one life of the game each, to show restarts and sudden deaths:
//
//     TempFolder folder;
//     ASSERT_TRUE(runInChildProcess([&] { Device device(folder); AppData::getInstance()->put("k", "v"); }));
//     ASSERT_TRUE(runInChildProcess([&] { Device device(folder); EXPECT_EQ(AppData::getInstance()->get("k"), "v"); }));
//
// A child is a fork: it sees the test's variables, and changes only files. It is fresh as long as the test itself
// hasn't touched the game's singletons or queues, so a test does that only after its last child.
namespace support {

// True when `body` ran to its end and none of its expectations failed.
[[nodiscard]] bool runInChildProcess(const std::function<void()>& body);

// Runs `setUp`, then `step` over and over, and sends SIGKILL `delay` after the set-up has ended. True when no
// expectation had failed and the child was still at work.
[[nodiscard]] bool killChildProcessAfter(
    std::chrono::microseconds delay, const std::function<void()>& setUp, const std::function<void()>& step);

}
