// A frame of the ride field and its scenery: stepping them, and listing what is to be drawn.
#include "bench/Comparison.h"
#include "game/battle/rules/road/BikeBehavior.h"
#include "game/battle/stages/StageCatalogue.h"
#include "tests/support/Screen.h"
#include "tests/support/StageRide.h"

#include <fmt/core.h>

namespace {

using namespace korvan;
using support::StageRide;

constexpr float TOP_SPEED = 1020;
constexpr int FRAMES = 30;
constexpr int HIGHWAY_WITH_SPECKS = 4;

// Twelve of these lie on the road: 150 spheres and 20 traps.
std::vector<BikeReadMapData> crowdedBlocks()
{
    std::vector<BikeReadMapData> blocks(12);
    for (size_t number = 0; number < blocks.size(); ++number) {
        BikeReadMapData& block = blocks[number];
        // The casts turn false and true into the step types 0 and 1. The second is 0 in blocks 0,
        // 4 and 8, the third is 1 in blocks 3 to 5 and 9 to 11.
        block.step = { BikeMapStepType::NORMAL, BikeMapStepType(number % 4 != 0), BikeMapStepType(number % 6 > 2) };
        const auto group = std::make_shared<BikeMapSphereGroupInstance>(13);
        // Thirteen spheres share the group and fill rows of five from index 4 on: sphere 7 goes to
        // [2][5], and the last row gets three. Just the first sphere carries the flag.
        for (size_t sphere = 0; sphere < 13; ++sphere)
            block.spheres[sphere % 5][4 + sphere / 5] = { group, sphere == 0 };
        // One trap in blocks 0, 3, 6 and 9 and two in the other eight make 20. A second trap is
        // five types on: block 7 gets types 7 and 2.
        for (size_t trap = 0; trap < (number % 3 == 0 ? 1 : 2); ++trap)
            block.traps[trap * 2].slots[0].type = TrapMaster::Type((number + trap * 5) % 10);
    }
    return blocks;
}

// Rides the stage over the crowded blocks and returns the fastest round's average frame, with the
// collision checks and the screen's step included.
double secondsPerFrame(support::Screen& screen, int stageId, int rounds)
{
    StageRide ride(stageId);
    const BikeBehavior behavior;
    // The course repeats the twelve blocks without end: number 14 gets block 2.
    ride.course = [blocks = crowdedBlocks()](
                      size_t number, BikeReadMapData& block) { block = blocks[number % blocks.size()]; };
    const auto rideOn = [&] {
        for (int frame = 0; frame < FRAMES; ++frame) {
            ride.step(TOP_SPEED);
            ride.field->checkSphereCollisions();
            ride.field->getTrapLayer()->checkTrapsCollision(
                ride.field->getBikePoint(), false, false, false, nullptr, nullptr);
            ride.field->checkItemCollisions(behavior);
            screen.step();
        }
    };
    // An untimed ride first, so that the rounds start with the field already under way.
    ride.ride(4, TOP_SPEED);
    return bench::fastestOf(rounds, rideOn) / FRAMES;
}

}

MEASUREMENT(RideField)
{
    support::Screen screen;
    bench::limit(
        "a frame with 150 spheres, 20 traps and 150 specks", secondsPerFrame(screen, HIGHWAY_WITH_SPECKS, 100), 0.3e-3);

    // Keyed by cost, so the map's order puts the plainest stage first and the costliest last.
    // Stages with exactly the same time share an entry, which leaves both ends right. At least one
    // stage is needed.
    std::map<double, int> stagesByCost;
    for (int stageId : StageCatalogue::getStageIds())
        stagesByCost[secondsPerFrame(screen, stageId, 12)] = stageId;
    const auto [least, plainest] = *stagesByCost.begin();
    const auto [most, costliest] = *stagesByCost.rbegin();
    bench::compare(fmt::format("a frame of the costliest stage ({})", costliest), most,
        fmt::format("the plainest ({})", plainest), least, 2);
}
