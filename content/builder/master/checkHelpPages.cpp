/*
 * Makes sure that every "?" leads to a page, first in the tables that carry their own path, then
 * for the deck rule of each quest. Each row is checked inside gather(), so a bad row doesn't hide
 * the next, and report() comes last to throw for all of them together.
 */
#include "content/builder/master/checkHelpPages.h"

#include "content/builder/source/Faults.h"
#include "game/master/row/JsonFields.h"

#include <fmt/format.h>

namespace content {

using korvan::JsonFields;

namespace {

constexpr struct {
    const char* table;
    const char* field;
} HELPED[] = {
    { "ranking", "help_path" },
    { "death_party", "help_path" },
    { "ring_shop", "help_path" },
    { "raid_idea_master", "help_html_path" },
};

void checkPage(const SourceRow& row, const char* field)
{
    if (JsonFields(row.value).text(field).empty())
        row.fail(fmt::format("its \"?\" needs the page that \"{}\" names", field));
}

// A rule that only others are made of has no "?".
void checkDeckRule(const JsonFields& quest, const MasterSources& sources)
{
    // The first id that the quest has decides: with a deck_rule_master_id, its
    // deck_rule_compound_master_id isn't looked at.
    for (const char* table : { "deck_rule", "deck_rule_compound" }) {
        const std::string id = quest.text(fmt::format("{}_master_id", table));
        if (!id.empty())
            return checkPage(sources.getTable(table).at(id), "help_path");
    }
}

}

void checkHelpPages(const MasterSources& sources)
{
    Faults faults;
    for (const auto& [table, field] : HELPED) {
        for (const auto& [id, row] : sources.getTable(table))
            faults.gather([&] { checkPage(row, field); });
    }
    // Goes by way of the quests, since only a rule that a quest names itself shows a "?".
    for (const auto& [id, quest] : sources.getTable("quest"))
        faults.gather([&] { checkDeckRule(JsonFields(quest.value), sources); });
    faults.report();
}

}
