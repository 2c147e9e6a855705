/*
 * Checks colour markup, the label that shows it, the progress bar and the button. The markup tests
 * work on strings alone, while the widgets are placed on a stage or a screen, given time or taps,
 * and then asked for letter colours, sprite widths or a tap count.
 */
#include "game/assets/AutoAsset.h"
#include "game/ui/widgets/Button.h"
#include "game/ui/widgets/LabelColor.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/ui/widgets/RichLabel.h"
#include "tests/support/Screen.h"

using namespace engine;
using namespace korvan;

namespace {
std::string pathOf(std::string_view name)
{
    return autoasset::AutoAsset::getInstance()->getAssetPath(nullptr, name);
}
}

TEST(LabelColor, TakesMarkupOutAndKeepsWhatOnlyLooksLikeIt)
{
    struct Case {
        const char* formatted;
        const char* raw;
        const char* colored;
    };
    // A tag cut off by the end of the text is dropped, as in "end[c=re", but a bracket followed by
    // anything else stays as text. A colour that is never closed loses its tag and gives no range.
    const Case cases[] = {
        { "Get [c=red]100[/c] coins", "Get 100 coins", "100" },
        { "[C=#0f0]ok[/C]", "ok", "ok" },
        { "a[b a[cb", "a[b a[cb", "" },
        { "[c=blue]open", "open", "" },
        { "end[", "end", "" },
        { "end[c=re", "end", "" },
        { "[c=red]x[c]y[/x[/c]", "x[c]y[/x", "x[c]y[/x" },
    };
    for (auto [formatted, raw, colored] : cases) {
        LabelColor parsed(formatted);
        std::string inRanges;
        // The ranges are read back out of the raw string, so a start that still counted the
        // removed markup would pick the wrong letters.
        for (auto& range : parsed.getRanges())
            inRanges += parsed.getRawString().substr(range.start, range.length);
        EXPECT_EQ(parsed.getRawString(), raw);
        EXPECT_EQ(inRanges, colored) << formatted;
    }
}

TEST(LabelColor, ReadsNamesAndCodesAndFallsBackToBlack)
{
    // A short code doubles each digit: f becomes ff, or 255, and 8 becomes 88, or 136. Other
    // lengths, bad digits and unknown names give black.
    const std::pair<const char*, Color> cases[] = { { "Orange", { 255, 177, 26 } }, { "#0f8", { 0, 255, 136 } },
        { "#12aB34", { 0x12, 0xab, 0x34 } }, { "#12", Color::BLACK }, { "#ggg", Color::BLACK },
        { "purple", Color::BLACK } };
    for (auto [text, color] : cases)
        EXPECT_EQ(LabelColor::colorFromString(text), color) << text;
}

TEST(RichLabel, ColoursWholeCharactersAndForgetsThemWithTheMarkup)
{
    support::Screen screen;
    auto label = RichLabel::create("国[c=red]服[/c]a", pathOf("fonts/UI.fnt"));
    // Letters are counted as characters: the first one takes three bytes, yet the second is letter
    // 1.
    EXPECT_EQ(label->getLetter(1)->getColor(), Color::RED);
    EXPECT_EQ(label->getLetter(2)->getColor(), Color::WHITE);
    label->setString("国服a");
    EXPECT_EQ(label->getLetter(1)->getColor(), Color::WHITE);
}

TEST(ProgressBar, ALossShowsAtOnceWithATrailAndALongFrameDoesNotOvershoot)
{
    support::Stage stage;
    auto bar = ProgressBarNode::create();
    bar->setForegroundSprite(Sprite::createWithRect({ 0, 0, 200, 10 }));
    bar->setFollowupSprite(Sprite::createWithRect({ 0, 0, 200, 10 }));
    stage.add(bar)->setValue(80);
    auto widthOf = [](Sprite* sprite) { return sprite->getTextureRect().size.width; };

    bar->setValue(30, 0.5f);
    stage.wait(0.25f);
    // The foreground drops at once to 30 percent of 200. The trail goes from 160 to 60 in 0.5
    // seconds and is at 110 halfway.
    EXPECT_EQ(widthOf(bar->getForegroundSprite()), 60);
    EXPECT_NEAR(widthOf(bar->getFollowupSprite()), 110, 0.01f);
    stage.wait(0.3f);
    EXPECT_FALSE(bar->getFollowupSprite()->isVisible());

    bar->setValue(50, 0.1f);
    // One frame of 1 second is ten times as long as the animation, which must still stop at 50
    // percent.
    stage.runFrame(1);
    EXPECT_EQ(widthOf(bar->getForegroundSprite()), 100);
    // Values above 100 are cut, so the bar never grows wider than its sprite.
    bar->setValue(150);
    EXPECT_EQ(widthOf(bar->getForegroundSprite()), 200);
}

TEST(Button, IgnoresADoubleTapAndItsTransparentCorners)
{
    support::Screen screen;
    std::string round = pathOf("common/image/common_button_close.normal.png");
    auto button = screen.add(Button::create(NineSliceSprite::create(round)));
    // With its anchor at the lower left, the button's corner lies at the origin, and { 2, 2 } hits
    // its rectangle but not the round picture.
    button->setAnchorPoint({});
    button->setPreferredSize({ 128, 128 });
    int taps = 0;
    button->addTapHandler([&] { ++taps; });

    screen.tap(button);
    screen.wait(0.3f);
    screen.tap(button);
    EXPECT_EQ(taps, 1);
    screen.wait(0.8f);
    screen.tap({ 2, 2 });
    EXPECT_EQ(taps, 2);

    // The taps below follow the last counted one without a wait, so the guard against double taps
    // has to be off.
    button->enableDoubleTapPrevension(false);
    button->setBackgroundNormalSpritePath(round);
    // From here on the transparent parts of the picture no longer take touches: the corner tap is
    // lost and only the second one counts.
    button->enableCustomTouchInside(true);
    screen.tap({ 2, 2 });
    screen.tap({ 64, 100 });
    EXPECT_EQ(taps, 3);
}
