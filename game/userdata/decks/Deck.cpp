#include "game/userdata/decks/Deck.h"

#include "game/base/LazyJSON.h"

namespace korvan {

namespace {

void readSlot(json_t* deck, const std::string& key, std::map<int, std::string>& slots, int slot)
{
    if (const char* id = json_string_value(json_object_get(deck, key.c_str())))
        slots[slot] = id;
}

}

Deck::Deck(json_t* deck)
    : bikeBoxId(LazyJSON::getStringByPath(deck, "bike"))
{
    readSlot(deck, "leader", *this, LEADER);
    for (int slot = 1; slot <= MEMBER_COUNT; ++slot)
        readSlot(deck, "unit" + std::to_string(slot), *this, slot);
    for (int slot = 0; slot < ARTIFACT_COUNT; ++slot)
        readSlot(deck, "artifact" + std::to_string(slot + 1), artifactIds, slot);
}

}
