/*
 * Times the unit box scene: opening it, sorting and filtering it, and scrolling it with 2,000
 * units against 40. The rows reach the game through the device in fillBox, and open puts a new
 * scene on the same screen, so a fill has to come before the opening that is to show it.
 */
#include "bench/Comparison.h"
#include "game/screens/units/UnitBoxScene.h"
#include "game/ui/unitbox/UnitBoxControlLayer.h"
#include "tests/support/Screen.h"

#include <fmt/format.h>

using namespace engine;
using namespace korvan;

namespace {

constexpr int FULL_BOX = 2000;
constexpr int ROUNDS = 10;
constexpr int FRAMES = 100;
constexpr double FRAME = 1. / 60;

void fillBox(support::Screen& screen, int count)
{
    std::string rows;
    // The loop covers all 2,000 ids whatever the count, so a smaller box also removes what an
    // earlier fill left: with a count of 40, the ids 41 to 2000 are sent as "delete".
    for (int id = 1; id <= FULL_BOX; ++id) {
        rows += fmt::format(
            R"({}{{ "operation": "{}", "data": {{ "a": "{}", "g": "{}", "b": {}, "c": 1, "h": {}, "j": [{{ "k": "1", "l": 1 }}] }} }})",
            id > 1 ? "," : "", id > count ? "delete" : "update", id, id % 30 + 1, id % 30 + 1, id % 50 == 0);
    }
    screen.device.receive(R"({ "unit_box": [)" + rows + "] }");
}

void open(support::Screen& screen)
{
    screen.open(create<UnitBoxScene>(screen.token()));
}

// The seconds of a frame while the list passes up and down by four rows.
double timeScrolling(support::Screen& screen, int count)
{
    fillBox(screen, count);
    open(screen);
    screen.wait(0.5f);
    FastScrollView* view = screen.findFront<UnitBoxControlLayer>()->getScroll();
    const float top = view->getScrollLayer()->getPositionY();
    return bench::fastestOf(ROUNDS, [&] {
        // The offset rises and falls by 10 a frame: 0 at frame 0, 500 at frame 50, 10 at frame 99.
        // The next round therefore starts close to where this one ends.
        for (int frame = 0; frame < FRAMES; ++frame) {
            view->scrollToPoint(
                { 0, top + 10.f * static_cast<float>(FRAMES / 2 - std::abs(frame - FRAMES / 2)) }, false);
            screen.step();
        }
    }) / FRAMES;
}

}

MEASUREMENT(UnitBox)
{
    support::Screen screen;
    fillBox(screen, FULL_BOX);
    open(screen);
    bench::limit(
        "Opening a unit box of 2,000, up to its first frame", bench::fastestOf(ROUNDS, [&] { open(screen); }), 0.030);

    auto* units = screen.findFront<UnitBoxControlLayer>();
    bool inReverse = false;
    auto sort = [&] {
        // Flips the direction at each call, so no round asks for the order that the one before
        // left.
        units->sortBy(UnitBoxSortType::RACE, inReverse = !inReverse);
        screen.step();
    };
    auto filter = [&] {
        units->filterBy({ UnitBoxFilterType::ELEMENT_FIRE, UnitBoxFilterType::RACE_ID2, UnitBoxFilterType::VOICE });
        screen.step();
    };
    bench::limit("Sorting it anew, with the frame that shows it", bench::fastestOf(ROUNDS, sort), FRAME);
    bench::limit("Filtering it anew, with the frame that shows it", bench::fastestOf(ROUNDS, filter), FRAME);
    units->filterBy({});

    const double few = timeScrolling(screen, 40);
    bench::compare("A frame of scrolling through 2,000 units", timeScrolling(screen, FULL_BOX), "through 40", few, 1.2);
}
