/*
 * Sells units, materials and artifacts, and marks them as favorites. A sale takes each thing from
 * the player first and adds its price to a Sale, which checks the number of pieces and pays gold
 * and rings in one sum at the end. The favorite marks matter to a sale, because its takings pass
 * codes for things that are in a deck or marked as favorites.
 */
#include "server/game/Area.h"
#include "server/game/goods/Units.h"

namespace server {

namespace {

constexpr KeptCodes KEPT_FROM_SALE{ .inDeck = 10350101, .favorite = 10350102 };
constexpr int MOST_SOLD_AT_ONCE = 10;

// Adds up what a sale brings and pays it at the end. Rings too, whether or not a shop takes them now: the screen names
// them, and the shop may have closed while it was open.
class Sale {
public:
    explicit Sale(Call& call)
        : call(call)
    {
    }

    void add(const Row& kind, int level = 1, int count = 1)
    {
        pieces += count;
        // The level raises the gold but not the rings: a unit of level 5 with a price of 100 and a
        // ring price of 3 brings 500 gold and 3 rings.
        gold += kind.integer("price") * level * count;
        rings += kind.integer("ring_price") * count;
    }

    // Call this once, after the last add(): it judges the whole sale, and a second call would pay
    // the same sums again.
    void pay() const
    {
        require(pieces > 0, BAD_REQUEST, "nothing is sold");
        require(pieces <= MOST_SOLD_AT_ONCE, BAD_REQUEST, "too much is sold at once");
        give(call, { Good::Sc1, gold });
        give(call, { Good::Ring, rings });
    }

private:
    Call& call;
    int pieces = 0;
    int gold = 0;
    int rings = 0;
};

void sellUnits(Call& call)
{
    Sale sale(call);
    for (const std::string& id : call.params.texts("sell_unit_ids")) {
        const Row sold = takeUnit(call, id, KEPT_FROM_SALE);
        sale.add(call.tables.find("unit", sold.text(unit::MASTER_ID)), sold.integer(unit::LEVEL));
    }
    for (const Row& stack : call.params.list("sell_materials")) {
        const int count = stack.integer("quantity");
        // This bounds one stack before it is taken, while pay() bounds the whole sale: stacks of 6
        // and 5 pass here, but their 11 pieces are refused there.
        require(count <= MOST_SOLD_AT_ONCE, BAD_REQUEST, "too much is sold at once");
        takeMaterial(call, stack.text("unit_master_id"), count, KEPT_FROM_SALE);
        // Materials are held as a quantity without levels, so each piece is priced as level 1.
        sale.add(call.tables.find("unit", stack.text("unit_master_id")), 1, count);
    }
    sale.pay();
}

void sellArtifacts(Call& call)
{
    Sale sale(call);
    for (const std::string& id : call.params.texts("sell_artifact_ids")) {
        const Row sold = takeArtifact(call, id, KEPT_FROM_SALE);
        sale.add(call.tables.find("artifact", sold.text("artifact_master_id")));
    }
    sale.pay();
}

// The row is a handle on the player's data, so setting the key changes the box itself, and sending
// the row tells the client.
void setFavorite(Call& call, const char* section, const Row& owned, const char* key, bool isFavorite)
{
    require(owned, BAD_REQUEST, "the player owns no such thing");
    owned.set(key, isFavorite);
    call.send(section, owned);
}

void changeFavorites(Call& call)
{
    const Player& player = call.player;
    // The request maps ids to flags. Only a JSON true sets the mark; any other value clears it.
    for (auto [id, flag] : json::members(call.params.value("target_units")))
        setFavorite(call, "unit_box", findUnit(player, std::string(id)), unit::FAVORITE, json_is_true(flag));
    for (auto [id, flag] : json::members(call.params.value("target_artifacts")))
        setFavorite(
            call, "artifact_box", player.find("artifact_box", "id", std::string(id)), "favorite", json_is_true(flag));
    // At most one material is changed in a request, and it is found by its master id, as a stack
    // has no id of its own here.
    if (const Row stack = call.params.object("target_material")) {
        setFavorite(call, "material_box", player.find("material_box", "unit_master_id", stack.text("unit_master_id")),
            "favorite", stack.flag("favorite"));
    }
}

}

Area areaOfUnitBox()
{
    return { { { "sell", sellUnits }, { "sell/artifact", sellArtifacts }, { "favorite", changeFavorites } } };
}

}
