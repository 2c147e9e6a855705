/*
 * Tests the content builder from its text sources to the files it makes. Most tests write small
 * sources into a temporary Workshop, run the builder, and then read its output, the count of files
 * made or the message of a refusal. The early ones depend on the order of their runs, because each
 * run is judged by what the one before it left on disk. The tests of families and of arithmetic
 * call the parser and the Scope directly and need no folder.
 */
#include "content/builder/drawing/ContactSheet.h"
#include "content/builder/source/Family.h"
#include "content/builder/source/Scope.h"
#include "engine/graphics/Image.h"
#include "engine/graphics/SpriteFrameCache.h"
#include "engine/graphics/formats/Png.h"
#include "game/base/Resources.h"
#include "tests/content/Workshop.h"
#include "tests/support/Stage.h"

#include <gmock/gmock.h>

using namespace content;
using testing::HasSubstr;
using testing::StartsWith;

namespace {

// The value at a path like "childs/0/position/x" below a layout's root.
json_t* at(const korvan::JsonPtr& layout, const Path& path)
{
    // jansson gives null for a missing key or index and accepts null as input, so a wrong path
    // ends as null rather than a crash. The result is borrowed and lives only as long as the
    // layout.
    json_t* value = json_object_get(layout.get(), "root");
    for (const Path& step : path)
        value = json_is_array(value) ? json_array_get(value, std::stoi(step)) : json_object_get(value, step.c_str());
    return value;
}

}

TEST(Builder, RemakesOnlyWhatAChangeTouchesAndRemovesWhatIsGone)
{
    Workshop shop;
    // The colour is two looks away from the picture: a.png names outer, and outer names inner. A
    // change to inner must still reach a.png.
    shop.write("looks/own.txt", "look inner\n  disc red\nlook outer\n  inner");
    shop.write("pictures/a.txt", "a.png 8x8 outer\nb.png 8x8 rect\nc.png 8x8 rect");
    shop.build();
    EXPECT_EQ(shop.build(), 0);

    const std::string red = readFile(shop.built("a.png"));
    shop.write("looks/own.txt", "look inner\n  disc blue\nlook outer\n  inner");
    EXPECT_EQ(shop.build(), 1);
    EXPECT_NE(readFile(shop.built("a.png")), red);

    // The sources are unchanged here, so the missing output alone must cause the one file to be
    // made.
    remove(shop.built("b.png"));
    EXPECT_EQ(shop.build(), 1);

    // Dropping a line makes nothing, hence 0, but the picture it used to make has to go.
    shop.write("pictures/a.txt", "a.png 8x8 outer\nb.png 8x8 rect");
    EXPECT_EQ(shop.build(), 0);
    EXPECT_FALSE(exists(shop.built("c.png")));
}

TEST(Builder, ServesThePagesThatThereAre)
{
    Workshop shop;
    // Only this step is run, so the removal further down is the work of the host step alone.
    const Step step = *std::ranges::find(getSteps(), "host", &Step::name);
    shop.write("page.html", "<title>$TITLE</title>$BODY");
    shop.write("host/web/kept.html", "<h1>Kept</h1>");
    shop.write("host/web/gone.html", "<h1>Gone</h1>");
    // Placed in the output by hand, in a folder that the step doesn't fill. It must survive when
    // the step clears away its own old pages.
    writeFile(shop.hosted("assets/1/list"), "another step's");
    shop.run({ step });
    EXPECT_EQ(readFile(shop.hosted("web/gone.html")), "<title>Gone</title><h1>Gone</h1>");

    shop.remove("host/web/gone.html");
    shop.run({ step });
    EXPECT_FALSE(exists(shop.hosted("web/gone.html")));
    EXPECT_TRUE(exists(shop.hosted("web/kept.html")));
    EXPECT_TRUE(exists(shop.hosted("assets/1/list")));
}

TEST(Builder, WhatAFailedRunHasWrittenIsMadeAgain)
{
    Workshop shop;
    shop.write("pictures/a.txt", "a.png 8x8 rect red");
    shop.build();
    const std::string red = readFile(shop.built("a.png"));

    // The first line is good and may already have turned a.png blue when the second one fails.
    shop.write("pictures/a.txt", "a.png 8x8 rect blue\nb.png 8x8 nonsense");
    EXPECT_NE(shop.fault(), "none");
    // These are the very sources of the last good run. A builder that compared only with its
    // record of that run would see no change and could leave a blue picture behind.
    shop.write("pictures/a.txt", "a.png 8x8 rect red");
    shop.build();
    EXPECT_EQ(readFile(shop.built("a.png")), red);
}

TEST(Builder, SomebodysOwnPictureWinsOverTheDrawnOne)
{
    Workshop shop;
    shop.write("pictures/a.txt", "x/a.png 8x8 rect red");
    shop.write("layouts/a.txt", "layout x/x.json.txt\n  sprite a\n    node 100%x100%");
    shop.build();
    const std::string drawn = readFile(shop.built("x/a.png"));

    // Its width of 30 differs from the drawn 8, so the layout shows which of the two pictures was
    // measured.
    const std::string own = *engine::encodePng(engine::Image(30, 8));
    shop.write("files/x/a.png", own);
    shop.build();
    EXPECT_EQ(readFile(shop.built("x/a.png")), own);
    // The node is 100% of its parent sprite, so it follows the picture: 8 wide when drawn, 30 with
    // the file in place. The layout has to be made again although its own text is the same.
    EXPECT_EQ(json_number_value(at(shop.json("x/x.json.txt"), "childs/0/childs/0/size/width")), 30);
    EXPECT_EQ(shop.build(), 0);

    shop.remove("files/x/a.png");
    shop.build();
    EXPECT_EQ(readFile(shop.built("x/a.png")), drawn);

    // One pixel over the limit in a single direction is enough, and the message has to state the
    // limit.
    shop.write("files/x/a.png", *engine::encodePng(engine::Image(engine::Image::LONGEST_SIDE + 1, 1)));
    EXPECT_THAT(shop.fault(), AllOf(StartsWith("files/x/a.png: "), HasSubstr("4096")));
}

TEST(Builder, TheMarkOfAnEditorIsNoPartOfTheText)
{
    Workshop shop;
    // These three bytes are the UTF-8 byte order mark. If it were kept, it would become part of
    // the first key, and the lookup of "key" would find nothing.
    shop.write("texts/a.txt", "\xEF\xBB\xBFkey One");
    shop.build();
    EXPECT_TRUE(
        json_object_get(shop.json(korvan::Resources::getPath(korvan::Resources::Misc::StringsList)).get(), "key"));
}

TEST(Builder, NamesTheFileAndLineOfAFault)
{
    const struct {
        const char* file;
        const char* text;
        const char* reason;
    } cases[] = {
        { "texts/a.txt", "key One\nkey Two", "has a text already" },
        { "texts/a.txt", "key One\nother Caf\xE9", "save the file" },
        { "pictures/a.txt", "a.png 8x8 rect\na.png 8x8 disc", "made twice" },
        { "pictures/a.txt", "\na.png 8x8 rect colour=red", "colour=red means nothing" },
        { "pictures/a.txt", "\na.png 8x8 rect reddish", "reddish" },
        { "pictures/a.txt", "\na.png 8x8 icon unicorn", "no icon unicorn" },
        { "pictures/a.txt", "\na.png 8x8 text \"open", "quote" },
        { "pictures/a.txt", "\n../a.png 8x8 rect", "no asset name" },
        { "pictures/a.txt", "\n{a,b}.png 8x8 rect {red,green,blue}", "3 values" },
        { "layouts/a.txt", "layout Modal01\n  sprite common_missing", "no picture common/image/common_missing" },
        { "layouts/a.txt", "layout Modal01\n  label font=Gothic", "no font Gothic" },
        { "layouts/a.txt", "layout Modal01\n  label font=num01 size=20", "size=20 means nothing" },
        { "layouts/a.txt", "\nstyle loop loop\nlayout Modal01\n  loop", "a style that leads to one" },
        { "animations/a.txt", "animation a/a.qav\n  image gone.png", "no picture a/gone.png" },
        { "animations/a.txt", "animation Warp\n  loop 1 nowhere", "no label" },
        { "animations/a.txt", "animation Warp\n  movie a x=1 from=2\n    key 3 alpha=0", "never changes" },
        { "animations/a.txt", "animation Warp\n  use nothing", "the name of a piece" },
        { "animations/a.txt", "piece p x=1\nanimation Warp = p y=2", "no setting \"y\"" },
        { "layouts/a.txt", "\nlayout Modal999", "Resources::Layout" },
        { "sounds/a.txt", "\na.ogg thud 0.2 \"C4\" gain=20", "too loud" },
        { "sounds/a.txt", "\na.ogg hum 0.5 \"C2\"", "from a phone" },
    };
    for (const auto& [file, text, reason] : cases) {
        // A fresh folder for each case keeps the faulty file of one from spoiling the next.
        Workshop shop;
        shop.write(file, text);
        EXPECT_THAT(shop.fault(), AllOf(StartsWith(std::string(file) + ":2: "), HasSubstr(reason)));
    }
}

TEST(Builder, ASheetShowsEachFrameUnderItsNameWithItsEdgesRepeated)
{
    support::Stage stage;
    Workshop shop;
    // In the night sheet $1 is "night" and paint is its second value, blue. The second rect
    // reaches far beyond every frame, so it would paint over the neighbours if it weren't cut off
    // at the frame's edge.
    shop.write("pictures/a.txt",
        "sheet {day,night}.plist name=$1 paint={#ff0000,#0000ff}\n"
        "  $name_{a,b,c}.png {30x8,9x40,9x9} rect $paint + rect $paint box=0,0,200,200\n"
        "  other.png 20x20 rect #00ff00");
    shop.build();
    auto& frames = engine::SpriteFrameCache::getInstance();
    ASSERT_TRUE(frames.addSheet(shop.built("night.plist")));
    const auto image = engine::Image::decode(readFile(shop.built("night.png")));
    ASSERT_TRUE(image);

    const std::tuple<const char*, engine::Size, engine::Rgba> FRAMES[] = { { "night_a.png", { 30, 8 },
                                                                               { 0, 0, 255, 255 } },
        { "night_b.png", { 9, 40 }, { 0, 0, 255, 255 } }, { "other.png", { 20, 20 }, { 0, 255, 0, 255 } } };
    for (const auto& [name, size, color] : FRAMES) {
        const engine::Rect rect = frames.find(name)->getRect();
        EXPECT_EQ(rect.size, size) << name;
        // Both pixels lie just outside the frame, diagonally off two corners. With a left edge at
        // 10 and a width of 30, the frame covers columns 10 to 39, and columns 9 and 40 are read.
        // They must repeat the frame's own colour.
        EXPECT_EQ(image->getPixel(int(rect.minX()) - 1, int(rect.minY()) - 1), color) << name;
        EXPECT_EQ(image->getPixel(int(rect.maxX()), int(rect.maxY())), color) << name;
    }

    shop.write("pictures/a.txt", "sheet a.plist\n  x.png 8x8 rect\n  x.png 8x8 disc");
    EXPECT_THAT(shop.fault(), StartsWith("pictures/a.txt:3"));
}

TEST(Builder, EveryLookAndIconDrawsWithItsDefaults)
{
    EXPECT_NO_THROW(drawCatalogue(Build(desktop::projectFolder() / "content", ".")));
}

TEST(Builder, ManyPicturesShrinkUntilTheyFitOnOneSheet)
{
    Workshop shop;
    shop.write("pictures/a.txt", "a.png 400x400 rect");
    shop.build();
    const Build build(desktop::projectFolder() / "content", ".");
    // In rows of ten, a hundred pictures of 400x400 take 4000x4000 at full size, before any space
    // between them.
    const std::vector<Path> many(100, shop.built("a.png"));
    EXPECT_THAT(drawContactSheet(build, many), StartsWith("\x89PNG"));
}

TEST(Sources, FamiliesMultiplyInTheNameAndRunInStepAfterIt)
{
    std::vector<std::string> texts;
    // The two groups in the name give 2 x 2 lines. The later group has two values as well and
    // follows the first group, so both lines of "a" get "x, y". The bar separates its values
    // because one contains a comma. $2 is the second group's value with its leading zero, and {0}
    // stays as it is because it lists nothing.
    for (const Line& line : expandFamilies(parseLines("{a,b}{09..10} {x, y|z} $2 {0}", "list")))
        texts.push_back(line.text);
    EXPECT_THAT(texts, testing::ElementsAre("a09 x, y 09 {0}", "a10 x, y 10 {0}", "b09 z 09 {0}", "b10 z 10 {0}"));
}

TEST(Sources, AGroupBelowAFamilyOfAsManyIsRefused)
{
    const auto expand = [](const char* text) { return expandFamilies(parseLines(text, "list")); };
    // Three values below a family of three could mean one for each movie or three keys in each, so
    // the line is refused with a hint to name the values at the top.
    EXPECT_THAT([&] { expand("movie fog{1..3}\n  image\n    key x={4,5,6}"); },
        testing::ThrowsMessage<SourceError>(testing::AllOf(StartsWith("list:3"), HasSubstr("name={4,5,6}"))));
    // Two values below a family of three can't be confused with it, and in the second text {1,2}
    // belongs to the family in its own line.
    for (const char* plain : { "movie fog{1..3}\n  key x={4,5}", "sheet {day,night}\n  {left,right}.png {1,2}" })
        EXPECT_NO_THROW(expand(plain)) << plain;
}

TEST(Sources, ComputeNumbersAndColours)
{
    Scope scope;
    scope.set("w", 30);
    scope.set("grey", "#808080");
    // 50% of 200 is 100, min(30,40)/3*2 is 20 and -(1-2) is 1, so the result is 100 - 20 + 1 = 81.
    EXPECT_EQ(scope.number("50%-min(w,40)/3*2+-(1-2)", 200), 81);
    // For a colour the slash applies after the plus: grey lightened by 100 is white, and 50
    // percent opacity is written as 80 in hex. Were 100/50 worked out first, grey would hardly
    // change.
    EXPECT_EQ(scope.fill("{grey+100/50} {pick(3,grey)} {w/4}"), "#ffffff80 #808080 7.5");
    scope.set("white", "#ffffff");
    scope.set("night", "#12172b");
    EXPECT_EQ(scope.fill("{inkOn(grey)} {inkOn(grey+50)}"), "#ffffff #12172b");
    for (const char* broken : { "", "1+", "(1", "min(1)", "1/0", "h", "2 2" })
        EXPECT_ANY_THROW(scope.number(broken)) << broken;
}

TEST(Layouts, NodesLandWhereTheirLinesSay)
{
    Workshop shop;
    shop.write("layouts/a.txt", R"(
style small label size=19 color=red
layout x/x.json.txt 400x200
    small 3 100%-10,50% right "Hi" width=100
    fill 100x40 center color=black/50
    button {7..8} 10*$1,0 60x30 "OK" caption=2 = button
    fill bottom WIDESTx20
)");
    shop.build();
    const auto layout = shop.json("x/x.json.txt");
    // Every expected number differs from 0, because json_number_value also gives 0 for a path that
    // isn't there. Examples: 100%-10 of 400 is 390, a centred width of 100 starts at (400-100)/2 =
    // 150, and the second button of {7..8} stands at 10*8 = 80.
    const std::pair<const char*, double> numbers[] = {
        { "childs/0/tag", 3 },
        { "childs/0/position/x", 390 },
        { "childs/0/anchor_point/x", 1 },
        { "childs/0/position/y", 104 }, // the loader moves this font down by 4
        { "childs/0/dimension/width", 200 }, // before the label is scaled
        { "childs/0/opacity", 255 },
        { "childs/1/position/x", 150 },
        { "childs/1/opacity", 128 },
        { "childs/3/tag", 8 },
        { "childs/3/position/x", 80 },
        { "childs/3/childs/0/tag", 2 },
        { "childs/3/childs/0/position/x", 30 },
        { "childs/4/position/x", -568 }, // half of 400, less half of the widest display
        { "childs/4/size/width", 1536 },
    };
    for (const auto& [path, number] : numbers)
        EXPECT_EQ(json_number_value(at(layout, path)), number) << path;
    // json_number_value accepts 3.0 as well, so the type needs a check of its own.
    EXPECT_TRUE(json_is_integer(at(layout, "childs/0/tag")));
    EXPECT_EQ(korvan::json::text(at(layout, "childs/3/childs/0/text")), "OK");
    // This test writes no pictures, so the button's disabled face must come from the builder. The
    // layout names it relative to its own folder.
    EXPECT_TRUE(exists(shop.built("x") / korvan::json::text(at(layout, "childs/3/image/disabled"))));
}
