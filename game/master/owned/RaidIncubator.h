#pragma once

#include "game/master/row/JsonFields.h"
#include "game/userdata/UserData.h"

namespace korvan {

// How far the player has brought one incubator of a raid.
class RaidIncubator : JsonFields {
public:
    using JsonFields::JsonFields;

    // Null for an incubator that the player hasn't started.
    static std::shared_ptr<RaidIncubator> get(const std::string& raidIncubatorMasterId)
    {
        const auto row =
            UserData::getInstance()->findByIdentifier(UserData::TYPE_RAID_INCUBATOR, raidIncubatorMasterId);
        return UserData::toRecord<RaidIncubator>(row);
    }

    std::string getRaidIncubatorMasterId() const { return text("raid_incubator_master_id"); }
    int getProgress() const { return integer("progress"); }
};

}
