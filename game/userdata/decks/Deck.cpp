/*
 * Builds a party from one of two JSON forms, writes it back with a key for each slot, and resolves
 * its ids into units, artifacts and a bike. An ordinary deck looks its ids up among what the
 * player owns. A fixed party keeps the JSON row of each unit under a made-up id, and getUnit
 * builds the unit from that row. Whether such rows are held decides which way units and artifacts
 * are found.
 */
#include "game/userdata/decks/Deck.h"

#include "game/master/owned/Unit2.h"
#include "game/userdata/UserData.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

namespace {

std::string unitKey(int slot)
{
    return slot == Deck::LEADER ? "leader" : "unit" + std::to_string(slot);
}

std::string artifactKey(int slot)
{
    // Slots count from 0 but keys from 1: slot 2 is "artifact3".
    return "artifact" + std::to_string(slot + 1);
}

void readSlot(json_t* deck, const std::string& key, std::map<int, std::string>& slots, int slot)
{
    // A missing key, or a value that is no string, leaves the slot out of the map. A null deck
    // therefore reads as an empty one.
    if (const char* id = json_string_value(json_object_get(deck, key.c_str())))
        slots[slot] = id;
}

std::shared_ptr<Unit2> makeFixedUnit(const JsonFields& row)
{
    Unit2::Abilities abilities;
    // The abilities are an object that leads from an ability's id to its level.
    for (auto [abilityId, level] : json::members(row.value("abilities")))
        abilities.push_back(
            std::make_shared<UnitAbility>(std::string(abilityId), static_cast<int>(json_integer_value(level))));
    return std::make_shared<Unit2>(row.text("unit_master_id"), row.integer("level"), row.integer("skill_level"),
        row.integer("limitbreak_rank"), std::move(abilities));
}

}

Deck::Deck(json_t* deck)
    : bikeBoxId(JsonFields(deck).text("bike"))
{
    for (int slot = LEADER; slot <= MEMBER_COUNT; ++slot)
        readSlot(deck, unitKey(slot), *this, slot);
    for (int slot = 0; slot < ARTIFACT_COUNT; ++slot)
        readSlot(deck, artifactKey(slot), artifactIds, slot);
}

Deck::Deck(const std::string& fixedPartyJson)
{
    const JsonFields party(json::parse(fixedPartyJson));
    for (json_t* unit : json::items(party.value("units"))) {
        // The size before the insertion is the next free slot, so the first unit of the list
        // becomes the leader, with the id "fixed_party_0".
        const int slot = static_cast<int>(size());
        const std::string id = "fixed_party_" + std::to_string(slot);
        emplace(slot, id);
        // The row is needed again at each getUnit, after this constructor has ended.
        fixedPartyUnits[id] = json::share(unit);
    }
    for (const std::string& kind : party.texts("artifacts"))
        artifactIds.emplace(static_cast<int>(artifactIds.size()), kind);
}

JsonPtr Deck::toJson() const
{
    JsonPtr deck = json::object();
    // Each slot gets its key, with "" for an empty one. Places beyond the last member aren't
    // written.
    for (int slot = LEADER; slot <= MEMBER_COUNT; ++slot)
        json::set(deck, unitKey(slot), getUnitId(slot));
    for (int slot = 0; slot < ARTIFACT_COUNT; ++slot)
        json::set(deck, artifactKey(slot), getArtifactId(slot));
    json::set(deck, "bike", bikeBoxId);
    return deck;
}

std::shared_ptr<Unit2> Deck::getUnit(const std::string& unitId) const
{
    if (!isFixedParty())
        return unitId.empty() ? nullptr : Unit2::get(unitId);
    if (!fixedPartyUnits.contains(unitId))
        return nullptr;

    auto unit = makeFixedUnit(JsonFields(fixedPartyUnits.at(unitId)));
    unit->setID(unitId);
    // A fixed unit without a master row counts as absent, so getCost can rely on the master.
    return unit->getUnitMaster() ? unit : nullptr;
}

std::vector<std::shared_ptr<Unit2>> Deck::getUnits() const
{
    std::vector<std::shared_ptr<Unit2>> units;
    for (const auto& [slot, unitId] : *this)
        if (auto unit = getUnit(unitId))
            units.push_back(std::move(unit));
    return units;
}

std::vector<std::string> Deck::getUnitIds() const
{
    // The leader, four members and one more place, which the slot keys of the JSON don't cover; it
    // is "" unless the map was filled otherwise.
    constexpr int PLACE_COUNT = 6;
    std::vector<std::string> ids;
    for (int slot = 0; slot < PLACE_COUNT; ++slot)
        ids.push_back(getUnitId(slot));
    return ids;
}

int Deck::getCost() const
{
    int cost = 0;
    for (const auto& unit : getUnits())
        cost += unit->getUnitMaster()->getCost();
    return cost;
}

std::shared_ptr<Artifact> Deck::getArtifact(const std::string& artifactId) const
{
    if (artifactId.empty())
        return nullptr;

    // In a fixed party the id names a kind of artifact to create, not one that the player owns.
    auto artifact = isFixedParty() ? Artifact::create(artifactId) : Artifact::get(artifactId);
    return artifact->getArtifactMaster() ? artifact : nullptr;
}

bool Deck::canLeaderCarry(int artifactSlot) const
{
    const auto artifact = getArtifact(artifactSlot);
    const auto leader = artifact ? getUnit(LEADER) : nullptr;
    // A leader with two open slots can carry artifacts in slots 0 and 1, but not in 2.
    return leader && artifactSlot < leader->getArtifactSlot() && artifact->isCompatible(leader);
}

bool Deck::isComplete() const
{
    // An empty place lacks nothing; one with an id must still resolve.
    const auto holdsUnit = [this](const auto& place) { return place.second.empty() || getUnit(place.second); };
    const auto holdsArtifact = [this](const auto& place) { return place.second.empty() || getArtifact(place.second); };
    return std::ranges::all_of(*this, holdsUnit) && std::ranges::all_of(artifactIds, holdsArtifact)
        && (bikeBoxId.empty() || getBikeBox());
}

std::shared_ptr<BikeBox> Deck::getBikeBox() const
{
    return bikeBoxId.empty() ? nullptr : BikeBox::get(bikeBoxId);
}

}
