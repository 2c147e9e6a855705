/*
 * Keeps a party in one flat record, each unit's key being its slot's prefix followed by a field's
 * name. The constructor reads and withParty writes through the same two tables, so what one stores
 * the other finds again.
 */
#include "game/userdata/decks/RecordedParty.h"

#include "game/userdata/decks/Deck.h"

namespace korvan {

namespace {

// Indexed by Slot, so the order must be that of the enum: FRIEND is 5 and gives
// "friend_unit_master_id".
constexpr const char* SLOT_PREFIXES[] = { "leader_unit_", "unit1_", "unit2_", "unit3_", "unit4_", "friend_unit_" };

// A number added here is both read and written.
constexpr std::pair<const char*, int RecordedParty::Unit::*> NUMBERS[] = {
    { "level", &RecordedParty::Unit::level },
    { "skill_level", &RecordedParty::Unit::skillLevel },
    { "ability_total_level", &RecordedParty::Unit::abilityTotalLevel },
    { "limitbreak_rank", &RecordedParty::Unit::limitBreakRank },
};

}

RecordedParty::RecordedParty(const JsonFields& record)
    : artifacts(record.texts("deck_artifact_ids"))
{
    // Pads a shorter list with empty ids and cuts a longer one, since the getters index it without
    // a check.
    artifacts.resize(Deck::ARTIFACT_COUNT);
    for (int slot = LEADER; slot < SLOT_COUNT; ++slot) {
        const std::string prefix = SLOT_PREFIXES[slot];
        units[slot].masterId = record.text(prefix + "master_id");
        for (auto [key, number] : NUMBERS)
            units[slot].*number = record.integer(prefix + key);
        for (json_t* ability : json::items(record.value(prefix + "abilities")))
            units[slot].abilities.push_back(UnitAbility::create(ability));
    }
}

JsonPtr RecordedParty::withParty(JsonPtr record) const
{
    for (int slot = LEADER; slot < SLOT_COUNT; ++slot) {
        const std::string prefix = SLOT_PREFIXES[slot];
        json::set(record, prefix + "master_id", units[slot].masterId);
        for (auto [key, number] : NUMBERS)
            json::set(record, prefix + key, units[slot].*number);

        const JsonPtr abilities = json::array();
        for (const auto& ability : units[slot].abilities)
            json::append(abilities, ability->toJson());
        json::set(record, prefix + "abilities", abilities);
    }
    json::set(record, "deck_artifact_ids", artifacts);
    return record;
}

}
