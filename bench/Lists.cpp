#include "bench/Comparison.h"
#include "tests/lists/NumberGrid.h"

using namespace engine;

namespace {

constexpr int FRAMES = 200;
constexpr int ROUNDS = 300;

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
    double shortList = timeScrolling(stage, 20);
    bench::compare(
        "A frame of a scrolling list of 10,000 items", timeScrolling(stage, 10'000), "one of 20", shortList, 1.2);
}
