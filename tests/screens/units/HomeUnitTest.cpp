/*
 * Picks the unit that stands on the home, by touching cells of the selection screen, and checks
 * what is stored in the settings. The first cell stands for the leader and the units follow it.
 * Settings and book entries must be written before open is called, because it gathers the
 * available units at that point.
 */
#include "game/screens/home/HomeScene.h"
#include "game/screens/units/HomeUnitTopScene.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Screen.h"

using namespace engine;
using namespace korvan;

namespace {

constexpr float OPENED = 0.6f;
constexpr Point FIRST_CELL{ 110, 410 };
constexpr Point SECOND_CELL{ 235, 410 };

struct HomeUnitTest : testing::Test {
    void open()
    {
        screen.open(HomeUnitTopScene::create(screen.token(), HomeUnitTopScene::findAvailableUnits()));
        screen.wait(OPENED);
    }

    support::Screen screen;
};

}

TEST_F(HomeUnitTest, AnyUnitEverOwnedCanStandOnTheHome)
{
    // Unit "2" is in the book as gained, while "3" was only met. The first unit after the leader's
    // cell is therefore expected to be "2".
    screen.device.update(
        "unit_book", R"([{ "unit_master_id": "2", "status": "gained" }, { "unit_master_id": "3", "status": "met" }])");
    UserSettings::setHomeImageTransformUnitMasterId("21");
    open();
    screen.savePicture("home-unit-choice");
    screen.tap(SECOND_CELL);
    screen.step();
    EXPECT_EQ(UserSettings::getHomeImageUnitMasterId(), "2");
    // The other form chosen earlier belongs to another unit, so the new choice must clear it.
    EXPECT_EQ(UserSettings::getHomeImageTransformationUnitMasterId(), "");
    EXPECT_TRUE(screen.waitUntil([] { return runningSceneAs<HomeScene>(); }));
}

TEST_F(HomeUnitTest, TheFirstCellGivesTheHomeBackToTheLeader)
{
    // Starts from a chosen unit, since the check for a cleared setting would otherwise pass
    // without the tap.
    UserSettings::setHomeImageUnitMasterId("2");
    open();
    screen.tap(FIRST_CELL);
    screen.step();
    EXPECT_EQ(UserSettings::getHomeImageUnitMasterId(), "");
}
