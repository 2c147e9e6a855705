#pragma once

#include "game/battle/room/PhotonRemotePlayer.h"

namespace korvan {

// The other player of the multiplayer tutorial, who isn't there: a record like that of a real one, whose chain and
// damage echo the local player's a second or two later.
class TutorialPartner {
public:
    struct Member {
        const char* unitMasterId;
        int level;
    };

    static constexpr int PLAYER_INDEX = 2;
    static constexpr Member PARTY[] = { { "2078", 20 }, { "1941", 15 }, { "7", 20 }, { "1951", 15 }, { "42", 15 } };

    TutorialPartner();

    const PhotonRemotePlayer& update(float seconds);
    const PhotonRemotePlayer& getRecord() const { return record; }
    void setBuffed(bool isBuffed);

private:
    struct Echo {
        float secondsLeft;
        int PhotonRemotePlayer::* field;
        int value;
    };

    void echo(int PhotonRemotePlayer::* field, int value);

    PhotonRemotePlayer record;
    std::vector<Echo> echoes; // they arrive in the order in which they were sent
    int highestChain = 0;
    int damage = 0;
    float buffSecondsLeft = 0;
};

}
