#pragma once

#include "game/master/raids/bosses/RaidResistMaster.h"
#include "game/master/row/PackedRow.h"
#include "game/master/row/Relations.h"
#include "game/master/schema/raids_rows.h"

#include <optional>

namespace korvan {

// All that a boss withstands, as the battle asks for it. Of two rows that fit a question the first answers.
class RaidResistGroupMaster : public PackedRow<RaidResistGroupMaster, rows::RaidResistGroup> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    // An id without a row leaves a null.
    const std::vector<std::shared_ptr<RaidResistMaster>>& getRaidResistMasterList() const { return resists; }

    bool haveResist(ResistType type) const { return find(type) != nullptr; }
    bool haveResist(SkillComponentType debuff, ResistType type) const { return find(type, debuff) != nullptr; }

    // The value listed for a number of stacks. Beyond the highest listed it is the highest's, and otherwise 0.
    float getPileResistValue(SkillComponentType debuff, int stacks) const;

    // 1 without such a resistance.
    float getDebuffLimitValue(SkillComponentType debuff) const;
    float getRateDamageCutValue() const;

    // UNKNOWN and "" for a debuff that isn't converted.
    EnemySkillType getConvertEnemySkillType(SkillComponentType debuff) const;
    std::string getConvertSkillQavPath(SkillComponentType debuff) const;

private:
    const RaidResistMaster* find(ResistType type, std::optional<SkillComponentType> debuff = {}) const;

    std::vector<std::shared_ptr<RaidResistMaster>> resists =
        getEach<RaidResistMaster>(row.raid_resist_master_id_list());
};

}
