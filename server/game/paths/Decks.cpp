#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/friends/rentalSlots.h"
#include "server/game/Area.h"
#include "server/game/goods/Rank.h"
#include "server/game/goods/Units.h"

#include <fmt/format.h>

namespace server {

namespace {

constexpr int DECK_COUNT = 15;
constexpr int COSTS_TOO_MUCH = 10340101;
constexpr const char* ARTIFACT_SLOTS[] = { "artifact1", "artifact2", "artifact3" };

// Copies a deck's slots from the request. Each is empty or holds something of the player's, and nothing stands twice.
Row takeDeck(const Call& call, const Row& asked)
{
    const Row deck = json::object();
    std::set<std::string> held;
    auto fill = [&](const char* slot, const char* section, const char* idKey) {
        const std::string id = asked.text(slot);
        const bool isFree = held.insert(fmt::format("{} {}", section, id)).second;
        require(
            id.empty() || (isFree && call.player.find(section, idKey, id)), BAD_REQUEST, "a slot is filled wrongly");
        deck.set(slot, id);
    };
    for (const char* slot : MEMBER_SLOTS)
        fill(slot, "unit_box", unit::ID);
    for (const char* slot : ARTIFACT_SLOTS)
        fill(slot, "artifact_box", "id");
    fill("bike", "bike_box", "id");
    require(!deck.text(MEMBER_SLOTS[0]).empty(), BAD_REQUEST, "a deck has no leader");
    return deck;
}

int costOf(const Call& call, const Row& deck)
{
    int cost = 0;
    for (const Row& member : getMembers(call.player, deck))
        cost += call.tables.find("unit", member.text(unit::MASTER_ID)).integer("cost");
    return cost;
}

// Artifacts are stored even if the leader can't carry them: the client saves before it has taken them off.
void saveDecks(Call& call)
{
    const std::string currentId = call.params.text("current_deck_id");
    const Row asked = call.params.object("deck_box");
    const Row box = call.player.row("deck_box");
    const int limit = getLimits(call).integer("max_cost");
    bool isCurrentKnown = false;
    for (int index = 0; index < DECK_COUNT; ++index) {
        const std::string id = korvan::DeckBox::getIdOfDeck(index);
        isCurrentKnown |= id == currentId;
        const Row deck = takeDeck(call, asked.object(id));
        // Its units may have grown dearer since. Such a deck can still be saved, so that the player can leave it.
        const int cost = costOf(call, deck);
        require(cost <= limit || cost <= costOf(call, box.object(id)), COSTS_TOO_MUCH, "a deck costs too much");
        box.set(id, deck.get());
    }
    require(isCurrentKnown, BAD_REQUEST, "no such deck");
    call.player.info().set("current_deck_id", currentId);
    call.send("deck_box");
    call.send("user_info");
}

// A slot that stays as it was is not looked at: in an old save, its unit may have another element.
void lendUnits(Call& call)
{
    const Row asked = call.params.object("rental_unit");
    const Row lent = call.player.row("rental_unit");
    for (const korvan::RentalUnitType slot : korvan::RENTAL_SLOTS) {
        const std::string key = korvan::rentalKeyOf(slot) + "_id";
        const std::string id = asked.text(key);
        if (id == lent.text(key))
            continue;
        const Row owned = findUnit(call.player, id);
        const Row kind = call.tables.find("unit", owned.text(unit::MASTER_ID));
        require(id.empty() || (owned && canBeLentIn(slot, kind)), BAD_REQUEST, "the unit can't be lent in that slot");
        lent.set(key, id);
    }
    call.send("rental_unit");
}

}

Area areaOfDecks()
{
    return { { { "deck", saveDecks }, { "rental_unit", lendUnits } } };
}

}
