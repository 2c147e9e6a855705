#pragma once

#include "game/screens/decks/UnitOrganizationParams.h"
#include "game/ui/unitbox/UnitBoxControlLayer.h"
#include "game/userdata/decks/Deck.h"

namespace korvan {

// The player's units, for one slot of a deck. Those of the deck come first, in its order. Veiled are those that can't
// take the slot, and those that would break a rule of the quest in it; the latter can be chosen all the same.
class UnitBoxOrganizationLayer : public UnitBoxControlLayer {
public:
    static constexpr int NOT_IN_DECK = -1;

    static engine::Ref<UnitBoxOrganizationLayer> create(
        const AssetToken& assets, FastScrollView* view, const UnitOrganizationSelectParams& place)
    {
        return engine::create<UnitBoxOrganizationLayer>(assets, view, place);
    }
    bool init(const AssetToken& assets, FastScrollView* view, const UnitOrganizationSelectParams& place);

    void scrollToLastUnit() { scroll->scrollToPoint({}, false); }

    int findSlotOf(const Unit& unit) const;
    // Not the unit that is there, not the leader if that left the deck without one, and nobody from outside whom the
    // player's level can't pay for.
    bool canTakeSlot(const Unit& unit) const;

protected:
    void readAgain() override;
    void showChoice() override;
    void updateEachNodeVisibility(int index, UnitNode* node, const Unit& unit) override;

private:
    void readDeck();
    bool isTooCostly(const Unit& unit) const;

    UnitOrganizationSelectParams place;
    Deck deck;
    int affordableCost = 0; // of whoever takes the slot
    std::set<std::string> ruleBreakers;
};

}
