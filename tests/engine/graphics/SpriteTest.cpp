/*
 * Puts sprites, batches, animations and particles on a test stage and compares colours at chosen
 * points, or the state of nodes and caches, with values worked out beforehand. The fixture writes
 * a picture with red and green quarters above blue and white ones, and many tests load it through
 * the shared texture cache. Points on the stage count upwards from the bottom, while texture
 * rectangles count downwards from the top of the picture, so a rectangle at y 0 shows red or
 * green.
 */
#include "engine/graphics/FrameAnimation.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SpriteFrameCache.h"
#include "engine/graphics/TextureCache.h"
#include "engine/graphics/nodes/NineSliceSprite.h"
#include "engine/graphics/nodes/SpriteBatchNode.h"
#include "engine/particles/ParticleSystem.h"
#include "tests/engine/graphics/Drawing.h"
#include "tests/engine/graphics/Samples.h"
#include "tests/support/Pump.h"

using namespace engine;
using testing::ElementsAre;

namespace {

class Sprites : public Drawing {
protected:
    // The body runs after the members below are initialised, so the path in page is ready when the
    // picture is saved.
    Sprites() { fourColors(40, 40).savePng(page); }

    std::string page = folder.path("page.png");
    std::string sheet = folder.write("sheet.plist", samples::SHEET);
    TextureCache& textures = TextureCache::getInstance();
    SpriteFrameCache& frames = SpriteFrameCache::getInstance();
};

TEST_F(Sprites, StandUprightAndFlipInPlace)
{
    auto sprite = put(Sprite::create(page));
    EXPECT_THAT(colorsAt({ { 10, 30 }, { 30, 30 }, { 10, 10 } }), ElementsAre(RED, GREEN, BLUE));
    sprite->setFlippedX(true);
    EXPECT_THAT(colorsAt({ { 10, 30 }, { 30, 30 }, { 10, 10 } }), ElementsAre(GREEN, RED, WHITE));
    sprite->setFlippedY(true);
    EXPECT_THAT(colorsAt({ { 10, 30 }, { 30, 30 }, { 10, 10 } }), ElementsAre(WHITE, BLUE, GREEN));
}

TEST_F(Sprites, DrawWhatOtherThreadsHaveDecoded)
{
    constexpr int COUNT = 40;
    Renderer::getInstance().setRasterizing(true);
    std::vector<Point> places;
    std::vector<Rgba> colors;
    // Picture number n has the colour (n, 100, 50) and covers x from 20n to 20n + 20, so a picture
    // that lands on the wrong sprite shows up as a wrong colour at its centre, 20n + 10.
    for (int number = 0; number < COUNT; ++number) {
        const std::string path = folder.path(std::to_string(number) + ".png");
        colors.push_back(Rgba(number, 100, 50));
        ASSERT_TRUE(Image(20, 20, colors.back()).savePng(path));
        if (number % 2)
            textures.load(path); // and dropped while it is under way
        // For odd numbers this comes between a load whose result was let go and a second request
        // for the same path, which must still give the right picture.
        textures.removeUnused();
        put(Sprite::create(path), { 20 * number, 0 });
        places.emplace_back(20 * number + 10, 10);
    }
    EXPECT_EQ(colorsAt(places), colors);
}

TEST_F(Sprites, KeepTextureRectangleAndSizeApart)
{
    // Without a texture the rectangle is filled with white.
    auto sprite = put(Sprite::createWithRect({ 0, 0, 20, 10 }));
    EXPECT_EQ(colorAt({ 5, 5 }), WHITE);

    sprite->setTexture(textures.load(page));
    EXPECT_EQ(sprite->getContentSize(), Size(20, 10));
    // The content size does not stretch the picture: (15, 8) is still red although the content is
    // 3 high, and (25, 1) is black although the content is 200 wide.
    sprite->setContentSize({ 200, 3 });
    EXPECT_THAT(colorsAt({ { 15, 8 }, { 25, 1 } }), ElementsAre(RED, BLACK));

    // A 20 by 20 piece in an untrimmed size of 30 by 30 is centred with a margin of 5, so x = 2 is
    // empty and x = 15 is green.
    sprite->setTextureRect({ 20, 0, 20, 20 }, false, { 30, 30 });
    EXPECT_EQ(sprite->getContentSize(), Size(30, 30));
    EXPECT_THAT(colorsAt({ { 2, 15 }, { 15, 15 } }), ElementsAre(BLACK, GREEN));
}

TEST_F(Sprites, UndoWhatThePackerDidAndOutliveTheirSheet)
{
    ASSERT_TRUE(frames.addSheet(sheet));
    put(Sprite::createWithFrameName("turned.png"));
    auto trimmed = put(Sprite::createWithFrameName("trimmed.png"), { 100, 0 });
    // Sheets are counted by their users: after two additions the first removal leaves the frames
    // findable and the second takes them away.
    frames.addSheet(sheet);
    frames.removeSheet(sheet);
    EXPECT_TRUE(frames.find("top.png")) << "a second user still has it";
    frames.removeSheet(sheet);
    // The sprites hold on to what they draw, so emptying the caches must not change the colours
    // checked below.
    textures.removeAll();

    EXPECT_EQ(frames.find("top.png"), nullptr);
    EXPECT_EQ(trimmed->getContentSize(), Size(60, 40));
    EXPECT_THAT(colorsAt({ { 10, 10 }, { 30, 10 }, { 150, 10 }, { 150, 30 }, { 110, 10 } }),
        ElementsAre(RED, BLUE, RED, BLACK, BLACK));
}

TEST_F(Sprites, NineSlicesStretchOnlyTheirMiddleAndShrinkWithoutRoom)
{
    // In the 40 by 40 picture this middle leaves borders of 25 on the left, 5 on the right, 5 at
    // the top and 25 at the bottom. The left border keeps its width, so red still changes to green
    // at x = 20, and the bottom border keeps white below y = 20 and green above it.
    auto panel = put(NineSliceSprite::create(page, { 25, 5, 10, 10 }));
    panel->setPreferredSize({ 200, 100 });
    EXPECT_THAT(colorsAt({ { 18, 90 }, { 22, 90 }, { 100, 22 }, { 100, 18 }, { 10, 10 }, { 201, 50 } }),
        ElementsAre(RED, GREEN, GREEN, WHITE, BLUE, BLACK));

    // The side borders need 25 + 5 = 30 but have 15, so they shrink to half: red ends at 10
    // instead of 20, and green ends at 15.
    panel->setPreferredSize({ 15, 100 });
    EXPECT_THAT(colorsAt({ { 8, 90 }, { 14, 90 }, { 16, 90 } }), ElementsAre(RED, GREEN, BLACK));
}

TEST_F(Sprites, ABatchDrawsItsChildrenByZInOneCallUnderItsOwnTransform)
{
    auto batch = put(SpriteBatchNode::create(page, 1), { 100, 100 });
    batch->setScale(2);
    auto red = Sprite::createWithTexture(batch->getTexture(), { 0, 0, 10, 10 });
    // Children are centred on the batch's position and doubled by its scale: blue covers x from 85
    // to 115 and red from 90 to 110, which gives red at 108, blue at 112 and nothing at 118.
    auto blue = Sprite::createWithTexture(batch->getTexture(), { 0, 25, 15, 15 });
    // A child's own blend has no effect inside a batch; if it had, red over blue would add up to
    // another colour.
    red->setBlend(Blend::ADDITIVE);
    // Red is added first but has the higher z, so it must still be drawn over blue.
    batch->addChild(red, 2);
    batch->addChild(blue, 1);

    EXPECT_THAT(colorsAt({ { 108, 100 }, { 112, 100 }, { 118, 100 } }), ElementsAre(RED, BLUE, BLACK));
    EXPECT_EQ(Renderer::getInstance().getStatistics().batches, 1u);
    red->setVisible(false);
    EXPECT_EQ(colorAt({ 108, 100 }), BLUE);
}

TEST_F(Sprites, AnAnimationShowsEachFrameForItsTimeAndStaysOnTheLast)
{
    std::vector<Ref<SpriteFrame>> strip;
    for (int x : { 0, 10, 20 })
        strip.push_back(SpriteFrame::create(textures.load(page), { x, 0, 10, 10 }));
    auto sprite = Sprite::create();
    auto animation = actions::animate(strip, 0.1f);
    animation->start(sprite);

    std::vector<float> shown;
    // Frames change at 0.1 and 0.2 seconds. The steps end at 0.06, 0.12, 0.18, 0.24, 0.30 and
    // 0.36, so the first shows frame 0, the next two frame 10 and the rest frame 20, even past the
    // end.
    for (int step = 0; step < 6; ++step) {
        animation->step(0.06f);
        shown.push_back(sprite->getTextureRect().origin.x);
    }
    EXPECT_THAT(shown, ElementsAre(0, 10, 10, 20, 20, 20));
    EXPECT_TRUE(animation->isDone());
}

TEST_F(Sprites, ATextureIsUnusedAsSoonAsItsLastSpriteHasGone)
{
    put(Sprite::create(page));
    stage.step(2);
    textures.removeUnused();
    EXPECT_TRUE(textures.find(page));

    // No frame is drawn between this and removeUnused(), so nothing left over from the last
    // drawing may keep the texture alive.
    runningScene()->removeAllChildren();
    textures.removeUnused();
    EXPECT_FALSE(textures.find(page));
    EXPECT_EQ(colorAt({ 10, 10 }), BLACK);
}

TEST_F(Sprites, LoadingInTheBackgroundAnswersEveryCallerOnce)
{
    std::vector<Texture*> answers;
    auto note = [&](Texture* texture) { answers.push_back(texture); };
    textures.loadAsync(page, note);
    textures.loadAsync(page, note);
    textures.loadAsync(folder.path("missing.png"), note);
    // Callers are answered when the main loop is pumped, not from inside loadAsync() while the
    // file is still to be read.
    EXPECT_TRUE(answers.empty());

    ASSERT_TRUE(support::pumpUntil([&] { return answers.size() == 3; }));
    // The texture is in the cache by now, so this caller is answered before loadAsync() returns;
    // the check below finds four answers without pumping again.
    textures.loadAsync(page, note);
    Texture* loaded = textures.find(page);
    ASSERT_TRUE(loaded);
    EXPECT_THAT(answers, ElementsAre(loaded, loaded, nullptr, loaded));
}

TEST_F(Sprites, AFileThatWasReplacedWhileItLoadedIsReadAgain)
{
    Size size;
    textures.loadAsync(page, [&](Texture* texture) { size = texture->getContentSize(); });
    // The empty job returns once the jobs queued before it have run, so the old 40 by 40 picture
    // has been read but not yet handed over, as nothing has pumped the main loop. Removing the
    // path then has to make that result stale, and the answer must come from the 8 by 8 file.
    serialQueue("Textures").sync([] {});
    Image(8, 8).savePng(page);
    textures.remove(page);

    ASSERT_TRUE(support::pumpUntil([&] { return !size.isEmpty(); }));
    EXPECT_EQ(size, Size(8, 8));
}

TEST_F(Sprites, ParticlesFlyStayBehindTheEmitterAndEndWithItsDuration)
{
    // This has to replace the four colours before the emitter loads its picture, so that particles
    // are plain green wherever they are sampled.
    Image(40, 40, GREEN).savePng(page);
    auto emitter = put(ParticleSystem::create(folder.write("spray.plist", samples::PARTICLES)), { 200, 100 });
    // The negative scale mirrors the flight, so the particles are found to the left of x = 200 and
    // not at 270.
    emitter->setScale(-1);
    stage.wait(1.5f);
    EXPECT_NEAR(emitter->getParticleCount(), 10, 1);

    // Particles already in flight stay where they are: green remains at y = 100 and nothing
    // appears at y = 300.
    emitter->setPosition({ 200, 300 });
    EXPECT_THAT(
        colorsAt({ { 130, 100 }, { 270, 100 }, { 50, 100 }, { 130, 300 } }), ElementsAre(GREEN, BLACK, BLACK, BLACK));
    emitter->setOpacity(0);
    EXPECT_EQ(colorAt({ 130, 100 }), BLACK);

    stage.wait(1.6f);
    EXPECT_EQ(emitter->getParticleCount(), 0);
}

}

TEST_F(Sprites, AnEmitterThatIsAddedAgainRunsAgain)
{
    fourColors(40, 40).savePng(folder.path("page.png"));
    auto emitter = stage.add(ParticleSystem::create(folder.write("sparks.plist", std::string(samples::PARTICLES))));
    // The emitter loses its parent but lives on through the reference held here, and must emit at
    // its normal rate after it is added again.
    emitter->removeFromParent();
    stage.add(emitter)->restart();
    stage.wait(0.55f);
    EXPECT_EQ(emitter->getParticleCount(), 5);
}
