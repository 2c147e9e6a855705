#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"
#include "game/master/skills/vocabulary/SkillUtil.h"

namespace korvan {

enum class ResistType {
    PERFECT_RESIST,
    PILE_RESIST, // a value for each number of times that the debuff is stacked
    CONVERT_SKILL, // the debuff turns into a skill of the boss's own
    DEBUFF_LIMIT,
    PENETRATE_DAMAGE_CUT,
    RATE_DAMAGE_CUT,
    OTHER_RESIST,
};

// One way in which a boss withstands a debuff or a kind of damage.
class RaidResistMaster : public PackedRow<RaidResistMaster, rows::RaidResist> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getName() const { return row.name(); }
    std::string getDescription() const { return row.description(); }
    ResistType getResistType() const { return type; }
    SkillComponentType getDebuffSkillType() const { return debuff; }
    EnemySkillType getConvertSkillType() const { return SkillUtil::convertToEnemySkillType(row.convert_skill_type()); }
    int getCount() const { return row.count(); }
    float getValue() const { return row.value(); }
    std::string getConvertSkillQavPath() const { return row.convert_skill_qav_path(); }
    bool getVisible() const { return row.visible(); }

    static ResistType convertToResistType(std::string_view text);

private:
    ResistType type = convertToResistType(row.resist_type());
    SkillComponentType debuff = SkillUtil::convertToComponentType(row.debuff_skill_type());
};

}
