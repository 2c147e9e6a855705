/*
 * Rides through the stages of the catalogue and searches the captured pictures for holes. A
 * magenta layer lies behind each ride, so a sampled pixel of that colour means that the stage left
 * something undrawn. The long test takes each stage id on two display widths: it builds a ride,
 * looks up the frames that the road's style names, drives forwards, zooms and drives back, then
 * compares the count of live nodes with the one from before. Shorter tests check which files a
 * quest asks for and that one stage's frames don't replace another's.
 */
#include "desktop/Folders.h"
#include "engine/graphics/SpriteFrameCache.h"
#include "engine/graphics/TextureCache.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "game/assets/assetPath.h"
#include "game/battle/stages/BikeNode.h"
#include "game/battle/stages/StageCatalogue.h"
#include "game/battle/stages/places/Stages.h"
#include "game/battle/stages/road/LaidRoad.h"
#include "game/master/quests/QuestMaster.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"
#include "tests/support/StageRide.h"

using namespace korvan;
using namespace engine;
using support::StageRide;

namespace {

// Compared for exact equality, so it has to be a colour that the stages' own pictures don't show
// at the sampled points.
constexpr Rgba BARE{ 255, 0, 255, 255 };

// How far a fight's camera moves the background for an enemy at its nearest distance and at its farthest.
struct CloseUp {
    // Added to the background's resting position, not set in its place.
    Point offset;
    float scale;
};
// The second look moves the background 758 to the left and 236 down while enlarging it 1.68 times,
// so the right and upper edges of its pictures come closest to the screen.
constexpr CloseUp CLOSE_UPS[] = { { { 0, -120 }, 1 }, { { -758, -236 }, 1.68f } };

// A quarter of the pixels each way, which saves the most of this test's time.
constexpr Size SMALL_NORMAL{ 284, 160 };
// Differs from the normal size only in width, and the long test picks its contact sheet by
// comparing with it.
constexpr Size SMALL_WIDE{ 382, 160 };

// Every stage as a small picture, in the order of the ids.
class ContactSheet {
public:
    // The rows are rounded up: 17 stages in 8 columns give (17 + 7) / 8 = 3 rows. The sheet is
    // sized from the cell, so the cell must stay declared before it.
    ContactSheet(Size display, int stageCount)
        : cell(display)
        , sheet(COLUMNS * int(cell.width), (stageCount + COLUMNS - 1) / COLUMNS * int(cell.height))
    {
    }

    // The picture must be at least as large as a cell, as it is copied pixel for pixel without
    // scaling.
    void add(const Image& picture)
    {
        // The tenth picture finds 9 already added, so it goes to column 1 of row 1.
        const int left = added % COLUMNS * int(cell.width);
        const int top = added / COLUMNS * int(cell.height);
        // Starting at 1 leaves the first row and column of each cell unpainted, which draws a line
        // between neighbours.
        for (int y = 1; y < int(cell.height); ++y) {
            for (int x = 1; x < int(cell.width); ++x)
                sheet.setPixel(left + x, top + y, picture.getPixel(x, y));
        }
        ++added;
    }

    bool save(const std::string& name) const
    {
        create_directories(desktop::buildFolder() / "pictures");
        return sheet.savePng(desktop::buildFolder() / "pictures" / name);
    }

private:
    static constexpr int COLUMNS = 8;

    Size cell;
    Image sheet;
    int added = 0;
};

// Along the screen's edges and through its middle.
bool showsBareScreen(const Image& picture)
{
    const int right = picture.getWidth() - 1;
    const int bottom = picture.getHeight() - 1;
    const auto isBare = [&](int x, int y) { return picture.getPixel(x, y) == BARE; };
    for (int x = 0; x <= right; ++x) {
        // One loop over the width serves the left and right edges too. Past the bottom it reads
        // the corner again, which is harmless, but a picture taller than wide would have the lower
        // part of its sides left out.
        const int y = std::min(x, bottom);
        if (isBare(x, 0) || isBare(x, bottom / 2) || isBare(x, bottom) || isBare(0, y) || isBare(right, y))
            return true;
    }
    return false;
}

bool roadSpansTheScreen(const StageRide& ride)
{
    // A segment's position is its left end. The last one must therefore begin at or beyond the
    // right edge, which leaves a whole segment in hand. The road must not be empty here.
    const auto segments = ride.field->getRoad().getSegments();
    return segments.front()->getPositionX() <= field::leftEdge()
        && segments.back()->getPositionX() >= field::rightEdge();
}

// Collects the names that the style uses and returns those that its atlas lacks, so a failing
// comparison prints the missing ones.
std::vector<std::string> findMissingFrames(const AssetToken& token, const RoadStyle& style)
{
    std::vector<std::string> names{ style.bent, style.plate, style.ground.strip, style.ground.garland,
        style.ground.lantern, style.pillars.overHole, style.pillars.fence, style.lamps.frame };
    std::ranges::copy(style.decks, std::back_inserter(names));
    std::ranges::copy(style.pillars.frames, std::back_inserter(names));
    std::ranges::transform(style.lamps.glows, std::back_inserter(names), &RoadStyle::Glow::frame);
    // The holes belong to the ground strip; a style without a strip isn't asked for them.
    if (!style.ground.strip.empty())
        std::ranges::copy(style.ground.holes, std::back_inserter(names));

    auto& frames = SpriteFrameCache::getInstance();
    frames.addSheet(assetPath(token, style.atlas));
    // An empty name stands for a piece that the style does without, so it doesn't count as
    // missing. The atlas must be loaded before this and stay until it is done.
    std::erase_if(names, [&](const std::string& name) { return name.empty() || frames.find(style.prefix + name); });
    frames.removeSheet(assetPath(token, style.atlas));
    return names;
}

void lookAtDistantEnemies(support::Screen& screen, Node& background)
{
    const Point rest = background.getPosition();
    for (const CloseUp& look : CLOSE_UPS) {
        background.setPosition(rest + look.offset);
        background.setScale(look.scale);
        EXPECT_FALSE(showsBareScreen(screen.capture())) << "from " << look.scale << " times as near";
    }
    // The ride goes on afterwards, so the background has to be back as it was.
    background.setPosition(rest);
    background.setScale(1);
}

// Forwards for ten seconds, at last with the camera low, and back for two.
void rideThrough(support::Screen& screen, int stageId, ContactSheet& sheet)
{
    constexpr float DT = 0.05f;
    StageRide ride(stageId);
    ASSERT_TRUE(ride.isBuilt());
    // Only the stages 61 to 63 have a second layer.
    EXPECT_EQ(ride.subLayer != nullptr, stageId >= 61 && stageId <= 63);
    EXPECT_EQ(findMissingFrames(ride.token, ride.field->getRoad().getStyle()), std::vector<std::string>());

    const auto rideOn = [&](float seconds, float speed) {
        // Rounded, because 7.25 / 0.05 may come out just below 145 and a plain cast would then
        // lose a frame.
        for (long frame = std::lround(seconds / DT); frame > 0; --frame) {
            ride.step(speed, DT);
            // A failure here leaves only this lambda; the rest of the ride still runs.
            ASSERT_TRUE(roadSpansTheScreen(ride));
        }
    };
    ride.course = StageRide::showcase;
    rideOn(7.25f, 1020);
    TextureCache::getInstance().removeUnused(); // the last stage's
    const Image midRide = screen.capture();
    sheet.add(midRide);
    EXPECT_FALSE(showsBareScreen(midRide));
    lookAtDistantEnemies(screen, *ride.background);

    // The camera follows the bike's row, so the row is changed together with the position;
    // otherwise the camera would drift back up.
    ride.field->getBikeNode()->setStepRow(2);
    ride.field->setPositionY(field::LOWEST_CAMERA);
    rideOn(2.75f, 1020);
    rideOn(2, -1020);
    // The ride is 8 seconds ahead on balance, which is 8160 points, and 24 slides of 500 go back
    // 12000.
    for (int jump = 0; jump < 24; ++jump) // to before the start, for the slowest rows
        ride.background->slide(-500, field::LOWEST_CAMERA, 0);
    EXPECT_FALSE(showsBareScreen(screen.capture()));
}

}

TEST(EveryStage, IsBuiltFromItsOwnFilesAndRiddenOnBothDisplaysWithoutAGap)
{
    support::Screen screen(SMALL_WIDE);
    screen.add(ColorLayer::create(BARE));
    screen.wait(0.5f); // until the screen takes touches
    // Counted after the screen and its layer are set up, so that only what a ride leaves behind
    // makes a difference.
    const int nodesBefore = Node::getLiveCount();

    const auto stageIds = StageCatalogue::getStageIds();
    // Each ride adds one picture. A stage that can't be built adds none, and those after it then
    // move up a cell.
    ContactSheet normal(SMALL_NORMAL, stageIds.size());
    ContactSheet wide(SMALL_WIDE, stageIds.size());
    for (int stageId : stageIds) {
        for (Size display : { SMALL_NORMAL, SMALL_WIDE }) {
            SCOPED_TRACE(testing::Message() << "stage " << stageId << ", " << display.width << " wide");
            // The frame size comes first, as the resolution is worked out from it; the ride is
            // built last, on the new edges.
            View::getInstance().setFrameSize(display);
            ScreenResolution::setupResolution();
            // Makes sure that the display did change, or both passes would test the same width.
            ASSERT_EQ(field::leftEdge() < -100, display == SMALL_WIDE);
            rideThrough(screen, stageId, display == SMALL_WIDE ? wide : normal);
            // The ride has been destroyed by now; a frame passes before its nodes are counted.
            screen.step();
            EXPECT_EQ(Node::getLiveCount(), nodesBefore);
        }
    }
    EXPECT_TRUE(normal.save("stages.png") && wide.save("stages-wide.png"));
}

// A seam is a pixel wide, so these are drawn at their full size.
TEST(EveryStage, CroppedAndStackedRowsJoinWithoutASeam)
{
    support::Screen screen(support::WIDE_DISPLAY);
    screen.add(ColorLayer::create(BARE));
    for (int stageId : { 1, 3, 22, 25, 36, 45, 52, 63 }) {
        StageRide ride(stageId);
        ride.course = StageRide::showcase;
        // Even stages stop after 4080 points and odd ones after 5304, so the captures show two
        // different parts of the course.
        ride.ride(stageId % 2 == 0 ? 4 : 5.2f, 1020, 0.05f);
        EXPECT_FALSE(showsBareScreen(screen.capture())) << stageId;
        screen.savePicture("stage-" + std::to_string(stageId));
    }
}

TEST(StageCatalogue, AQuestRidesOnTheStageThatItNamesOrOnTheFirst)
{
    support::Screen screen;
    support::Masters::put("quest", R"([{ "id": "1" }, { "id": "51", "stage_type": 51, "character_type": "lirel" },
        { "id": "999", "stage_type": 999 }, { "id": "92", "stage_type": 92, "general_background_type": "none" }])");
    // The quest is dereferenced unchecked, so its id has to be among the rows put above.
    const auto filesOf = [](const char* questId) {
        AssetNames files;
        StageCatalogue::getRequiredStageAssets(*QuestMaster::get(questId), files, {});
        return files;
    };

    EXPECT_TRUE(filesOf("1").contains("bike/steps/highway_morning/highway_morning.plist"));
    EXPECT_FALSE(filesOf("1").contains("bike/qav/Traps/TrapFire2.qav"));
    for (const char* file : { "bike/steps/park_day/park_day.plist", "bike/bg/plumecrash/bg_1.png",
             "bike/qav/Character/GirlFlying/GirlFlyingLirel/GirlFlyingLirel.qav", "bike/spheres/spheres.png" })
        EXPECT_TRUE(filesOf("51").contains(file)) << file;
    EXPECT_EQ(findPlace(51)->road->layerName, "BikeParkDayActionLayer");

    // A stage number that isn't in the catalogue gives no files and no layers; it doesn't fall
    // back to the first stage as a quest without a number does.
    EXPECT_TRUE(filesOf("999").empty());
    for (const char* questId : { "92", "999" }) {
        EXPECT_FALSE(StageCatalogue::createActionLayer(*QuestMaster::get(questId), screen.token()));
        EXPECT_FALSE(StageCatalogue::createBackgroundLayer(*QuestMaster::get(questId), screen.token()));
    }
}

TEST(StageCatalogue, ABackgroundWithoutItsPicturesIsNotMade)
{
    support::Screen screen;
    screen.allowInLog("");
    const StageRide highway(1);
    // The token is that of stage 1 while the background is that of stage 7, so its pictures can't
    // be found.
    EXPECT_FALSE(create<BikeBackgroundLayer>(highway.token, *findPlace(7)->background));
}

TEST(StageCatalogue, AFieldKeepsItsFramesWhenAnotherWithTheSameNamesComesAndGoes)
{
    support::Screen screen;
    StageRide bridge(30);
    bridge.fill();
    // Looked up anew at each call, because the third segment may be a different one after the
    // ride.
    const auto textureOfTheRoad = [&] {
        return dynamic_cast<Sprite&>(*bridge.field->getRoad().getSegments()[2]->getChildren().at(0)).getTexture();
    };
    const Texture* own = textureOfTheRoad();
    // The temporary ride is destroyed at the end of this statement, before the bridge rides on.
    ASSERT_TRUE(StageRide(72).isBuilt());
    // 2700 points are more than the road laid at first, so the segment compared next was laid
    // after the other stage had gone.
    bridge.ride(3, 900);
    EXPECT_EQ(textureOfTheRoad(), own);
}
