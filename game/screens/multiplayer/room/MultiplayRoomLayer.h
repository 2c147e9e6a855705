#pragma once

#include "game/battle/rules/QuestStart.h"
#include "game/screens/multiplayer/room/MultiSkillWindow.h"
#include "game/screens/multiplayer/room/RoomStamps.h"
#include "game/screens/multiplayer/room/SeatedPlayer.h"
#include "game/ui/layers/LoadingLayer.h"

#include <optional>

namespace korvan {

class MultiplayRoomPlayerNode;

// The room in which riders gather before a shared run. Its host opens it to everybody and gives the start; the others
// say when they are ready. Everybody edits decks and sends stamps. It follows the room client from its start until the
// quest begins or the room ends.
class MultiplayRoomLayer : public engine::Layer {
public:
    struct Callbacks {
        std::function<void()> onLeft; // the player is out of the room, and has been told why
        std::function<void()> onConnectionLost; // the player has yet to be told
    };

    static engine::Ref<MultiplayRoomLayer> create(const AssetToken& token, Callbacks callbacks)
    {
        return engine::create<MultiplayRoomLayer>(token, std::move(callbacks));
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, Callbacks callbacks);

    void update(float seconds) override;
    void onBackPressed();

    // For the lesson
    engine::Rect getQuestStartButtonRect() const; // in the world
    void tepQuestStartButton() { onQuestStartPressed(); }

private:
    bool canAct() const; // neither has the room ended, nor has its quest begun

    // MultiplayRoomLayer.cpp
    void buildContent();
    void showQuest();
    void showRole();
    void onTap(int button, void (MultiplayRoomLayer::*handler)());
    void listenToRoom();
    bool beginTouch(const engine::Touch& touch);
    void onReadyRoomPressed() { sayReady(true); }
    void onCancelPressed() { sayReady(false); }
    void sayReady(bool isReady);
    void showReadiness(bool isReady);
    void onRoomPublicPressed();
    void showRecruiting(bool isPublic);
    void leaveRoom();
    void showBreakUpRoomDialog();
    void showBrokeUpRoomDialog();
    void loseConnection();

    // Members.cpp
    void updatePlayerList();
    void seatPlayers(const AssetToken& granted);
    void seat(int number, engine::Ref<MultiplayRoomPlayerNode> card);
    std::vector<std::pair<int, SeatedPlayer>> findPlayers() const; // by their seats, from 1
    bool isDeckAllowed() const;
    void explainDeckRule() const;
    void onDeckPressed();
    void onLatestQuestDeckPressed();
    void beginOrganizing();
    void endOrganizing();

    // QuestStart.cpp
    void onQuestStartPressed();
    bool areAllReady() const;
    void askForStart();
    void beginQuest(const QuestStart& start, const std::string& sessionId, const JsonPtr& answer);
    void enterBattle(QuestStart& start, const std::string& sessionId, const JsonPtr& answer);
    void endStart();

    AssetToken token;
    Callbacks callbacks;
    LayoutLoaderNode* layout = nullptr;
    std::shared_ptr<QuestMaster> quest;
    int difficulty = -1; // without levels
    std::optional<RoomStamps> stamps;
    std::optional<MultiSkillWindow> multiSkillWindow;
    std::array<MultiplayRoomPlayerNode*, 3> cards{};
    bool isPlayerListOld = false; // laid out anew once a frame, however much the members send
    int listCount = 0; // only the latest list of players is seated
    bool isHost = false;
    bool isTouched = false;
    bool isQuestStarting = false;
    bool hasEnded = false; // the room, for this player
    engine::Ref<LoadingLayer> loadingLayer; // while the quest starts
};

}
