#include "desktop/pilot/readStory.h"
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
    EXPECT_TRUE(screen.waitUntil([] { return BikeScene::getRunning() != nullptr; }));
}
