/*
 * Checks that the player has cleared a quest, and then the difficulty if one is asked for.
 */
#include "game/master/shops/rings/RingShopItemQuestCondition.h"

#include "game/userdata/UserData.h"
#include "game/userdata/rows/RowFields.h"

namespace korvan {

bool RingShopItemQuestCondition::isMet() const
{
    const UserData* player = UserData::getInstance();
    if (!player->isQuestCleared(row.quest_master_id()))
        return false;

    const RowFields achievement(
        player->findByIdentifier(UserData::TYPE_QUEST_DIFFICULTY_ACHIEVEMENT, row.quest_master_id()));
    // A difficulty below 1 asks for the clear alone. With 2 asked, 3 passes and 1 fails.
    return row.difficulty() < 1 || achievement.integer("cleared_difficulty") >= row.difficulty();
}

}
