#include "game/userdata/friends/friendBox.h"

#include "game/userdata/UserData.h"

namespace korvan::friendBox {

namespace {
int countFriends()
{
    return UserData::getInstance()->getNumberOfIdentifier(UserData::TYPE_FRIENDS);
}
}

bool isFull()
{
    return countFriends() >= UserData::getInstance()->getMaxFriendBoxSize();
}

bool isAtLimit()
{
    return countFriends() >= UserData::getInstance()->getLimitFriendBoxSize();
}

}
