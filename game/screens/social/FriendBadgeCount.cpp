/*
 * Takes the number of friends less the number of ids stored as read, and keeps the result until
 * the next refresh or readFriends.
 */
#include "game/screens/social/FriendBadgeCount.h"

#include "game/userdata/UserData.h"
#include "game/userdata/friends/Friend.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>

namespace korvan {

FriendBadgeCount* FriendBadgeCount::getInstance()
{
    static FriendBadgeCount instance;
    return &instance;
}

void FriendBadgeCount::refresh()
{
    const int friends = UserData::getInstance()->getNumberOfIdentifier(UserData::TYPE_FRIENDS);
    // With 12 friends and 10 read ids 2 are new; with 9 friends the -1 becomes 0. The cast keeps
    // the subtraction signed.
    unseenFriends = std::max(friends - static_cast<int>(UserSettings::getReadFriendIds().size()), 0);
}

void FriendBadgeCount::readFriends()
{
    std::vector<std::string> ids;
    for (const auto& each : UserData::getInstance()->getFriendBox())
        ids.push_back(each->getID());
    UserSettings::setReadFriendIds(ids);
    unseenFriends = 0;
}

int FriendBadgeCount::getFriendRequestBadgeCount() const
{
    return UserData::getInstance()->getFriendRequestBoxSize();
}

}
