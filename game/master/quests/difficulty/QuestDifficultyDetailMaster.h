/*
 * Describes one level of a quest's difficulty and leads from it to its message and to the enemy
 * changes it brings. QuestDifficultyMaster builds these objects from the nested entries of its own
 * row, so a level is reached through that master and not by an id lookup.
 */
#pragma once

#include "game/master/enemies/EnhanceEnemyMaster.h"
#include "game/master/quests/difficulty/QuestDifficultyMessageMaster.h"
#include "game/master/row/JsonRow.h"

namespace korvan {

// One level of difficulty of a quest.
class QuestDifficultyDetailMaster : public NestedJsonRow<QuestDifficultyDetailMaster> {
public:
    using NestedJsonRow::NestedJsonRow;

    std::string getId() const { return text("id"); }
    int getDifficulty() const { return integer("difficulty"); }
    std::string getScoreMasterId() const { return text("score_master_id"); }
    std::string getMessageMasterId() const { return text("message_master_id"); }
    std::string getEpilogueNovelMasterId() const { return text("epilogue_novel_master_id"); }
    std::vector<std::string> getSpecialRewardUnitMasterIds() const
    {
        return texts("special_reward_unit_master_ids", ONLY_TEXTS);
    }
    auto getQuestDifficultyMessage() const { return QuestDifficultyMessageMaster::get(getMessageMasterId()); }

    // Null for an enemy that this level leaves as it is.
    auto getEnhanceEnemyMasterByEnemyMasterId(const std::string& enemyId) const
    {
        // The enemy's id becomes one step of a dotted path: for "e1" the text is read at
        // "enemies.e1.enhance_enemy_master_id".
        return EnhanceEnemyMaster::get(text("enemies." + enemyId + ".enhance_enemy_master_id"));
    }
};

}
