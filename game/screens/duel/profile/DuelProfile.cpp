/*
 * Gathers the units, artifacts, cost and HP of a duel deck, either the player's current one or a
 * recorded one, and names the pictures needed to show it. Both sources fill the same fields, so
 * addAssets works alike on either and skips the seats and places that hold null.
 */
#include "game/screens/duel/profile/DuelProfile.h"

#include "game/master/owned/Unit2.h"
#include "game/screens/units/showRecordedParty.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/Deck.h"
#include "game/userdata/duels/DeathPartyUnits.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

// A leader without room for artifacts carries none, whatever the deck names.
DuelProfile DuelProfile::ofCurrentDeck()
{
    const Deck deck = UserData::getInstance()->getCurrentDeck();
    DuelProfile profile;
    for (size_t seat = 0; seat < profile.units.size(); ++seat) {
        const auto unit = profile.units[seat] = deck.getUnit(static_cast<int>(seat));
        profile.cost += unit ? unit->getUnitMaster()->getCost() : 0;
        profile.hp += unit ? unit->getMaxHp() : 0;
    }
    // Each place starts hidden and is opened where an artifact is found, so the early return below
    // leaves them hidden.
    profile.hidesArtifactPlace.fill(true);
    if (!profile.units.front() || profile.units.front()->getArtifactSlot() < 1)
        return profile;
    for (size_t place = 0; place < profile.artifacts.size(); ++place) {
        const auto artifact = profile.artifacts[place] = deck.getArtifact(static_cast<int>(place));
        profile.hidesArtifactPlace[place] = !artifact;
        profile.hp += artifact ? artifact->getMaxHp() : 0;
    }
    return profile;
}

DuelProfile DuelProfile::ofRecord(const std::shared_ptr<DeathPartyUnits>& deck)
{
    DuelProfile profile;
    if (!deck)
        return profile;
    profile.cost = deck->getCost();
    // The HP of the artifacts is added to the record's total below: with a total of 500 and
    // artifacts of 20 and 30 the profile gets 550.
    profile.hp = deck->getTotalHp();
    for (size_t seat = 0; seat < profile.units.size(); ++seat)
        profile.units[seat] = makeRecordedUnit(deck->getUnits()[seat]);

    const std::string ids[] = { deck->getArtifact1(), deck->getArtifact2(), deck->getArtifact3() };
    for (size_t place = 0; place < profile.artifacts.size(); ++place) {
        const auto artifact = Artifact::create(ids[place]);
        if (!artifact->getArtifactMaster()) {
            // An empty id keeps its place open though nothing lies in it, while an id that the
            // tables don't know hides the place. Neither adds HP.
            profile.hidesArtifactPlace[place] = !ids[place].empty();
            continue;
        }
        profile.artifacts[place] = artifact;
        profile.hp += artifact->getMaxHp();
    }
    return profile;
}

void DuelProfile::addAssets(AssetNames& files) const
{
    for (const auto& unit : units) {
        if (unit)
            files.insert(unit->getUnitMaster()->getFrameImagePath());
    }
    // The first seat, the leader's, needs the unit's own image besides the frame.
    if (units.front())
        files.insert(units.front()->getUnitMaster()->getImagePath());
    for (const auto& artifact : artifacts) {
        if (artifact)
            ArtifactNode::getRequiredContentAssets(files, artifact);
    }
}

}
