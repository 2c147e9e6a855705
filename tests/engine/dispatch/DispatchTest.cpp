/*
 * Checks the order and waiting rules of the queues: main queue blocks wait for a drain, a serial
 * queue keeps its order even when waited for from within, and nested groups must all finish.
 */
#include "engine/dispatch/Group.h"
#include "tests/support/Pump.h"

#include <gmock/gmock.h>

using namespace engine;

TEST(Dispatch, WhatABlockPostsWaitsForTheNextDrain)
{
    std::string order;
    mainQueue().async([&] {
        order += 'a';
        mainQueue().async([&] { order += 'c'; });
    });
    mainQueue().async([&] { order += 'b'; });
    EXPECT_EQ(order, "");
    mainQueue().drain();
    EXPECT_EQ(order, "ab");
    mainQueue().drain();
    EXPECT_EQ(order, "abc");
}

TEST(Dispatch, ASerialQueueKeepsOrderAndMayWaitForItself)
{
    std::vector<int> seen;
    for (int number = 0; number < 500; ++number)
        serialQueue("one").async([&seen, number] { serialQueue("one").sync([&] { seen.push_back(number); }); });
    // This empty block runs after the 500 before it, so seen is complete and no longer written to
    // when it is read.
    serialQueue("one").sync([] {});
    EXPECT_EQ(seen.size(), 500u);
    EXPECT_TRUE(std::ranges::is_sorted(seen));
}

TEST(Dispatch, AWorkerCanWaitForTheEngineThread)
{
    std::atomic<bool> returned = false;
    bool ranOnEngineThread = false;
    globalQueue().async([&] {
        mainQueue().sync([&] { ranOnEngineThread = isEngineThread(); });
        returned = true;
    });
    // The block uses locals of this test, so it has to be finished, not just past its last
    // assignment, before they go away.
    ASSERT_TRUE(support::pumpUntil([&] { return returned && !hasBackgroundWork(); }));
    EXPECT_TRUE(ranOnEngineThread);
}

TEST(Dispatch, NestedGroupsFinishThoughEveryWorkerWaits)
{
    std::atomic<int> leaves = 0;
    std::function<void(int)> fanOut = [&](int depth) {
        if (depth == 0) {
            ++leaves;
            return;
        }
        Group group;
        for (int branch = 0; branch < 8; ++branch)
            group.async([&, depth] { fanOut(depth - 1); });
        // Of the 1 + 8 + 64 + 512 = 585 groups, all but the first are waited for inside a block of
        // another group.
        group.wait();
    };
    fanOut(4);
    EXPECT_EQ(leaves, 8 * 8 * 8 * 8);
}
