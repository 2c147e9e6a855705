#pragma once

#include "game/screens/multiplayer/MultiplayMatchingScene.h"
#include "tests/support/OnlineScreen.h"
#include "tests/support/SharedRoom.h"

namespace support {

// A veteran and the relay, with rooms that others have opened.
class LobbyScreen : public OnlineScreen {
public:
    struct Offer {
        std::string number;
        std::string questId = "20001";
        std::string hostId = "stranger";
        std::string messageId = "1";
        int riders = 1;
        int seats = 3;
        bool isPublic = true;
        bool hasBonus = false;
        int difficulty = -1;
        std::string leader = "11";
    };

    explicit LobbyScreen(engine::Size display = NORMAL_DISPLAY);

    static relay::Hashtable describe(const Offer& offer);
    // The host, who is a peer of the relay, and as many more riders as the offer says.
    RelayPeer& open(const Offer& offer);

    // From the scene's start to its lobby.
    void enterLobby(const korvan::RoomWish& wish = {});
    // The host of the room whose row is tapped says who they are.
    void join(const std::string& rowText, RelayPeer& host);
    // From a room.
    void openDeckEditor();

    static korvan::QuestChoice chooseQuest(const std::string& id);
    // From the lobby of one quest into a room of one's own.
    void openRoom();

    SharedRoom room;
};

}
