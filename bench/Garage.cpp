/*
 * Times opening the garage with many bikes, and checks that turning its carousel hardly depends on
 * their number. Bikes are written straight into the player's data, and the garage is opened after
 * that, so a new count shows only in a newly opened scene. The two turning times are compared with
 * each other, not with a fixed limit.
 */
#include "bench/Comparison.h"
#include "game/screens/garage/top/BikeGarageTopScene.h"
#include "tests/screens/garage/GarageScreen.h"

using namespace korvan;

namespace {

constexpr int ROUNDS = 20;
constexpr int TURNS = 60;
constexpr double OPENING_BUDGET = 0.03;
constexpr double MOST_FOR_MORE_BIKES = 1.2;
constexpr int PREVIOUS = 14;
constexpr int NEXT = 36;

// So many bikes in all of the player's skins, in place of the veteran's own.
void ownBikes(int count)
{
    UserData* player = UserData::getInstance();
    const auto skins = BikeSkinMaster::getAll();
    // Without this, bikes 4 to 100 of an earlier call would stay when only three are wanted, as
    // inserting replaces just the rows with the same id.
    player->deleteByType(UserData::TYPE_BIKE_BOX);
    for (int index = 1; index <= count; ++index) {
        // The remainder wraps round the skins, so there may be more bikes than skins.
        const auto row = json::object({ { "id", std::to_string(index) }, { "name", "Bike" },
            { "bike_skin_master_id", skins[index % skins.size()]->getId() }, { "bike_main_parts_master_id", "1" },
            { "bike_main_parts_level", 1 }, { "bike_sub_parts", json::array() }, { "created_at", "1700000000" } });
        player->insertOrUpdateAndResize(UserData::TYPE_BIKE_BOX, std::to_string(index), row);
    }
}

void openGarage(GarageScreen& screen)
{
    screen.Stage::open(engine::create<BikeGarageTopScene>(screen.token()));
}

// There and back again.
double timeTurning(GarageScreen& screen, int bikes)
{
    ownBikes(bikes);
    openGarage(screen);
    screen.wait(0.5f);
    // Next and previous cancel out, so each round starts from the same bike; the 60 frames after
    // each tap are timed with it.
    return bench::fastestOf(ROUNDS, [&] {
        screen.tap(screen.find({ NEXT }));
        screen.step(TURNS);
        screen.tap(screen.find({ PREVIOUS }));
        screen.step(TURNS);
    });
}

}

MEASUREMENT(Garage)
{
    GarageScreen screen;
    ownBikes(100);
    const double opening = bench::fastestOf(ROUNDS, [&] { openGarage(screen); });
    bench::limit("Opening the garage with 100 bikes and fifteen decks, up to its first frame", opening, OPENING_BUDGET);

    const double few = timeTurning(screen, 3);
    const double many = timeTurning(screen, 100);
    bench::compare("Turning the garage's carousel with 100 bikes", many, "with 3", few, MOST_FOR_MORE_BIKES);
}
