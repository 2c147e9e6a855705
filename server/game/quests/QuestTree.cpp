#include "server/game/quests/QuestTree.h"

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
        if (place.quest.get() == found.quest.get() && (!found.section || place.section.text("id") == sectionId))
            found = place;
    }
    return found;
}

}
