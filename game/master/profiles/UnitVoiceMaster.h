/*
 * Reads a unit's voice files from one packed row, with a list for each occasion in battle, gacha,
 * deck and growth. The getters hand the lists on as they are: choosing a file, and dealing with an
 * empty list, is left to the caller.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/units_rows.h"

namespace korvan {

// The voice files of a unit, by occasion.
class UnitVoiceMaster : public PackedRow<UnitVoiceMaster, rows::UnitVoice> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::vector<std::string> getNormalAttacks() const { return row.normal_attacks(); }
    std::vector<std::string> getDamages() const { return row.damages(); }
    std::vector<std::string> getSkillExecutions() const { return row.skill_executions(); }
    std::vector<std::string> getEnemyAppearances() const { return row.enemy_appearances(); }
    std::vector<std::string> getGachaAcquirements() const { return row.gacha_acquirements(); }
    std::vector<std::string> getDeckParticipations() const { return row.deck_participations(); }
    std::vector<std::string> getLevelUp() const { return row.level_up(); }
    // Reaching the top level and the top skill level have separate lists; neither is merged with
    // getLevelUp.
    std::vector<std::string> getMaxLevelAchievements() const { return row.max_level_achievements(); }
    std::vector<std::string> getMaxSkillLevelAchievements() const { return row.max_skill_level_achievements(); }
    std::vector<std::string> getFinishEvolutions() const { return row.finish_evolutions(); }
};

}
