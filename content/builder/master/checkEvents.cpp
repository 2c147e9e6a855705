/*
 * Follows the ids from raid enemies and duels to their quests and checks that these can be ridden.
 * A raid's quest is reached directly, a duel's through its sections; both must be without a limit,
 * and a duel's also needs scores. Ids on the way from a duel are fetched with at, so those
 * sections and quests must exist.
 */
#include "content/builder/master/checkEvents.h"

#include "content/builder/source/Faults.h"
#include "game/master/row/JsonFields.h"

#include <algorithm>

namespace content {

using korvan::JsonFields;

namespace {

// Whoever has paid for a battle, or accepted a duel, may ride it.
void checkRide(const SourceRow& quest)
{
    if (!JsonFields(quest.value).text("quest_limit_master_id").empty())
        quest.fail("a raid's quest, and a duel's, can't have a limit of its own", "quest_limit_master_id");
}

void checkScore(const SourceRow& quest, const SourceTable& difficulties)
{
    const auto chosen = difficulties.find(JsonFields(quest.value).text("quest_difficulty_master_id"));
    // An unknown difficulty gives no levels, and so ends in the same fault as one without scores.
    const auto levels = chosen == difficulties.end() ? std::vector<std::pair<std::string, JsonFields>>()
                                                     : JsonFields(chosen->second.value).members("difficulty");
    const auto isScored = [](const JsonFields& level) { return !level.text("score_master_id").empty(); };
    // Emptiness is tested apart, because all_of holds for an empty list.
    if (levels.empty() || !std::ranges::all_of(levels, isScored, [](const auto& each) { return each.second; }))
        quest.fail("a duel's quest needs a quest_difficulty_master_id whose every level has a score_master_id",
            "quest_difficulty_master_id");
}

}

void checkEvents(const MasterSources& sources)
{
    const SourceTable& quests = sources.getTable("quest");
    Faults faults;
    for (const auto& [id, boss] : sources.getTable("raid_enemy_master")) {
        const auto quest = quests.find(JsonFields(boss.value).text("quest_id"));
        if (quest != quests.end())
            faults.gather([&] { checkRide(quest->second); });
    }
    for (const auto& [id, duel] : sources.getTable("death_party")) {
        for (const std::string& sectionId : JsonFields(duel.value).texts("sections")) {
            const JsonFields section(sources.getTable("section").at(sectionId).value);
            for (const std::string& questId : section.texts("quest_list")) {
                // Gathered one by one, so that a quest which breaks both rules shows both faults.
                faults.gather([&] { checkRide(quests.at(questId)); });
                faults.gather([&] { checkScore(quests.at(questId), sources.getTable("quest_difficulty")); });
            }
        }
    }
    faults.report();
}

}
