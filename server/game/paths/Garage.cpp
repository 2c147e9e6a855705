/*
 * Changes the bikes a player holds: strengthens and fits parts, sets skins and names, and takes
 * bikes apart. Main and sub parts run through the same functions, told apart by a PartsKind that
 * supplies the table and keys. Strengthening uses up copies of a part by the growth table, and
 * dismantling walks the same table to give those copies back, so the two must stay in step. The
 * player's notes remember the last dismantled bike, so that a repeated request can be answered
 * without giving twice.
 */
#include "game/base/StringUtil.h"
#include "game/userdata/player/chosenNames.h"
#include "server/game/Area.h"
#include "server/game/goods/Bikes.h"
#include "server/game/goods/Units.h"

namespace server {

namespace {

// Main parts and sub parts differ only in their keys.
struct PartsKind {
    Good good;
    // Serves twice: as the table to look the part up in and as the key under which addReturns
    // lists the copies.
    const char* table;
    const char* idKey;
    // For a main part this key is in the bike's own row, for a sub part in an entry of the bike's
    // list; strengthen takes either row.
    const char* levelKey;
};

constexpr PartsKind MAIN{ Good::MainParts, "bike_main_parts", "bike_main_parts_master_id", "bike_main_parts_level" };
constexpr PartsKind SUB{ Good::SubParts, "bike_sub_parts", "bike_sub_parts_master_id", "bike_sub_parts_level" };
constexpr size_t SUB_SLOTS = 2;
constexpr char LAST_DISMANTLED[] = "last_dismantled"; // of the player's notes

Row findBike(const Call& call)
{
    const Row bike = call.player.find("bike_box", "id", call.params.text("bike_id"));
    require(bike, BAD_REQUEST, "no such bike");
    return bike;
}

// The copies that a level takes to reach the next.
int countNeeded(Call& call, const PartsKind& kind, const std::string& id, int level)
{
    const std::string growthId = call.tables.find(kind.table, id).text("bike_parts_growth_master_id");
    for (const Row& row : call.tables.find("bike_parts_growth", growthId).list("level_table")) {
        if (row.integer("level") == level)
            return row.integer("next_required_parts");
    }
    // A level without a row in the table needs no copies.
    return 0;
}

void strengthen(Call& call, const PartsKind& kind, const Row& fitted)
{
    const std::string id = fitted.text(kind.idKey);
    const int level = fitted.integer(kind.levelKey);
    // The level must be below the maximum, so with a maximum of 5 the last step is from 4 to 5.
    require(level < call.tables.find(kind.table, id).integer("max_level"), BAD_REQUEST, "the part is at its best");
    // Taken before the level rises: at level 3 with 5 copies required, 5 go and the part reaches
    // level 4.
    take(call, { kind.good, countNeeded(call, kind, id, level), id }, BAD_REQUEST);
    fitted.set(kind.levelKey, level + 1);
}

// What the slot held before is lost.
void fitSubPart(Call& call, const Row& bike, const std::string& id)
{
    const std::vector<Row> fitted = bike.list("bike_sub_parts");
    const int slot = call.params.integer("slot");
    require(slot >= 1 && slot <= static_cast<int>(SUB_SLOTS), BAD_REQUEST, "no such slot");
    const size_t index = slot - 1;
    // Slots count from 1 and fill without gaps. With one part fitted, slot 1 replaces it and slot
    // 2 appends; with none fitted, slot 2 is refused.
    require(index <= fitted.size(), BAD_REQUEST, "the first slot comes first");
    // The same part in the same slot means a level more, not a replacement.
    if (index < fitted.size() && fitted[index].text(SUB.idKey) == id)
        return strengthen(call, SUB, fitted[index]);

    // Reached when the slot holds another part or none, so a match here sits in a different slot.
    for (const Row& other : fitted)
        require(other.text(SUB.idKey) != id, BAD_REQUEST, "the bike has that part already");
    take(call, { Good::SubParts, 1, id }, BAD_REQUEST);
    // A new part starts at level 1 for one copy, which is where addReturns begins its count.
    const Row part = json::object({ { SUB.idKey, id }, { SUB.levelKey, 1 }, { "bike_sub_parts_count", 1 } });
    if (index < fitted.size())
        json_array_set(bike.value("bike_sub_parts"), index, part);
    else
        bike.append("bike_sub_parts", part.get());
}

void enhance(Call& call)
{
    const Row bike = findBike(call);
    const std::string id = call.params.text("bike_parts_master_id");
    // Any type other than "sub" is treated as the main part.
    if (call.params.text("bike_parts_type") == "sub") {
        fitSubPart(call, bike, id);
    } else {
        require(bike.text(MAIN.idKey) == id, BAD_REQUEST, "the main part never changes");
        strengthen(call, MAIN, bike);
    }
    call.send("bike_box", bike);
}

void changeSkin(Call& call)
{
    const Row bike = findBike(call);
    const std::string id = call.params.text("bike_skin_master_id");
    // The skin must be in the player's book; setting it uses nothing up.
    require(call.player.find("bike_skin_book", "bike_skin_master_id", id), BAD_REQUEST, "the player hasn't that skin");
    bike.set("bike_skin_master_id", id);
    call.send("bike_box", bike);
}

void rename(Call& call)
{
    const Row bike = findBike(call);
    const std::string name = call.params.text("name");
    require(!korvan::isBlankName(name), BAD_REQUEST, "the name is blank");
    // Counted in UTF-16 units, in which a character beyond the basic plane, such as most emoji,
    // takes two.
    require(korvan::StringUtil::countUtf16(name) <= korvan::LONGEST_BIKE_NAME, BAD_REQUEST, "too long a name");
    bike.set("name", name);
    call.send("bike_box", bike);
}

// Adds the part itself and all that it has absorbed to what the player gets back, which is written like a reward.
void addReturns(Call& call, const PartsKind& kind, const Row& fitted, const Row& returns)
{
    const std::string id = fitted.text(kind.idKey);
    // One copy is the part itself, and each level below the present one adds what it took. At
    // level 3, with 2 copies needed at level 1 and 4 at level 2, that makes 1 + 2 + 4 = 7.
    int copies = 1;
    for (int level = 1; level < fitted.integer(kind.levelKey); ++level)
        copies += countNeeded(call, kind, id, level);
    returns.append(kind.table, json::object({ { kind.idKey, id }, { "count", copies } }));
}

// Whoever names the bike that went last has lost the answer, and hears again what there is now.
void dismantle(Call& call)
{
    const Row last = call.player.notes.object(LAST_DISMANTLED);
    // Has to come before findBike, which would refuse the bike because it has left the box.
    if (last && last.text("bike.id") == call.params.text("bike_id")) {
        call.sendDeletion("bike_box", last.object("bike"));
        return sendHeld(call, last.object("returns"));
    }

    const Row bike = findBike(call);
    const std::string id = bike.text("id");
    // These two refusals come before any gift, so the player keeps at least one bike and no deck
    // loses its own.
    require(call.player.rows("bike_box").size() > 1, BAD_REQUEST, "it is the last bike");
    require(!isBikeInDeck(call.player, id), BAD_REQUEST, "it is in a deck");
    const Row returns = json::object();
    addReturns(call, MAIN, bike, returns);
    for (const Row& part : bike.list("bike_sub_parts"))
        addReturns(call, SUB, part, returns);
    giveAll(call, returns);
    // Holds the bike's row and what it brought, which is all that the repeat above sends. One note
    // is kept, so the next dismantled bike replaces it.
    call.player.notes.set(LAST_DISMANTLED, json::object({ { "bike", bike.get() }, { "returns", returns.get() } }));
    letGo(call, "bike_box", "id", bike);
}

}

Area areaOfGarage()
{
    return { {
        { "bike/enhance", enhance },
        { "bike/skin", changeSkin },
        { "bike/name", rename },
        { "bike/overhaul", dismantle },
    } };
}

}
