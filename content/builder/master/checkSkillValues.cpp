#include "content/builder/master/checkSkillValues.h"

#include "content/builder/source/Faults.h"
#include "game/master/row/JsonFields.h"

#include <fmt/format.h>

namespace content {

namespace {

// A type, and the column without which the game passes it over. A value or a period of 0 is no such want: the effect
// still shows, takes its turn, and may end an earlier one of its kind.
constexpr struct {
    std::string_view table, type, column;
} NEEDS[] = {
    { "skill_component", "sphere_change", "target_element_list" },
    { "skill_component", "generate_af", "sub_value_string_list" },
    { "leader_skill_component", "buff_attack_ratably", "trigger_type" },
    { "leader_skill_component", "change_bgm", "sub_value_string_list" },
    { "leader_skill_component", "change_voice", "sub_value_string_list" },
};

}

void checkSkillValues(const MasterSources& sources)
{
    Faults faults;
    for (const auto& [table, type, column] : NEEDS) {
        for (const auto& [id, row] : sources.getTable(table)) {
            const korvan::JsonFields fields(row.value);
            const bool isBlank = fields.text(column).empty() && json_array_size(fields.value(column)) == 0;
            if (isBlank && fields.text("type") == type)
                faults.gather(
                    [&] { row.fail(fmt::format("\"{}\" does nothing without a \"{}\"", type, column), type); });
        }
    }
    faults.report();
}

}
