/*
 * Describes one possible reward of a raid battle. The row's word for the kind becomes an enum
 * through the word table, and units and raid items are looked up by id at each call.
 */
#pragma once

#include "game/master/Vocabulary.h"
#include "game/master/raids/RaidItemMaster.h"
#include "game/master/row/PackedRow.h"
#include "game/master/row/Relations.h"
#include "game/master/schema/raids_rows.h"
#include "game/master/units/UnitMaster.h"

namespace korvan {

// One thing that a raid battle may earn.
class RaidRewardMaster : public PackedRow<RaidRewardMaster, rows::RaidReward> {
public:
    // `OTHER_REWARD` has no word in `TYPES`; it is what a word missing there turns into.
    enum RaidRewardType { UNIT, RAID_ITEM, RAID_POINT, OTHER_REWARD };

    static constexpr Word<RaidRewardType> TYPES[] = {
        { "unit", UNIT },
        { "raid_item", RAID_ITEM },
        { "raid_point", RAID_POINT },
    };

    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    int getLotteryRate() const { return row.lottery_rate(); }
    RaidRewardType getRewardType() const { return convertToRaidRewardType(row.reward_type()); }
    int getCount() const { return row.count(); }
    // Neither this nor `getRaidItemMaster` checks the reward type, so callers choose between them
    // by `getRewardType`.
    auto getUnitMaster() const { return getNamed<UnitMaster>(row.unit_master_id()); }
    auto getRaidItemMaster() const { return getNamed<RaidItemMaster>(row.raid_item_master_id()); }

    static RaidRewardType convertToRaidRewardType(std::string_view text) { return valueOf(TYPES, text, OTHER_REWARD); }
};

}
