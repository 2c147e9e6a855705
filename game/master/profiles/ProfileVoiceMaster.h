/*
 * Gives the voice files of a profile from a packed row, in six lists by occasion, and counts them.
 * UnitProfileMaster uses the total to decide whether a profile has anything to play.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/units_rows.h"

namespace korvan {

// The voice files that a unit's profile offers for listening.
class ProfileVoiceMaster : public PackedRow<ProfileVoiceMaster, rows::ProfileVoice> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getVoiceActor() const { return row.voice_actor(); }
    std::vector<std::string> getBattleVoices() const { return row.battle_voices(); }
    std::vector<std::string> getSkillExecutionVoices() const { return row.skill_execution_voices(); }
    std::vector<std::string> getEnemyAppearanceVoices() const { return row.enemy_appearance_voices(); }
    std::vector<std::string> getLaboratoryVoices() const { return row.laboratory_voices(); }
    std::vector<std::string> getCommentVoices() const { return row.comment_voices(); }
    std::vector<std::string> getPassionVoices() const { return row.passion_voices(); }

    // Lists of 3, 2, 0, 1, 4 and 0 files give 10; a file in two lists counts twice. Each call
    // builds all six lists anew.
    size_t getVoiceCount() const
    {
        return getBattleVoices().size() + getSkillExecutionVoices().size() + getEnemyAppearanceVoices().size()
            + getLaboratoryVoices().size() + getCommentVoices().size() + getPassionVoices().size();
    }
};

}
