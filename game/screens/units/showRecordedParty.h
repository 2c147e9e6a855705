#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/userdata/decks/RecordedParty.h"

namespace korvan {

class Unit2;

// A party that another player has ridden, as thumbnails. Holding one opens its page.

// Where a layout has room for it: the leader first.
struct PartySlots {
    std::array<int, 5> units;
    std::array<int, 3> artifacts{};
};

// Null for an empty seat.
std::shared_ptr<Unit2> makeRecordedUnit(const RecordedParty::Unit& unit);
void addRecordedPartyAssets(AssetNames& files, const RecordedParty& party);

// An empty seat leaves its slot empty. `isShared`: a run of several riders, in which the leader's skill helps all.
void showRecordedParty(LayoutLoaderNode& layout, const AssetToken& token, const RecordedParty& party,
    const PartySlots& slots, bool isShared = false);
void showRecordedUnit(
    engine::Node* slot, const AssetToken& token, const RecordedParty::Unit& unit, bool isShared = false);

}
