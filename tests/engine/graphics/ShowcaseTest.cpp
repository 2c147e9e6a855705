/*
 * Draws 14 kinds of node in a grid, saves the picture and checks that each cell shows more than
 * the bare ground. Small functions build the exhibits, and a table pairs them with their captions.
 * The test walks the table twice and counts along, so that the index which placed an exhibit also
 * tells where to look for it on the captured screen.
 */
#include "engine/controls/ControlButton.h"
#include "engine/controls/ControlSwitch.h"
#include "engine/controls/EditBox.h"
#include "engine/graphics/SpriteFrameCache.h"
#include "engine/graphics/nodes/ClipBoxNode.h"
#include "engine/graphics/nodes/ClippingNode.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "engine/graphics/nodes/GradientLayer.h"
#include "engine/graphics/nodes/RenderTexture.h"
#include "engine/graphics/nodes/SpriteBatchNode.h"
#include "engine/particles/ParticleSystem.h"
#include "tests/engine/graphics/Drawing.h"

using namespace engine;

namespace {

using Showcase = Drawing;

// Five columns of 227 take 1135 points, and three rows of 213 take 639.
constexpr int COLUMNS = 5;
constexpr Size CELL{ 227, 213 };
constexpr Size EXHIBIT{ 190, 130 };
constexpr Rgba GROUND{ 40, 46, 72 };
constexpr Rgba GOLD{ 255, 200, 70 };

std::string picture(const std::string& name)
{
    return sampleFile("common/image/common_" + name + ".png");
}

Ref<Sprite> scenery()
{
    // The sheet has to be in the cache before a frame can be asked for by name.
    SpriteFrameCache::getInstance().addSheet(sampleFile("common/bg/0020.jpg.plist"));
    auto sprite = Sprite::createWithFrameName("0020.jpg");
    sprite->setScale(EXHIBIT.width / sprite->getContentSize().width);
    return sprite;
}

template <class T>
Ref<T> centered(Ref<T> node)
{
    // Lets the position mean the middle, as the grid expects. The size replaces the one the node
    // was created with, which is why a clip box may start out empty.
    node->setIgnoreAnchorForPosition(false);
    node->setAnchorPoint(ANCHOR_CENTER);
    node->setContentSize(EXHIBIT);
    return node;
}

Ref<Node> batch()
{
    auto batch = SpriteBatchNode::create(picture("element_water"));
    // Fans out five sprites from x -64 to 64, turned by -50 to 50. The order falls with the
    // distance from the middle, so the middle one lies on top.
    for (int index = -2; index <= 2; ++index) {
        auto sprite = Sprite::createWithTexture(batch->getTexture());
        sprite->setPosition({ index * 32, 0 });
        sprite->setRotation(index * 25);
        batch->addChild(sprite, -std::abs(index));
    }
    return batch;
}

Ref<Node> stencil()
{
    auto clip = ClippingNode::create(Label::createWithTrueTypeFont("Ride", "Arial", 90));
    // Cuts along the letters themselves; at a threshold of 1 the whole rectangles of the glyphs
    // would count.
    clip->setAlphaThreshold(0.5f);
    clip->addChild(centered(GradientLayer::create(GOLD, RED)));
    return clip;
}

Ref<Node> clipBox()
{
    auto box = centered(ClipBoxNode::create({}));
    auto content = scenery();
    // Replaces the scale that `scenery` fitted to the exhibit's width.
    content->setScale(0.4f);
    content->setRotation(15);
    content->setPosition(EXHIBIT.center());
    box->addChild(content);
    return box;
}

Ref<Node> renderTexture()
{
    auto canvas = RenderTexture::create(180, 110);
    auto hole = Label::createWithTrueTypeFont("Cut", "Arial", 90);
    hole->setBlend(Blend::ERASE);
    hole->setPosition({ 90, 55 });
    // Clearing comes first, as the erasing letters need gold to take away.
    canvas->clear(GOLD);
    canvas->render({ hole });
    return canvas;
}

Ref<Node> bitmapLabel()
{
    auto label = Label::createWithBitmapFont("Letters wrap and take colours", sampleFile("fonts/UI_Stroke.fnt"));
    label->setMaxLineWidth(280);
    label->setHorizontalAlignment(HorizontalAlignment::Center);
    label->setScale(0.7f);
    // Letters 8 to 11 are "wrap"; the blank before it is number 7 and has no node to colour.
    for (int index = 8; index < 12; ++index)
        label->getLetter(index)->setColor(GOLD.rgb());
    return label;
}

Ref<Node> trueTypeLabel()
{
    auto label = Label::createWithTrueTypeFont("Outlined, jumpy 骑行ライド。字体可以换行", "Arial", 24);
    // A height of 0 leaves the number of lines open.
    label->setDimensions({ EXHIBIT.width, 0 });
    label->setOutline({ 200, 40, 110 }, 2);
    return label;
}

Ref<Node> button()
{
    auto button = ControlButton::create(NineSliceSprite::create(picture("button_primary.normal")));
    button->setTitle(ControlState::Normal, "Start");
    button->setPreferredSize({ 170, 68 });
    return button;
}

Ref<Node> toggle()
{
    constexpr Rect TRACK{ 0, 0, 150, 48 };
    auto caption = [](const char* text) { return Label::createWithTrueTypeFont(text, "Arial", 24); };
    auto thumb = Sprite::create(picture("element_light"));
    return ControlSwitch::create({ block(TRACK, WHITE), block(TRACK, { 60, 170, 110 }), block(TRACK, RED), thumb,
        caption("On"), caption("Off") });
}

Ref<Node> editBox()
{
    auto box = EditBox::create({ EXHIBIT.width, 48 }, NineSliceSprite::create(picture("input")));
    box->setFontColor(Color::BLACK);
    box->setText("Rider 骑手");
    return box;
}

Ref<Node> particles()
{
    auto emitter = ParticleSystem::create(sampleFile("ui/home/home/Assets_psd/home_particle00.plist"));
    // Runs the emitter ahead by 100 * 0.05 = 5 seconds, so that it is well under way when first
    // shown.
    for (int step = 0; step < 100; ++step)
        emitter->update(0.05f);
    // Keeps particles that fly far out of the neighbouring cells.
    auto box = centered(ClipBoxNode::create({}));
    emitter->setScale(0.25f);
    emitter->setPosition({ EXHIBIT.width / 2, 30 });
    box->addChild(emitter);
    return box;
}

// Holds functions and not nodes, because the table is set up before a test runs and thus before
// there is a stage.
const std::pair<std::string, std::function<Ref<Node>()>> EXHIBITS[] = {
    { "Sprite", [] { return Sprite::create(picture("element_fire")); } },
    { "Frame of a sheet", scenery },
    { "Batch", batch },
    { "Nine-slice", [] { return centered(NineSliceSprite::create(picture("window"))); } },
    { "Colour layer", [] { return centered(ColorLayer::create({ 80, 200, 255, 128 })); } },
    { "Stencil, gradient", stencil },
    { "Clip box", clipBox },
    { "Render texture", renderTexture },
    { "Particles", particles },
    { "Bitmap font", bitmapLabel },
    { "TrueType font", trueTypeLabel },
    { "Button", button },
    { "Switch", toggle },
    { "Edit box", editBox },
};

Point placeOf(int index)
{
    // Index 7 is column 2 of row 1: x is 2.5 * 227 = 567.5, and y lies 1.42 * 213, about 302,
    // below the top. Taking 0.42 and not a half leaves room for the caption.
    return { (index % COLUMNS + 0.5f) * CELL.width, visibleSize().height - (index / COLUMNS + 0.42f) * CELL.height };
}

bool showsAnything(const Image& screen, Point center)
{
    // Turns the centre into image rows, then goes up and left by half an exhibit to the first
    // pixel. Every other pixel is read both ways, 95 by 65 at most.
    Point corner = Point(center.x, screen.getHeight() - center.y) - EXHIBIT.center();
    for (int row = 0; row < EXHIBIT.height; row += 2) {
        for (int column = 0; column < EXHIBIT.width; column += 2) {
            if (screen.getPixel(corner.x + column, corner.y + row) != GROUND)
                return true;
        }
    }
    return false;
}

// Leaves build/test/pictures/showcase.png to be looked at.
TEST_F(Showcase, EveryKindOfNodeDraws)
{
    // Goes in first, below all else, and gives the colour that counts as nothing drawn.
    stage.add(ColorLayer::create(GROUND));
    for (int index = 0; const auto& [name, makeExhibit] : EXHIBITS) {
        Point place = placeOf(index++);
        stage.add(makeExhibit())->setPosition(place);
        // 90 below the middle is outside the 65 that `showsAnything` covers, so a caption cannot
        // pass for its exhibit.
        stage.add(Label::createWithTrueTypeFont(name, "Arial", 20))->setPosition(place - Point(0, 90));
    }
    stage.step(3);
    stage.savePicture("showcase");

    Image screen = stage.capture();
    for (int index = 0; const auto& exhibit : EXHIBITS)
        EXPECT_TRUE(showsAnything(screen, placeOf(index++))) << exhibit.first;
}

}
