/*
 * Reads the key count through a temporary record over the player's own row.
 */
#include "game/userdata/quests/QuestOpenKey.h"

namespace korvan {

int UserData::getQuestOpenKey() const
{
    return QuestOpenKey(findOwnRow(TYPE_QUEST_OPEN_KEY).get()).getCount();
}

}
