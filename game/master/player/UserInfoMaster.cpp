/*
 * Handles the level table of the account limits: replaces it, picks one level's row from it, and
 * writes it out with the other limits.
 */
#include "game/master/player/UserInfoMaster.h"

#include "game/base/Json.h"

namespace korvan {

void UserInfoMaster::setLevelTable(json_t* table)
{
    levelTable = json::adopt(table);
}

std::shared_ptr<UserInfoLevelMaster> UserInfoMaster::getByLevel(int level) const
{
    // The keys are decimal text, so level 12 is found under "12". Without a table, json_object_get
    // gives null, which json_is_object then turns down.
    json_t* row = json_object_get(levelTable.get(), std::to_string(level).c_str());
    return json_is_object(row) ? UserInfoLevelMaster::create(row) : nullptr;
}

JsonPtr UserInfoMaster::toJson() const
{
    JsonPtr row = json::object({
        { "id", id },
        { "base_unit_box_size", baseUnitBoxSize },
        { "max_level", maxLevel },
        { "max_deck_box_size", maxDeckBoxSize },
        { "max_unit_box_size", maxUnitBoxSize },
        { "max_friend_box_size", maxFriendBoxSize },
        { "max_supporter_size", maxSupporterSize },
    });
    if (levelTable)
        json::set(row, "level_table", levelTable);
    return row;
}

}
