/*
 * Checks nodes that follow a movie inside an animation, the helpers that place an animation and
 * list its labels, the falling particles and the updater that steps actions by hand. Binding tests
 * write a small animation file, let the screen run to a known time and compare the copied values.
 * Particle tests read and even move the particles inside the layer. The updater tests need no
 * screen, since they pass in the time themselves.
 */
#include "engine/actions/Actions.h"
#include "engine/graphics/SpriteFrameCache.h"
#include "engine/graphics/TextureCache.h"
#include "game/Openers.h"
#include "game/assets/AutoAsset.h"
#include "game/ui/ScreenLayoutUtil.h"
#include "game/ui/animation/GeneralParticleLayer.h"
#include "game/ui/animation/ManualActionUpdater.h"
#include "game/ui/animation/QAVBindParticleSystemQuad.h"
#include "game/ui/animation/QAVBindQAVNode.h"
#include "game/ui/animation/QAVBindSprite.h"
#include "game/ui/animation/QavUtil.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Screen.h"

using namespace engine;
using namespace korvan;

namespace {

constexpr char DOT[] = "common/image/common_pager01_on.png";

std::string pathOf(const std::string& name)
{
    return autoasset::AutoAsset::getInstance()->getAssetPath(nullptr, name);
}

// The screen is 1280 points wide, 144 more than the normal 1136, which explains the shift of 72 in
// the tests. The movie appears at 0.5 seconds and moves from x 100 to 160 between 1 and 2 seconds.
struct BindingTest : testing::Test {
    support::Screen screen{ { 1280, 640 } };
    support::TempFolder folder;
    std::string file = folder.write("ride.qav", R"(timeline stage=640x320
    label 0 start
    movie hand from=0.5 x=100 y=40 scaleX=2 scaleY=3 rotation=30 alpha=0.5
        key 1 x=100
        key 2 x=160
end
)");
    Ref<QAVNode> animation = screen.add(QAVNode::create(file));
};

struct ParticleLayerTest : testing::Test {
    // Two kinds, 20 and 10 points large.
    Ref<GeneralParticleLayer> addLayer(int rate, Point velocity, std::vector<std::string> names = { "a", "gone", "b" })
    {
        // Both frames are cut from one texture. No frame is registered as "gone", so that name
        // stands for a kind that can't be found.
        auto texture = TextureCache::getInstance().load(pathOf(DOT));
        SpriteFrameCache::getInstance().add("a", SpriteFrame::create(texture, { 0, 0, 20, 20 }));
        SpriteFrameCache::getInstance().add("b", SpriteFrame::create(texture, { 0, 0, 10, 10 }));
        return screen.add(GeneralParticleLayer::create(screen.token(), "", DOT, names, rate, velocity));
    }

    static std::vector<ParticleBatch::Particle>& particlesOf(const Ref<GeneralParticleLayer>& layer)
    {
        // Relies on the batch being the layer's first child; the cast throws if it is something
        // else. The result is the layer's own list, so changes made by a test take effect in the
        // next update.
        return dynamic_cast<ParticleBatch&>(*layer->getChildren().front()).getParticles();
    }

    support::Screen screen;
};

}

TEST_F(BindingTest, EachKindOfNodeCopiesItsShareOfTheMovieOnceItIsThere)
{
    auto sprite = screen.add(QAVBindSprite::create(pathOf(DOT)));
    auto effect = screen.add(QAVBindQAVNode::create(file, true));
    auto sparks =
        screen.add(QAVBindParticleSystemQuad::create(pathOf("ui/home/home/Assets_psd/home_particle00.plist")));
    for (QAVBinding* binding : std::initializer_list<QAVBinding*>{ sprite, effect, sparks })
        binding->bind(animation, "hand");
    screen.step();
    // The movie starts only at 0.5 seconds, and until then the bound nodes stay hidden.
    EXPECT_FALSE(sprite->isVisible() || effect->isVisible() || sparks->isVisible());

    screen.wait(0.6f);
    auto describe = [](const Node& node) {
        return fmt::format("{} at {},{} scale {},{} opacity {} turned {}", node.isVisible(), node.getPositionX(),
            node.getPositionY(), node.getScaleX(), node.getScaleY(), node.getOpacity(), node.getRotation());
    };
    // The file counts y from the top, so 40 becomes 640 - 40 = 600. The sprite adds the shift of
    // 72 to x and leaves out the rotation, the nested animation does the reverse, and the
    // particles take neither the rotation nor the opacity.
    EXPECT_EQ(describe(*sprite), "true at 172,600 scale 2,3 opacity 127 turned 0");
    EXPECT_EQ(describe(*effect), "true at 100,600 scale 2,3 opacity 127 turned 30");
    EXPECT_EQ(describe(*sparks), "true at 100,600 scale 2,3 opacity 255 turned 0");
}

TEST_F(BindingTest, ANodeFollowsInTheSameFrameAndStaysWhenItsAnimationIsGone)
{
    auto unbound = screen.add(QAVBindSprite::create());
    auto orphan = screen.add(QAVBindSprite::create());
    unbound->bind(animation, "hand");
    orphan->bind(animation, "hand");
    // At 1.5 seconds the movie is halfway between its keys, at x 130. The unbound node stays
    // there, while the other follows to 145 during the next quarter second.
    screen.wait(1.5f);
    unbound->unBind();
    screen.wait(0.25f);
    // The exchange empties the fixture's own reference, which would otherwise keep the animation
    // alive after its removal.
    std::exchange(animation, nullptr)->removeFromParent();
    screen.step();
    EXPECT_NEAR(unbound->getPositionX(), 72 + 130, 0.01);
    EXPECT_NEAR(orphan->getPositionX(), 72 + 145, 0.01);
}

TEST_F(BindingTest, AnAnimationIsStretchedAndCentredByItsStageAndItsLabelsCanBeListed)
{
    ScreenLayoutUtil::setQAVPositionToCenter(animation);
    // The position is that of the upper left corner: half of the 640 by 320 stage to the left of
    // and above the middle at 640, 320.
    EXPECT_EQ(animation->getPosition(), Point(320, 480));
    ScreenLayoutUtil::setQAVScaleForWidth(animation);
    ScreenLayoutUtil::setQAVPositionToCenter(animation);
    // Stretched to the screen's width the stage is twice as large, so its upper left corner falls
    // on that of the screen.
    EXPECT_EQ(animation->getPosition(), Point(0, 640));

    QavUtil labels;
    EXPECT_TRUE(labels.searchLabel(animation->getAnimation().GetTimeline(), "start", 3));
    EXPECT_FALSE(labels.searchLabel(animation->getAnimation().GetTimeline(), "out", 4));
    // The number passed to the search ends up behind the label, and a search that fails adds no
    // line.
    EXPECT_EQ(labels.getLines(), std::vector<std::string>{ "[qav label]=start:3" });
}

TEST_F(ParticleLayerTest, ParticlesComeAtTheirRateUnlessPausedOrInLightweightMode)
{
    auto layer = addLayer(4, { 0, -1 });
    screen.wait(0.9f);
    // At a rate of 4 one particle comes every 0.25 seconds. The first comes at once, so 0.9
    // seconds give 4.
    EXPECT_EQ(particlesOf(layer).size(), 4);
    layer->pauseNewParticle();
    screen.wait(1);
    layer->resumeNewParticle();
    // Resuming twice must not double the rate, which would bring more than 4 in the next 0.9
    // seconds.
    layer->resumeNewParticle();
    screen.wait(0.9f);
    EXPECT_EQ(particlesOf(layer).size(), 8);

    UserSettings::setIsBattleLightweightMode(true);
    screen.wait(1);
    // Even a step of 100 seconds neither adds a particle nor carries one off the screen in this
    // mode.
    layer->update(100, 0);
    EXPECT_EQ(particlesOf(layer).size(), 8);
}

TEST_F(ParticleLayerTest, AParticleFallsByItsKindAndWrapsAtTheLeft)
{
    auto layer = addLayer(60, { 1, -1 });
    // Kinds are numbered without the names that were not found, so "b" is kind 1 although it is
    // third in the list.
    ASSERT_TRUE(screen.waitUntil([&] { return !particlesOf(layer).empty() && particlesOf(layer).back().kind == 1; }));
    ParticleBatch::Particle& second = particlesOf(layer).back();
    // A new particle starts just out of sight, half of its 10 points above the top at 640.
    EXPECT_EQ(second.position.y, 645);

    // Placed beyond the left edge, the particle comes back at the right end of the 1136 points and
    // has fallen from 300 to 298 meanwhile.
    second.position = { -20, 300 };
    layer->update(1.f / 30, 10);
    EXPECT_LT(second.position.distanceTo({ 1135, 298 }), 0.01);
    EXPECT_FLOAT_EQ(second.rotation, 6);
}

TEST_F(ParticleLayerTest, AParticleThatLeavesIsGoneAndOthersFollow)
{
    auto layer = addLayer(1, { 0, 1 }, { "a" });
    screen.step();
    ASSERT_EQ(particlesOf(layer).size(), 1);
    // The long step carries the particle away and leaves no backlog: just one more comes in the
    // 1.1 seconds after it.
    layer->update(100, 0);
    EXPECT_TRUE(particlesOf(layer).empty());
    screen.wait(1.1f);
    EXPECT_EQ(particlesOf(layer).size(), 1);
}

TEST_F(ParticleLayerTest, KindsComeFromASheetAndWithoutKindsOrARateNothingSpawns)
{
    auto fromSheet = screen.add(GeneralParticleLayer::create(
        screen.token(), "common/bg/0051.jpg.plist", "common/bg/0051.jpg", { "0051.jpg" }, 1, {}));
    auto withoutRate = addLayer(0, {});
    auto withoutKinds = addLayer(5, {}, { "gone" });
    screen.wait(0.5f);
    EXPECT_EQ(particlesOf(fromSheet).size(), 1);
    // The frames of the sheet stay with the layer and are not left in the shared cache.
    EXPECT_FALSE(SpriteFrameCache::getInstance().find("0051.jpg"));
    EXPECT_TRUE(particlesOf(withoutRate).empty() && particlesOf(withoutKinds).empty());
}

TEST(ManualActionUpdater, StepsByItsOwnTimeAndSurvivesChangesFromInsideAStep)
{
    ManualActionUpdater updater;
    auto first = Node::create();
    auto second = Node::create();
    updater.registerAction(first, actions::after(1, [&] {
        // Both calls change the updater while it is walking through its actions: one empties an
        // entry whose turn is still to come, the other adds to the node being stepped.
        updater.clearActions(second);
        updater.registerAction(first, actions::fadeOut(100));
    }));
    updater.registerAction(second, actions::moveBy(2, { 100, 0 }));
    updater.update(0.5f);
    updater.update(0.5f);
    // Only the first half second moved this node, by a quarter of 100, since its action was
    // cleared before its turn in the second update.
    EXPECT_EQ(second->getPositionX(), 25);
    EXPECT_EQ(updater.getActionCount(first), 1);
    EXPECT_EQ(updater.getActionCount(second), 0);

    openers::getIsStopAllQav = [] { return true; };
    // Once the opener answers true, an update drops the remaining actions even when no time
    // passes.
    updater.update(0);
    EXPECT_EQ(updater.getActionCount(first), 0);
}

TEST(ManualActionUpdater, WhatAStepRegistersGetsNoTimeTwice)
{
    auto node = Node::create();
    ManualActionUpdater updater;
    int rounds = 0;
    std::function<void()> again = [&] {
        ++rounds;
        updater.registerAction(node, actions::after(0.3f, again));
        // An update from inside a step must not step the running action again, or the callback
        // would call itself without end.
        updater.update(0);
    };
    updater.registerAction(node, actions::after(0.3f, again));
    // The action needs 0.3 of these 0.5 seconds, and the rest is not passed on to its successor.
    // That one starts from 0, has 0.2 after the next update and ends only with the last 0.1.
    updater.update(0.5f);
    updater.update(0.2f);
    EXPECT_EQ(rounds, 1);
    updater.update(0.1f);
    EXPECT_EQ(rounds, 2);
}
