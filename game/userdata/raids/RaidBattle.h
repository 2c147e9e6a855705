/*
 * Unpacks the player's raid battles from one row into objects when the record is built.
 */
#pragma once

#include "game/userdata/raids/RaidDataObject.h"
#include "game/userdata/rows/UserRow.h"

namespace korvan {

// The raid battles that the player takes part in.
class RaidBattle : public UserRow<RaidBattle, UserData::TYPE_RAID_BATTLE> {
public:
    static constexpr int MAX_CONCURRENT_BATTLE_COUNT = 5;

    class Battle : public RaidDataObject {
    public:
        using RaidDataObject::RaidDataObject;

        int getScore() const { return integer("score"); }
        bool getIsEarned() const { return flag("is_earned"); } // its reward is collected
    };

    explicit RaidBattle(json_t* row)
        : UserRow(row)
    {
        // The list holds the base class, so its entries can stand beside other RaidDataObjects. To
        // ask for the score or the collected reward, a caller must cast back to Battle.
        for (auto& battle : children<Battle>("battle_list"))
            battleList.push_back(std::move(battle));
    }

    static std::shared_ptr<RaidBattle> get() { return getOwn(); }

    std::vector<std::shared_ptr<RaidDataObject>> battleList;
};

}
