/*
 * Describes an effect in a raid battle: its kind, its strength, and the race, rarity or element it
 * concerns. The kind is stored as a word and converted at each call.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// An effect in a raid battle, for the units of a race, rarity or element.
class RaidAttributeMaster : public PackedRow<RaidAttributeMaster, rows::RaidAttribute> {
public:
    // The numbers have a gap: DAMAGE_LIMIT is 2, RAID_POINT_UP is set to 4, and ITEM_DROP_RATE_UP
    // and OTHER_ATTRIBUTE follow as 5 and 6. No name stands for 3, so don't loop over the range or
    // use it as a dense index.
    enum RaidAttributeType {
        CHAIN_RATE,
        SKILL_WAIT_DOWN,
        DAMAGE_LIMIT,
        RAID_POINT_UP = 4,
        ITEM_DROP_RATE_UP,
        OTHER_ATTRIBUTE
    };

    using PackedRow::PackedRow;

    std::string getName() const { return row.name(); }
    std::string getDescription() const { return row.description(); }
    RaidAttributeType getAttributeType() const { return convertToRaidAttributeType(row.attribute_type()); }
    std::string getUnitRaceMasterId() const { return row.unit_race_master_id(); }
    int getUnitRarity() const { return row.unit_rarity(); }
    std::string getUnitElement() const { return row.unit_element(); }
    float getValue() const { return row.value(); }

    static RaidAttributeType convertToRaidAttributeType(std::string_view text);
};

}
