/*
 * Looks for what would keep a quest from starting or being fought as written: its stage, battles,
 * phases, difficulty and deck rule, in this order. The first fault of a quest ends the checks of
 * that quest, but not those of the others. The forms of enemies are checked on their own
 * afterwards, since they belong to skills and not to quests. All faults are thrown together at the
 * end.
 */
#include "content/builder/master/checkQuests.h"

#include "content/builder/source/Faults.h"
#include "game/battle/stages/StageCatalogue.h"
#include "game/master/row/JsonFields.h"

#include <fmt/format.h>

#include <algorithm>

namespace content {

using korvan::JsonFields;

namespace {

// One that weighs nothing is never drawn.
bool hasEnemies(const JsonFields& group)
{
    for (auto [id, weight] : korvan::json::members(group.value("enemy_map"))) {
        if (json_integer_value(weight) > 0)
            return true;
    }
    return false;
}

void checkStage(const SourceRow& quest, const SourceTable& roads)
{
    json_t* type = json_object_get(quest.value.get(), "stage_type");
    const long long stageId = json_integer_value(type);
    // Only a stage_type that is there has to be in the catalogue; without one the number reads as
    // 0.
    if (type && std::ranges::count(korvan::StageCatalogue::getStageIds(), stageId) == 0)
        quest.fail(fmt::format("there is no stage {}", stageId), "stage_type");
    // This stage takes its road from the background type, which therefore must be a key of
    // stage_step.
    if (stageId == korvan::StageCatalogue::GENERAL_STAGE_ID
        && !roads.contains(JsonFields(quest.value).text("general_background_type")))
        quest.fail(fmt::format("stage {} needs a general_background_type with a stage_step", stageId), "stage_type");
}

// A later battle without a road of its own is fought on the road before it.
void checkBattles(const SourceRow& quest, const SourceTable& groups)
{
    json_t* battles = json_object_get(quest.value.get(), "quest_battles");
    // Jansson returns null for an entry that isn't there, so this one test covers missing battles,
    // an empty list and a first battle without a stage.
    if (JsonFields(json_array_get(battles, 0)).text("stage_master_id").empty())
        quest.fail("a quest needs quest_battles, the first with a stage_master_id", "quest_battles");
    for (json_t* battle : korvan::json::items(battles)) {
        const auto group = groups.find(JsonFields(battle).text("enemy_group_master_id"));
        // Unlike the stage, the enemies aren't taken over from the battle before, so every battle
        // needs its own group.
        if (group == groups.end() || !hasEnemies(JsonFields(group->second.value)))
            quest.fail("a battle needs an enemy_group_master_id with enemies that weigh something", "quest_battles");
    }
}

// A run keeps all phases of its quest by their numbers, and fights them from the highest down to 1.
void checkPhases(const SourceRow& quest, const SourceTable& phases)
{
    int phasedBattles = 0;
    for (const JsonFields& battle : JsonFields(quest.value).objects("quest_battles")) {
        const auto ids = battle.texts("enemy_hp_phase_ids");
        std::vector<int> numbers;
        for (const std::string& id : ids)
            numbers.push_back(JsonFields(phases.at(id).value).integer("phase_num"));
        // Sorted, so that the row may list its phases in any order: 3, 1, 2 passes. A gap such as
        // 1, 3 fails at the 3, where 2 is expected, and a double such as 1, 1 at the second 1.
        std::ranges::sort(numbers);
        for (int expected = 1; const int number : numbers) {
            if (number != expected++)
                quest.fail("the phases of a battle are numbered from 1, which comes last", "enemy_hp_phase_ids");
        }
        phasedBattles += !ids.empty();
    }
    // Every battle with phases has a number 1, so those of two battles would collide in the run.
    if (phasedBattles > 1)
        quest.fail("only one battle of a quest can have phases", "enemy_hp_phase_ids");
}

// Strengthening others changes nothing.
void checkDifficulty(const SourceRow& quest, const SourceTable& difficulties, const SourceTable& groups)
{
    const auto chosen = difficulties.find(JsonFields(quest.value).text("quest_difficulty_master_id"));
    // A quest without a difficulty has nothing to compare.
    if (chosen == difficulties.end())
        return;
    // Looks for the enemy in the groups of all battles. It takes each group by at(), which relies
    // on checkBattles having found them all before.
    const auto isMet = [&](const std::string& enemyId) {
        const auto battles = JsonFields(quest.value).objects("quest_battles");
        return std::ranges::any_of(battles, [&](const JsonFields& battle) {
            return JsonFields(groups.at(battle.text("enemy_group_master_id")).value).object("enemy_map").has(enemyId);
        });
    };
    for (const auto& [number, level] : JsonFields(chosen->second.value).members("difficulty")) {
        const auto enemies = level.members("enemies");
        // One enemy that the quest has is enough: a level for 101 and 102 passes if only 102
        // appears. A level that lists no enemies passes too.
        if (!enemies.empty() && std::ranges::none_of(enemies, isMet, [](const auto& each) { return each.first; }))
            quest.fail(fmt::format("level {} of its difficulty strengthens none of its enemies", number),
                "quest_difficulty_master_id");
    }
}

// A rule that only others are made of has no "?".
void checkDeckRule(const SourceRow& quest, const MasterSources& sources)
{
    // The first table whose id the quest has decides, and the compound rule only counts without a
    // plain one. The fault goes to the rule's row, as the page is missing there and not in the
    // quest.
    for (const char* table : { "deck_rule", "deck_rule_compound" }) {
        const std::string id = JsonFields(quest.value).text(fmt::format("{}_master_id", table));
        if (id.empty())
            continue;
        const SourceRow& rule = sources.getTable(table).at(id);
        if (JsonFields(rule.value).text("help_path").empty())
            rule.fail("its \"?\" needs the page that \"help_path\" names");
        return;
    }
}

// A run has everything from the start that an enemy can turn into.
void checkForms(const SourceRow& skill, const SourceTable& enemies)
{
    // The first entry of the list is the enemy's id. A mode_change without any entry passes, and
    // other types may use the list for something else.
    json_t* form = json_array_get(json_object_get(skill.value.get(), "sub_value_string_list"), 0);
    const std::string id(korvan::json::text(form));
    if (JsonFields(skill.value).text("type").starts_with("mode_change") && form && !enemies.contains(id))
        skill.fail(fmt::format("there is no enemy \"{}\" to turn into", id), "sub_value_string_list");
}

}

void checkQuests(const MasterSources& sources)
{
    Faults faults;
    for (const auto& [id, quest] : sources.getTable("quest")) {
        // One gather() for all five keeps their order binding: when checkBattles throws,
        // checkDifficulty isn't reached with a group that doesn't exist.
        faults.gather([&] {
            checkStage(quest, sources.getTable("stage_step"));
            checkBattles(quest, sources.getTable("enemy_group"));
            checkPhases(quest, sources.getTable("enemy_hp_phase"));
            checkDifficulty(quest, sources.getTable("quest_difficulty"), sources.getTable("enemy_group"));
            checkDeckRule(quest, sources);
        });
    }
    for (const auto& [id, skill] : sources.getTable("enemy_skill"))
        faults.gather([&] { checkForms(skill, sources.getTable("enemy")); });
    faults.report();
}

}
