/*
 * Gives and takes what a player owns, with each gift described as an Item. PURSES says where a
 * counted good lies and how much of it fits, and changeCount moves those counts; units, artifacts,
 * skins and experience branch off in give. Rewards from the tables become Items through readItems
 * first. The count that give returns tells how much has fitted, and its callers differ in what
 * they do with the rest: drop it, return it, post it as a letter or refuse the call.
 */
#include "server/game/goods/Goods.h"

#include "game/base/CurrencyUtil.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/userdata/raids/RaidCounters.h"
#include "server/game/goods/Mail.h"
#include "server/game/goods/Rank.h"
#include "server/game/goods/Units.h"
#include "server/game/raids/Price.h"

#include <algorithm>
#include <climits>

namespace server {

namespace {

using korvan::CurrencyUtil;

constexpr int MOST_IN_STOCK = 999;

// Where a good is counted: in the only row of a section or, with an `idKey`, in a row for each id.
struct Purse {
    Good good;
    const char* section;
    const char* countKey;
    // Caps what is given; it is no bound on what a row may already hold.
    int limit = INT_MAX;
    const char* idKey = nullptr;
    // The code with which take refuses when its caller names none.
    int shortageCode = NOT_ENOUGH;
};

// One entry for each good, since getPurse stops at the first. Stamina and RaidCost have no limit
// here, so a gift of them isn't cut to a maximum.
constexpr Purse PURSES[] = {
    { Good::Hc, "hard_currency", "hc", INT_MAX, nullptr, NOT_ENOUGH_GEMS },
    { Good::Sc1, "user_info", "sc1", CurrencyUtil::MAX_SC1 },
    { Good::Sc2, "user_info", "sc2", CurrencyUtil::MaxSc2() },
    { Good::Ring, "user_ring", "amount" },
    { Good::Kioku, "user_kioku", "current_kioku" },
    { Good::QuestKey, "quest_open_key", "count", CurrencyUtil::MAX_KEY },
    { Good::RaidPoint, "raid_point", "total", korvan::RaidPoint::MAX_DAILY_RAID_POINT },
    { Good::Stamina, "user_info", "current_stamina", INT_MAX, nullptr, NOT_ENOUGH_STAMINA },
    { Good::RaidCost, "raid_cost", "cost", INT_MAX, nullptr, BAD_REQUEST },
    { Good::GachaTicket, "gacha_ticket", "count", INT_MAX, "gacha_ticket_master_id" },
    { Good::RaidItem, "raid_item", "quantity", MOST_IN_STOCK, "raid_item_master_id" },
    { Good::MainParts, "bike_main_parts_box", "bike_main_parts_count", INT_MAX, "bike_main_parts_master_id" },
    { Good::SubParts, "bike_sub_parts_box", "bike_sub_parts_count", INT_MAX, "bike_sub_parts_master_id" },
    { Good::Unit, "material_box", "quantity", korvan::MaterialUnit::MAX_LIMIT_COUNT, "unit_master_id" },
};

// The tables spell the keys of a reward in several ways. An `idKey` makes the key a list, of ids or of objects.
constexpr struct {
    const char* key;
    Good good;
    const char* idKey = nullptr;
} REWARD_KEYS[] = {
    { "sc1", Good::Sc1 },
    { "sc2", Good::Sc2 },
    { "hc", Good::Hc },
    { "ring", Good::Ring },
    { "kioku", Good::Kioku },
    { "quest_open_key", Good::QuestKey },
    { "quest_key", Good::QuestKey },
    { "anima", Good::RaidPoint },
    { "artifacts", Good::Artifact, "artifact_master_id" },
    { "artifact_master_ids", Good::Artifact, "artifact_master_id" },
    { "bike_skin_master_ids", Good::BikeSkin, "bike_skin_master_id" },
    { "bike_main_parts", Good::MainParts, "bike_main_parts_master_id" },
    { "bike_sub_parts", Good::SubParts, "bike_sub_parts_master_id" },
    { "units", Good::Unit, "unit_master_id" },
    { "unit_list", Good::Unit, "unit_master_id" },
    { "common_reward_units", Good::Unit, "unit_master_id" },
    { "gacha_tickets", Good::GachaTicket, "gacha_ticket_master_id" },
    { "tickets", Good::GachaTicket, "gacha_ticket_master_id" },
    { "gacha_ticket_list", Good::GachaTicket, "gacha_ticket_master_id" },
    { "common_reward_gacha_tickets", Good::GachaTicket, "gacha_ticket_master_id" },
    { "raid_items", Good::RaidItem, "raid_item_master_id" },
};

// Refuses the goods without a purse: Artifact, BikeSkin and Experience.
const Purse& getPurse(Good good)
{
    const Purse* purse = std::ranges::find(PURSES, good, &Purse::good);
    require(purse != std::end(PURSES), BAD_REQUEST, "that isn't counted");
    return *purse;
}

// The row that counts a good; none for an id that the player never had.
Row findCount(Call& call, const Purse& purse, const std::string& id)
{
    return purse.idKey ? call.player.find(purse.section, purse.idKey, id) : call.player.row(purse.section);
}

// By `change`, as far as the limit lets it. What already lies above the limit stays.
Given changeCount(Call& call, const Item& item, int change)
{
    const Purse& purse = getPurse(item.good);
    // Also brings stamina and raid cost up to date, so the change is added to what the player has
    // now.
    const int held = countHeld(call, item.good, item.id);
    // Must be asked before `open` below, which adds the missing row.
    const bool isFirst = purse.idKey && !call.player.find(purse.section, purse.idKey, item.id);
    const Row row =
        purse.idKey ? call.player.open(purse.section, purse.idKey, item.id) : call.player.row(purse.section);

    // With a limit of 999, 990 held and 20 given, 9 fit. With 1005 held nothing fits, but the 1005
    // stay. A negative change is below both bounds and passes whole.
    change = std::min(change, std::max(purse.limit - held, 0));
    row.set(purse.countKey, held + change);
    if (item.good == Good::MainParts || item.good == Good::SubParts)
        row.set("updated_at", call.now);
    call.send(purse.section, row);
    return { .count = change, .isFirst = isFirst, .rows = { row } };
}

// True when the book hadn't the entry yet.
bool enterInBook(Call& call, const char* book, const char* idKey, const std::string& id, const json::Value& status)
{
    const Row entry = call.player.open(book, idKey, id);
    // A new entry has no status, and json_equal is false for null, so it counts as first. So does
    // an entry that was there with another status.
    const bool isFirst = !json_equal(entry.value("status"), status.get());
    entry.set("status", status);
    call.send(book, entry);
    return isFirst;
}

// Only a stack can be full here. Units with rows of their own are all made, whatever the size of
// the box; giveWhole checks that beforehand.
Given giveUnits(Call& call, const Item& item)
{
    Given given{ .count = item.count };
    if (isStacked(call.tables, item.id)) {
        given = changeCount(call, item, item.count);
        given.isStacked = true;
        // At this point it means that the stack's row is new, which needs its first fields.
        if (given.isFirst) {
            given.rows.front().set("favorite", false);
            given.rows.front().setTime("created_at", call.now);
        }
    } else {
        for (int made = 0; made < item.count; ++made)
            given.rows.push_back(addUnit(call, item.id, item.level, item.skillLevel));
    }
    // Replaces the stack's answer by the book's: take removes an emptied stack, so a new row may
    // hold a kind that the player had before.
    given.isFirst = enterInUnitBook(call, item.id);
    return given;
}

// As a reward of its own; nothing for the goods that no letter brings.
Row describeRest(const Item& item, int rest)
{
    if (rest <= 0)
        return {};
    // Only stacks leave a rest of units, so level 1 loses nothing.
    if (item.good == Good::Unit)
        return json::object({ { "units",
            json::array({ json::object(
                { { "unit_master_id", item.id }, { "count", rest }, { "level", 1 }, { "skill_level", 1 } }) }) } });
    // Goods that are told by id find no key here and give an empty row. A rest of 300 Sc1 becomes
    // { "sc1": 300 }.
    const auto* purse = std::ranges::find_if(
        REWARD_KEYS, [&](const auto& reward) { return reward.good == item.good && !reward.idKey; });
    return purse == std::end(REWARD_KEYS) ? Row() : Row(json::object({ { purse->key, rest } }));
}

Given giveArtifacts(Call& call, const Item& item)
{
    // This book keeps its status as a number, where the books of units and skins have a text.
    constexpr int GAINED = 2;
    Given given{ item.count, enterInBook(call, "artifact_book", "artifact_master_id", item.id, GAINED) };
    for (int made = 0; made < item.count; ++made)
        given.rows.push_back(addArtifact(call, item.id));
    return given;
}

}

// A count of 0 or less changes nothing, so this can't be used to take. A skin counts as 1 whatever
// was asked, and experience as the part that was used.
Given give(Call& call, const Item& item)
{
    if (item.count <= 0)
        return {};
    switch (item.good) {
    case Good::Unit: return giveUnits(call, item);
    case Good::Artifact: return giveArtifacts(call, item);
    case Good::BikeSkin: return { 1, enterInBook(call, "bike_skin_book", "bike_skin_master_id", item.id, "gained") };
    case Good::Experience: return { addExperience(call, item.count) };
    default: return changeCount(call, item, item.count);
    }
}

void giveWhole(Call& call, const Item& item)
{
    // give makes single units without looking at the box, so their places are counted first: with
    // 98 held and room for 100, two pass and three are refused.
    const bool needsPlaces = item.good == Good::Unit && !isStacked(call.tables, item.id);
    const int held = static_cast<int>(call.player.rows("unit_box").size());
    require(!needsPlaces || held + item.count <= call.player.info().integer("max_number_of_units"), BOX_IS_FULL,
        "there is no place for the units");
    require(give(call, item).count == item.count, BOX_IS_FULL, "there is no room for it");
}

bool enterInUnitBook(Call& call, const std::string& unitMasterId)
{
    return enterInBook(call, "unit_book", "unit_master_id", unitMasterId, "gained");
}

// Works for goods with a purse; others are refused by getPurse. Stamina and raid cost regenerate
// in countHeld before they are compared.
void take(Call& call, const Item& item, int code)
{
    const Purse& purse = getPurse(item.good);
    const int held = countHeld(call, item.good, item.id);
    // A negative count would pass the next check and then raise what is held.
    require(item.count >= 0, BAD_REQUEST, "less than nothing is asked");
    require(item.count <= held, code != 0 ? code : purse.shortageCode, std::string("too little of ") + purse.countKey);
    if (item.count == 0)
        return;

    // The client takes any row of a stack, even an empty one, as proof that the player has it.
    if (item.good == Good::Unit && item.count == held) {
        call.sendDeletion(purse.section, call.player.find(purse.section, purse.idKey, item.id));
        call.player.remove(purse.section, purse.idKey, item.id);
    } else {
        changeCount(call, item, -item.count);
    }
}

// More than a query: for stamina and raid cost it writes the regenerated points into the player's
// row.
int countHeld(Call& call, Good good, const std::string& id)
{
    if (good == Good::Stamina)
        regenerateStamina(call);
    if (good == Good::RaidCost)
        regenerateRaidCost(call);
    const Purse& purse = getPurse(good);
    return findCount(call, purse, id).integer(purse.countKey);
}

// The items come in the order of REWARD_KEYS, not in that of the reward. A plain amount of 0 or
// less is left out.
std::vector<Item> readItems(const Row& reward)
{
    std::vector<Item> items;
    for (const auto& [key, good, idKey] : REWARD_KEYS) {
        if (!idKey && reward.integer(key) > 0)
            items.push_back({ good, reward.integer(key) });
        for (const Row& entry : idKey ? reward.list(key) : std::vector<Row>()) {
            // An entry is an object or a bare id: { "unit_master_id": "12", "count": 3 } is three
            // of unit 12, while "12" alone is one.
            const std::string id = entry.has(idKey) ? entry.text(idKey) : std::string(json::text(entry));
            const int count = entry.has("count") ? entry.integer("count") : 1;
            items.push_back({ good, count, id, entry.integer("level"), entry.integer("skill_level") });
        }
    }
    return items;
}

void giveAll(Call& call, const Row& reward)
{
    for (const Item& item : readItems(reward))
        give(call, item);
}

Row giveWhatFits(Call& call, const Item& item)
{
    return describeRest(item, item.count - give(call, item).count);
}

// The result tells only what fitted, not what went into the letter. Since reading a letter pays
// through giveAllOrPost, one that is opened while there is still no room leads to another with the
// new rest.
Given giveOrPost(Call& call, const Item& item)
{
    Given given = give(call, item);
    if (const Row rest = describeRest(item, item.count - given.count)) {
        rest.set("title", "There was no room for it");
        rest.set(
            "body", "You hold all that you can, so the rest waits here.\nOpen this letter when you have used some.");
        postMail(call, rest);
    }
    return given;
}

void giveAllOrPost(Call& call, const Row& reward)
{
    for (const Item& item : readItems(reward))
        giveOrPost(call, item);
}

void sendHeld(Call& call, const Row& reward)
{
    for (const Item& item : readItems(reward)) {
        // Artifacts and skins have no purse, and single units aren't in the stacks' section, so
        // these must be sorted out before getPurse. A good whose row doesn't exist sends nothing.
        if (item.good == Good::Artifact)
            call.send("artifact_box");
        else if (item.good == Good::BikeSkin)
            call.send("bike_skin_book", call.player.find("bike_skin_book", "bike_skin_master_id", item.id));
        else if (item.good == Good::Unit && !isStacked(call.tables, item.id))
            call.send("unit_box");
        else if (const Purse& purse = getPurse(item.good); const Row held = findCount(call, purse, item.id))
            call.send(purse.section, held);
    }
}

korvan::JsonPtr giveCommonReward(Call& call, const std::string& rewardMasterId)
{
    constexpr std::string_view PREFIX = "common_reward_";
    const Row reward = call.tables.find("common_reward", rewardMasterId);
    giveAllOrPost(call, reward);

    auto told = json::object();
    for (auto [key, value] : json::members(reward)) {
        // Tells "common_reward_units" as "units", for example. The amounts are those of the table,
        // even when a part of them went by letter.
        if (key != "id" && key != "description")
            json::set(told, key.starts_with(PREFIX) ? key.substr(PREFIX.size()) : key, value);
    }
    return told;
}

}
