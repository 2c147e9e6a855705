#pragma once

#include "game/userdata/decks/Deck.h"

#include <set>
#include <vector>

namespace korvan {

// The player's fifteen decks. A deck's id is its place: "deck1" is the first.
// An edit is seen by every reader at once, but outlives the process only after `save`.
class DeckBox {
public:
    DeckBox() = default;
    // Without an id it is the player's.
    explicit DeckBox(json_t* box, const std::string& id = "");
    static std::shared_ptr<DeckBox> create(json_t* box) { return std::make_shared<DeckBox>(box); }
    // Null before the server has sent one.
    static std::shared_ptr<DeckBox> get();

    static std::string getIdOfDeck(int index);
    static int getIndexOfDeck(const std::string& id);

    std::shared_ptr<json_t> toJson() const;
    std::shared_ptr<json_t> toJsonForRequest() const;
    bool save() const;
    // Makes these the player's decks, on the device alone. One of which something has gone stays as it was.
    void putOnDevice() const;

    const std::string& getID() const { return id; }
    void setID(std::string value) { id = std::move(value); }
    const std::vector<Deck>& getDecks() const { return decks; }
    int getLength() const { return static_cast<int>(decks.size()); }
    // An index without a deck gives an empty one; an id without one gives the first.
    Deck getDeckByIndex(int index) const { return hasDeck(index) ? decks[index] : Deck(); }
    Deck getDeckById(const std::string& deckId) const;
    // These two change this object alone.
    void setDecks(std::vector<Deck> value) { decks = std::move(value); }
    void setDeck(Deck deck, int index);

    std::shared_ptr<Unit2> getUnit(const Deck& deck, int slot) const { return deck.getUnit(slot); }
    std::shared_ptr<Artifact> getArtifact(const Deck& deck, int slot) const { return deck.getArtifact(slot); }

    // Of those that stand in any deck.
    std::set<std::string> getUnitIds() const;
    std::set<std::string> getUsedArtifactIds() const;
    bool contains(const std::shared_ptr<Unit2>& unit) const;
    bool hasCostOver(int maxCost) const; // in any deck

    void setUnitAt(int deckIndex, int slot, const std::string& unitId);
    void setArtifactAt(int deckIndex, int slot, const std::string& artifactId);
    // If the unit or artifact is in another slot of that deck, the two slots swap.
    void setUnitAndReplace(int deckIndex, int slot, const std::string& unitId);
    void setArtifactAndReplace(int deckIndex, int slot, const std::string& artifactId);
    void setBike(int deckIndex, const std::string& bikeBoxId);

    // An artifact is invalid when its deck's leader can't carry it. Fixing empties those slots; true if there were any.
    bool hasInvalidArtifactDeck() const;
    bool fixInvalidArtifactDeck();

private:
    bool hasDeck(int index) const { return index >= 0 && index < getLength(); }
    template <class Change>
    void edit(int deckIndex, Change change);
    void putOnCache() const;

    std::string id;
    std::vector<Deck> decks;
};

}
