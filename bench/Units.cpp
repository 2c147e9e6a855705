#include "bench/Comparison.h"
#include "engine/graphics/TextureCache.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/units/UnitStatusScene.h"
#include "tests/support/Screen.h"

namespace {

constexpr double OPENING_BUDGET = 0.02;
constexpr int ROUNDS = 10;

}

MEASUREMENT(UnitStatus)
{
    support::Screen screen;
    const std::pair<const char*, const char*> units[] = { { "a unit", "17" }, { "a unit that transforms", "21" } };
    for (const auto& [what, kind] : units) {
        const auto unit = std::make_shared<korvan::Unit2>(kind, 40, 3, 1);
        // With its picture read anew, as for a unit that is looked at for the first time.
        const double seconds = bench::fastestOf(
            ROUNDS, [&] { screen.open(korvan::UnitStatusScene::create(screen.token(), unit, false, false, false)); });
        bench::limit(fmt::format("Opening the page about {}, up to its first frame", what), seconds, OPENING_BUDGET);
    }
}
