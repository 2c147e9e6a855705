#pragma once

#include "engine/scene/Transition.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/userdata/decks/RecordedParty.h"

namespace korvan {

class Artifact;
class Unit2;
class UnitNode;

// A party as somebody has ridden it, in thumbnails. Holding one opens its page.

// Where a layout has room for it: the leader first.
struct PartySlots {
    std::array<int, 5> units;
    std::array<int, 3> artifacts{};
    bool opensAtTap = false; // a unit's page as the finger lifts, where a tap has no other meaning
    bool isOwn = false; // the player has ridden it
    engine::Transition toArtifact{}; // how an artifact's page comes
};

// Null for an empty seat, and for a unit that the tables don't know.
std::shared_ptr<Unit2> makeRecordedUnit(const RecordedParty::Unit& unit);
// Those that count: as many as the leader has room for, whatever the record says.
std::array<std::shared_ptr<Artifact>, 3> getRecordedArtifacts(const RecordedParty& party);
void addRecordedPartyAssets(AssetNames& files, const RecordedParty& party);

// An empty seat leaves its slot empty. `isShared`: a run of several riders, in which the leader's skill helps all.
void showRecordedParty(LayoutLoaderNode& layout, const AssetToken& token, const RecordedParty& party,
    const PartySlots& slots, bool isShared = false);
// The thumbnail, or null.
UnitNode* showRecordedUnit(
    engine::Node* slot, const AssetToken& token, const RecordedParty::Unit& unit, bool isShared = false);

}
