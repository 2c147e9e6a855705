/*
 * Checks the text, time, size and position helpers of UIUtil, two endless animations and the
 * address opened for a purchase inquiry. The plain helpers are called directly; the others need a
 * stage or a screen whose frames are run by hand.
 */
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "tests/support/Screen.h"

#include <gmock/gmock.h>

using namespace engine;
using namespace korvan;

TEST(UIUtil, MeasuresAndCutsTextsInUtf16Units)
{
    EXPECT_EQ(UIUtil::calcUTF16StringLength("a服😀"), 4);
    // The byte 0xff never occurs in UTF-8, and counting stops there. The literal is split because
    // c and d would otherwise be read as further hex digits.
    EXPECT_EQ(UIUtil::calcUTF16StringLength("ab\xff"
                                            "cd"),
        2);
    EXPECT_EQ(UIUtil::getUTF16SubString("abcdef", 2, 10), "cdef");
    // Units 1 to 3 hold the second half of one emoji, the letter and the first half of the other.
    // Halves are dropped, so only the letter is left.
    EXPECT_EQ(UIUtil::getUTF16SubString("😀a😀", 1, 3), "a");
    EXPECT_EQ(UIUtil::getUTF16SubString("abc", -1, 2), "");
}

TEST(UIUtil, WritesCountdownsAndFitsContent)
{
    // Hours do not roll over into days, so 360000 seconds are 100 hours, and negative times count
    // as 0.
    for (auto [seconds, text] :
        { std::pair{ 59, "00:00:59" }, { 3725, "01:02:05" }, { 360000, "100:00:00" }, { -5, "00:00:00" } })
        EXPECT_EQ(UIUtil::delimitColonTime(seconds), text);
    EXPECT_EQ(UIUtil::getFixScale({ 200, 100 }, { 400, 100 }), 0.5f);
    // Only the widths are compared: the heights differ by half, yet the scale stays 1.
    EXPECT_EQ(UIUtil::getFixScale({ 100, 200 }, { 100, 400 }), 1);
}

TEST(UIUtil, FindsWhatAWideDisplayHasShifted)
{
    support::Stage stage(support::WIDE_DISPLAY);
    const auto layout = stage.add(LayoutLoaderNode::create());
    layout->setContentSize({ 1136, 640 });
    layout->updateOffset();
    const auto button = Node::create();
    button->setContentSize({ 50, 50 });
    layout->addChild(button);
    // The button sits at the layout's own origin, so its global position is just half of the extra
    // width.
    const float shift = (support::WIDE_DISPLAY.width - support::NORMAL_DISPLAY.width) / 2;
    EXPECT_EQ(UIUtil::getGlobalBoundingRect(button).origin, Point(shift, 0));
}

TEST(UIUtil, ASwingReturnsToItsPlaceAndTwoMarksNeverShowTogether)
{
    support::Stage stage;
    auto arrow = stage.add(Node::create());
    auto first = stage.add(Node::create());
    auto second = stage.add(Node::create());
    arrow->setContentSize({ 100, 10 });
    UIUtil::runSwingRepeatedly(arrow, false);
    UIUtil::runTakingTurns(first, UIUtil::Turn::First);
    UIUtil::runTakingTurns(second, UIUtil::Turn::Second);
    stage.wait(0.3f);
    EXPECT_NEAR(arrow->getPositionX(), -20, 0.5f);
    for (int step = 0; step < 999; ++step) {
        stage.runFrame(0.3f);
        // The lower of the two opacities must be 0 in each frame, even after many rounds.
        ASSERT_EQ(std::min(first->getOpacity(), second->getOpacity()), 0);
    }
    // After 300 seconds in all the arrow is back at 0, so the swing does not drift.
    EXPECT_NEAR(arrow->getPositionX(), 0, 0.5f);
}

TEST(UIUtil, AnInquiryCarriesItsPurchaseEncoded)
{
    support::Screen screen;
    UIUtil::showInquiry(nullptr, "p1", "a+b&c=", "x/y");
    screen.wait(0.25f);
    screen.tapText("Yes");
    // Unencoded, the plus sign and the ampersand in the receipt would be read as a space and as
    // the start of another parameter.
    EXPECT_THAT(screen.device.host.transcript("KorvanActivity.openUrl"),
        testing::ElementsAre(
            testing::HasSubstr("?action=inquiry_form&purchase_id=p1&receipt=a%2Bb%26c%3D&signature=x%2Fy&app_id=")));
}
