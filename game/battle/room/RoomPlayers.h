#pragma once

#include "game/battle/room/PhotonRemotePlayer.h"

namespace korvan {

// The records of the others in a room, in the order of their arrival. The run's result learns who comes and goes.
class RoomPlayers {
public:
    using Records = std::vector<std::shared_ptr<PhotonRemotePlayer>>;

    const Records& getAll() const { return records; }
    std::shared_ptr<PhotonRemotePlayer> find(int playerNr) const; // null for a stranger's number
    int getIndex(int playerNr, int localPlayerNr) const; // from 1; -1 for a stranger's

    void push(const std::shared_ptr<PhotonRemotePlayer>& player);
    void update(const std::shared_ptr<PhotonRemotePlayer>& player); // takes the place of the record of that number
    void remove(int playerNr);

    bool areAllReadyForBattle(int battleCount) const;
    bool haveAllEndedQuest() const;
    bool isAnyReadingNovel() const;

private:
    void updateIndexes() const;

    Records records;
};

}
