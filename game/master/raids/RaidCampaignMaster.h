#pragma once

#include "game/master/Vocabulary.h"
#include "game/master/raids/weighRaidCost.h"
#include "game/master/row/PackedRow.h"
#include "game/master/schema/raids_rows.h"

namespace korvan {

// A campaign inside some raids: cheaper battles, better luck with the incubator, or boost time.
class RaidCampaignMaster : public PackedRow<RaidCampaignMaster, rows::RaidCampaign> {
public:
    enum Type { NONE, COST, INCUBATOR, BOOST_TIME };

    static constexpr Word<Type> TYPES[] = {
        { "cost", COST },
        { "incubator", INCUBATOR },
        { "boost_time", BOOST_TIME },
    };

    // No campaign makes a battle cheaper than this.
    static constexpr int MIN_RAID_COST = LOWEST_RAID_COST;

    using PackedRow::PackedRow;

    std::string getId() const { return row.id(); }
    std::vector<std::string> getScheduleIdList() const { return row.schedule_id_list(); }
    std::vector<std::string> getRaidEventIdList() const { return row.raid_event_id_list(); }
    float getRaidCostWeight() const { return row.raid_cost_weight(); }
    float getBigSuccessWeight() const { return row.big_success_weight(); }
    float getSuperBigSuccessWeight() const { return row.super_big_success_weight(); }
    std::string getBoostStageFeverMasterId() const { return row.boost_stage_fever_master_id(); }
    std::string getDescription() const { return row.description(); }
    Type getType() const;

    // The campaigns of a type that run in a raid now, the highest id first; and the first of them, or null.
    static std::vector<std::shared_ptr<RaidCampaignMaster>> getEnableCampaigns(
        const std::string& raidEventId, Type type);
    static std::shared_ptr<RaidCampaignMaster> getEnableCampaign(const std::string& raidEventId, Type type);
    // What a battle of the raid costs now, when it costs so much without a campaign.
    static int getPrice(const std::string& raidEventId, int cost);

    // Boost time holds for all raids. Unlike the others, it never runs without a schedule.
    static std::shared_ptr<RaidCampaignMaster> getValidBoostTimeCampaign();
    static bool isBoostTime() { return getValidBoostTimeCampaign() != nullptr; }
};

}
