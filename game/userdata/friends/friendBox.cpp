/*
 * Works out how many friends the player has room for, now and at most, and compares the stored
 * friends with both.
 */
#include "game/userdata/friends/friendBox.h"

#include "game/master/player/UserInfoMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSetting.h"

namespace korvan::friendBox {

namespace {
constexpr char ADDED_SLOTS_SETTING[] = "5";

// Without the masters, as before the first download, a level gives nothing.
int slotsOf(const std::shared_ptr<UserInfoLevelMaster>& level)
{
    return level ? level->getMaxNumberOfFriends() : 0;
}

int countFriends()
{
    return UserData::getInstance()->getNumberOfIdentifier(UserData::TYPE_FRIENDS);
}
}

int getSize()
{
    auto added = UserSetting::get(ADDED_SLOTS_SETTING);
    // A missing setting counts as no added slots.
    return slotsOf(UserData::getInstance()->getUserInfoLevelMaster()) + (added ? added->getStatus() : 0);
}

int getLargestSize()
{
    auto master = UserData::getInstance()->getUserInfoMaster();
    if (!master)
        return 0;

    // What can be added is the overall maximum less what the top level gives. With 100 and 60 that
    // is 40, so a player whose level gives 30 can reach 70.
    const int slotsToAdd = master->getMaxFriendBoxSize() - slotsOf(master->getByLevel(master->getMaxLevel()));
    return slotsOf(UserData::getInstance()->getUserInfoLevelMaster()) + slotsToAdd;
}

bool isFull()
{
    return countFriends() >= getSize();
}

bool isAtLimit()
{
    return countFriends() >= getLargestSize();
}

}
