/*
 * Draws the reward dialog on a normal and on a wide display and checks its texts, its picture and
 * that OK closes it. The waits give it time to open and to close.
 */
#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AutoAsset.h"
#include "game/ui/dialogs/RewardDetailDialog.h"
#include "tests/support/Screen.h"

namespace {

using namespace korvan;
using namespace support;

constexpr int PICTURE_FRAME = 5;

class RewardDialog : public testing::TestWithParam<bool> {};

TEST_P(RewardDialog, ShowsThePictureAtItsOwnSizeAndClosesOnOk)
{
    Screen screen(GetParam() ? WIDE_DISPLAY : NORMAL_DISPLAY);
    auto dialog = RewardDetailDialog::create(screen.token());
    dialog->setReward("Street Atlas", "Its streets grow a little every spring.",
        autoasset::AutoAsset::getInstance()->getAssetPath(screen.token(), "artifact/image/frame/face0003.png"));
    dialog->show();
    screen.wait(0.3f);
    screen.savePicture("reward-dialog");

    EXPECT_TRUE(screen.shows("Street Atlas") && screen.shows("every spring"));
    engine::Node* frame = screen.find({ PICTURE_FRAME }, dialog);
    const engine::Node& picture = *frame->getChildren().at(0);
    EXPECT_EQ(Screen::centerOf(picture), Screen::centerOf(*frame));
    // The same 112 by 112 is expected on both displays, so the picture may not grow with the
    // screen.
    EXPECT_EQ(picture.getWorldBoundingBox().size, (engine::Size{ 112, 112 }));

    screen.tapText("OK");
    screen.wait(0.3f);
    EXPECT_FALSE(dialog->isShown());
}

INSTANTIATE_TEST_SUITE_P(, RewardDialog, testing::Bool());

}
