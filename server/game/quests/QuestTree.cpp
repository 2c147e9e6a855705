/*
 * Flattens the tree of scenarios, chapters, sections and quests into places, each holding a quest
 * and its three parents. A quest that hangs in several sections yields several places, and
 * findQuest picks one of them.
 */
#include "server/game/quests/QuestTree.h"

#include "game/master/story/ScenarioMaster.h"

namespace server {

namespace {

std::vector<Row> getChildren(Tables& tables, const Row& parent, const std::string& type)
{
    std::vector<Row> children;
    for (const std::string& id : parent.texts(type + "_list"))
        children.push_back(tables.find(type, id));
    return children;
}

}

bool QuestPlace::isMemory() const
{
    return scenario.text("id") == korvan::ScenarioMaster::QUEST_MEMORY_SCENARIO_ID;
}

std::vector<QuestPlace> listQuests(Tables& tables)
{
    std::vector<QuestPlace> places;
    for (const Row& scenario : tables.all("scenario")) {
        for (const Row& chapter : getChildren(tables, scenario, "chapter")) {
            for (const Row& section : getChildren(tables, chapter, "section")) {
                for (const Row& quest : getChildren(tables, section, "quest"))
                    places.push_back({ quest, section, chapter, scenario });
            }
        }
    }
    return places;
}

QuestPlace findQuest(Tables& tables, const std::string& questId, const std::string& sectionId)
{
    QuestPlace found{ tables.find("quest", questId) };
    for (const QuestPlace& place : listQuests(tables)) {
        // Compares the rows by the JSON they point to, not by their content.
        if (place.quest.get() != found.quest.get())
            continue;
        if (place.section.text("id") == sectionId)
            return place;
        // Replaces what was found only while it has no section or is a memory. The first ordinary
        // place therefore stays, and a memory is returned only when there is nothing else or its
        // section was named.
        if (!found.section || found.isMemory())
            found = place;
    }
    return found;
}

}
