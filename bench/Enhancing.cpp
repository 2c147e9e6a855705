#include "bench/Comparison.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/growth/enhancing/EnhanceMaterialScene.h"
#include "game/screens/growth/enhancing/EnhanceUnitSelection.h"
#include "tests/support/OnlineScreen.h"

using namespace engine;
using namespace korvan;

namespace {
constexpr int ROUNDS = 10;
constexpr float FRAME = 1 / 60.f;
constexpr Point COPY{ 474, 151 };
}

// The tap ticks a unit or takes its tick away, and what the materials would do is worked out anew.
MEASUREMENT(Enhancing)
{
    support::OnlineScreen screen(support::NORMAL_DISPLAY, "veteran");
    auto* selection = EnhanceUnitSelection::getInstance();
    selection->setBaseUnit(Unit2::get("15"));
    selection->setMaterialUnits(EnhanceUnitSelection::Units(9, MaterialUnit::get("39")->getUnit()));
    selection->commit();
    screen.open(create<EnhanceMaterialScene>(screen.token()));
    screen.wait(0.5f);
    const auto check = [&] {
        screen.press(COPY);
        screen.release();
    };
    bench::limit("Checking a material", bench::fastestOf(ROUNDS, check), FRAME);
}
