/*
 * Holds the decks in a vector, where a deck's index is the number in its id less one, and turns
 * them into one JSON object and back. The slot edits go through one helper, which changes a deck
 * in place and then puts the whole box on the cache. Saving hands the same JSON to the player's
 * data as a separate step. Replacing whole decks skips the cache, so that putOnDevice can merge
 * several and store them once.
 */
#include "game/userdata/decks/DeckBox.h"

#include "game/base/leadingNumber.h"
#include "game/master/owned/Unit2.h"
#include "game/userdata/UserData.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr int DECK_COUNT = 15;
constexpr std::string_view ID_PREFIX = "deck";

int findSlot(const std::map<int, std::string>& slots, const std::string& id, int otherwise)
{
    int found = otherwise;
    // If several slots hold the id, the last one wins; if none does, the fallback stays.
    for (const auto& [slot, held] : slots)
        found = held == id ? slot : found;
    return found;
}

std::vector<int> findInvalidArtifactSlots(const Deck& deck)
{
    std::vector<int> slots;
    for (const auto& [slot, artifactId] : deck.getArtifactIds())
        if (!artifactId.empty() && !deck.canLeaderCarry(slot))
            slots.push_back(slot);
    return slots;
}

}

std::string DeckBox::getIdOfDeck(int index)
{
    return std::string(ID_PREFIX) + std::to_string(index + 1);
}

int DeckBox::getIndexOfDeck(const std::string& id)
{
    // An id too short for a number means the first deck.
    if (id.size() < ID_PREFIX.size())
        return 0;
    // "deck3" gives 2. A number of 0 or less gives -1, which no deck has.
    return std::max(leadingNumber(id.substr(ID_PREFIX.size())), 0) - 1;
}

DeckBox::DeckBox(json_t* box, const std::string& id)
    : id(id.empty() ? UserData::getInstance()->getID() : id)
{
    for (int index = 0; index < DECK_COUNT; ++index) {
        json_t* deck = json_object_get(box, getIdOfDeck(index).c_str());
        // Missing decks at the end add nothing, so the length is the number of the last deck
        // present: with only "deck1" and "deck3" it is 3.
        if (!json_is_object(deck))
            continue;
        decks.resize(index); // a missing deck stands empty, so that the later ones keep their ids
        decks.emplace_back(deck);
    }
}

JsonPtr DeckBox::toJson() const
{
    JsonPtr box = toJsonForRequest();
    // The box's own id goes into the stored form but not into a request.
    json::set(box, "id", id);
    return box;
}

JsonPtr DeckBox::toJsonForRequest() const
{
    JsonPtr box = json::object();
    for (int index = 0; index < getLength(); ++index)
        json::set(box, getIdOfDeck(index), decks[index].toJson());
    return box;
}

bool DeckBox::save() const
{
    return UserData::getInstance()->insertOrUpdateAndResize(UserData::TYPE_DECK, id, toJson());
}

void DeckBox::putOnDevice() const
{
    // The merge works on a copy of the player's box, which must have arrived by now. Decks beyond
    // that box's length are dropped, since setDeck ignores an index without a deck.
    DeckBox restored(*get());
    for (int index = 0; index < getLength(); ++index) {
        if (decks[index].isComplete())
            restored.setDeck(decks[index], index);
    }
    restored.putOnCache();
}

void DeckBox::putOnCache() const
{
    UserData::getInstance()->putAndResizeOnCache(UserData::TYPE_DECK, id, toJson());
}

std::shared_ptr<DeckBox> DeckBox::get()
{
    return UserData::getInstance()->getDeckBox();
}

Deck DeckBox::getDeckById(const std::string& deckId) const
{
    const int index = getIndexOfDeck(deckId);
    // If the box has no decks at all, even index 0 yields an empty deck.
    return getDeckByIndex(hasDeck(index) ? index : 0);
}

std::set<std::string> DeckBox::getUnitIds() const
{
    std::set<std::string> ids;
    for (const Deck& deck : decks) {
        for (const auto& [slot, unitId] : deck)
            ids.insert(unitId);
    }
    // Empty slots may hold "", which would otherwise count as a unit.
    ids.erase("");
    return ids;
}

bool DeckBox::contains(const std::shared_ptr<Unit2>& unit) const
{
    return unit && getUnitIds().contains(unit->getID());
}

std::set<std::string> DeckBox::getUsedArtifactIds() const
{
    std::set<std::string> ids;
    for (const Deck& deck : decks) {
        for (const auto& [slot, artifactId] : deck.getArtifactIds())
            ids.insert(artifactId);
    }
    ids.erase("");
    return ids;
}

bool DeckBox::hasCostOver(int maxCost) const
{
    return std::ranges::any_of(decks, [maxCost](const Deck& deck) { return deck.getCost() > maxCost; });
}

void DeckBox::setDeck(Deck deck, int index)
{
    if (hasDeck(index))
        decks[index] = std::move(deck);
}

template <class Change>
void DeckBox::edit(int deckIndex, Change change)
{
    // Without such a deck nothing changes and the cache isn't touched.
    if (!hasDeck(deckIndex))
        return;
    change(decks[deckIndex]);
    putOnCache();
}

void DeckBox::setUnitAt(int deckIndex, int slot, const std::string& unitId)
{
    edit(deckIndex, [&](Deck& deck) { deck[slot] = unitId; });
}

void DeckBox::setArtifactAt(int deckIndex, int slot, const std::string& artifactId)
{
    edit(deckIndex, [&](Deck& deck) { deck.setArtifactId(slot, artifactId); });
}

void DeckBox::setUnitAndReplace(int deckIndex, int slot, const std::string& unitId)
{
    edit(deckIndex, [&](Deck& deck) {
        // The old occupant must move first, before its slot is overwritten. With A in slot 0 and B
        // in slot 1, putting B into 0 sends A to 1. A unit new to the deck is found nowhere, so
        // the fallback makes this line write the occupant back to its own slot.
        deck[findSlot(deck, unitId, slot)] = deck.getUnitId(slot);
        deck[slot] = unitId;
    });
}

void DeckBox::setArtifactAndReplace(int deckIndex, int slot, const std::string& artifactId)
{
    edit(deckIndex, [&](Deck& deck) {
        // The same swap as for units, in the artifact slots.
        deck.setArtifactId(findSlot(deck.getArtifactIds(), artifactId, slot), deck.getArtifactId(slot));
        deck.setArtifactId(slot, artifactId);
    });
}

void DeckBox::setBike(int deckIndex, const std::string& bikeBoxId)
{
    edit(deckIndex, [&](Deck& deck) { deck.setBikeBoxId(bikeBoxId); });
}

bool DeckBox::hasInvalidArtifactDeck() const
{
    return std::ranges::any_of(decks, [](const Deck& deck) { return !findInvalidArtifactSlots(deck).empty(); });
}

bool DeckBox::fixInvalidArtifactDeck()
{
    bool hasFixed = false;
    for (int index = 0; index < getLength(); ++index) {
        // The invalid slots are collected before the first is emptied, so the edits don't disturb
        // the walk over the deck's map. Each one updates the cache, but saving is left to the
        // caller.
        for (int slot : findInvalidArtifactSlots(decks[index])) {
            setArtifactAt(index, slot, "");
            hasFixed = true;
        }
    }
    return hasFixed;
}

}
