#pragma once

namespace korvan {

// Where the local player is on the way from the lobby to a shared run. Mostly the screens set it.
enum class PhotonState {
    IDLE,
    ENTERING_ROOM, // a room has been asked for
    IN_LOBBY,
    ORGANIZING, // in a room, editing the deck
    IN_ROOM,
    QUEST_STARTING, // a multiplayer quest loads or runs
    IN_BATTLE, // a raid battle runs
};

}
