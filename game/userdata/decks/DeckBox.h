#pragma once

#include "game/userdata/decks/Deck.h"

#include <memory>
#include <set>
#include <vector>

namespace korvan {

class Unit2;

// The player's fifteen decks. A deck's id is its place: "deck1" is the first.
class DeckBox {
public:
    explicit DeckBox(json_t* box);

    // Null before the server has sent one.
    static std::shared_ptr<DeckBox> get();

    const std::vector<Deck>& getDecks() const { return decks; }
    int getLength() const { return static_cast<int>(decks.size()); }
    // An id that names no deck gives the first.
    Deck getDeckById(const std::string& deckId) const;

    // Of the units that stand in any deck.
    std::set<std::string> getUnitIds() const;
    bool contains(const std::shared_ptr<Unit2>& unit) const;

private:
    std::vector<Deck> decks;
};

}
