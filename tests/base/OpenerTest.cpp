/*
 * Pins what unfilled slots do: an opener logs and still calls back with false, so its caller isn't
 * left waiting, while a question returns an empty value without logging.
 */
#include "game/Openers.h"
#include "tests/support/LogCapture.h"

#include <gtest/gtest.h>

using namespace korvan;

TEST(Opener, UnfilledItLogsItsNameAndReportsTheEnd)
{
    support::LogCapture log;
    Opener<int, const std::function<void(bool)>&> openShop{ "openShop" };
    std::optional<bool> bought;
    openShop(3, [&](bool result) { bought = result; });
    // An empty optional would mean that the callback never ran.
    EXPECT_EQ(bought, false);
    EXPECT_EQ(log.count("openShop"), 1);

    openShop = [](int tier, const auto& onEnd) { onEnd(tier == 3); };
    openShop(3, [&](bool result) { bought = result; });
    EXPECT_EQ(bought, true);
}

TEST(Opener, AnUnfilledQuestionAnswersNothingInSilence)
{
    support::LogCapture log;
    Question<std::string(int)> nameOf;
    EXPECT_EQ(nameOf(1), "");
    EXPECT_TRUE(log.lines().empty());
}
