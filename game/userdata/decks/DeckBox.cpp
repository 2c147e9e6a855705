#include "game/userdata/decks/DeckBox.h"

#include "game/master/owned/Unit2.h"
#include "game/master/player/UserInfoLevelMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/rows/RowFields.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr int DECK_COUNT = 15;
constexpr int PARTY_SIZE = 6; // the last place is the supporter's
constexpr std::string_view ID_PREFIX = "deck";

int costOf(const Deck& deck, const UserData& player)
{
    int cost = 0;
    for (const auto& [slot, unitId] : deck)
        if (auto unit = player.getUnitByIdOrNull(unitId); unit && unit->getUnitMaster())
            cost += unit->getUnitMaster()->getCost();
    return cost;
}

}

DeckBox::DeckBox(json_t* box)
{
    for (int number = 1; number <= DECK_COUNT; ++number) {
        json_t* deck = json_object_get(box, (std::string(ID_PREFIX) + std::to_string(number)).c_str());
        if (json_is_object(deck))
            decks.emplace_back(deck);
    }
}

std::shared_ptr<DeckBox> DeckBox::get()
{
    return UserData::getInstance()->getDeckBox();
}

Deck DeckBox::getDeckById(const std::string& deckId) const
{
    if (decks.empty())
        return {};
    const int number = deckId.size() > ID_PREFIX.size() ? RowFields::leadingNumber(deckId.substr(ID_PREFIX.size())) : 0;
    return decks[number >= 1 && number <= getLength() ? number - 1 : 0];
}

std::set<std::string> DeckBox::getUnitIds() const
{
    std::set<std::string> ids;
    for (const Deck& deck : decks) {
        for (const auto& [slot, unitId] : deck)
            ids.insert(unitId);
    }
    ids.erase("");
    return ids;
}

bool DeckBox::contains(const std::shared_ptr<Unit2>& unit) const
{
    return unit && getUnitIds().contains(unit->getID());
}

std::shared_ptr<DeckBox> UserData::getDeckBox() const
{
    return toRecord<DeckBox>(findOwnRow(TYPE_DECK));
}

Deck UserData::getCurrentDeck() const
{
    auto box = getDeckBox();
    return box ? box->getDeckById(getCurrentDeckId()) : Deck();
}

std::vector<std::string> UserData::getUnitIdsInCurrentDeck() const
{
    const Deck deck = getCurrentDeck();
    std::vector<std::string> ids;
    for (int slot = 0; slot < PARTY_SIZE; ++slot)
        ids.push_back(deck.getUnitId(slot));
    return ids;
}

bool UserData::hasCostOverDeck() const
{
    auto box = getDeckBox();
    auto level = getUserInfoLevelMaster();
    return box && level
        && std::ranges::any_of(box->getDecks(), [&](auto& deck) { return costOf(deck, *this) > level->getMaxCost(); });
}

}
