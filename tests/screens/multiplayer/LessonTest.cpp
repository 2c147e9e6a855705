/*
 * Plays the lesson about rooms from the settings to the practice ride. At two stops it reads the
 * story, tries the back key in vain and then taps the button that leads on. After that an
 * automatic rider drives until the ride asks for a skill, and once that is read, until it no
 * longer asks.
 */
#include "desktop/pilot/AutoRider.h"
#include "desktop/pilot/readStory.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/scene/BikeScene.h"
#include "game/screens/multiplayer/MultiplayRoomSettingDialog.h"
#include "tests/support/LobbyScreen.h"

using namespace korvan;
using support::LobbyScreen;

TEST(RoomLesson, LeadsFromTheFirstSettingsThroughARoomIntoThePracticeRide)
{
    LobbyScreen screen;
    screen.device.update("quest_book", R"([{ "a": "not_played", "b": "70001" }])");
    MultiplayRoomSettingDialog::open(LobbyScreen::chooseQuest("70001"));
    ASSERT_TRUE(screen.waitForText("Call for riders"));

    for (const char* button : { "Call for riders", "Start" }) {
        ASSERT_TRUE(desktop::readStory(screen)) << button;
        screen.settle();
        screen.savePicture(std::string("room-lesson-") + button);
        screen.back();
        screen.settle();
        EXPECT_TRUE(screen.shows(button)) << "the way out of the lesson is through it";
        screen.tapText(button);
    }
    ASSERT_TRUE(screen.waitUntil([] { return BikeScene::getRunning() != nullptr; }));

    // Uses the running scene without a check for null, so it may be called only after the wait
    // above has found one.
    const auto asksForASkill = [] {
        return BikeScene::getRunning()->getActionController().getTutorialEvent() != nullptr;
    };
    desktop::AutoRider rider(screen);
    ASSERT_TRUE(rider.rideUntil(asksForASkill)) << "the ride is there for the skill that all riders share";
    EXPECT_TRUE(desktop::readStory(screen));
    screen.savePicture("room-lesson-skill");
    EXPECT_TRUE(rider.rideUntil(std::not_fn(asksForASkill)));
}
