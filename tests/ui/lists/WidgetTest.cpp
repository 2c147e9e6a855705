/*
 * Checks three widgets by what a player would see or trigger: a stepper whose buttons repeat while
 * held, a mask that cuts a shape out of a picture, and a blurred copy of a sprite. The stepper
 * tests collect the totals from both callbacks in one list, in the order they arrive. The other
 * two read pixels from a capture of the screen.
 */
#include "engine/graphics/nodes/ColorLayer.h"
#include "game/ui/shaders/Blur.h"
#include "game/ui/widgets/Mask.h"
#include "game/ui/widgets/UnitCountNode.h"
#include "tests/support/Screen.h"

using namespace engine;
using namespace korvan;

namespace {

struct UnitCountTest : testing::Test {
    // The total runs from 0 to base + maxSteps: with 2 and 3 it starts at 2 and stops at 5.
    void add(int base, int maxSteps)
    {
        stepper = screen.add(UnitCountNode::create(screen.token(), base, maxSteps));
        stepper->setPosition({ 300, 300 });
        stepper->setOnPlusCallback([this](int total) { totals.push_back(total); });
        stepper->setOnMinusCallback([this](int total) { totals.push_back(total); });
        plus = screen.centerOf(*stepper->getPlusButton());
        minus = screen.centerOf(*stepper->getMinusButton());
    }

    support::Screen screen;
    Ref<UnitCountNode> stepper;
    Point plus;
    Point minus;
    std::vector<int> totals;
};

// What a sprite shows when it lies in the display's top left corner, on black.
Image lookAt(support::Screen& screen, Ref<Sprite> sprite)
{
    sprite->setAnchorPoint({ 0, 1 });
    sprite->setPosition({ 0, 640 });
    screen.add(sprite);
    return screen.capture();
}

}

TEST_F(UnitCountTest, HoldingRunsToEitherLimitWhereTheButtonHides)
{
    add(2, 3);
    screen.hold(plus, 1);
    EXPECT_FALSE(stepper->getPlusButton()->isVisible());
    screen.hold(minus, 1);
    EXPECT_FALSE(stepper->getMinusButton()->isVisible());
    EXPECT_TRUE(stepper->getPlusButton()->isVisible());
    EXPECT_EQ(totals, (std::vector{ 3, 4, 5, 4, 3, 2, 1, 0 }));
}

TEST_F(UnitCountTest, Repeats60TimesASecondAfterHalfASecondUntilTheTouchIsCancelled)
{
    add(0, 100);
    screen.press(plus);
    screen.wait(0.5f);
    EXPECT_EQ(totals.size(), 1);
    screen.wait(1);
    screen.cancelTouch();
    screen.wait(1);
    // One step for the press and 60 for the second held after the pause; the second after the
    // cancel adds none.
    EXPECT_EQ(totals.size(), 61);
}

TEST_F(UnitCountTest, RepeatsAsOftenWhereFramesAreLong)
{
    add(0, 100);
    screen.press(plus);
    screen.wait(0.5f);
    const size_t before = totals.size();
    for (int frame = 0; frame < 15; ++frame)
        screen.runFrame(1 / 30.f);
    // 15 frames of 1/30 s make half a second, which at 60 steps a second gives 30, so a long frame
    // has to take two steps.
    EXPECT_NEAR(totals.size() - before, 30, 2);
}

TEST_F(UnitCountTest, QuickTapsNeverAddUpToAHold)
{
    add(0, 100);
    for (int tap = 0; tap < 5; ++tap)
        screen.hold(plus, 0.3f);
    screen.wait(1);
    EXPECT_EQ(totals.size(), 5);
}

TEST(Mask, CutsItsShapeOutOfTheContent)
{
    support::Screen screen;
    auto content = ColorLayer::create({ 255, 0, 0, 255 }, { 100, 100 });
    auto topLeft = Sprite::createWithRect({ 0, 0, 50, 50 });
    topLeft->setPosition({ 25, 75 });
    screen.add(ColorLayer::create({ 0, 0, 255, 255 }));
    Image picture = lookAt(screen, Mask::create(content, topLeft, { 100, 100 })->getMaskedSprite());
    // Pixels count from the top while node positions count from the bottom, so the shape centred
    // at y 75 is the hole at y 25, where the blue layer shows.
    EXPECT_EQ(picture.getPixel(25, 25).b, 255);
    EXPECT_EQ(picture.getPixel(25, 75).r, 255);
    EXPECT_EQ(picture.getPixel(75, 25).r, 255);
}

TEST(Blur, ACopyIsUprightAndAsBrightButItsEdgesAreSoft)
{
    support::Screen screen;
    Image whiteTop(64, 64, { 0, 0, 0, 255 });
    std::fill(whiteTop.getRow(0), whiteTop.getRow(32), 255);
    auto sharp = Sprite::createWithTexture(Texture::create(whiteTop));
    Image picture = lookAt(screen, Blur::createBlur(*sharp, screen.token()));
    EXPECT_NEAR(picture.getPixel(32, 10).r, 255, 3);
    // The edge lies between rows 31 and 32; the middles of rows 30 and 33 are each 1.5 from it, so
    // their values mirror each other: 194 + 61 = 255.
    EXPECT_NEAR(picture.getPixel(32, 30).r, 194, 12);
    EXPECT_NEAR(picture.getPixel(32, 33).r, 61, 12);
    EXPECT_EQ(picture.getPixel(32, 54).r, 0);
}
