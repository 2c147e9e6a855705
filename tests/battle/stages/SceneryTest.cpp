/*
 * Checks how the scenery behind the road moves, wraps and flickers, and how its drifting specks
 * behave. Most tests build the background of one place by its stage id, slide it by a distance, a
 * camera height and a time, and then read child nodes by their building order, so a change in that
 * order breaks the indices here. The last two go through a whole ride instead, because pausing and
 * the lanterns need more than a bare background. A screen has to exist first, since its token is
 * handed to each layer.
 */
#include "game/battle/stages/BikeBackgroundLayer.h"
#include "game/battle/stages/places/Stages.h"
#include "game/battle/stages/road/LaidRoad.h"
#include "game/battle/stages/scenery/LimeParticleLayer.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Screen.h"
#include "tests/support/StageRide.h"

using namespace korvan;
using namespace engine;

namespace {

// A background on its own, without road, field or bike. The stage id must belong to a known place,
// as the result of the search is dereferenced unchecked.
struct Backdrop {
    Backdrop(support::Screen& screen, int stageId)
        : layer(create<BikeBackgroundLayer>(screen.token(), *findPlace(stageId)->background))
    {
    }

    // In the order of building; a strip is three of them.
    Node& node(size_t index) const { return *layer->getChildren().at(index); }
    // Taken from the bounding box, so the anchor and the size of a node count as well as its
    // position.
    Point cornerOf(size_t index) const { return node(index).getBoundingBox().origin; }

    Ref<BikeBackgroundLayer> layer;
};

}

TEST(Scenery, EachRowMovesAtItsOwnPaceAndFollowsTheCamera)
{
    // The corners show pace and spacing at once. The highway's sky stands at -25 after 1000
    // points, a pace of 0.025, and its next copy at 932, which is 957 further on.
    const struct {
        const char* what;
        int stageId;
        size_t node;
        Point corner; // after 1000 points, with the camera 100 down
    } CASES[] = {
        { "the highway's sky is cropped", 1, 0, { -25, 300 } },
        { "opaque copies overlap", 1, 1, { 932, 300 } },
        { "its middle row", 1, 3, { -37.5, 185 } },
        { "the city's nearest row", 7, 9, { -50, -60 } },
        { "the night's sky stands in the middle", 16, 0, { -350, -128 } },
        { "and its dust keeps up with the road", 16, 5, { -40, -60 } },
        { "the moon", 22, 3, { 255, 385 } },
        { "a ring climbs", 17, 3, { -33.3, -68.3 } },
        { "the next is far behind", 17, 4, { 1886.7, -284.5 } },
        { "souls rise by the clock", 17, 12, { 0, 5 } },
        { "the church begins centred", 46, 4, { 55, -5 } },
        { "islands hang a width apart", 64, 2, { 810, 191 } },
        { "the clockwork begins further left", 85, 3, { -462.5, 0 } },
        { "a ticking band ignores the ride", 69, 1, { -4, 186 } },
        { "and so do its scan lines", 69, 10, { 0, 4 } },
    };
    support::Screen screen;
    for (const auto& [what, stageId, node, corner] : CASES) {
        // Built anew for each case, so that slides don't add up.
        const Backdrop backdrop(screen, stageId);
        // The tenth of a second matters to what goes by the clock, such as the rising souls and
        // the ticking band. The other rows take their motion from the 1000 points.
        backdrop.layer->slide(1000, -50, 0.1f);
        EXPECT_LT(backdrop.cornerOf(node).distanceTo(corner), 0.1f)
            << what << ": " << backdrop.cornerOf(node).x << ", " << backdrop.cornerOf(node).y;
    }
}

TEST(Scenery, ASecondPictureKeepsItsPlaceWhileItsRowWrapsBothWays)
{
    support::Screen screen;
    const Backdrop shrine(screen, 43);
    float ridden = 0;
    for (int frame = 0; frame < 400; ++frame) {
        // 25 points a frame for this row: 3750 forward and then 6250 back. The strip of three
        // copies is 2871 long, so it wraps in both directions.
        const float dx = frame < 150 ? 1000 : -1000;
        ridden += dx * 0.025f;
        shrine.layer->slide(dx, 50, 0);
        const float leftmost = std::min({ shrine.cornerOf(0).x, shrine.cornerOf(1).x, shrine.cornerOf(2).x });
        // With its left end between -957 and 0, the strip of three copies reaches at least to 1914
        // and leaves no gap on a screen 1136 wide.
        ASSERT_TRUE(leftmost <= 0 && leftmost >= -957);
        // The third copy began at 2 * 957 and may differ from its ridden place only by whole
        // strips. std::remainder gives the distance to the nearest multiple, so a small error on
        // either side stays near 0.
        ASSERT_NEAR(std::remainder(shrine.cornerOf(2).x + ridden - 2 * 957, 3 * 957), 0, 0.1f);
    }
}

TEST(Scenery, FerrisWheelsComeOnAboutOneCopyInThreeButNeverFromBehind)
{
    support::Screen screen;
    const Backdrop park(screen, 18);
    // The three flags add up as integers, so the result is 0 to 3.
    const auto countWheels = [&] {
        return park.node(3).getChildren()[0]->isVisible() + park.node(4).getChildren()[0]->isVisible()
            + park.node(5).getChildren()[0]->isVisible();
    };
    int wheels = 0;
    for (int wrap = 0; wrap < 900; ++wrap) {
        // Moves the row by just one copy, 960 points, so one copy wraps in each pass.
        park.layer->slide(960 / 0.0375f, 50, 0);
        wheels += countWheels();
    }
    // A copy stays for three passes before it wraps again, so each wheel is counted about three
    // times: 900 wraps, a third of them with a wheel, times 3.
    EXPECT_NEAR(wheels, 900, 300);
    // Four wraps backwards bring each of the three copies round at least once, which clears all
    // their wheels.
    for (int wrap = 0; wrap < 4; ++wrap)
        park.layer->slide(-960 / 0.0375f, 50, 0);
    EXPECT_EQ(countWheels(), 0);
}

TEST(Scenery, ATrainOvertakesTheBikeOrIsPassedWhereItStands)
{
    support::Screen screen;
    for (auto [stageId, node, pointsPerFrame] : { std::tuple(24, 6, 21.f), std::tuple(27, 7, -9.f) }) {
        const Backdrop subway(screen, stageId);
        const Node& train = subway.node(node);
        // Trains come by chance, frame by frame. With neither distance nor time in the slide, the
        // train is still at its starting point when it is found.
        for (int frame = 0; frame < 60000 && !train.isVisible(); ++frame)
            subway.layer->slide(0, 50, 0);
        ASSERT_TRUE(train.isVisible());

        const auto cars = std::ranges::count(train.getChildren(), true, &Node::isVisible);
        // An overtaking train starts wholly to the left, at -1620 with four cars of 400. A
        // standing one starts at the right edge of the screen.
        const float start = pointsPerFrame > 0 ? -400.f * float(cars) - 20 : 1136;
        EXPECT_TRUE(cars == 4 || cars == 8);
        EXPECT_EQ(train.getPosition(), Point(start, 136));

        int frames = 0;
        for (; train.isVisible() && frames < 1000; ++frames)
            subway.layer->slide(10, 50, 1.f / 60);
        // Four overtaking cars need 2756 / 21, about 131 frames. Four standing ones end at -2020
        // and need 3156 / 9, about 351.
        const float end = pointsPerFrame > 0 ? 1136 : -400.f * float(cars) - 420;
        EXPECT_NEAR(frames, (end - start) / pointsPerFrame, 1);
    }
}

TEST(Scenery, SpecksFillTheScreenFromTheStartAndDontPileUp)
{
    support::Screen screen;
    // Mind the order: the constructor takes the warm-up before the interval and the direction
    // last.
    const auto specksOf = [&](bool falls, float interval, float warmUp) {
        return create<LimeParticleLayer>(screen.token(), "bike/bg/christmas/snow.plist", "bike/bg/christmas/snow.png",
            std::vector<std::string>{ "snow01.png" }, warmUp, interval, falls);
    };

    const auto rising = specksOf(false, 0.125f, 0);
    rising->execute(0.0625f, 1);
    rising->execute(0.25f, 1);
    // The first speck has risen for the whole 0.25 seconds at 30 points a second, from -6 to 1.5.
    // The second gets the 0.3125 seconds run so far less one interval, 0.1875, and stands at
    // -0.375.
    ASSERT_EQ(rising->getParticles().size(), 2u);
    EXPECT_FLOAT_EQ(rising->getParticles()[0].position.y, -6 + 0.25f * 30);
    EXPECT_FLOAT_EQ(rising->getParticles()[1].position.y, -6 + 0.1875f * 30);

    const auto falling = specksOf(true, 0.5f, 1);
    // The warm-up runs during construction, so the oldest speck is near the bottom before the
    // first frame.
    EXPECT_LT(falling->getParticles().front().position.y, 20);
    falling->execute(3, 1);
    const size_t count = falling->getParticles().size();
    for (int second = 0; second < 60; ++second) {
        falling->execute(1, 1);
        falling->horizontalSlide(300);
    }
    // A minute of falling and 18000 points of sliding must neither gather specks nor carry them
    // more than 6 points off the screen.
    EXPECT_LE(falling->getParticles().size(), count + 1);
    for (const auto& speck : falling->getParticles())
        EXPECT_TRUE(Rect(-6, -6, 1142, 652).contains(speck.position));

    UserSettings::setIsBattleLightweightMode(true);
    EXPECT_TRUE(specksOf(true, 0.1f, 1)->getParticles().empty());
}

TEST(Scenery, ASpeckAddsItsLightWhereItIs)
{
    support::Screen screen;
    const auto specks = screen.add(create<LimeParticleLayer>(screen.token(), "bike/bg/christmas/snow.plist",
        "bike/bg/christmas/snow.png", std::vector<std::string>{ "snow01.png" }, 0, 1, true));
    // The layer's own offset has to be added: a speck at 200 lights the pixel at 300, and 12
    // points beside it the picture is much darker.
    specks->setPosition({ 100, 0 });
    specks->getParticles() = { { .position = { 200, 320 }, .rotation = 45 } };
    const Image picture = screen.capture();
    EXPECT_GT(picture.getPixel(300, 320).r, picture.getPixel(312, 320).r + 100);
}

TEST(Scenery, TheGeneralStagesParticlesWaitForThePauseMenu)
{
    support::Screen screen;
    support::StageRide ride(92);
    // A reference to the live list, so its size can be compared before and after the pause. The
    // cast throws if the node is of another kind.
    const auto& particles =
        dynamic_cast<ParticleBatch&>(*ride.background->getChildren().back()->getChildren().at(0)).getParticles();
    screen.wait(1);
    ride.ride(1, 600);
    const size_t count = particles.size();
    EXPECT_NEAR(particles.at(0).position.y, 48, 1);

    ride.background->pauseAction();
    screen.wait(1);
    EXPECT_EQ(particles.size(), count);
    ride.background->resumeAction();
    screen.wait(1);
    EXPECT_GT(particles.size(), count);
}

TEST(Scenery, TheShrinesLanternsFlickerAtNight)
{
    support::Screen screen;
    support::StageRide ride(45);
    ride.fill();
    // The way down to the light follows the order in which the ground and its children were added.
    const Node& ground = *ride.field->getRoad().getSegments()[0]->getParent()->getChildren().at(0);
    const Node& light = *ground.getChildren().at(0)->getChildren().at(0);
    std::set<int> opacities;
    for (int frame = 0; frame < 400; ++frame) {
        // The road stands still, so the four seconds of flicker come from time alone.
        ride.step(0, 0.01f);
        opacities.insert(light.getOpacity());
    }
    EXPECT_GT(opacities.size(), 1u);
    EXPECT_GE(*opacities.begin(), 160);
}
