#include "engine/text/Label.h"

#include "engine/text/FontCache.h"
#include "tests/engine/graphics/Drawing.h"
#include "tests/engine/graphics/Samples.h"

#include <fmt/ranges.h>

using namespace engine;
using testing::ElementsAre;

namespace {

// The font names page.png as its picture, so both files must be in the folder before the first
// label is made. `font` is written once the base class has made the folder, and the constructor's
// body then saves the picture.
class Labels : public Drawing {
protected:
    Labels() { fourColors(40, 40).savePng(folder.path("page.png")); }

    Ref<Label> blocks(const std::string& text) { return put(Label::createWithBitmapFont(text, font)); }

    std::string font = folder.write("blocks.fnt", samples::FONT);
};

// The visible letters as they stand, a dot for every ten empty points before one and "/" between the lines.
std::string sketch(Label& label)
{
    // Positions count from the bottom, hence the reversed lines: in "a\nb" the b stands at y 10
    // and goes to `rbegin()[0]`, the last line.
    std::vector<std::string> lines(static_cast<size_t>(label.getContentSize().height / 20));
    for (int index = 0; index < label.getLetterCount(); ++index) {
        // Blanks have no node, nor have letters cut off by a fixed height, which would otherwise
        // reach outside `lines`.
        if (Node* letter = label.getLetter(index)) {
            std::string& line = lines.rbegin()[static_cast<size_t>(letter->getPositionY() / 20)];
            // Letters are placed by their centres: x 25 gives two places before the mark, filled
            // with dots where no letter came.
            line.resize(static_cast<size_t>(letter->getPositionX() / 10), '.');
            line += '#';
        }
    }
    return fmt::format("{}", fmt::join(lines, "/"));
}

TEST_F(Labels, WrapAndAlign)
{
    struct Case {
        std::string text;
        TextStyle style;
        std::string sketch;
        float width;
    };
    // A line may be filled exactly: at 50 points "aab b" fits, while "ab aab" needs 60 and wraps.
    // Blanks at a wrap vanish, a word wider than the line is cut, and even a width of 1 leaves one
    // letter to a line. Chinese text wraps between characters, but "。" may not begin a line and
    // takes the character before it along. In a height of 40 the third line is left out.
    const Case CASES[] = {
        { "", {}, "", 0 },
        { "ab a\n\nb", { .maxLineWidth = 3000 }, "##.#//#", 40 },
        { "ab aab b", { .maxLineWidth = 50 }, "##/###.#", 50 },
        { "ab aab b", { .maxLineWidth = 50, .breaksAnywhere = true }, "##.##/#.#", 50 },
        { "aaa   b", { .maxLineWidth = 30 }, "###/#", 30 },
        { "aaaaa", { .maxLineWidth = 20 }, "##/##/#", 20 },
        { "ab", { .maxLineWidth = 1 }, "#/#", 10 },
        { "a字字字", { .maxLineWidth = 30 }, "###/#", 30 },
        { "字字字。", { .maxLineWidth = 30 }, "##/##", 20 },
        { "a?b", {}, "##", 20 },
        { "aaa\nb", { .horizontal = HorizontalAlignment::Center }, "###/.#", 30 },
        { "aa b", { .dimensions = { 30, 0 }, .horizontal = HorizontalAlignment::Right }, ".##/..#", 30 },
        { "a", { .dimensions = { 30, 60 }, .vertical = VerticalAlignment::Center }, "/#/", 30 },
        { "a\nb\nab", { .dimensions = { 30, 40 } }, "#/#", 30 },
    };
    for (const Case& test : CASES) {
        auto label = blocks(test.text);
        label->setStyle(test.style);
        EXPECT_EQ(sketch(*label), test.sketch) << test.text;
        EXPECT_EQ(label->getContentSize().width, test.width) << test.text;
    }
    // 10 for each letter, less the 3 of the kerning pair.
    EXPECT_EQ(blocks("Va")->getContentSize().width, 17);
}

TEST_F(Labels, CountLettersAsCharactersWithBlanksAmongThem)
{
    // The literal is split because `\xFFa` would be read as a single escape. The stray byte counts
    // as a letter and has a node; the space and the line break count too, but have none.
    auto label = blocks("字 \n\xFF"
                        "a");
    EXPECT_EQ(label->getLetterCount(), 5);
    std::vector<bool> exists;
    for (int index = -1; index <= 5; ++index)
        exists.push_back(label->getLetter(index));
    EXPECT_THAT(exists, ElementsAre(false, true, false, false, true, true, false));
}

// A player's name may hold any.
TEST_F(Labels, LettersThatABitmapFontLacksComeFromTheSystemFont)
{
    // The borrowed letter takes 20 points, twice a block, so its centre is at x 20 and one dot
    // comes before its mark.
    auto label = blocks("a鶯b");
    EXPECT_EQ(sketch(*label), "#.##");
    EXPECT_EQ(label->getContentSize().width, 40);

    // The label must go on drawing the borrowed letter after the cache has let go of the fonts.
    FontCache::getInstance().removeAll();
    std::vector<Point> across;
    for (int x = 10; x < 30; ++x)
        across.emplace_back(x, 10);
    EXPECT_THAT(colorsAt(across), testing::Contains(WHITE));
}

TEST_F(Labels, LettersHaveTheirOwnLooksUntilTheLabelOverwritesThem)
{
    auto label = blocks("aaa");
    const std::vector<Point> LETTERS = { { 5, 10 }, { 15, 10 }, { 25, 10 } };
    label->setColor(BLUE.rgb());
    label->getLetter(0)->setColor(RED.rgb());
    label->getLetter(1)->setOpacity(0);
    // Setting the same text again keeps the letters' own looks; a different text, as at the end,
    // drops the letter nodes.
    label->setString("aaa");
    EXPECT_THAT(colorsAt(LETTERS), ElementsAre(RED, BLACK, BLUE));

    // Overwrites the opacity of the letters, the hidden one included, but leaves the first its
    // red. The scene's 100 then turns 255 over black into 100.
    label->setOpacity(255);
    runningScene()->setCascadeOpacityEnabled(true);
    runningScene()->setOpacity(100);
    EXPECT_THAT(colorsAt(LETTERS), ElementsAre(Rgba{ 100, 0, 0 }, Rgba{ 0, 0, 100 }, Rgba{ 0, 0, 100 }));

    // Letters handed out are children of the label; without them it draws the text in its own blue
    // again.
    label->removeAllChildren();
    EXPECT_EQ(colorAt(LETTERS[0]), (Rgba{ 0, 0, 100 }));
    label->getLetter(2)->setPositionY(50);
    EXPECT_THAT(colorsAt({ { 25, 10 }, { 25, 50 } }), ElementsAre(BLACK, Rgba{ 0, 0, 100 }));
    label->setString("b");
    EXPECT_TRUE(label->getChildren().empty());
}

TEST_F(Labels, KeepTheirFontWhenTheCacheDropsIt)
{
    auto label = blocks("a");
    FontCache::getInstance().removeAll();
    label->setString("ab");
    EXPECT_EQ(colorAt({ 15, 10 }), WHITE);
}

TEST_F(Labels, AnOutlineSurroundsTheGlyphsInItsOwnColour)
{
    auto label = put(Label::createWithTrueTypeFont("一", "Arial", 100), { 20, 20 });
    label->setColor(RED.rgb());
    label->setOutline(GREEN, 4);
    EXPECT_EQ(label->getContentSize().width, 100);

    std::vector<Point> column;
    for (int y = 20; y < 140; ++y)
        column.emplace_back(70, y);
    std::vector<Rgba> colors = colorsAt(column);
    // Blended edge pixels have to go before equal neighbours are merged, or a run that they
    // interrupt would stay in pieces.
    std::erase_if(colors, [](Rgba color) { return color != RED && color != GREEN && color != BLACK; });
    colors.erase(std::unique(colors.begin(), colors.end()), colors.end());
    EXPECT_THAT(colors, ElementsAre(BLACK, GREEN, RED, GREEN, BLACK));
}

TEST_F(Labels, GlyphsThatComeAfterTheFirstFrameAndOnLaterPagesAreDrawn)
{
    auto label = put(Label::createWithTrueTypeFont("a", "Arial", 12));
    // Draws the font while it holds few glyphs, so that the 300 that follow must still find their
    // way to the screen.
    stage.capture();
    auto font = FontCache::getInstance().loadTrueTypeFont("Arial", 12);
    for (char32_t character = U'一'; character < U'一' + 300; ++character)
        font->findGlyph(character);
    // Without a second page the rest would prove nothing about later ones.
    ASSERT_NE(font->findGlyph(U'■')->texture, font->findGlyph('a')->texture);

    label->setString("■丁");
    label->setScale(10);
    EXPECT_EQ(colorAt(label->convertToWorldSpace(label->getLetter(0)->getPosition())), WHITE);
    // Scans 100 points across the second letter, since its thin stem need not lie exactly in the
    // middle.
    std::vector<Point> across;
    for (int x = 0; x < 100; ++x)
        across.push_back(label->convertToWorldSpace(label->getLetter(1)->getPosition()) + Point(x - 50, 0));
    EXPECT_THAT(colorsAt(across), testing::Contains(testing::Ne(BLACK)));
}

}

TEST_F(Labels, AnOutlineFollowsItsParentsTintThoughTheLabelIsBlack)
{
    auto parent = stage.add(Node::create());
    parent->setCascadeColorEnabled(true);
    auto label = Label::createWithTrueTypeFont("一", "Arial", 100);
    label->setColor(Color::BLACK);
    label->setOutline(WHITE, 20);
    label->setPosition({ 100, 100 });
    parent->addChild(label);
    // Frames pass before the tint changes, so it has to reach a label that was already drawn.
    stage.step(2);
    parent->setColor(GREEN.rgb());
    // 17 points above the label's middle lies within the outline, which is 20 wide.
    EXPECT_EQ(colorAt({ 100, 117 }), GREEN);
}

TEST_F(Labels, GlyphsThatNoLabelUsesCanBeFreed)
{
    const std::function<Ref<Label>()> CREATE[] = {
        [] { return Label::createWithTrueTypeFont("■", "Arial", 20); },
        [this] { return Label::createWithBitmapFont("■", font); }, // which borrows the letter
    };
    FontCache& cache = FontCache::getInstance();
    for (const auto& create : CREATE) {
        auto label = create();
        // Being weak, this reference does not keep the font in use; whether it survives depends on
        // the label.
        const WeakRef<Font> drawn = cache.loadTrueTypeFont("Arial", 20);
        cache.removeUnused();
        EXPECT_TRUE(drawn.lock());
        label = nullptr;
        cache.removeUnused();
        EXPECT_FALSE(drawn.lock());
    }
}
