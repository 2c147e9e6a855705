/*
 * Finds the published decks of a quest by its ID. Ordinary and multi decks lie in separate tables,
 * so one lookup says nothing about the other.
 */
#include "game/userdata/quests/QuestDeckList.h"

namespace korvan {

std::shared_ptr<QuestDeckList> UserData::getQuestDeckList(const std::string& questId) const
{
    return toRecord<QuestDeckList>(findByIdentifier(TYPE_QUEST_DECK_LIST, questId));
}

std::shared_ptr<QuestDeckMultiList> UserData::getQuestDeckMultiList(const std::string& questId) const
{
    return toRecord<QuestDeckMultiList>(findByIdentifier(TYPE_QUEST_DECK_MULTI_LIST, questId));
}

}
