#include "server/game/Grants.h"

#include "game/base/LazyJSON.h"

#include <algorithm>

namespace server {

namespace json = korvan::json;

namespace {

void addTo(Call& call, const char* section, json_t* row, const char* key, int amount)
{
    json::set(row, key, json_integer_value(json_object_get(row, key)) + amount);
    call.send(section, row);
}

void addToOnlyRow(Call& call, const char* section, const char* key, int amount)
{
    addTo(call, section, call.player->row(section), key, amount);
}

json_t* findOrAdd(Player& player, const char* section, const char* idKey, const std::string& id)
{
    if (!player.find(section, idKey, id))
        player.put(section, idKey, json::object({ { idKey, id } }));
    return player.find(section, idKey, id);
}

// Counted on in the notes, so that the id of a unit that was sold never comes again.
std::string takeUnitId(Player& player)
{
    int last = LazyJSON::getIntegerByPath(player.notes.get(), "last_unit_id");
    for (json_t* unit : json::items(player.rows("unit_box")))
        last = std::max(last, std::atoi(LazyJSON::getStringByPath(unit, "a").c_str()));
    json::set(player.notes, "last_unit_id", last + 1);
    return std::to_string(last + 1);
}

korvan::JsonPtr makeUnit(Call& call, const std::string& masterId, int level, int skillLevel)
{
    auto abilities = json::array();
    for (json_t* id : json::items(json_object_get(call.tables.find("unit", masterId), "ability_master_id_list")))
        json::append(abilities, json::object({ { "k", id }, { "l", 1 } }));

    // The keys are UserData's KEY_UNITBOX_ constants.
    return json::object({ { "a", takeUnitId(*call.player) }, { "b", level }, { "c", skillLevel }, { "d", 0 },
        { "e", 0 }, { "f", call.player->id }, { "g", masterId }, { "h", false }, { "i", false }, { "j", abilities },
        { "m", 0 }, { "n", 0 }, { "o", std::to_string(call.now) } });
}

}

void grantHc(Call& call, int amount)
{
    addToOnlyRow(call, "hard_currency", "hc", amount);
}

void grantSc1(Call& call, int amount)
{
    addToOnlyRow(call, "user_info", "sc1", amount);
}

void grantSc2(Call& call, int amount)
{
    addToOnlyRow(call, "user_info", "sc2", amount);
}

void grantQuestKeys(Call& call, int count)
{
    addToOnlyRow(call, "quest_open_key", "count", count);
}

void grantGachaTickets(Call& call, const std::string& ticketMasterId, int count)
{
    json_t* held = findOrAdd(*call.player, "gacha_ticket", "gacha_ticket_master_id", ticketMasterId);
    addTo(call, "gacha_ticket", held, "count", count);
}

void grantRaidItems(Call& call, const std::string& itemMasterId, int count)
{
    json_t* held = findOrAdd(*call.player, "raid_item", "raid_item_master_id", itemMasterId);
    addTo(call, "raid_item", held, "quantity", count);
}

void grantUnits(Call& call, const std::string& unitMasterId, int count, int level, int skillLevel)
{
    for (int made = 0; made < count; ++made) {
        auto unit = makeUnit(call, unitMasterId, std::max(level, 1), std::max(skillLevel, 1));
        call.player->put("unit_box", "a", unit);
        call.send("unit_box", unit.get());
    }
    json_t* entry = findOrAdd(*call.player, "unit_book", "unit_master_id", unitMasterId);
    json::set(entry, "status", "gained");
    call.send("unit_book", entry);
}

bool spendHc(Call& call, int amount)
{
    if (LazyJSON::getIntegerByPath(call.player->row("hard_currency"), "hc") < amount)
        return false;
    grantHc(call, -amount);
    return true;
}

}
