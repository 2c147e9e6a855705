/*
 * Times opening the evolution scene over a full box. The box is filled once through a device
 * response, and every round then creates a new scene on the same screen.
 */
#include "bench/Comparison.h"
#include "game/screens/growth/EvolveComposeScene.h"
#include "tests/support/Screen.h"

#include <fmt/format.h>

using namespace engine;
using namespace korvan;

namespace {

constexpr int FULL_BOX = 2000;
constexpr int ROUNDS = 10;

// Units that can evolve, half of them now, and a stack whose pieces can too.
void fillBox(support::Screen& screen)
{
    std::string rows;
    // The kinds repeat 1 to 5 and "b" alternates: unit 7 gets "g" 3 and "b" 10, unit 8 gets "g" 4
    // and "b" 30.
    for (int id = 1; id <= FULL_BOX; ++id)
        rows += fmt::format(R"({}{{ "operation": "update", "data": {{ "a": "{}", "g": "{}", "b": {}, "c": 1 }} }})",
            id > 1 ? "," : "", id, id % 5 + 1, id % 2 == 0 ? 30 : 10);
    screen.device.receive(R"({ "unit_box": [)" + rows + R"(], "material_box": [
        { "operation": "update", "data": { "unit_master_id": "41", "quantity": 999 } },
        { "operation": "update", "data": { "unit_master_id": "34", "quantity": 999 } }] })");
}

}

MEASUREMENT(Evolving)
{
    support::Screen screen;
    fillBox(screen);
    const auto open = [&] { screen.open(create<EvolveComposeScene>(screen.token())); };
    // One opening goes untimed, so that what only a first opening loads stays out of the rounds.
    open();
    bench::limit("Opening the evolutions of 2,000 units and a stack of 999", bench::fastestOf(ROUNDS, open), 0.030);
}
