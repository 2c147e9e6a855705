#include "content/builder/master/checkSkillValues.h"

#include "content/builder/master/skillKinds.h"
#include "content/builder/source/Faults.h"
#include "game/master/row/JsonFields.h"

#include <fmt/format.h>

#include <algorithm>

namespace content {

namespace {

using korvan::JsonFields;

// A column without which some types do nothing. A word stands for all types that begin with it.
struct Need {
    std::string_view column;
    Words types;
};

using Needs = std::vector<Need>;

// A change of spheres, or of what they are worth, and a death timer do something in their first moment.
const Words LASTING = { "buff_attack", "buff_heal", "buff_damage_cut", "buff_combo", "buff_chain_up", "buff_critical",
    "buff_normal_attack_speed", "buff_skill_recharge", "buff_tripleattack", "self_blind", "self_poison",
    "self_chain_lock", "self_attack_down", "self_damage_up", "self_heal_down", "blind", "debuff_" };

const Words LASTING_OF_ENEMIES = { "debuff_", "blind", "poison", "chain_lock", "skill_lock", "def_plus", "damage_limit",
    "shield", "attack_up", "critical_ratio_up", "haste", "counter_attack", "regen" };

const Needs OF_UNITS = {
    { "target_element_list", { "sphere_change", "buff_agility", "field_element" } },
    { "sub_value_string_list", { "generate_af" } },
    { "sub_value_list", { "buff_combo_start" } },
    { "value",
        { "heal_", "risk_damage", "item_chain", "item_skill_wait_down", "item_soul_gauge_up", "buff_heal",
            "buff_combo_value", "buff_combo_limit", "buff_critical_ratio", "buff_skill_recharge",
            "buff_chain_up_attack", "self_blind", "self_poison", "blind", "debuff_poison", "debuff_lightning",
            "debuff_critical_ratio" } },
    { "period_type", LASTING },
    { "period", LASTING },
    { "period", { "field_" } },
};

const Needs OF_ENEMIES = {
    { "target_element_list", { "field_element" } },
    { "sub_value_string_list", { "stage_parts" } },
    { "sub_value_list", { "skill_lock", "counter_attack", "def_plus" } },
    { "value",
        { "attack_", "heal_", "chain_down", "skill_wait_up", "max_hp_limit", "blind", "poison", "def_plus",
            "critical_ratio_up", "counter_attack", "regen" } },
    { "period_type", LASTING_OF_ENEMIES },
    { "period", LASTING_OF_ENEMIES },
    { "period", { "field_" } },
};

const Needs OF_LEADERS = {
    { "sub_value_string_list", { "change_bgm", "change_voice" } },
    { "sub_value_list", { "buff_attack_ratably" } },
    { "value", { "buff_max_hp_fix", "last_leaf", "regen", "heal_sphere" } },
};

const struct {
    std::string_view table;
    const Needs& needs;
    std::string_view parts = ""; // the list of effects that a row of the older form lacks
} TABLES[] = {
    { "skill_component", OF_UNITS },
    { "skill", OF_UNITS, "skill_component_master_id_list" },
    { "enemy_skill", OF_ENEMIES },
    { "leader_skill_component", OF_LEADERS },
    { "leader_skill", OF_LEADERS, "leader_skill_component_list" },
};

// The row, and the levels that hold the numbers of a unit's effect.
using Effect = std::vector<JsonFields>;

Effect readEffect(const SourceRow& row, const SourceTable& growths)
{
    Effect effect{ JsonFields(row.value) };
    if (const auto growth = growths.find(effect.front().text("skill_power_growth_master_id"));
        growth != growths.end()) {
        for (const auto& [level, numbers] : JsonFields(growth->second.value).members("level_table"))
            effect.push_back(numbers);
    }
    return effect;
}

// A field counts only seconds, and else stays for good.
bool countsPeriod(const JsonFields& row)
{
    const std::string periodType = row.text("period_type");
    return periodType == "second" || (periodType == "action" && !row.text("type").starts_with("field_"));
}

bool has(const Effect& effect, std::string_view column)
{
    const JsonFields& row = effect.front();
    if (column == "period_type")
        return countsPeriod(row) || row.text(column) == "forever";
    if (column == "period" && !countsPeriod(row))
        return true;
    return std::ranges::any_of(effect, [&](const JsonFields& fields) {
        return fields.number(column) != 0 || json_array_size(fields.value(column)) > 0;
    });
}

void checkEffect(const SourceRow& row, const Effect& effect, const Needs& needs)
{
    const std::string type = effect.front().text("type");
    const auto isMeant = [&](std::string_view start) { return type.starts_with(start); };
    for (const auto& [column, types] : needs) {
        if (std::ranges::any_of(types, isMeant) && !has(effect, column))
            row.fail(fmt::format("\"{}\" does nothing without a \"{}\"", type, column), type);
    }
}

}

void checkSkillValues(const MasterSources& sources)
{
    Faults faults;
    for (const auto& [table, needs, parts] : TABLES) {
        for (const auto& [id, row] : sources.getTable(table)) {
            const Effect effect = readEffect(row, sources.getTable("skill_power_growth"));
            const bool tellsStory = !effect.front().text("novel_id").empty();
            if (!tellsStory && json_array_size(effect.front().value(parts)) == 0)
                faults.gather([&] { checkEffect(row, effect, needs); });
        }
    }
    faults.report();
}

}
