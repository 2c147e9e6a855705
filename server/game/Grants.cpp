/*
 * Gives goods to a player by changing rows of the player's state and sending each changed row in
 * the call's answer. The helpers find or create the row, add to it and number new things;
 * grantCommonReward reads a reward's row and passes each kind of good to the grant for it. Nothing
 * is saved here: the changes are kept or dropped with the call.
 */
#include "server/game/Grants.h"

#include "game/base/CurrencyUtil.h"
#include "game/base/LazyJSON.h"

#include <algorithm>

namespace server {

namespace json = korvan::json;

namespace {

void addTo(Call& call, const char* section, json_t* row, const char* key, int amount)
{
    // A missing key counts as 0, so a row that findOrAdd has just made, with nothing but its id,
    // starts at the amount. A negative amount takes away.
    json::set(row, key, json_integer_value(json_object_get(row, key)) + amount);
    call.send(section, row);
}

void addToOnlyRow(Call& call, const char* section, const char* key, int amount)
{
    addTo(call, section, call.player->row(section), key, amount);
}

// What doesn't fit into the purse is lost.
void fillPurse(Call& call, const char* key, int amount, int limit)
{
    // With a limit of 100, a purse of 95 takes 5 out of 20. One that is already above the limit
    // has room for 0 and stays as it is, where a negative room would lower it.
    int room = std::max(limit - LazyJSON::getIntegerByPath(call.player->row("user_info"), key), 0);
    addToOnlyRow(call, "user_info", key, std::min(amount, room));
}

json_t* findOrAdd(Player& player, const char* section, const char* idKey, const std::string& id)
{
    if (!player.find(section, idKey, id))
        player.put(section, idKey, json::object({ { idKey, id } }));
    // Looked up again after put, so that the caller changes the row which the section holds, be it
    // new or old.
    return player.find(section, idKey, id);
}

// Counted on in the notes, so that the id of something that was sold never comes again.
std::string takeId(Player& player, const char* section, const char* idKey, const char* note)
{
    // Starts from the higher of the note and the largest id still held, so rows that were numbered
    // elsewhere are passed over too. With a note of 7 and the ids 3 and 12, the result is 13; if
    // 13 is then sold, the note still leads to 14.
    int last = LazyJSON::getIntegerByPath(player.notes.get(), note);
    for (json_t* row : json::items(player.rows(section)))
        last = std::max(last, std::atoi(LazyJSON::getStringByPath(row, idKey).c_str()));
    json::set(player.notes, note, last + 1);
    return std::to_string(last + 1);
}

// Takes a new id but doesn't store the unit; the caller puts it into the box and sends it.
korvan::JsonPtr makeUnit(Call& call, const std::string& masterId, int level, int skillLevel)
{
    auto abilities = json::array();
    for (json_t* id : json::items(json_object_get(call.tables.find("unit", masterId), "ability_master_id_list")))
        json::append(abilities, json::object({ { "k", id }, { "l", 1 } }));

    std::string id = takeId(*call.player, "unit_box", "a", "last_unit_id");

    // The keys are UserData's KEY_UNITBOX_ constants.
    return json::object({ { "a", id }, { "b", level }, { "c", skillLevel }, { "d", 0 }, { "e", 0 },
        { "f", call.player->id }, { "g", masterId }, { "h", false }, { "i", false }, { "j", abilities }, { "m", 0 },
        { "n", 0 }, { "o", std::to_string(call.now) } });
}

}

void grantHc(Call& call, int amount)
{
    // Unlike sc1 and sc2, this has no upper limit. spendHc comes here with a negative amount.
    addToOnlyRow(call, "hard_currency", "hc", amount);
}

void grantSc1(Call& call, int amount)
{
    fillPurse(call, "sc1", amount, korvan::CurrencyUtil::MAX_SC1);
}

void grantSc2(Call& call, int amount)
{
    fillPurse(call, "sc2", amount, korvan::CurrencyUtil::MaxSc2());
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
        // Made anew in each round, because every unit needs a row and an id of its own. A level or
        // skill level below 1 becomes 1.
        auto unit = makeUnit(call, unitMasterId, std::max(level, 1), std::max(skillLevel, 1));
        call.player->put("unit_box", "a", unit);
        call.send("unit_box", unit.get());
    }
    // The book has one entry for each master id, however many units were made or held before.
    json_t* entry = findOrAdd(*call.player, "unit_book", "unit_master_id", unitMasterId);
    json::set(entry, "status", "gained");
    call.send("unit_book", entry);
}

void grantArtifact(Call& call, const std::string& artifactMasterId)
{
    // The artifact book takes a number as its status, where the books of units and skins take a
    // text.
    constexpr int GAINED = 2;
    auto artifact = json::object({ { "id", takeId(*call.player, "artifact_box", "id", "last_artifact_id") },
        { "artifact_master_id", artifactMasterId }, { "favorite", false } });
    call.player->put("artifact_box", "id", artifact);
    call.send("artifact_box", artifact.get());

    json_t* entry = findOrAdd(*call.player, "artifact_book", "artifact_master_id", artifactMasterId);
    json::set(entry, "status", GAINED);
    call.send("artifact_book", entry);
}

void grantBikeSkin(Call& call, const std::string& skinMasterId)
{
    // A skin has no row in a box, only this entry, so a second grant of the same skin adds
    // nothing.
    json_t* entry = findOrAdd(*call.player, "bike_skin_book", "bike_skin_master_id", skinMasterId);
    json::set(entry, "status", "gained");
    call.send("bike_skin_book", entry);
}

// Returns what the reward's row lists, for the caller to tell the client. These are the amounts of
// the row, even where a full purse takes less.
korvan::JsonPtr grantCommonReward(Call& call, const std::string& rewardMasterId)
{
    json_t* row = call.tables.find("common_reward", rewardMasterId);
    auto told = json::object();
    // Fetches a value and notes it in `told` in one step, under another name if one is given:
    // "common_reward_units" is told as "units". A key that the row lacks isn't told.
    auto take = [&](const char* key, const char* toldAs = nullptr) {
        json_t* value = json_object_get(row, key);
        if (value)
            json::set(told, toldAs ? toldAs : key, value);
        return value;
    };
    auto number = [](json_t* entry, const char* key) { return LazyJSON::getIntegerByPath(entry, key); };

    for (auto [key, grant] : { std::pair("sc1", &grantSc1), std::pair("sc2", &grantSc2), std::pair("hc", &grantHc) }) {
        if (take(key))
            grant(call, number(row, key));
    }
    for (json_t* id : json::items(take("artifact_master_ids")))
        grantArtifact(call, std::string(json::text(id)));
    for (json_t* id : json::items(take("bike_skin_master_ids")))
        grantBikeSkin(call, std::string(json::text(id)));
    for (json_t* unit : json::items(take("common_reward_units", "units"))) {
        grantUnits(call, LazyJSON::getStringByPath(unit, "unit_master_id"), number(unit, "count"),
            number(unit, "level"), number(unit, "skill_level"));
    }
    for (json_t* ticket : json::items(take("common_reward_gacha_tickets", "gacha_tickets")))
        grantGachaTickets(call, LazyJSON::getStringByPath(ticket, "gacha_ticket_master_id"), number(ticket, "count"));
    return told;
}

bool spendHc(Call& call, int amount)
{
    // Checked first, so a refusal changes and sends nothing. Of 50, a price of 50 leaves 0 and a
    // price of 60 gives false.
    if (LazyJSON::getIntegerByPath(call.player->row("hard_currency"), "hc") < amount)
        return false;
    grantHc(call, -amount);
    return true;
}

}
