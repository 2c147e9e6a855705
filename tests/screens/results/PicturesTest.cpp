/*
 * Wins a quest, opens its result and saves pictures from the first big text to the last panel,
 * once on a normal and once on a wide display.
 */
#include "engine/timeline/QAVNode.h"
#include "server/game/goods/Units.h"
#include "tests/support/WonRun.h"

using namespace support;

namespace {

// The next one that plays, as it stands.
void saveBigText(WonRun& run, const std::string& name)
{
    EXPECT_TRUE(run.waitUntil([&] { return run.findFront<engine::QAVNode>() != nullptr; }));
    run.wait(0.6f);
    run.savePicture(name);
}

// Everything that a result can show at once: a first clear, rank-ups, missions, boxes and a stranger's help.
void savePictures(engine::Size display, const std::string& questId, WonRun::Help help)
{
    WonRun run(display);
    run.editPlayer([](server::Player& player) {
        // At level 1 the units of the deck have room to rise, which the picture of the level-ups
        // needs.
        for (const server::Row& unit : server::getMembers(player, server::getCurrentDeck(player)))
            unit.set(server::unit::LEVEL, 1);
    });
    ASSERT_TRUE(run.win(questId, help));
    run.showResult();
    saveBigText(run, "result-rank-up");
    // Resting before the tap lets the panel finish, so that the next big text belongs to the step
    // after it.
    run.rest();
    run.tap(engine::visibleSize().center());
    saveBigText(run, "result-first-clear");
    run.rest();
    run.tap(engine::visibleSize().center());
    saveBigText(run, "result-level-up");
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
