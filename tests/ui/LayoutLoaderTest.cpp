/*
 * Checks how LayoutLoader turns JSON into nodes. Most tests hand an object as raw text to build,
 * which parses it, converts it for a live screen and casts the result to the wanted node type;
 * they then compare the node's properties or captured pixels. The last two tests go through paths
 * instead and cover a missing layout and the cache that the loader singleton keeps.
 */
#include "game/ui/layout/LayoutLoader.h"
#include "engine/graphics/nodes/Sprite.h"
#include "engine/text/Label.h"
#include "game/ui/widgets/Button.h"
#include "tests/support/Screen.h"

using namespace engine;
using namespace korvan;

namespace {

struct LayoutLoaderTest : testing::Test {
    template <class T = Node>
    Ref<T> build(std::string_view object)
    {
        auto node = LayoutLoader::getInstance()->convertToNode(
            screen.token(), support::parseJson(object).get(), "common", false);
        // The cast gives null when the loader built another class than T, so a test for a wrong
        // class fails at its first use of the node.
        return dynamic_cast<T*>(node.get());
    }

    support::Screen screen;
};

}

TEST_F(LayoutLoaderTest, MembersOfTheWrongTypeCountAsMissing)
{
    auto node = build(R"({ "tag": 5.0, "z": 3, "position": { "x": 10, "y": "20" }, "anchor_point": { "x": 0.5 },
        "childs": [ { "class": "Teapot", "tag": 1, "position": { "x": 1, "y": 2.5 } }, 7, { "class": "Sprite", "tag": 2 } ] })");
    // The tag is written as 5.0, which is not an integer, so it falls back to 0, while the integer
    // z is taken.
    EXPECT_EQ(node->getTag(), 0);
    EXPECT_EQ(node->getLocalZOrder(), 3);
    // One bad coordinate drops the whole position, so x 10 is lost with y. An anchor point lacking
    // only y keeps its x.
    EXPECT_EQ(node->getPosition(), Point());
    EXPECT_EQ(node->getAnchorPoint(), Point(0.5, 0));
    // An unknown class still gives a node with its tag and position, and the bare 7 in the list is
    // skipped without losing the sprite after it.
    EXPECT_EQ(node->getChildByTag(1)->getPosition(), Point(1, 2.5));
    EXPECT_EQ(node->getChildByTag<Sprite>(2)->getAnchorPoint(), Point());
}

TEST_F(LayoutLoaderTest, OpacityIsCutToEightBitsAndIsZeroWhenMissing)
{
    // The fraction is dropped first and the low eight bits are kept: 127.9 gives 127, -1 gives 255
    // and 256 gives 0. The doubled braces are how fmt writes a single one.
    for (auto [member, opacity] :
        { std::pair{ "127.9", 127 }, { "-1", 255 }, { "256", 0 }, { "null", 0 }, { "1e300", 0 } })
        EXPECT_EQ(build(fmt::format(R"({{ "class": "Sprite", "opacity": {} }})", member))->getOpacity(), opacity)
            << member;
}

TEST_F(LayoutLoaderTest, ASpriteIsScaledToItsSizeWhileANineSliceTakesItWithItsInsets)
{
    auto sprite = build(R"({ "class": "Sprite", "image": "common_panel.png", "size": { "width": 32, "height": 16 } })");
    // The content size stays that of the picture, so the scale is 0.5 across and 0.25 down.
    EXPECT_EQ(sprite->getContentSize(), Size(64, 64));
    EXPECT_EQ(sprite->getBoundingBox().size, Size(32, 16));

    auto panel = build<NineSliceSprite>(
        R"({ "class": "Scale9Sprite", "image": "common_panel.png", "size": { "width": 300, "height": 90 } })");
    EXPECT_EQ(panel->getContentSize(), Size(300, 90));
    // The picture is 64 points wide, and 22 + 20 + 22 = 64 leaves a stretchable middle of 20.
    EXPECT_EQ(panel->getCapInsets(), Rect(22, 22, 20, 20));
}

TEST_F(LayoutLoaderTest, AScrollViewPaintsItsContentAndItsPaddingInTheirColours)
{
    screen.add(build(R"({ "class": "ScrollView", "size": { "width": 800, "height": 600 },
        "color": { "r": 255, "g": 0, "b": 0 }, "opacity": 255,
        "padding_color": { "r": 0, "g": 0, "b": 255 }, "padding_opacity": 255 })"));
    const Image picture = screen.capture();
    EXPECT_EQ(picture.getPixel(100, 600).rgb(), (Color{ 255, 0, 0 }));
    EXPECT_EQ(picture.getPixel(700, 600).rgb(), (Color{ 0, 0, 255 }));
}

TEST_F(LayoutLoaderTest, LabelsTakeTheColourScaleAndLiftOfTheirFont)
{
    auto bitmap = [&](std::string_view members) {
        return build<Label>(fmt::format(R"({{ "class": "LabelBMFont", {} }})", members));
    };
    auto plain = bitmap(R"("font": "UI", "font_size": 19, "text": "a\nb\n\n")");
    EXPECT_EQ(plain->getString(), "a\nb");
    EXPECT_EQ(plain->getColor(), Color::BLACK);
    EXPECT_EQ(plain->getScale(), 0.5f);
    // No position was given, so the -4 comes from the font alone. The TrueType label below is
    // raised by 2 instead, from 50 to 52.
    EXPECT_EQ(plain->getPosition(), Point(0, -4));
    EXPECT_EQ(bitmap(R"("font": "Map")")->getColor(), Color::WHITE);

    auto digits = bitmap(R"("font": "num03.fnt", "font_size": 32, "color": { "r": 255, "g": 0, "b": 0 })");
    // This font keeps its own colours: the red from the layout is ignored.
    EXPECT_EQ(digits->getColor(), Color::WHITE);
    EXPECT_EQ(digits->getScale(), 0.25f);

    auto trueType = build<Label>(R"({ "class": "LabelTTF", "font_size": 20.7, "position": { "x": 100, "y": 50 } })");
    EXPECT_EQ(trueType->getFontSize(), 20);
    EXPECT_EQ(trueType->getPosition(), Point(100, 52));
}

TEST_F(LayoutLoaderTest, AMissingLayoutGivesARootWhoseTagsAreSafeToUse)
{
    screen.allowInLog("");
    auto root = LayoutLoader::getInstance()->loadFromJson(nullptr, "no/such.json.txt");
    EXPECT_TRUE(root->getChildren().empty());
    // Writing to a tag that the empty root lacks only logs one line that names the tag.
    root->write(3, "Nobody sees this");
    EXPECT_EQ(screen.log.count("tag 3"), 1);
}

TEST_F(LayoutLoaderTest, AFileIsReadOnceUntilItsCacheEntryIsRemoved)
{
    support::TempFolder folder;
    LayoutLoader* loader = LayoutLoader::getInstance();
    std::string path = folder.write("a.json.txt", "[1]");
    loader->readJson(path);
    folder.write("a.json.txt", "[2]");
    // The file already holds [2] here, so [1] can only come from the cache.
    EXPECT_EQ(json::dump(loader->readJson(path)), "[1]");
    loader->removeJsonCache(path);
    EXPECT_EQ(json::dump(loader->readJson(path)), "[2]");
}
