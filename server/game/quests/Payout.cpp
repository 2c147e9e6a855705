/*
 * Turns what the run's record holds under "drawn" into goods of the player, and lists them in the
 * answer. payWin first pays what a guest gets as well: enemies, boxes, bike parts and special
 * rewards. Only a player who has a book for the quest goes on to clearQuest, with the first clear,
 * the missions and the quests that open next. noteLoss pays nothing; it marks the book and opens
 * quests that wait for a loss.
 */
#include "server/game/quests/Payout.h"

#include "server/game/Schedules.h"
#include "server/game/goods/Goods.h"
#include "server/game/goods/Units.h"
#include "server/game/quests/Bonuses.h"
#include "server/game/quests/QuestBooks.h"

#include <fmt/format.h>

namespace server {

namespace {

// The lists of the answer that name a unit: one for those with a row of their own, one for those in a stack.
struct UnitLists {
    const char* units;
    const char* materials;
};

constexpr UnitLists DROPS{ "drop_unit_list", "drop_material_list" };
constexpr UnitLists SPECIAL_REWARDS{ "special_reward", "special_material_reward" };
constexpr UnitLists MISSION_REWARDS{ "mission_unit_list", "mission_material_list" };

void listUnits(Call& call, const Item& item, const Given& given, UnitLists lists)
{
    // Mission items may be goods of other kinds, which these lists don't show.
    if (item.good != Good::Unit)
        return;
    for (const Row& row : given.rows) {
        auto entry = json::object({ { "unit_master_id", item.id }, { "first_gained", given.isFirst } });
        // A unit in a stack has no row of its own to point to, so its entry goes without an id.
        if (!given.isStacked)
            json::set(entry, "id", row.text(unit::ID));
        call.answer.append(given.isStacked ? lists.materials : lists.units, entry);
    }
}

void giveAndList(Call& call, const Item& item, UnitLists lists)
{
    listUnits(call, item, give(call, item), lists);
}

Item readUnit(const Row& reward)
{
    // A missing reward becomes an item with a count of 0, so callers may pass a field that was
    // never set, as payFirstClear does with "clear_unit".
    return { Good::Unit, reward ? 1 : 0, reward.text("unit_master_id"), reward.integer("level"),
        reward.integer("skill_level") };
}

void payEnemies(Call& call, const Run& run)
{
    const std::vector<Row> enemies = run.record.list("drawn.enemy_list");
    // Adds up one yield over the enemies, so that a bonus is applied once to the total and not to
    // each enemy.
    const auto sum = [&](const char* yield) {
        int total = 0;
        for (const Row& enemy : enemies)
            total += enemy.integer(yield);
        return total;
    };
    const korvan::RunBonuses bonuses = findBonuses(call, run);
    const int sc1 = sum("sc1");
    // getBonusSc1 returns only the extra part, which is added to the sum, while withUserBonus and
    // withUnitBonus return the whole amount.
    give(call, { Good::Sc1, sc1 + bonuses.getBonusSc1(sc1) });
    give(call, { Good::Experience, bonuses.withUserBonus(sum("user_experience")) });
    // The experience isn't shared out: with a sum of 300, each member of the deck gets 300 and the
    // bonus on it.
    for (const Row& member : getMembers(call.player, run.record.object("deck")))
        addUnitExperience(call, member, bonuses.withUnitBonus(sum("unit_experience")));

    for (const Row& enemy : enemies) {
        if (const Row drop = enemy.object("drop_unit"))
            giveAndList(call,
                { Good::Unit, 1, drop.text(unit::MASTER_ID), drop.integer(unit::LEVEL),
                    drop.integer(unit::SKILL_LEVEL) },
                DROPS);
    }
}

// Some roads have spare parts for bikes lying about.
void payBikeParts(Call& call, const Run& run)
{
    constexpr std::pair<Good, const char*> KINDS[] = { { Good::MainParts, "bike_main_parts" },
        { Good::SubParts, "bike_sub_parts" } };
    const Row found = call.world.ownTables.find("quest_bike_parts", run.getQuestId());
    for (const auto& [good, kind] : KINDS) {
        // The same name serves the table and the answer: "bike_main_parts" leads to
        // "bike_main_parts_master_id" and "bike_main_parts_count".
        const std::string idKey = fmt::format("{}_master_id", kind);
        const std::string id = found.text(idKey);
        if (id.empty())
            continue;
        const Given given = give(call, { good, 1, id });
        call.answer.append("quest_reward",
            json::object({ { "type", kind }, { idKey, id }, { fmt::format("{}_count", kind), 1 },
                { "first_gained", given.isFirst } }));
    }
}

void payBoxes(Call& call, const Run& run)
{
    const std::vector<Row> boxes = run.record.list("drawn.treasure_box_list");
    const std::vector<int> gained = call.params.integers("gained_treasure_box_list");
    // Goes through the drawn boxes and not through the indexes of the request, so a repeated index
    // pays once and one out of range pays nothing. With three boxes, a list of 1, 1 and 7 pays
    // only the second box.
    for (int index = 0; index < std::ssize(boxes); ++index) {
        if (std::ranges::count(gained, index) > 0)
            giveAll(call, boxes[index]);
    }
}

// Pays what nameFirstClearRewards wrote at the start. Most of the fields may be missing there, and
// then stand for a count of 0 or an empty list.
void payFirstClear(Call& call, const Row& drawn)
{
    give(call, { Good::Hc, drawn.integer("clear_hc") });
    give(call, { Good::Kioku, drawn.integer("clear_kioku") });
    giveOrPost(call, readUnit(drawn.object("clear_unit")));
    const Row ticket = drawn.object("clear_gacha_ticket");
    give(call, { Good::GachaTicket, ticket.integer("count"), ticket.text("gacha_ticket_master_id") });
    for (const std::string& id : drawn.texts("clear_bike_skin_master_ids"))
        give(call, { Good::BikeSkin, 1, id });
}

// Those that were open when the run began, as the device shows them.
void payMissions(Call& call, const Run& run, const Row& questBook)
{
    // What is met with a strong supporter's help doesn't count.
    if (run.record.flag("has_strong_supporter"))
        return;
    for (const std::string& id : run.findTerms(call.tables).texts("quest_mission_master_ids")) {
        const Row mission = call.tables.find("quest_mission", id);
        // A mission has to be claimed by the request, be new to the book and have been on schedule
        // at the start of the run. One that ends during the ride still pays.
        if (!call.params.lists("cleared_mission_list", id) || questBook.lists(book::MISSIONS, id)
            || !isOnSchedule(call.tables, mission, run.record.time("started_at")))
            continue;
        // Noted inside the loop, so an id that the terms name twice is found in the book the
        // second time and isn't paid again.
        questBook.append(book::MISSIONS, id);
        for (const Item& item : readItems(mission))
            listUnits(call, item, giveOrPost(call, item), MISSION_REWARDS);
    }
}

void recordDifficulty(Call& call, const Run& run)
{
    constexpr char SECTION[] = "quest_difficulty_achievement";
    if (!run.findDifficulty(call.tables))
        return;
    const Row achieved = call.player.open(SECTION, "quest_id", run.getQuestId());
    achieved.set("user_id", call.player.id);
    achieved.set("scenario_id", run.place.scenario.text("id"));
    achieved.set("section_id", run.place.section.text("id"));
    // An easier clear doesn't lower the record: after difficulty 3, a clear at 1 leaves 3.
    achieved.set("cleared_difficulty", std::max(achieved.integer("cleared_difficulty"), run.getDifficulty()));
    call.send(SECTION, achieved);
}

// The client takes the first new book of the answer for the way on, so the quest's own next ones come first.
void clearQuest(Call& call, const Run& run, const Row& questBook)
{
    // Has to come before markBook, which makes isCleared true for this place and would hide the
    // first clear. The check is repeated here because the quest may have been cleared since the
    // rewards were drawn.
    if (!isCleared(call.player, run.place))
        payFirstClear(call, run.record.object("drawn"));
    payMissions(call, run, questBook);
    markBook(call, run.place, book::CLEARED);
    countPlay(call, run.place.quest, "clear");
    // Asks for the status of the quest itself, not of this place. Difficulty and next quests are
    // skipped when only the memory is cleared.
    if (!isCleared(call.player, run.getQuestId()))
        return; // a memory leads nowhere that the quest itself hasn't yet
    recordDifficulty(call, run);
    for (const std::string& id : run.place.quest.texts("next_quest_master_ids"))
        openQuest(call, id);
    openReachedQuests(call);
}

}

void payWin(Call& call, const Run& run)
{
    // These lists are in the answer even when nothing is added to them.
    for (const char* list : { DROPS.units, DROPS.materials, SPECIAL_REWARDS.units, SPECIAL_REWARDS.materials,
             MISSION_REWARDS.units, "quest_reward" })
        call.answer.set(list, json::array());

    payEnemies(call, run);
    payBoxes(call, run);
    payBikeParts(call, run);
    for (const Row& reward : run.record.list("drawn.special_reward"))
        giveAndList(call, readUnit(reward), SPECIAL_REWARDS);

    // A guest may ride ahead of the guest's own progress, but doesn't get there by it.
    if (const Row questBook = findBook(call.player, run.getQuestId()))
        clearQuest(call, run, questBook);
}

void noteLoss(Call& call, const Run& run)
{
    // A guest's loss of a quest that isn't open to the guest leaves no mark and opens nothing.
    if (!findBook(call.player, run.getQuestId()))
        return;
    // A cleared quest stays cleared, but its loss still goes on to the triggers below.
    markBook(call, run.place, book::PLAYED);
    if (run.place.isMemory())
        return;
    for (const Row& trigger : call.tables.all("specific_quest_trigger")) {
        if (trigger.text("trigger_type") != "lose_quest" || trigger.text("action_type") != "open_quest"
            || !trigger.lists("trigger_value", run.getQuestId()))
            continue;
        // One trigger may wait for several quests and open several; openQuest passes over those
        // that are open already.
        for (const std::string& id : trigger.texts("action_value"))
            openQuest(call, id);
    }
}

}
