/*
 * Moves units and artifacts into and out of a player's sections, and tells the client of each
 * change within the same call. Taking runs through takeOwned, which checks ownership, decks and
 * favourites before letGo drops the row; takeUnit then ends the lending too. Above these stand the
 * helpers for growth: payForGrowth calls takeNamedMaterials, which hands single units to takeUnit
 * and stacks to takeMaterial. New and dropped ids share the counters under "last_ids" in the
 * player's notes.
 */
#include "server/game/goods/Units.h"

#include "game/base/leadingNumber.h"
#include "game/master/elements/ElementUtil.h"
#include "game/master/units/StatCurve.h"
#include "game/userdata/friends/rentalSlots.h"
#include "server/game/goods/Goods.h"
#include "server/game/goods/grow.h"

#include <fmt/format.h>

namespace server {

using namespace korvan::ElementUtil;

namespace {

constexpr std::string_view MATERIAL_RACES[] = { "8", "9", "10" };
constexpr int WRONG_MATERIALS = 10330104;
constexpr KeptCodes KEPT_FROM_GROWTH{ .inDeck = 10330102, .favorite = 10330103 };

// A deck keeps artifacts under keys that begin with "artifact", and the bike under "bike".
bool isInDeck(const Player& player, const std::string& id, bool isArtifact)
{
    // Every deck is searched, not just the current one.
    for (auto [name, deck] : json::members(player.row("deck_box"))) {
        for (auto [slot, held] : json::members(deck)) {
            // Units and artifacts are numbered apart, so a unit "12" and an artifact "12" can both
            // exist. The slot's key tells which one is meant: for the unit, a "12" in an artifact
            // slot doesn't count, and the bike's counts for neither.
            if (json::text(held) == id && slot != "bike" && slot.starts_with("artifact") == isArtifact)
                return true;
        }
    }
    return false;
}

// The checks come before letGo, so that a refused thing is still in its section. Callers read the
// returned row after it has left the section, as payForGrowth does for the kind.
Row takeOwned(Call& call, bool isArtifact, const std::string& id, KeptCodes codes)
{
    const char* section = isArtifact ? "artifact_box" : "unit_box";
    const char* idKey = isArtifact ? "id" : unit::ID;
    const Row owned = call.player.find(section, idKey, id);
    require(owned, BAD_REQUEST, "the player owns no such thing");
    require(!isInDeck(call.player, id, isArtifact), codes.inDeck, "it is in a deck");
    require(!owned.flag(isArtifact ? "favorite" : unit::FAVORITE), codes.favorite, "it is a favourite");
    letGo(call, section, idKey, owned);
    return owned;
}

}

// Begins one above the counter and steps over ids that rows already hold without having been
// counted. With a counter of 5 and rows "6" and "7" in the section, it stores 8 and returns "8".
std::string takeId(const Player& player, const char* section, const char* idKey)
{
    const Row lastIds = player.notes.open("last_ids");
    int id = lastIds.integer(section) + 1;
    while (player.find(section, idKey, std::to_string(id)))
        ++id;
    lastIds.set(section, id);
    return std::to_string(id);
}

// Lifts the counter to the id that goes, if that is higher. With a counter of 3 and an uncounted
// "7" leaving, the counter becomes 7; left at 3, it would let takeId give "7" out again, as no row
// would hold it any more.
void letGo(Call& call, const char* section, const char* idKey, const Row& owned)
{
    const std::string id = owned.text(idKey);
    const Row lastIds = call.player.notes.open("last_ids");
    lastIds.set(section, std::max(lastIds.integer(section), korvan::leadingNumber(id)));
    call.sendDeletion(section, owned);
    call.player.remove(section, idKey, id);
}

bool isStacked(Tables& tables, const std::string& unitMasterId)
{
    return std::ranges::count(MATERIAL_RACES, tables.find("unit", unitMasterId).text("race_master_id")) > 0;
}

Row findUnit(const Player& player, const std::string& id)
{
    return player.find("unit_box", unit::ID, id);
}

Row getCurrentDeck(const Player& player)
{
    return player.row("deck_box").object(player.info().text("current_deck_id"));
}

// Follows the order of MEMBER_SLOTS and leaves out slots whose unit isn't found. The result can be
// shorter than the slots, so an index in it is no slot number: with only "leader" and "unit3"
// filled, index 1 is "unit3".
std::vector<Row> getMembers(const Player& player, const Row& deck)
{
    std::vector<Row> members;
    for (const char* slot : MEMBER_SLOTS) {
        if (const Row member = findUnit(player, deck.text(slot)))
            members.push_back(member);
    }
    return members;
}

// A level or skill level below 1 becomes 1.
Row addUnit(Call& call, const std::string& masterId, int level, int skillLevel)
{
    // The keys are UserData's KEY_UNITBOX_ constants. All abilities sleep.
    const Row added = json::object({ { "a", takeId(call.player, "unit_box", unit::ID) }, { "b", std::max(level, 1) },
        { "c", std::max(skillLevel, 1) }, { "d", 0 }, { "e", 0 }, { "f", call.player.id }, { "g", masterId },
        { "h", false }, { "i", false }, { "j", json::array() }, { "m", 0 }, { "n", 0 },
        { "o", std::to_string(call.now) } });
    call.player.sections.append("unit_box", added.get());
    call.send("unit_box", added);
    return added;
}

Row addArtifact(Call& call, const std::string& masterId)
{
    const Row added = call.player.open("artifact_box", "id", takeId(call.player, "artifact_box", "id"));
    added.set("artifact_master_id", masterId);
    added.set("favorite", false);
    call.send("artifact_box", added);
    return added;
}

// The row's level and experience are where the climb starts, and both are replaced by its result,
// not added to. The cap depends on the kind's "max_level" and the unit's own limit-break rank.
void addUnitExperience(Call& call, const Row& owned, int experience)
{
    const Row kind = call.tables.find("unit", owned.text(unit::MASTER_ID));
    const int cap = korvan::topLevelOfRank(kind.integer("max_level"), owned.integer(unit::LIMIT_BREAK_RANK));
    const Growth grown = grow(call.tables.find("unit_growth", kind.text("growth_master_id")),
        { owned.integer(unit::LEVEL), owned.integer(unit::EXPERIENCE) }, experience, cap);
    owned.set(unit::LEVEL, grown.level);
    owned.set(unit::EXPERIENCE, grown.experience);
    call.send("unit_box", owned);
}

korvan::Element getElement(const Row& kind)
{
    std::string name = kind.text("element"); // with a capital
    // The letter is an unsigned char because std::tolower is undefined for negative values.
    std::ranges::transform(name, name.begin(), [](unsigned char letter) { return std::tolower(letter); });
    return getElementFromString(name);
}

// Being a set, it holds an element once even if the further ones repeat the main one.
std::set<korvan::Element> getElements(const Row& kind)
{
    std::set<korvan::Element> elements{ getElement(kind) };
    for (const korvan::Element further : getElementsFromFbsElements(kind.integers("sub_elements")))
        elements.insert(further);
    return elements;
}

// The free slot is tested first, so it takes any kind and is never turned into an element.
bool canBeLentIn(korvan::RentalUnitType slot, const Row& kind)
{
    return slot == korvan::RentalUnitType::FREE || getElements(kind).contains(getElementFromRentalUnitType(slot));
}

// The loop doesn't stop at the first match, as the same unit may stand in several slots. Without a
// new kind all of those are emptied. If a unit lent for fire and for free turns into a kind with
// water alone, the fire slot is emptied and the free one stays.
void endLending(Call& call, const std::string& unitId, const Row& newKind)
{
    const Row lent = call.player.row("rental_unit");
    for (const korvan::RentalUnitType slot : korvan::RENTAL_SLOTS) {
        const std::string key = korvan::rentalKeyOf(slot) + "_id";
        if (lent.text(key) != unitId || (newKind && canBeLentIn(slot, newKind)))
            continue;
        lent.set(key, "");
        call.send("rental_unit", lent);
    }
}

// Being lent is no ground for a refusal. The lending ends only after takeOwned has let the unit
// go, so a refused unit stays lent.
Row takeUnit(Call& call, const std::string& id, KeptCodes codes)
{
    const Row taken = takeOwned(call, false, id, codes);
    endLending(call, id);
    return taken;
}

Row takeArtifact(Call& call, const std::string& id, KeptCodes codes)
{
    return takeOwned(call, true, id, codes);
}

// The favourite mark belongs to the whole stack. A stack lies in no deck, so `codes.inDeck` plays
// no part here.
void takeMaterial(Call& call, const std::string& unitMasterId, int count, KeptCodes codes)
{
    const Row stack = call.player.find("material_box", "unit_master_id", unitMasterId);
    require(count >= 1, BAD_REQUEST, "no piece is named");
    require(!stack.flag("favorite"), codes.favorite, "the stack is a favourite");
    take(call, { Good::Unit, count, unitMasterId }, BAD_REQUEST);
}

// Were the unit among its materials, it would leave "unit_box" while the caller is still raising
// it.
Row findUnitToRaise(const Call& call)
{
    const std::string id = call.params.text("target_unit_id");
    const Row owned = findUnit(call.player, id);
    require(owned, BAD_REQUEST, "the player owns no such unit");
    require(!call.params.lists("material_unit_ids", id), BAD_REQUEST, "a unit can't be used up for itself");
    return owned;
}

std::vector<Row> takeNamedMaterials(Call& call, KeptCodes codes)
{
    std::vector<Row> taken;
    for (const std::string& id : call.params.texts("material_unit_ids"))
        taken.push_back(takeUnit(call, id, codes));
    for (const Row& stack : call.params.list("materials")) {
        const std::string kind = stack.text("unit_master_id");
        const int count = stack.integer("quantity");
        // This also refuses a count below 1, which must not reach the insert below: a negative one
        // would turn into a huge size there.
        takeMaterial(call, kind, count, codes);
        const Row piece = json::object({ { unit::MASTER_ID, kind }, { unit::LEVEL, 1 }, { unit::SKILL_LEVEL, 1 } });
        taken.insert(taken.end(), count, piece);
    }
    return taken;
}

// The pieces are taken before they are compared, because their kinds are read from the rows taken.
void payForGrowth(Call& call, const Row& costs)
{
    require(call.params.integer("sc1") == costs.integer("sc1"), PRICE_HAS_CHANGED, "the player saw another price");
    std::vector<std::string> named;
    for (const Row& piece : takeNamedMaterials(call, KEPT_FROM_GROWTH))
        named.push_back(piece.text(unit::MASTER_ID));
    // The order doesn't matter but the number of each kind does: for A, A, B in the table, B, A, A
    // will do and A, B won't.
    require(std::ranges::is_permutation(named, costs.texts("material_unit_master_id_list")), WRONG_MATERIALS,
        "these aren't the materials");
    take(call, { Good::Sc1, costs.integer("sc1") });
}

}
