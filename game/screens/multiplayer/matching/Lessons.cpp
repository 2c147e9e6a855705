// What newcomers are told in the lobby and in their first room.
#include "game/screens/multiplayer/MultiplayMatchingScene.h"
#include "game/screens/multiplayer/room/MultiplayRoomLayer.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/story/playStory.h"
#include "game/ui/ZOrder.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {
constexpr char LOBBY_STORY[] = "t_multi_roomselect_00";
constexpr char ROOM_STORY[] = "t_multi_05";
}

void MultiplayMatchingScene::getLessonAssets(AssetNames& files)
{
    for (const char* story : { LOBBY_STORY, ROOM_STORY })
        NovelLayer::getRequiredContentAssets(files, story);
}

// The lobby's story and the room's exclude each other through createRoomOnConnect: this one is for
// players who come to look at the lobby, the other for those who open a room right away.
bool MultiplayMatchingScene::shouldStartMultiPlayLobbyTutorial() const
{
    return !wish.createRoomOnConnect && UserData::getInstance()->isMultiPlayUnlocked()
        && !UserSettings::isReadMultiPlayLobbyTutorialNovel(LOBBY_STORY);
}

bool MultiplayMatchingScene::shouldStartMultiPlayRoomTutorial() const
{
    const UserData* player = UserData::getInstance();
    return wish.createRoomOnConnect && player->isMultiPlayFeatureUnlocked()
        && !player->isMultiPlayTutorialQuestCleared();
}

void MultiplayMatchingScene::startMultiPlayLobbyTutorial()
{
    hideLoading();
    // Connecting waits for the end of the story. The story is marked as read only if it exists, so
    // a missing one gets another chance at the next visit.
    const auto goOn = [this] {
        if (NovelLayer::exists(LOBBY_STORY)) // else it is still to come
            UserSettings::setReadMultiPlayLobbyTutorialNovel(LOBBY_STORY);
        state.request(MatchingState::CONNECT);
    };
    playStory(*this, ZOrder::TOP, LOBBY_STORY, { .onFinished = goOn });
}

// The only way on is the start, so the back key stays off. Without the story nothing says so, and every way is open.
void MultiplayMatchingScene::startMultiPlayRoomTutorial()
{
    if (!NovelLayer::exists(ROOM_STORY)) {
        // Unlike in the lobby, a missing story is marked as read here.
        // shouldStartMultiPlayRoomTutorial doesn't look at this mark but at whether the tutorial
        // quest is cleared.
        UserSettings::setReadMultiPlayTutorialNovel(ROOM_STORY);
        return state.request(MatchingState::IDLE);
    }
    setIsAndroidBackKeyEnabled(false);
    playStory(*this, ZOrder::TOP, ROOM_STORY, { .onFinished = [this] { pointAtStartButton(); } });
}

// Runs when the story has finished. The pointer lies over the room at the place of the start
// button, and a tap on it presses that button on the player's behalf. Bound to the room, the
// callback does nothing once the room is gone.
void MultiplayMatchingScene::pointAtStartButton()
{
    state.request(MatchingState::IDLE);
    const auto pointer = TutorialLayer::create(room->getQuestStartButtonRect());
    pointer->setCallback(whileAlive(room, [this] {
        UserSettings::setReadMultiPlayTutorialNovel(ROOM_STORY);
        room->tepQuestStartButton();
    }));
    addChild(pointer, ZOrder::MODAL);
}

}
