/*
 * Reads one enemy skill out of its packed row. Most getters go back to the row on each call and
 * hand out a fresh value, turning the row's kinds into enums through SkillUtil on the way. The two
 * sub-value lists differ: they are copied out of the row when the object is built, and their
 * setters replace those copies, so the row itself keeps what the table said.
 */
#pragma once

#include "game/master/elements/ElementUtil.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/enemies_rows.h"
#include "game/master/skills/vocabulary/SkillUtil.h"

namespace korvan {

// One skill of an enemy: what it does, how it is shown and how long the enemy waits before it.
class EnemySkillMaster : public PackedRow<EnemySkillMaster, rows::EnemySkill> {
public:
    // When the skill's story plays, against the camera's zoom.
    enum class NovelTimingType { BEFORE_ZOOM, AFTER_ZOOM, NONE };

    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getName() const { return row.name(); }
    std::string getDescriptsion() const { return row.description(); }
    EnemySkillType getType() const { return SkillUtil::convertToEnemySkillType(row.type()); }
    int getWait() const { return static_cast<int>(row.wait()); }
    float getValue() const { return row.value(); }
    SkillValueType getValueType() const { return SkillUtil::convertToSkillValueType(row.value_type()); }
    float getPeriod() const { return row.period(); }
    SkillPeriodType getPeriodType() const { return SkillUtil::convertToPeriodType(row.period_type()); }
    SkillTargetType getTargetType() const { return SkillUtil::convertToTargetType(row.target_type()); }
    auto getTargetElementList() const { return ElementUtil::getElementsFromFbsElements(row.target_element_list()); }
    std::vector<std::string> getTargetRaceMasterIdList() const { return row.target_race_master_id_list(); }
    std::string getBuffType() const { return row.buff_type(); }
    SkillEffectType getEffectType() const { return SkillUtil::convertToEffectType(row.effect_type()); }
    // Like the other path lists, this builds a new vector per call. Keep the result in a variable
    // before taking iterators, because begin and end from two calls belong to different vectors.
    std::vector<std::string> getQavPathList() const { return row.qav_path_list(); }
    std::vector<std::string> getParticlePathList() const { return row.particle_path_list(); }
    std::vector<std::string> getQavSubjectPathList() const { return row.qav_subject_path_list(); }
    std::vector<std::string> getParticleSubjectPathList() const { return row.particle_subject_path_list(); }
    std::vector<std::string> getQavBulletPathList() const { return row.qav_bullet_path_list(); }
    std::vector<std::string> getParticleBulletPathList() const { return row.particle_bullet_path_list(); }
    std::vector<std::string> getQavTargetPathList() const { return row.qav_target_path_list(); }
    std::vector<std::string> getParticleTargetPathList() const { return row.particle_target_path_list(); }
    std::vector<std::string> getSoundPathList() const { return row.sound_path_list(); }
    std::string getEnemyVoicePath() const { return row.enemy_voice_path(); }
    std::string getNovelId() const { return row.novel_id(); }

    NovelTimingType getNovelTimingType() const
    {
        // Any text other than the two known ones, an empty one included, comes out as NONE.
        if (row.novel_timing_type() == "before_zoom")
            return NovelTimingType::BEFORE_ZOOM;
        return row.novel_timing_type() == "after_zoom" ? NovelTimingType::AFTER_ZOOM : NovelTimingType::NONE;
    }

    // The reference points at this object's own copy, so a later setSubValueList changes what the
    // holder sees and invalidates iterators into it.
    const std::vector<float>& getSubValueList() const { return subValues; }
    void setSubValueList(std::vector<float> values) { subValues = std::move(values); }
    const std::vector<std::string>& getSubValueStringList() const { return subValueStrings; }
    void setSubValueStringList(std::vector<std::string> values) { subValueStrings = std::move(values); }

private:
    // These initializers also run for the constructors inherited from PackedRow. They may read the
    // row because the base class is built before the members.
    std::vector<float> subValues = row.sub_value_list();
    std::vector<std::string> subValueStrings = row.sub_value_string_list();
};

}
