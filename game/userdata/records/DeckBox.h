#pragma once

#include "game/userdata/records/Deck.h"

#include <memory>
#include <vector>

namespace korvan {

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

private:
    std::vector<Deck> decks;
};

}
