/*
 * Matches a remembered deck with what the player owns now. The ids become lists of units and
 * artifacts in which a null marks what can't be used, and these lists are then checked for gaps,
 * copied into another deck or summed up. A list's index is its slot throughout, so entries must
 * never be skipped or closed up.
 */
#include "game/userdata/decks/LatestQuestDeck.h"

#include "game/master/owned/Unit2.h"
#include "game/master/row/JsonFields.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

// The quest's fields and the slot keys stand in the same JSON object, so the deck reads it whole.
LatestQuestDeck::LatestQuestDeck(json_t* remembered)
    : questId(JsonFields(remembered).integer("quest_id"))
    , multi(JsonFields(remembered).flag("multi"))
    , deck(remembered)
{
}

std::vector<std::string> LatestQuestDeck::getUnitIds() const
{
    std::vector<std::string> ids;
    for (int slot = Deck::LEADER; slot <= Deck::MEMBER_COUNT; ++slot)
        ids.push_back(deck.getUnitId(slot));
    return ids;
}

std::vector<std::string> LatestQuestDeck::getArtifactIds() const
{
    return { deck.getArtifactId(0), deck.getArtifactId(1), deck.getArtifactId(2) };
}

std::vector<std::shared_ptr<Unit2>> LatestQuestDeck::getUnits(const UserData& player) const
{
    std::vector<std::shared_ptr<Unit2>> units;
    for (const std::string& id : getUnitIds())
        units.push_back(player.getUnitByIdOrNull(id));
    return units;
}

std::vector<std::shared_ptr<Artifact>> LatestQuestDeck::getArtifacts(const UserData& player) const
{
    std::vector<std::shared_ptr<Artifact>> artifacts;
    // Carrying needs a leader, so when the leader is gone all three entries are null.
    for (int slot = 0; slot < Deck::ARTIFACT_COUNT; ++slot)
        artifacts.push_back(
            deck.canLeaderCarry(slot) ? player.getArtifactByIdOrNull(deck.getArtifactId(slot)) : nullptr);
    return artifacts;
}

bool LatestQuestDeck::hasAbsentUnit(const std::vector<std::shared_ptr<Unit2>>& units) const
{
    // Only a slot that named a unit can lack one; an empty slot is no gap. A list too short for a
    // named slot counts as a gap too: three units don't cover slot 3.
    for (int slot = Deck::LEADER; slot <= Deck::MEMBER_COUNT; ++slot)
        if (!deck.getUnitId(slot).empty() && (slot >= std::ssize(units) || !units[slot]))
            return true;
    return false;
}

void LatestQuestDeck::updateDeck(Deck& target, const UserData& player) const
{
    // The slot advances for null entries as well. A gone unit thus empties its place instead of
    // leaving the target's former unit there.
    for (int slot = 0; const auto& unit : getUnits(player))
        target[slot++] = unit ? unit->getID() : "";
    for (int slot = 0; const auto& artifact : getArtifacts(player))
        target.setArtifactId(slot++, artifact ? artifact->getID() : "");
}

void LatestQuestDeck::updateDeck(DeckBox& box, const UserData& player, int deckIndex) const
{
    // The target is a copy, so the box changes only through setDeck, which does nothing for an
    // index without a deck. The box isn't put on the cache here.
    Deck target = box.getDeckByIndex(deckIndex);
    updateDeck(target, player);
    box.setDeck(std::move(target), deckIndex);
}

LatestQuestDeckStatus::LatestQuestDeckStatus(const LatestQuestDeck& deck, const UserData& player)
    : LatestQuestDeckStatus(deck.getUnits(player), deck.getArtifacts(player))
{
}

LatestQuestDeckStatus::LatestQuestDeckStatus(
    const std::vector<std::shared_ptr<Unit2>>& units, const std::vector<std::shared_ptr<Artifact>>& artifacts)
{
    // Generic, because units and artifacts are different types with the same three getters.
    const auto add = [this](const auto& member) {
        hp += member.getMaxHp();
        attack += member.getAttack();
        heal += member.getHeal();
    };
    for (const auto& unit : units) {
        if (!unit)
            continue;
        add(*unit);
        // Only units add to the cost; artifacts raise the other sums alone.
        cost += unit->getUnitMaster()->getCost();
    }
    for (const auto& artifact : artifacts)
        if (artifact)
            add(*artifact);
}

}
