/*
 * Checks how the road is put together from rows of steps: the form that each block takes from its
 * neighbours, the pieces that a stage's style hangs on it, and the tap steps that react to the
 * bike. Courses are written as strings, one for each row, and the laid segments are turned back
 * into strings for comparison. A segment is 200 points wide and its pieces are measured from its
 * own corner, so the expected text doesn't depend on where it lies. The tests lay the road with a
 * fill or a step before they read it, since a form is settled only when the next block is known.
 */
#include "game/battle/stages/BikeNode.h"
#include "game/battle/stages/road/LaidRoad.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"
#include "tests/support/StageRide.h"

#include <fmt/core.h>

using namespace korvan;
using namespace engine;
using support::StageRide;
using Segment = BikeActionLayerSegment;

namespace {

// A row is a block a character: '=' road, 't' a tap step, 'x' one that is off. Plain road follows.
StageRide::Course courseOf(std::array<std::string, 3> rows)
{
    // The first string is the lowest row. A block past the end of a string leaves that row as it
    // came, whereas a space clears it, so "= =" has a hole in block 1 and goes on after block 2.
    return [rows](size_t number, BikeReadMapData& block) {
        for (size_t row = 0; row < rows.size(); ++row) {
            using enum BikeMapStepType;
            if (const char mark = number < rows[row].size() ? rows[row][number] : 0)
                block.step[row] = mark == '=' ? NORMAL : mark == 't' ? PULSAR_ON : mark == 'x' ? PULSAR_OFF : NONE;
        }
    };
}

// One character for each of the first segments. The count must not be greater than the number of
// segments laid.
std::string describe(const StageRide& ride, size_t count, const std::function<char(const Segment&)>& markOf)
{
    std::string marks;
    for (const Segment* segment : ride.field->getRoad().getSegments().first(count))
        marks += markOf(*segment);
    return marks;
}

// Back to front, each as "z:left,bottom,widthxheight".
std::string piecesOf(const StageRide& ride, size_t index)
{
    Segment& segment = *ride.field->getRoad().getSegments()[index];
    // The children are listed in the order of their depth only after sorting. Each piece ends in a
    // space, so the expected strings do too.
    segment.sortChildren();
    std::string pieces;
    for (const Ref<Node>& piece : segment.getChildren()) {
        const Rect box = piece->getBoundingBox();
        pieces += fmt::format(
            "{}:{},{},{}x{} ", piece->getLocalZOrder(), box.minX(), box.minY(), box.size.width, box.size.height);
    }
    return pieces;
}

}

TEST(Road, SegmentsTakeTheirFormsAndTraitsFromTheirNeighbours)
{
    support::Screen screen;
    StageRide ride(7);
    ride.course = courseOf({ "= =   ==t=", " =========", " = " });
    ride.fill();

    const auto formsOf = [&](int row) {
        // The form's number picks the character, so the string has to keep the order of the
        // enumeration.
        return describe(
            ride, 10, [row](const Segment& segment) { return "[=]o(_)utttt"[segment.getVisualStepTypeAtY(row)]; });
    };
    const auto traitsOf = [&](const Segment::Trait& trait, int row) {
        return describe(ride, 10, [&](const Segment& segment) { return segment.hasTrait(trait, row) ? '|' : '.'; });
    };
    // Block 0 ends the road before the hole of one block, 'u'. Block 2 stands alone, 'o', and the
    // hole of three blocks after it is "(_)". Block 9 opens a stretch that the plain road behind
    // it continues.
    EXPECT_EQ(formsOf(0), "]uo(_)[]t[");
    // The other way round at the end: nothing follows on this row, so block 9 closes it.
    EXPECT_EQ(formsOf(1), ")[=======]");
    EXPECT_EQ(traitsOf(Segment::PILLAR, 1), "|.|....|..");
    EXPECT_EQ(traitsOf(Segment::LAMP, 1), "|..|......");
    EXPECT_TRUE(ride.field->getRoad().getSegments()[1]->hasTrait(Segment::PILLAR, 2)); // a single deck
    // It has no neighbour on the right yet, so its form waits until the next block is laid.
    EXPECT_FALSE(ride.field->getRoad().getSegments().back()->isFormEstablished());
}

TEST(Road, EachStyleHangsItsPiecesWhereItsRowSays)
{
    // Each case lays its rows on a stage and reads the pieces of the one segment at the index. In
    // the first, "13:0,45,201x80" is the deck at depth 13, and the pillar at depth 15 begins at
    // -375. The decks of the three rows begin at 45, 195 and 345, which is 150 apart.
    const struct {
        const char* what;
        int stageId;
        std::array<std::string, 3> rows;
        size_t index;
        const char* pieces;
    } CASES[] = {
        { "a highway's first pillar has no fence", 1, { " ====" }, 2, "13:0,45,201x80 15:72,-375,56x420 " },
        { "its lamp stands on the topmost deck", 1, { " ====" }, 3, "12:55,125,40x200 13:0,45,201x80 " },
        { "and under none", 1, { " ====", "", "   =" }, 3, "5:0,345,200x80 7:72,-75,56x420 13:0,45,201x80 " },
        { "on a tap step it stands lower", 30, { " t" }, 1, "9:80,85,40x190 10:0,10,200x115 11:82,-410,36x420 " },
        { "later pillars have a fence", 1, { " ========" }, 7, "13:0,45,201x80 14:6,1,64x44 15:72,-375,56x420 " },
        { "the clock tower lifts them", 85, { " ====" }, 2, "13:0,45,201x80 15:80,-380,40x440 " },
        { "the city's street draws nothing", 7, {}, 1, "" },
        { "its pillars fit their rows", 7, { "", " =", " =" }, 1,
            "1:78,107,44x262 2:0,345,200x80 3:78,107,44x112 4:0,195,200x80 " },
        { "and reach into a hole", 7, { "= =", " =" }, 1, "0:0,-50,200x175 1:78,-211,44x430 4:0,195,200x80 " },
        { "the park's don't", 18, { "= =", " =" }, 1, "0:0,-50,200x175 4:0,195,200x80 " },
        { "a tap step lies on the ground", 48, { "=t" }, 1, "0:0,-50,200x115 " },
        { "or hangs like a deck", 17, { "  ", "", " t" }, 1, "0:0,310,200x115 " },
        { "master rows give a road too", 92, { "", " ==" }, 2, "3:80,107,40x112 4:0,195,200x80 " },
    };
    support::Screen screen;
    for (const auto& [what, stageId, rows, index, pieces] : CASES) {
        // A new ride for each case, so that its rows begin again at block 0.
        StageRide ride(stageId);
        ride.course = courseOf(rows);
        ride.fill();
        EXPECT_EQ(piecesOf(ride, index), pieces) << what;
    }
}

TEST(Road, MasterRowsWithShortListsLeaveOutWhatTheyDontName)
{
    support::Screen screen;
    // The rows must be in place before the ride is built from them. Only the left and the centre
    // piece of a deck are named here.
    support::Masters::put("stage_step", R"([{ "id": "1", "plist_path": "bike/stage/lampwick/cobbles.plist",
        "step_texture_names": ["deck_left.png", "deck_center.png"] }])");
    support::Masters::put("stage_background", R"([{ "id": "1", "ratio_speeds": [0.5],
        "texture_paths": ["bike/stage/lampwick/sky.png", "bike/stage/lampwick/far.png"] }])");
    {
        // In a scope of its own, so that the ride is gone before its row is replaced below.
        StageRide ride(92);
        ride.course = courseOf({ "=== t" });
        // Moves the background as well, whose two pictures have only one speed between them.
        ride.step(600);
        // Block 1 is the middle of the stretch and has its picture. Block 2 is the right end and
        // block 4 a tap step, neither of which has a name, so they draw nothing, just like the
        // hole between them.
        EXPECT_EQ(piecesOf(ride, 1), "4:0,45,200x80 ");
        EXPECT_EQ(piecesOf(ride, 2) + piecesOf(ride, 3) + piecesOf(ride, 4), "");
    }

    support::Masters::put("stage_step", R"([{ "id": "1", "plist_path": "bike/stage/lampwick/cobbles.plist",
        "earth_texture_name": "marsh.png" }])");
    // Without any deck names the layer isn't made at all. The message has to be allowed before the
    // ride causes it.
    screen.allowInLog("BikeGeneralActionLayer can't be made");
    EXPECT_FALSE(StageRide(92).field);
}

TEST(Road, AKnockBackLaysPlainRoadBehindAndRedrawsTheJointAhead)
{
    support::Screen screen;
    StageRide ride(17);
    ride.fill();
    // Eleven blocks of 200 points.
    EXPECT_FLOAT_EQ(ride.field->getRemainingSegmentDistance(), 2200);

    // Backwards by 1350 points, which would leave a gap on the left if no road were laid there.
    ride.ride(1.5f, -900);
    const auto segments = ride.field->getRoad().getSegments();
    EXPECT_LE(segments.front()->getPositionX(), 0);
    EXPECT_NEAR(ride.field->getRemainingSegmentDistance(), segments.back()->getPositionX() + 200, 0.1f);

    // The last segment at this moment. Blocks without steps are laid after it, so it must change
    // from a road that goes on to one that ends.
    const size_t joint = segments.size() - 1;
    ride.course = [](int, BikeReadMapData& block) { block.step = {}; };
    ride.fill();
    EXPECT_EQ(ride.field->getRoad().getSegments()[joint]->getVisualStepTypeAtY(0), Segment::ROAD_RIGHT);
    EXPECT_EQ(piecesOf(ride, joint), "0:0,45,200x80 ");
}

TEST(Road, OnlyThePiecesThatAreThereTakeATint)
{
    support::Screen screen;
    StageRide ride(17);
    ride.fill();
    const auto colorOfAPiece = [&] { return ride.field->getRoad().getSegments()[3]->getChildren()[0]->getColor(); };
    ride.field->setStageColor({ 90, 90, 90 });
    EXPECT_EQ(colorOfAPiece(), Color(90, 90, 90));
    // 4000 points replace the 2200 that were tinted, so the piece read next was laid later and is
    // still white.
    ride.ride(4, 1000);
    EXPECT_EQ(colorOfAPiece(), Color::WHITE);
}

TEST(TapStep, FlashesUnderTheBikeAndRunsOutWithoutIt)
{
    using enum BikePulsarStepNode::StepState;
    const struct {
        const char* course;
        int bikeRow;
        // The states expected just before and just after the bike passes the middle of the step.
        BikePulsarStepNode::StepState nearing, passed;
        bool flashes;
    } CASES[] = { { "=====t", 0, ACTIVE, DONE, true }, { "=====t", 1, ACTIVE, ACTIVE, false },
        { "=====x", 0, DONE, DONE, false } };

    support::Screen screen;
    for (const auto& [course, bikeRow, nearing, passed, flashes] : CASES) {
        StageRide ride(17);
        ride.course = courseOf({ course });
        // Set before the road is laid, because the second case needs the bike on another row from
        // the start.
        ride.field->getBikeNode()->setStepRow(bikeRow);
        ride.fill();
        auto& step = dynamic_cast<BikePulsarStepNode&>(*ride.field->getRoad().getSegments()[5]->getChildren()[0]);
        auto& tile = dynamic_cast<Sprite&>(*step.getChildren()[0]);
        const Texture* still = tile.getTexture();

        // 780 points leave the middle 45 ahead of the bike.
        ride.ride(1.3f, 600); // its middle is 825 points ahead of the bike
        const Texture* approach = tile.getTexture();
        EXPECT_EQ(step.getState(0), nearing) << course;
        // A step that is off stays on its first picture, with the origin at zero.
        EXPECT_EQ(tile.getTextureRect().origin, nearing == ACTIVE ? Point(232, 232) : Point()) << course; // the 15th

        // Another 72 points put the middle 27 behind the bike.
        ride.ride(0.12f, 600);
        EXPECT_EQ(step.getState(0), passed) << course;
        // A flash is a different texture, so the change shows it. With the bike on row 1 the step
        // keeps its approach picture and stays active.
        EXPECT_EQ(tile.getTexture() != approach, flashes) << course;

        // The road stands still, so only time can end the step; it then shows the picture that it
        // had before the ride.
        ride.ride(1, 0);
        EXPECT_EQ(step.getState(0), DONE);
        EXPECT_EQ(tile.getTexture(), still);
    }
}

TEST(TapStep, WaitsWhileTheBikeIsThrownBack)
{
    support::Screen screen;
    StageRide ride(17);
    ride.course = courseOf({ "==t" });
    ride.fill();
    const auto& step = dynamic_cast<BikePulsarStepNode&>(*ride.field->getRoad().getSegments()[2]->getChildren()[0]);
    // The middle of the step is 225 points ahead, near enough to start it, but a backward move
    // must not do so. The first small step forwards does.
    ride.step(-600, 0.01f);
    EXPECT_EQ(step.getState(0), BikePulsarStepNode::StepState::READY);
    ride.step(600, 0.01f);
    EXPECT_EQ(step.getState(0), BikePulsarStepNode::StepState::ACTIVE);
}
