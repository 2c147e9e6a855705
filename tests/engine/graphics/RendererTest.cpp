/*
 * Checks what the renderer puts on the screen and how many batches it takes, through blending,
 * clipping, render textures, lost contexts and scene changes. Tests on the stage add nodes of
 * plain colours and compare pixels or the statistics of the last frame. The tests of lost contexts
 * and resting nodes open an offscreen surface of their own; where they draw a frame by hand, it is
 * begun, the tree visited and the frame ended before the capture.
 */
#include "engine/graphics/Renderer.h"

#include "desktop/GlSurface.h"
#include "engine/actions/Actions.h"
#include "engine/graphics/drawings.h"
#include "engine/graphics/nodes/ClipBoxNode.h"
#include "engine/graphics/nodes/ClippingNode.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "engine/graphics/nodes/NineSliceSprite.h"
#include "engine/graphics/nodes/RenderTexture.h"
#include "engine/text/Label.h"
#include "tests/engine/graphics/Drawing.h"
#include "tests/support/LogCapture.h"

using namespace engine;
using testing::ElementsAre;

namespace {

using Rendering = Drawing;

// Ignores the texture. `u_shift` is added to green and blue; as GL starts uniforms at zero, the
// vertex colour comes out unchanged where nobody sets it.
constexpr char VERTEX_COLOR_ONLY[] = R"(
varying lowp vec4 v_fragmentColor;
uniform vec2 u_shift;
void main() { gl_FragColor = v_fragmentColor + vec4(0.0, u_shift, 0.0); }
)";

Ref<Program> vertexColorProgram()
{
    return Program::create(Program::VERTEX_TEXT, VERTEX_COLOR_ONLY);
}

TEST_F(Rendering, StartsANewBatchOnlyForAnotherTextureProgramOrBlend)
{
    auto texture = Texture::create(fourColors(4, 4));
    std::vector<Ref<Sprite>> sprites;
    for (int index = 0; index < 10; ++index) {
        sprites.push_back(put(Sprite::createWithTexture(texture), { index, 0 }));
        // Differing opacities must not split a batch, not even an opacity of 0.
        sprites.back()->setOpacity(index * 20);
    }
    auto batches = [&] {
        stage.step();
        return Renderer::getInstance().getStatistics().batches;
    };

    // Sprites are painted in order, so one that differs in the middle costs two more batches: 0, 1
    // and 2 to 9 make 3, and taking 4 out of the last run makes 5. Sprite 9 stands at the end and
    // adds just one.
    EXPECT_EQ(batches(), 1u);
    sprites[1]->setTexture(nullptr);
    EXPECT_EQ(batches(), 3u);
    sprites[4]->setBlend(Blend::ADDITIVE);
    EXPECT_EQ(batches(), 5u);
    sprites[9]->setProgram(vertexColorProgram().get());
    EXPECT_EQ(batches(), 6u);
}

TEST_F(Rendering, PaintsMoreQuadsThanOneCallCanAddress)
{
    struct Dots : Node {
        void draw(Renderer& renderer, const Transform& nodeToWorld, bool) override
        {
            // 17,000 quads have 68,000 corners, more than the 65,536 that a 16-bit index can tell
            // apart. At 200 to a row they fill 85 rows, so the last dot is at (199, 84) and row 85
            // stays black.
            for (int index = 0; index < 17'000; ++index)
                renderer.draw({}, Quad::covering({ index % 200, index / 200, 1, 1 }, {}, GREEN), nodeToWorld, 0);
        }
    };
    put(make<Dots>());
    EXPECT_THAT(colorsAt({ { 0, 0 }, { 199, 84 }, { 199, 85 } }), ElementsAre(GREEN, GREEN, BLACK));
}

TEST_F(Rendering, GlobalZOutranksTheTree)
{
    // Both blocks lie in the same place, where the later sibling wins until the order is set.
    auto first = stage.add(block({ 0, 0, 10, 10 }, RED));
    stage.add(block({ 0, 0, 10, 10 }, GREEN));
    EXPECT_EQ(colorAt({ 5, 5 }), GREEN);
    first->setGlobalZOrder(1);
    EXPECT_EQ(colorAt({ 5, 5 }), RED);
}

TEST_F(Rendering, WhatLiesBelowAnOpaqueLayerIsPaintedOnlyOnceItShows)
{
    const auto paintedBatches = [&] {
        stage.step();
        return Renderer::getInstance().getStatistics().batches;
    };
    put(Sprite::createWithTexture(Texture::create(fourColors(40, 40))));
    const auto cover = stage.add(ColorLayer::create(BLACK));
    const auto above = put(Sprite::createWithTexture(Texture::create(fourColors(20, 20))));
    // The layer and the sprite above it; the sprite below is left out.
    EXPECT_EQ(paintedBatches(), 2u);
    EXPECT_THAT(colorsAt({ { 5, 5 }, { 5, 35 } }), ElementsAre(BLUE, BLACK));

    // Each pair gives the layer one reason to let something through and then takes it back: a
    // little less opacity, another blend, or an edge one point short of the 1136 by 640 stage. The
    // batch below must return at once and go again.
    const std::pair<std::function<void()>, std::function<void()>> reasons[] = {
        { [&] { cover->setOpacity(254); }, [&] { cover->setOpacity(255); } },
        { [&] { cover->setBlend(Blend::ADDITIVE); }, [&] { cover->setBlend(Blend::NORMAL); } },
        { [&] { cover->setPositionX(1); }, [&] { cover->setPositionX(0); } },
        { [&] { cover->setContentSize({ 1136, 639 }); }, [&] { cover->setContentSize({ 1136, 640 }); } },
    };
    for (const auto& [uncover, coverAgain] : reasons) {
        uncover();
        EXPECT_EQ(paintedBatches(), 3u);
        coverAgain();
        EXPECT_EQ(paintedBatches(), 2u);
    }
    cover->removeFromParent();
    EXPECT_THAT(colorsAt({ { 5, 5 }, { 5, 35 } }), ElementsAre(BLUE, RED));
}

TEST_F(Rendering, EveryBlendFitsEitherKindOfProgram)
{
    // Red at 128 of 255 over a blue of 200: normal blending leaves 128 red and 200 * 127 / 255,
    // about 100, blue. The factors spelled out must give the same and not apply the alpha twice,
    // which would leave about 64 red. Adding keeps the 200, and erasing takes half of it away
    // without adding red.
    const std::pair<Blend, Rgba> CASES[] = {
        { Blend::NORMAL, { 128, 0, 100 } },
        { { BlendFactor::SourceAlpha, BlendFactor::OneMinusSourceAlpha }, { 128, 0, 100 } },
        { Blend::ADDITIVE, { 128, 0, 200 } },
        { Blend::ERASE, { 0, 0, 100 } },
    };
    stage.add(block({ 0, 0, 10, 10 }, { 0, 0, 200 }));
    auto sprite = stage.add(block({ 0, 0, 10, 10 }, { 255, 0, 0, 128 }));
    // The empty reference leaves the sprite without a program of its own.
    for (const Ref<Program>& program : { Ref<Program>(), vertexColorProgram() }) {
        for (auto [blend, expected] : CASES) {
            sprite->setProgram(program);
            sprite->setBlend(blend);
            EXPECT_THAT(colorAt({ 5, 5 }), IsAbout(expected));
        }
    }
}

TEST_F(Rendering, AWrongShaderIsRefusedInTheCompilersWords)
{
    stage.capture(); // opens the context
    support::LogCapture log;
    EXPECT_EQ(Program::create(Program::VERTEX_TEXT, "void main() { nonsense; }"), nullptr);
    EXPECT_EQ(log.count("nonsense"), 1);
}

TEST_F(Rendering, ClipBoxesIntersectAndTheOuterOneComesBack)
{
    auto outer = put(ClipBoxNode::create({ 100, 100 }));
    // The first inner box reaches from x 50 to 150 and overlaps the outer one up to 100. The
    // second begins at 200, so the intersection is empty and nothing of it may be drawn.
    for (float x : { 50, 200 }) {
        auto inner = ClipBoxNode::create({ 100, 50 });
        inner->setPosition({ x, 0 });
        inner->addChild(block({ -500, -500, 1000, 1000 }, RED));
        outer->addChild(inner);
    }
    // Comes after the inner boxes and shows that the outer one alone is in force again: seen at x
    // 5, cut off at 105.
    outer->addChild(block({ 0, 80, 500, 10 }, GREEN));

    EXPECT_THAT(colorsAt({ { 49, 5 }, { 50, 5 }, { 99, 49 }, { 100, 5 }, { 250, 5 }, { 5, 85 }, { 105, 85 } }),
        ElementsAre(BLACK, RED, RED, BLACK, BLACK, GREEN, BLACK));
}

TEST_F(Rendering, StencilsNestAndLeaveNothingBehind)
{
    // The stencils cover x 0 to 20 and 10 to 30, so red may appear only from 10 to 20.
    auto outer = put(ClippingNode::create(block({ 0, 0, 20, 10 }, WHITE)));
    auto inner = ClippingNode::create(block({ 10, 0, 20, 10 }, WHITE));
    outer->addChild(block({ 0, 0, 100, 100 }, GREEN));
    outer->addChild(inner);
    inner->addChild(block({ 0, 0, 100, 100 }, RED));
    // Drawn after the inner node, when the outer stencil must still stand.
    outer->addChild(block({ 0, 8, 100, 2 }, WHITE));
    // Lies apart from the other stencils and must show its own content untouched by them.
    put(ClippingNode::create(block({ 40, 0, 10, 10 }, WHITE)))->addChild(block({ 0, 0, 100, 100 }, BLUE));

    EXPECT_THAT(colorsAt({ { 5, 5 }, { 15, 5 }, { 25, 5 }, { 45, 5 }, { 15, 9 } }),
        ElementsAre(GREEN, RED, BLACK, BLUE, WHITE));
}

TEST_F(Rendering, AThresholdBelowOneCutsAlongTheStencilsAlpha)
{
    // The lower right quarter has an alpha of 100, about 0.39 of 255. A threshold of 1 takes the
    // stencil's whole rectangle, 0.5 drops that quarter and 0.25 keeps it.
    auto stencil = Sprite::createWithTexture(Texture::create(fourColors(40, 40, { 9, 9, 9, 100 })));
    auto clip = put(ClippingNode::create(stencil), { 20, 20 });
    clip->addChild(block({ -50, -50, 100, 100 }, GREEN));
    for (auto [threshold, expected] : { std::pair(1.f, GREEN), { 0.5f, BLACK }, { 0.25f, GREEN } }) {
        clip->setAlphaThreshold(threshold);
        EXPECT_THAT(colorsAt({ { 10, 10 }, { 30, 10 }, { 45, 10 } }), ElementsAre(GREEN, expected, BLACK));
    }
}

TEST_F(Rendering, AStencilRunsItsActions)
{
    auto stencil = block({ 0, 0, 10, 10 }, WHITE);
    // The stencil was not added as a child, yet its action has to run: after 0.3 it stands at y 50
    // and no longer at 0.
    stencil->runAction(actions::moveBy(0.3f, { 0, 50 }));
    put(ClippingNode::create(stencil))->addChild(block({ 0, 0, 100, 100 }, RED));
    stage.wait(0.4f);
    EXPECT_THAT(colorsAt({ { 5, 5 }, { 5, 55 } }), ElementsAre(BLACK, RED));
}

TEST_F(Rendering, AStencilThatIsAlsoAChildKeepsItsPlaceThere)
{
    auto shared = stage.add(block({ 0, 0, 10, 10 }, GREEN));
    // One node plays both parts, at x 0 on the stage and at 50 as the stencil. Several frames
    // pass, since neither part may shift the other.
    put(ClippingNode::create(shared), { 50, 0 })->addChild(block({ 0, 0, 100, 100 }, RED));
    stage.step(3);
    EXPECT_THAT(colorsAt({ { 5, 5 }, { 55, 5 }, { 65, 5 } }), ElementsAre(GREEN, RED, BLACK));
}

TEST_F(Rendering, ARenderTextureIsDrawnOutsideFramesAndShownUpright)
{
    auto content = Sprite::createWithTexture(Texture::create(fourColors(40, 40)));
    content->setPosition({ 20, 20 });
    // Rubs out the lower right quarter, while the stencil that follows cuts off the top 5 rows.
    auto hole = block({ 20, 0, 20, 20 }, WHITE);
    hole->setBlend(Blend::ERASE);
    auto clip = ClippingNode::create(block({ 0, 0, 40, 35 }, WHITE));
    clip->addChild(content);
    auto canvas = RenderTexture::create(40, 40);
    canvas->render({ clip, hole });

    // Image rows count from the top, so (30, 30) is in the lower right, inside the hole.
    EXPECT_EQ(canvas->toImage().getPixel(30, 30), CLEAR);
    stage.add(block({ 0, 0, 40, 40 }, { 9, 9, 9 }));
    put(canvas);
    // Red above blue shows that the picture is upright; the dark backdrop comes through the hole
    // and above y 35.
    EXPECT_THAT(colorsAt({ { 10, 30 }, { 10, 10 }, { 30, 10 }, { 10, 38 } }),
        ElementsAre(RED, BLUE, Rgba{ 9, 9, 9 }, Rgba{ 9, 9, 9 }));
    EXPECT_EQ(RenderTexture::create(0, 10), nullptr);
}

TEST(Context, TexturesAndProgramsComeBackAfterItWasLost)
{
    constexpr Size SIZE{ 40, 20 };
    auto surface = desktop::GlSurface::openOffscreen(SIZE);
    support::TempFolder folder;
    ASSERT_TRUE(Image(20, 20, RED).savePng(folder.path("red.png")));
    auto root = Sprite::create(folder.path("red.png"));
    root->setPosition({ 10, 10 });
    auto shifted = block({ 20, 0, 20, 20 }, BLACK);
    shifted->setProgram(vertexColorProgram().get());
    // Adds a full green to a black block. Green after the loss therefore shows that the uniform's
    // value came back with the program.
    shifted->getProgram()->setUniform("u_shift", Point(1, 0));
    root->addChild(shifted);
    auto look = [&] {
        Renderer& renderer = Renderer::getInstance();
        renderer.beginFrame({ Point(), SIZE }, SIZE);
        root->visit(renderer, {}, false);
        renderer.endFrame();
        Image screen = renderer.capture(SIZE);
        return std::vector{ screen.getPixel(10, 10), screen.getPixel(30, 10) };
    };

    EXPECT_THAT(look(), ElementsAre(RED, GREEN));
    ASSERT_TRUE(surface->recreateContext());
    EXPECT_THAT(look(), ElementsAre(RED, GREEN));
}

TEST(Context, WhatWasDrawnIntoATextureComesBackToo)
{
    auto surface = desktop::GlSurface::openOffscreen({ 40, 20 });
    // One quarter is half transparent, so that alpha lost or applied twice would show in the
    // comparison.
    auto content = Sprite::createWithTexture(Texture::create(fourColors(20, 20, { 200, 100, 50, 128 })));
    content->setPosition({ 10, 10 });
    auto canvas = RenderTexture::create(20, 20);
    canvas->render({ content });
    const auto look = [&] {
        const Image drawn = canvas->toImage();
        return std::vector{ drawn.getPixel(5, 5), drawn.getPixel(15, 5), drawn.getPixel(5, 15),
            drawn.getPixel(15, 15) };
    };
    const auto before = look();
    // Keeps the test from passing by comparing one empty canvas with another.
    EXPECT_NE(before.front(), CLEAR);
    // Runs twice, since what was brought back must itself outlast the next loss. The drawings are
    // kept before the context goes, while they can still be read.
    for (int time = 0; time < 2; ++time) {
        drawings::keepAll();
        ASSERT_TRUE(surface->recreateContext());
        EXPECT_EQ(look(), before);
    }
}

// Whatever changes, a frame that repeats its resting subtrees must look like one that visits every node.
TEST(RestingNodes, NeverShowAStaleFrame)
{
    constexpr Size SIZE{ 64, 64 };
    auto surface = desktop::GlSurface::openOffscreen(SIZE);
    Renderer& renderer = Renderer::getInstance();
    // The fixed seed gives the same numbers in each run, so a failing round can be repeated.
    std::mt19937 random(1);
    // Gives 0 to `end` - 1; `end` must not be 0.
    auto below = [&](size_t end) { return static_cast<int>(random() % end); };
    auto anyColor = [&] { return Rgba{ uint8_t(random()), uint8_t(random()), uint8_t(random()), 200 }; };
    auto picture = [&] {
        return SpriteFrame::create(Texture::create(fourColors(12, 12, anyColor())), { 0, 0, 12, 12 });
    };

    const std::function<Ref<Node>()> MAKERS[] = {
        [] { return Node::create(); },
        [&] { return Sprite::createWithFrame(picture()); },
        [&] { return block({ 0, 0, 14, 9 }, anyColor()); },
        [&] { return NineSliceSprite::createWithFrame(picture()); },
        [&] { return ColorLayer::create(anyColor(), { 10, 10 }); },
        [] { return Label::createWithBitmapFont("1", sampleFile("fonts/UI.fnt")); },
        [] { return ClipBoxNode::create({ 30, 30 }); },
        [] { return ClippingNode::create(block({ 0, 0, 30, 30 }, WHITE)); },
    };
    auto root = Node::create();
    // Each change meets a random node, which may be the root, so the root is never hidden. Moving
    // a first child to the root cannot close a loop, as the root stands above all the others.
    const std::function<void(Node&)> CHANGES[] = {
        [&](Node& node) { node.addChild(MAKERS[below(std::size(MAKERS))](), below(3) - 1); },
        [&](Node& node) { node.addChild(MAKERS[below(3)]()); },
        [&](Node& node) {
            if (node.getChildren().empty())
                node.removeFromParent();
            else
                root->addChild(node.getChildren()[0]);
        },
        [&](Node& node) { node.setPosition({ below(25), below(25) }); },
        [&](Node& node) { node.setContentSize({ below(30), below(30) }); },
        [&](Node& node) { node.setVisible(&node == root || below(3)); },
        [&](Node& node) { node.setLocalZOrder(below(5) - 2); },
        [&](Node& node) { node.setGlobalZOrder(below(2)); },
        [&](Node& node) { node.setColor(anyColor().rgb()); },
        [&](Node& node) { node.setCascadeColorEnabled(below(2)); },
        [&](Node& node) { node.setBlend(below(2) ? Blend::ADDITIVE : Blend::NORMAL); },
        [&](Node& node) {
            if (auto* sprite = dynamic_cast<Sprite*>(&node))
                sprite->setTexture(picture()->getTexture());
            if (auto* label = dynamic_cast<Label*>(&node))
                label->setString(std::to_string(below(10)));
        },
        [&](Node& node) { RenderTexture::create(4, 4)->render({ &node }); },
    };
    // The two kinds of frame differ in this flag alone, so differing pixels can only come from
    // what was repeated.
    auto draw = [&](bool visitsAll) {
        renderer.beginFrame({ Point(), SIZE }, SIZE);
        root->visit(renderer, {}, visitsAll);
        renderer.endFrame();
        Image screen = renderer.capture(SIZE);
        return std::string(reinterpret_cast<char*>(screen.getRow(0)), SIZE.width * SIZE.height * sizeof(Rgba));
    };

    for (int round = 0; round < 250; ++round) {
        std::string shown;
        for (int frame = 0; frame < 3; ++frame) {
            // Listed anew for each change, since the one before may have freed nodes and left old
            // pointers dangling.
            std::vector<Node*> nodes;
            root->forEachInSubtree([&](Node& node) { nodes.push_back(&node); });
            CHANGES[below(std::size(CHANGES))](*nodes[below(nodes.size())]);
            shown = draw(false);
        }
        // Three changes are drawn in a row before a full visit checks the last frame. Comparing
        // inside ASSERT_TRUE names the round on failure without printing both pictures.
        ASSERT_TRUE(shown == draw(true)) << "in round " << round;
    }
}

}

TEST_F(Rendering, AShadowLeavesNoHoleInTheOldSceneOfACrossFade)
{
    Renderer::getInstance().setRasterizing(true);
    // With these factors white multiplies what is there by 0, its alpha included. In a picture of
    // the old scene that would be a hole for the new one to show through.
    stage.add(block({ 0, 0, 100, 100 }, WHITE))->setBlend({ BlendFactor::Zero, BlendFactor::OneMinusSourceColor });
    auto next = make<Scene>();
    next->addChild(block({ 0, 0, 100, 100 }, RED));
    // With a length of 100 the fade has barely begun after one step, so a clear red could only
    // come through such a hole.
    Director::getInstance().replaceScene(next, { Transition::Kind::CrossFade, 100 });
    stage.step();
    EXPECT_THAT(colorAt({ 50, 50 }), IsAbout(BLACK));
}

TEST(SceneChange, BeginsWithThePictureThatWasOnTheScreen)
{
    for (const Size display : { Size(2400, 1080), Size(4200, 600) }) {
        support::Stage stage(display);
        Renderer::getInstance().setRasterizing(true);
        const auto look = [&] {
            const Image screen = stage.capture();
            const auto* pixels = reinterpret_cast<const char*>(screen.getRow(0));
            return std::string(pixels, static_cast<size_t>(screen.getWidth()) * screen.getHeight() * sizeof(Rgba));
        };
        stage.add(ColorLayer::create(WHITE));
        const auto text = stage.add(Label::createWithBitmapFont("Sharp", sampleFile("fonts/UI.fnt")));
        text->setPosition({ 200, 200 });
        text->setColor(Color::RED);
        const std::string before = look();
        Director::getInstance().replaceScene(Scene::create(), Transition::fadeThroughBlack(100));
        stage.step();
        // The pictures must agree byte for byte as long as the display is no wider than the
        // longest side of an image; beyond that they are expected to differ.
        EXPECT_EQ(look() == before, display.width <= Image::LONGEST_SIDE) << display.width << " x " << display.height;
    }
}
