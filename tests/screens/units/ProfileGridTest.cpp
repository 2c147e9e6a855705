/*
 * Fills a profile grid with one unit for each page of the unit book and checks what its cells show
 * and how they answer a finger. The book entries are stored before the grid is made, then the grid
 * is sorted and the label of each cell is compared with the status of its unit. The two counters
 * for taps and holds run on through the rest of the test, so every later number builds on the
 * steps before it.
 */
#include "game/master/owned/Unit2.h"
#include "game/master/profiles/UnitProfileMaster.h"
#include "game/screens/units/book/UnitProfileBoxLayer.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "tests/ui/unitbox/ListScreen.h"

using namespace engine;
using namespace korvan;

namespace {

// Makes tapHook public, so that the test can assign it from outside the class.
struct HookedGrid : UnitProfileBoxLayer {
    using UnitProfileBoxLayer::tapHook;
};

}

TEST(ProfileGrid, ShowsEachKindAsFarAsThePlayerKnowsIt)
{
    ListScreen screen;
    screen.view->setContentSize({ 1020, 482 });
    screen.device.update("unit_book",
        R"([{ "unit_master_id": "1", "status": "gained" }, { "unit_master_id": "3", "status": "not_gained" }])");
    Unit2::Units units;
    for (const auto& page : UnitProfileMaster::getAll(false)) {
        units.push_back(std::make_shared<Unit2>(page->getId(), 7, 1, 0));
        // The ID repeats the number of the kind, so a failing label names the kind it belongs to.
        units.back()->setID(page->getId());
    }

    auto grid = engine::create<HookedGrid>(screen.token(), screen.view, units);
    EXPECT_EQ(std::ranges::count(units, "22", &Unit2::getUnitMasterId), 0) << "what \"21\" transforms into";
    grid->sortBy(UnitProfileBoxSortType::LEVEL, false);
    screen.wait(0.8f);
    screen.savePicture("profile-grid");
    for (const auto& cell : grid->getCells()) {
        auto* thumbnail = static_cast<UnitNode*>(cell.node.get());
        const bool isKnown = thumbnail->getUnit()->getGainedProfileStatus() != Unit2::NOT_GAINED;
        EXPECT_EQ(thumbnail->getStatusLabel()->getString(), isKnown ? "Lv 7" : "") << thumbnail->getUnit()->getID();
    }

    int taps = 0;
    int holds = 0;
    grid->setOnUnitPressed([&](const auto&) { ++taps; });
    // Returns false for the first hold and true for the second. The first is therefore also
    // counted as a tap, (1, 1), while the second is used up and leaves the taps alone, (1, 2).
    grid->setOnUnitLongPressed([&](const auto&) { return ++holds > 1; });
    const Point place = grid->getCells().front().node->getWorldBoundingBox().center();
    screen.hold(place, 0.6f);
    EXPECT_EQ(std::pair(taps, holds), std::pair(1, 1)) << "it wasn't used up";
    screen.hold(place, 0.6f);
    EXPECT_EQ(std::pair(taps, holds), std::pair(1, 2));

    grid->setExtraFirstNode(UnitNode::create(screen.token()));
    // Where the hook returns true, the press is not reported as one on a unit: taps stays at 1 for
    // the extra node and rises to 2 for the first cell.
    grid->tapHook = [&](Point location) { return grid->isOnExtraFirstNode(location); };
    grid->filterBy({ UnitProfileBoxFilterType::GAINED });
    screen.step(2);
    screen.tap(grid->getExtraFirstNode());
    EXPECT_EQ(taps, 1);
    screen.tap(grid->getCell(0));
    EXPECT_EQ(taps, 2);
}
