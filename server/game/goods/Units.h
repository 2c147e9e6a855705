#pragma once

#include "game/master/elements/Element.h"
#include "server/game/Call.h"

#include <set>

// The units and artifacts that a player owns one by one. They are given through Goods.h, which keeps the books too.
namespace server {

// The keys of a row of "unit_box".
namespace unit {
constexpr char ID[] = "a";
constexpr char LEVEL[] = "b";
constexpr char SKILL_LEVEL[] = "c";
constexpr char EXPERIENCE[] = "d";
constexpr char SKILL_EXPERIENCE[] = "e";
constexpr char MASTER_ID[] = "g";
constexpr char FAVORITE[] = "h";
constexpr char ABILITIES[] = "j";
constexpr char ABILITY_TOTAL_LEVEL[] = "m";
constexpr char LIMIT_BREAK_RANK[] = "n";
}

constexpr const char* MEMBER_SLOTS[] = { "leader", "unit1", "unit2", "unit3", "unit4" };

// The section "rental_unit" holds a unit's id under each of these with "_id".
constexpr const char* LENDING_SLOTS[] = { "rental_unit_fire", "rental_unit_water", "rental_unit_forest",
    "rental_unit_light", "rental_unit_dark", "rental_unit_free" };

// The id of something new in a section. It is counted on in the notes, so that one that is gone never comes again.
std::string takeId(const Player& player, const char* section, const char* idKey);

// Takes something with such an id from the player. The id may be one that the player started with, uncounted till now.
void letGo(Call& call, const char* section, const char* idKey, const Row& owned);

// Whether the kind is a material, which lies in a stack of "material_box".
bool isStacked(Tables& tables, const std::string& unitMasterId);

Row findUnit(const Player& player, const std::string& id);
Row getCurrentDeck(const Player& player);
std::vector<Row> getMembers(const Player& player, const Row& deck);

Row addUnit(Call& call, const std::string& masterId, int level, int skillLevel);
Row addArtifact(Call& call, const std::string& masterId);

// With its level-ups, up to the cap of its limit-break rank.
void addUnitExperience(Call& call, const Row& owned, int experience);

korvan::Element getElement(const Row& kind);
// With the further ones that some kinds have.
std::set<korvan::Element> getElements(const Row& kind);

// Whether a unit of that kind has the slot's element.
bool canBeLentIn(korvan::RentalUnitType slot, const Row& kind);
// Empties the slots in which the unit is lent, but for those that suit its new kind, if it has one.
void endLending(Call& call, const std::string& unitId, const Row& newKind = {});

// What a path refuses with when the player may not part with something.
struct KeptCodes {
    int inDeck;
    int favorite;
};

// Each returns the row that it took, and refuses an id that the player doesn't own, so also one that is named twice.
Row takeUnit(Call& call, const std::string& id, KeptCodes codes);
Row takeArtifact(Call& call, const std::string& id, KeptCodes codes);
void takeMaterial(Call& call, const std::string& unitMasterId, int count, KeptCodes codes);

// The unit that a call wants to make stronger. It can't be among its own materials.
Row findUnitToRaise(const Call& call);

// What such a call names under "material_unit_ids" and "materials". Returns a row for each piece; one from a stack is a
// unit of level 1.
std::vector<Row> takeNamedMaterials(Call& call, KeptCodes codes);

// The coins and the materials of an evolution or a wake-up, which the call must name as the table has them.
void payForGrowth(Call& call, const Row& costs);

}
