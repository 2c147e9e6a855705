#include "game/base/StringResource.h"
#include "tests/support/WonRun.h"

using namespace support;

namespace {

// Everything that a result can show at once: a first clear, rank-ups, missions, boxes and a stranger's help.
void savePictures(engine::Size display, const std::string& questId, WonRun::Help help)
{
    WonRun run(display);
    ASSERT_TRUE(run.win(questId, help));
    run.showResult();
    for (const char* news : { "bike_bike_result_01.12.1", "bike_bike_result_01.12.4" })
        EXPECT_TRUE(run.waitForText(korvan::tableText(news, 21)));
    run.savePicture("result-rank-up");
    int step = 0;
    run.tapThrough([&] { run.savePicture(fmt::format("result-{}-{}", questId, ++step)); });
    EXPECT_EQ(run.finished, 1);
}

}

TEST(ResultPictures, OfEveryPanel)
{
    savePictures(NORMAL_DISPLAY, "10604", WonRun::Help::STRANGER);
}

TEST(ResultPictures, OfEveryPanelOnAWideDisplay)
{
    savePictures(WIDE_DISPLAY, "10604", WonRun::Help::FRIEND);
}
