// What the player's level allows. Without the masters, as before the first download, that is nothing.
#include "game/master/player/UserInfoMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSetting.h"

namespace korvan {

namespace {
// The id of the user setting whose status holds the number of slots added.
constexpr char ADDED_FRIEND_SLOTS_SETTING[] = "5";

// Turns a missing level into 0 slots, so the sums below need no checks of their own.
int friendSlotsOf(const std::shared_ptr<UserInfoLevelMaster>& level)
{
    return level ? level->getMaxNumberOfFriends() : 0;
}
}

std::shared_ptr<UserInfoMaster> UserData::getUserInfoMaster() const
{
    return getNamed<UserInfoMaster>(getUserInfoMasterId());
}

std::shared_ptr<UserInfoLevelMaster> UserData::getUserInfoLevelMaster() const
{
    return getUserInfoLevelMasterAt(static_cast<int>(getLevel()));
}

std::shared_ptr<UserInfoLevelMaster> UserData::getUserInfoLevelMasterAt(int level) const
{
    auto master = getUserInfoMaster();
    return master ? master->getByLevel(level) : nullptr;
}

// The present size: what the level gives plus what has been added, if that setting exists.
int UserData::getMaxFriendBoxSize() const
{
    auto added = getSetting(ADDED_FRIEND_SLOTS_SETTING);
    return friendSlotsOf(getUserInfoLevelMaster()) + (added ? added->getStatus() : 0);
}

// The size that the box could reach at the present level. If the master allows 100 in all and its
// top level gives 60, then 40 can be added; at a level that gives 30 the limit is 70.
int UserData::getLimitFriendBoxSize() const
{
    auto master = getUserInfoMaster();
    if (!master)
        return 0;

    int slotsToAdd = master->getMaxFriendBoxSize() - friendSlotsOf(master->getByLevel(master->getMaxLevel()));
    return friendSlotsOf(getUserInfoLevelMaster()) + slotsToAdd;
}

int UserData::getMaxSupporterSize() const
{
    auto master = getUserInfoMaster();
    return master ? master->getMaxSupporterSize() : 0;
}

}
