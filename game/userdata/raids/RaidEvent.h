/*
 * Indexes a raid's spots by their master id when the record is built, so that a spot is found
 * without searching the row.
 */
#pragma once

#include "game/userdata/raids/RaidEncounter.h"
#include "game/userdata/rows/UserRow.h"

namespace korvan {

// The player's spots in one raid.
class RaidEvent : public UserRow<RaidEvent, UserData::TYPE_RAID_EVENT> {
public:
    class Spot : public RaidEncounter {
    public:
        using RaidEncounter::RaidEncounter;

        bool getIsStarted() const { return flag("is_started"); }
    };

    explicit RaidEvent(json_t* row)
        : UserRow(row)
    {
        // If two entries share a spot id, emplace keeps the first and ignores the later one.
        for (const auto& spot : children<Spot>("spot_list"))
            spots.emplace(spot->getRaidSpotMasterId(), spot);
    }

    std::string getRaidEventMasterId() const { return text("raid_event_master_id"); }
    std::shared_ptr<Spot> getSpot(const std::string& spotMasterId) const
    {
        // Null for a spot that the row doesn't list; at() alone would throw.
        return spots.contains(spotMasterId) ? spots.at(spotMasterId) : nullptr;
    }

    std::unordered_map<std::string, std::shared_ptr<Spot>> spots; // by spot master id
};

}
