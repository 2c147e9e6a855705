/*
 * Checks that a callback tied to a node follows changes of the user data. The fixture holds the
 * player singleton, a label on a live screen and a counter; the callback copies the HC value into
 * the label and counts its runs. Each test changes the value, steps frames and compares.
 */
#include "game/ui/followUserData.h"
#include "engine/dispatch/Queue.h"
#include "engine/text/Label.h"
#include "game/app/SceneBase.h"
#include "game/userdata/UserData.h"
#include "tests/support/Screen.h"

using namespace engine;
using namespace korvan;

namespace {

class FollowUserData : public testing::Test {
protected:
    FollowUserData()
    {
        player.setHC(5);
        label = screen.add(Label::create());
        followUserData(*label, [this] {
            ++timesShown;
            label->setString(std::to_string(player.getHC()));
        });
    }

    support::Screen screen;
    UserData& player = *UserData::getInstance();
    Ref<Label> label;
    int timesShown = 0;
};

}

TEST_F(FollowUserData, ShowsEachChangeOnceAndNothingBetween)
{
    // No frame has been stepped yet, so followUserData itself made the first run; ten idle frames
    // add none.
    EXPECT_EQ(label->getString(), "5");
    screen.step(10);
    EXPECT_EQ(timesShown, 1);

    // Two changes before one frame make one run, which sees only 7.
    player.setHC(6);
    player.setHC(7);
    screen.step(10);
    EXPECT_EQ(label->getString(), "7");
    EXPECT_EQ(timesShown, 2);
}

TEST_F(FollowUserData, CatchesUpBeforeTheFirstPictureOfAScreenThatWasCovered)
{
    Director::getInstance().pushScene(SceneBase::create());
    screen.step();
    player.setHC(6);
    screen.step(10);
    // A covered scene gets no runs, though HC is already 6.
    EXPECT_EQ(timesShown, 1);

    engineQueue().async([] { Director::getInstance().popScene(); }); // in the middle of a frame, as a tap does
    screen.step();
    EXPECT_EQ(label->getString(), "6");
}

TEST_F(FollowUserData, EndsWithItsNodeAndGivesWayToALaterOne)
{
    // A second callback on the same node replaces the first, so timesShown keeps the 1 from the
    // constructor.
    followUserData(*label, [this] { label->setString("new"); });
    player.setHC(6);
    screen.step();
    EXPECT_EQ(label->getString(), "new");
    EXPECT_EQ(timesShown, 1);

    bool hasShown = false;
    followUserData(*label, [&] { hasShown = true; });
    label->removeFromParent();
    label = nullptr;
    // Registering has already set the flag, so it is cleared before the change that must go
    // unseen.
    hasShown = false;
    player.setHC(7);
    screen.step();
    EXPECT_FALSE(hasShown);
}
