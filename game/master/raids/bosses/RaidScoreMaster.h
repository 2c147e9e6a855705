#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"
#include "game/master/skills/vocabulary/SkillUtil.h"

namespace korvan {

// The score for landing one type of debuff on a boss.
class RaidScoreMaster : public PackedRow<RaidScoreMaster, rows::RaidScore> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    SkillComponentType getDebuffSkillType() const { return debuff; }
    int getScore() const { return row.score(); }

private:
    SkillComponentType debuff = SkillUtil::convertToComponentType(row.debuff_skill_type());
};

}
