/*
 * Describes what a reward bundle holds: plain amounts, lists of ids, and nested rows for rewards
 * that need more than an id. The nested rows get classes of their own, which the bundle hands out
 * through its two child lists.
 */
#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/schema/home_rows.h"

namespace korvan {

// One entry of a bundle's unit list, with the level and skill level beside the count.
class CommonRewardUnit : public PackedRow<CommonRewardUnit, rows::CommonRewardUnit> {
public:
    using PackedRow::PackedRow;

    std::string getUnitMasterId() const { return row.unit_master_id(); }
    int getLevel() const { return row.level(); }
    int getSkillLevel() const { return row.skill_level(); }
    int getCount() const { return row.count(); }
};

// Like the unit entry, but a ticket has only an id and a count.
class CommonRewardGachaTicket : public PackedRow<CommonRewardGachaTicket, rows::CommonRewardGachaTicket> {
public:
    using PackedRow::PackedRow;

    std::string getGachaTicketMasterId() const { return row.gacha_ticket_master_id(); }
    int getCount() const { return row.count(); }
};

// A bundle of rewards that orders and stories name by id.
class CommonRewardMaster : public PackedRow<CommonRewardMaster, rows::CommonReward> {
public:
    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::string getDescription() const { return row.description(); }
    int getSc1() const { return row.sc1(); }
    int getSc2() const { return row.sc2(); }
    int getHc() const { return row.hc(); }
    // Bare ids with no count beside them, unlike the units and tickets.
    std::vector<std::string> getArtifactMasterIds() const { return row.artifact_master_ids(); }
    std::vector<std::string> getBikeSkinMasterIds() const { return row.bike_skin_master_ids(); }
    auto getCommonRewardUnits() const { return children<CommonRewardUnit>(row.common_reward_units()); }
    auto getCommonRewardGachaTickets() const
    {
        return children<CommonRewardGachaTicket>(row.common_reward_gacha_tickets());
    }
};

}
