#pragma once

#include "game/master/row/JsonFields.h"
#include "game/userdata/UserData.h"

namespace korvan {

// How many battles the player has fought in one raid.
class RaidBattleCount : JsonFields {
public:
    using JsonFields::JsonFields;

    // Null before the first battle.
    static std::shared_ptr<RaidBattleCount> get(const std::string& raidEventMasterId)
    {
        const auto row = UserData::getInstance()->findByIdentifier(UserData::TYPE_RAID_BATTLE_COUNT, raidEventMasterId);
        return UserData::toRecord<RaidBattleCount>(row);
    }

    std::string getRaidEventMasterId() const { return text("raid_event_master_id"); }
    int getCount() const { return integer("count"); }
};

}
