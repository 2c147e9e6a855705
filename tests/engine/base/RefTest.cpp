/*
 * Checks how counted objects end: create destroys an object whose init fails, and a whileAlive
 * callback keeps its owner alive until the callback returns.
 */
#include "engine/base/Ref.h"

#include <gtest/gtest.h>

using namespace engine;

namespace {

struct Probe : RefCounted {
    bool init(bool succeeds, int* deathCount)
    {
        deaths = deathCount;
        return succeeds;
    }

    ~Probe() override
    {
        // Taking and dropping a reference during destruction must not start a second destruction,
        // which would raise the count of deaths to 2.
        Ref<Probe> lastLook(this);
        EXPECT_FALSE(weak(this).lock());
        ++*deaths;
    }

    int* deaths = nullptr;
};

}

TEST(Ref, AFailedInitGivesNullAndFreesTheObject)
{
    int deaths = 0;
    EXPECT_EQ(create<Probe>(false, &deaths), nullptr);
    EXPECT_EQ(deaths, 1);
}

TEST(Ref, ALateCallbackHoldsItsOwnerWhileItRunsAndDoesNothingAfterwards)
{
    int deaths = 0;
    int calls = 0;
    Ref<Probe> probe = create<Probe>(true, &deaths);
    std::function<void(int)> late = whileAlive(probe.get(), [&](int more) {
        probe = nullptr;
        EXPECT_EQ(deaths, 0);
        calls += more;
    });
    late(1);
    EXPECT_EQ(deaths, 1);
    late(1);
    EXPECT_EQ(calls, 1);
}
