#pragma once

namespace korvan {

struct BattleRun;

// This player's side of a shared run: shows what the others do, and tells them and the server what happens here.
class RoomSide {
public:
    explicit RoomSide(const BattleRun& run)
        : run(run)
    {
    }

    void listenToRoom() const;
    void update(bool isPaused);

private:
    void updateRemotePlayers();

    const BattleRun& run;
    float secondsSincePlayerData = 0;
    float secondsSinceRaidSnapshot = 0;
};

}
