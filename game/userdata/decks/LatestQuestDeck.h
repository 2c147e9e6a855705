#pragma once

#include "game/userdata/decks/Deck.h"

#include <vector>

namespace korvan {

class DeckBox;
class UserData;

// The deck that the player last took into a quest, as the server remembers it. Its lists have an entry for each slot.
class LatestQuestDeck {
public:
    explicit LatestQuestDeck(json_t* remembered);

    int getQuestId() const { return questId; }
    bool getMulti() const { return multi; }
    std::vector<std::string> getUnitIds() const;
    std::vector<std::string> getArtifactIds() const;

    // Null for a unit that is gone, and for an artifact that is gone or that the leader can't carry.
    std::vector<std::shared_ptr<Unit2>> getUnits(const UserData& player) const;
    std::vector<std::shared_ptr<Artifact>> getArtifacts(const UserData& player) const;
    bool hasAbsentUnit(const std::vector<std::shared_ptr<Unit2>>& units) const;

    // Puts those into a deck, which keeps its bike.
    void updateDeck(Deck& target, const UserData& player) const;
    void updateDeck(DeckBox& box, const UserData& player, int deckIndex) const;

private:
    int questId;
    bool multi;
    Deck deck;
};

// The plain sums of such a deck, without leader skills.
class LatestQuestDeckStatus {
public:
    LatestQuestDeckStatus(const LatestQuestDeck& deck, const UserData& player);
    LatestQuestDeckStatus(
        const std::vector<std::shared_ptr<Unit2>>& units, const std::vector<std::shared_ptr<Artifact>>& artifacts);

    int getHp() const { return hp; }
    int getAttack() const { return attack; }
    int getHeal() const { return heal; }
    int getCost() const { return cost; }

private:
    int hp = 0;
    int attack = 0;
    int heal = 0;
    int cost = 0;
};

}
