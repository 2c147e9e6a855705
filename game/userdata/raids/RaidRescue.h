/*
 * Builds the list of rescue battles once, when the row is wrapped: each entry of `rescue_list`
 * becomes an object of its own.
 */
#pragma once

#include "game/userdata/raids/RaidDataObject.h"
#include "game/userdata/rows/UserRow.h"

namespace korvan {

// The raid battles in which others have asked for the player's help.
class RaidRescue : public UserRow<RaidRescue, UserData::TYPE_RAID_RESCUE> {
public:
    class Rescue : public RaidDataObject {
    public:
        using RaidDataObject::RaidDataObject;
    };

    explicit RaidRescue(json_t* row)
        : UserRow(row)
    {
        // The pointers are moved and turn into base class pointers on the way.
        for (auto& rescue : children<Rescue>("rescue_list"))
            rescueList.push_back(std::move(rescue));
    }

    static std::shared_ptr<RaidRescue> get() { return getOwn(); }

    std::vector<std::shared_ptr<RaidDataObject>> rescueList;
};

}
