#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/base/state/EdgeTriggeredState.h"
#include "game/battle/rules/QuestChoice.h"
#include "game/ui/layers/LoadingLayer.h"

namespace korvan {

class MultiplayLobbyLayer;
class MultiplayRoomLayer;

// What the player wants company for.
struct RoomWish {
    std::optional<QuestChoice> quest; // without one, any quest
    bool createRoomOnConnect = false; // a room of one's own at once, and then back to where the scene was pushed
    bool playLobbyMusic = true;
    std::string roomMessageId;
    bool isRoomPublic = true;

    std::string getQuestId() const;
};

// Where riders find one another: first the lobby, then the room. It asks the game server for the player's bonuses,
// connects to the relay and teaches newcomers. Whoever leaves a room gets a new scene with a new connection.
class MultiplayMatchingScene : public SceneBase {
public:
    // Fetches the files, and pushes the scene unless the player has gone elsewhere.
    static void push(const RoomWish& wish);
    // Opens a room for the quest: here, when such a scene is running and has its connection, else in one of its own.
    static void openRoom(const QuestChoice& quest, const std::string& messageId, bool isPublic);

    static engine::Ref<MultiplayMatchingScene> create(const AssetToken& token, const RoomWish& wish = {})
    {
        return engine::create<MultiplayMatchingScene>(token, wish);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const RoomWish& wish);
    ~MultiplayMatchingScene() override;

    // What leaves the lobby, in place of a way back to the scene below.
    void setMultiLobbyBackPressedCallback(Callback callback) { backPressedCallback = std::move(callback); }

    void update(float seconds) override;
    void onEnter() override;
    void onEnterTransitionDidFinish() override;
    void onAndroidBackKeyPressed() override;
    void showLatestHeader() override;

private:
    enum class MatchingState {
        NONE,
        IDLE,
        LOBBY_TUTORIAL,
        ROOM_TUTORIAL,
        REFRESH_DATA,
        CONNECT,
        CONNECTED,
        DISCONNECTED,
    };
    struct Step;
    static const Step STEPS[];

    // MultiplayMatchingScene.cpp
    void buildLobby();
    void showLoading();
    void loadingMessage(const char* statusKey);
    void hideLoading();
    bool canPressButtonState() const;
    void refreshData();
    void connect();
    void showLobby();
    void showHelp();
    void showFilterDialog();
    void showDisconnectDialog();
    void leaveLobby();

    // matching/Rooms.cpp
    void onCreateRoomPressed();
    void createRoom(const QuestChoice& quest, const std::string& messageId, bool isPublic);
    void joinRoom(const std::string& roomNo);
    void onJoinFailed();
    void enterRoom();
    void showRoom(const AssetToken& granted);
    void onLeaveRoom();

    // matching/Lessons.cpp
    static void getLessonAssets(AssetNames& files);
    bool shouldStartMultiPlayLobbyTutorial() const;
    bool shouldStartMultiPlayRoomTutorial() const;
    void startMultiPlayLobbyTutorial();
    void startMultiPlayRoomTutorial();
    void pointAtStartButton();

    RoomWish wish;
    EdgeTriggeredState<MatchingState> state;
    MultiplayLobbyLayer* lobby = nullptr; // either this
    MultiplayRoomLayer* room = nullptr; // or that
    engine::Ref<LoadingLayer> loadingLayer;
    Callback backPressedCallback;
    bool hasConnected = false;
    bool isConnectionLost = false; // and the player has been told
    int depth = 0; // in the stack of scenes
};

}
