#pragma once

#include "game/assets/AssetToken.h"

#include <array>
#include <memory>

namespace korvan {

class Artifact;
class DeathPartyUnits;
class Unit2;

// The deck that a duel's profile shows, and what it adds up to.
struct DuelProfile {
    static DuelProfile ofCurrentDeck();
    // As the duel has recorded it. Without a record there is nothing to show.
    static DuelProfile ofRecord(const std::shared_ptr<DeathPartyUnits>& deck);

    void addAssets(AssetNames& files) const;

    std::array<std::shared_ptr<Unit2>, 5> units; // the leader first; null for an empty seat
    std::array<std::shared_ptr<Artifact>, 3> artifacts; // null for an empty place
    std::array<bool, 3> hidesArtifactPlace{}; // else an empty one shows
    int cost = 0;
    int hp = 0;
};

}
