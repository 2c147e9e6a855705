#pragma once

#include "game/master/raids/bosses/RaidScoreMaster.h"
#include "game/master/row/PackedRow.h"
#include "game/master/row/Relations.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// What debuffs score against a boss. Of two rows for one debuff the first counts.
class RaidScoreGroupMaster : public PackedRow<RaidScoreGroupMaster, rows::RaidScoreGroup> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    // An id without a row leaves a null.
    const std::vector<std::shared_ptr<RaidScoreMaster>>& getRaidScoreMasterList() const { return scores; }

    bool haveScore(SkillComponentType debuff) const { return find(debuff) != nullptr; }
    int getScore(SkillComponentType debuff) const;

private:
    const RaidScoreMaster* find(SkillComponentType debuff) const;

    std::vector<std::shared_ptr<RaidScoreMaster>> scores = getEach<RaidScoreMaster>(row.raid_score_master_id_list());
};

}
