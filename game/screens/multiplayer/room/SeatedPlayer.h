#pragma once

#include "game/assets/AssetToken.h"

#include <array>
#include <memory>
#include <string>

namespace korvan {

class Artifact;
class BikeSkinMaster;
class QuestMaster;
class Unit2;
struct PhotonRemotePlayer;

// What a card of the room shows of its player, whoever that is.
struct SeatedPlayer {
    static SeatedPlayer local(const QuestMaster& quest);
    static SeatedPlayer remote(const PhotonRemotePlayer& player, const QuestMaster& quest);
    // The two of the practice room, whose parties are fixed.
    static SeatedPlayer learner(const QuestMaster& quest);
    static SeatedPlayer teacher(const QuestMaster& quest);

    // The seat, from 1, in which the local player sees another one. The indexes are the ranks of their numbers.
    static int getSeat(int playerIndex, int localIndex)
    {
        return playerIndex < localIndex ? playerIndex + 1 : playerIndex;
    }

    void addAssets(AssetNames& files) const;

    std::string name;
    int level = 1;
    std::array<std::shared_ptr<Unit2>, 5> units{}; // by their place in the deck, the leader first
    std::array<std::shared_ptr<Artifact>, 3> artifacts{};
    std::shared_ptr<BikeSkinMaster> bike; // null for the plain one
    bool isRemote = false;
    bool isReady = false;
    bool isOrganizing = false;
    bool canEditDeck = false;
    bool canBeLookedAt = true; // a long press tells more
};

}
