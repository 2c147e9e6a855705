#include "bench/Comparison.h"
#include "tests/ui/lists/NumberGrid.h"

using namespace engine;

namespace {

constexpr int FRAMES = 200;
constexpr int ROUNDS = 20;
constexpr int TURNS = 50; // the two lists take turns, so that both meet the same load on the machine

struct List : lists::NumberGrid {
    int getColumnCount() override { return 1; }
};

// The seconds of a frame while the middle of the list passes up and down by ten rows, a tenth of a row a frame.
double timeScrolling(support::Stage& stage, int itemCount)
{
    auto view = lists::addView<korvan::FastScrollView>(stage);
    create<List>()->showIn(view, itemCount);
    float middle = view->getScrollLayer()->getPositionY() / 2;
    double seconds = bench::fastestOf(ROUNDS, [&] {
        for (int frame = 0; frame < FRAMES; ++frame) {
            view->scrollToPoint({ 0, middle - 500 + 10.f * static_cast<float>(std::abs(frame - FRAMES / 2)) }, false);
            stage.step();
        }
    });
    view->removeFromParent();
    return seconds / FRAMES;
}

}

MEASUREMENT(ListScrolling)
{
    support::Stage stage;
    double shortList = INFINITY;
    double longList = INFINITY;
    for (int turn = 0; turn < TURNS; ++turn) {
        shortList = std::min(shortList, timeScrolling(stage, 20));
        longList = std::min(longList, timeScrolling(stage, 10'000));
    }
    bench::compare("A frame of a scrolling list of 10,000 items", longList, "one of 20", shortList, 1.2);
}
