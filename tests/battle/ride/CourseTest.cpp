/*
 * Slides a course past the bike and checks which blocks, speeds, damage and spheres come into
 * view. Track supplies the course, the state and the list of shown blocks; tests start a stage or
 * draw a road, usually call reachStage, and then move on with slide or read. Changes asked of the
 * course mostly take effect further along the road, so tests have to ride on before they look.
 */
#include "game/battle/rules/road/BikeBehavior.h"
#include "tests/battle/ride/Track.h"

#include <random>
#include <ranges>

using namespace korvan;

namespace {

class Course : public testing::Test, protected Track {
protected:
    // The bottom row of the next blocks that come into view.
    std::string read(int count)
    {
        std::string row;
        while (std::ssize(row) < count) {
            // A slide of one block width brings in one new block at the far end, which gives one
            // character.
            slide(road::BLOCK_WIDTH);
            row += road::isSolid(blocks.back().step[0]) ? '=' : ' ';
        }
        return row;
    }

    // The pointers lead into blocks, so tests collect them anew after sliding. Spheres without a
    // group are left out.
    std::vector<const BikeReadSphereData*> spheresAhead() const
    {
        std::vector<const BikeReadSphereData*> spheres;
        for (const auto& block : blocks) {
            for (const auto& sphere : block.spheres | std::views::join) {
                if (sphere.group)
                    spheres.push_back(&sphere);
            }
        }
        return spheres;
    }

    BikeBehavior behavior;
};

}

TEST_F(Course, TheBikeAlwaysRidesOnWhatIsShown)
{
    // The fixed seed repeats the same ride on each run, so a failure at a given stage and frame
    // can be reproduced.
    std::mt19937 chance(5);
    for (const char* stage : { "1", "2", "3" }) {
        ASSERT_TRUE(start(stage));
        for (int frame = 0; frame < 30000; ++frame) {
            const unsigned roll = chance() % 1000;
            // Out of 1000 rolls, 3 ask for flat ground, 5 take that back and 4 change the chain. A
            // roll of 12 or 13 that may not insert a fever falls through to the recovery search.
            if (roll < 8)
                course.setFlatGroundMode(roll < 3);
            else if (roll < 12)
                course.updateSpeedRangeByChain(int(chance() % 100));
            else if (roll < 14 && course.getState() == BikeMapState::Stage && !course.feverTileExists())
                course.insertFeverTile(-1);
            else if (roll < 16)
                EXPECT_GE(course.searchRecoveryPosition(road::BIKE_X, 600), 500);
            else if (roll < 17 && course.isFlatState())
                course.insertEnemyStage("traps01", 900, 5);

            // One roll in 1000 stands for a very long frame. Slides in halves and places in
            // quarters keep the sums off whole points.
            slide(roll == 999 ? 500.5f : 16.5f);
            for (const float x : { 158.25f, 291.25f, 1000.25f })
                ASSERT_EQ(course.getStepData(x), shownAt(x).step) << "stage " << stage << ", frame " << frame;
        }
    }
}

TEST_F(Course, GoesFlatAtTheNextSafetyZoneAndOnAfterIt)
{
    ASSERT_TRUE(draw({ "=========== = = s  =" }));
    reachStage();
    course.setFlatGroundMode(true);
    // Columns 11 to 15 of the drawn road, " = = ", still come as drawn. From the "s" in column 16
    // on, the ground is flat.
    EXPECT_EQ(read(20), " = = ===============");
    EXPECT_TRUE(course.isFlatState());
    course.setFlatGroundMode(false);
    // The piece goes on right behind its safety zone: columns 17 to 19 are "  =", and the fourth
    // block belongs to what follows.
    EXPECT_EQ(read(4), "  ==");
}

TEST_F(Course, AFlatRequestThatIsTakenBackChangesNothing)
{
    ASSERT_TRUE(draw({ "=========== = = s  =" }));
    reachStage();
    course.setFlatGroundMode(true);
    EXPECT_EQ(read(3), " = ");
    course.setFlatGroundMode(false);
    // The request is withdrawn at column 14, before the "s" in column 16, so columns 14 to 19 come
    // as drawn, with the "s" read as solid.
    EXPECT_EQ(read(6), "= =  =");
}

TEST_F(Course, TheChainSetsTheSpeedOfThePiecesAhead)
{
    ASSERT_TRUE(start("1"));
    for (const auto [chain, speed] : { std::pair{ 9, 700 }, { 10, 760 }, { 49, 980 }, { 95, 1020 }, { 4, 700 } }) {
        course.setFlatGroundMode(false);
        course.updateSpeedRangeByChain(chain);
        // Pieces already laid out keep their old speed; 30 blocks bring the bike onto one chosen
        // after the change. The last pair shows that a lost chain lowers the speed again.
        read(30);
        EXPECT_EQ(course.getSpeedFromMap(road::BIKE_X, behavior), speed) << chain;
    }
}

TEST_F(Course, AnEnemysPieceHasItsOwnSpeedAndDamageUntilTheNextBattle)
{
    ASSERT_TRUE(start("1"));
    course.insertEnemyStage("traps01", 400, 77);
    reachStage();
    EXPECT_EQ(course.getSpeedFromMap(road::BIKE_X, behavior), 400);
    EXPECT_EQ(course.getTrapDamageFromMap(road::BIKE_X), 77);
    read(5);
    EXPECT_EQ(course.getSpeedFromMap(road::BIKE_X, behavior), 700) << "it speeds up before the end";
    read(8);
    EXPECT_EQ(course.getTrapDamageFromMap(road::BIKE_X), 30);
}

TEST_F(Course, AFixedElementColoursAllSpheresButAFevers)
{
    ASSERT_TRUE(start("1"));
    state.setFixedSphereElement(Element::RAINBOW, 7);
    reachStage();
    // Without this, an empty list would let the loop below pass without checking anything.
    ASSERT_FALSE(spheresAhead().empty());
    for (const auto* sphere : spheresAhead())
        EXPECT_EQ(sphere->group->getElement(), Element::RAINBOW);

    course.insertFeverTile(-1);
    EXPECT_TRUE(course.getSaveTargetStageTile().part->getIsFever());
    while (!course.bikeOnFeverTile(1))
        slide(20);
    ASSERT_FALSE(spheresAhead().empty());
    for (const auto* sphere : spheresAhead())
        EXPECT_TRUE(sphere->isFever && sphere->group->getElement() != Element::RAINBOW);
    EXPECT_FALSE(course.getSaveTargetStageTile().part->getIsFever()) << "a restart would give the fever again";
}

TEST_F(Course, AResumedPieceKeepsItsColoursAndLacksWhatWasPassed)
{
    state.setSavedStagePartsId("flat01");
    state.setSavedStagePartsLeftPos(5);
    state.setStagePartsSpheresElement({ Element::FIRE, Element::WATER, Element::DARK });
    ASSERT_TRUE(start("2", true));
    reachStage();
    ASSERT_EQ(spheresAhead().size(), 4u);
    // DARK is the third saved colour: colours belong to the piece's groups by position, also when
    // the first two groups already lie behind the bike.
    EXPECT_EQ(spheresAhead().front()->group->getElement(), Element::DARK);

    state.setSavedStagePartsId("gone");
    // An unknown saved piece does not stop a resumed ride, whereas an unknown stage makes start
    // fail.
    EXPECT_TRUE(start("2", true));
    EXPECT_FALSE(start("gone"));
}
