/*
 * Copies the current numbers of mail, friends and unplayed music from the player's data and
 * settings into plain fields that a menu can show.
 */
#include "game/screens/home/hub/contents/WaitingNews.h"

#include "game/screens/social/FriendBadgeCount.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

void WaitingNews::recount()
{
    mail = UserData::getInstance()->getUnreadMailCount();
    auto* friendBadge = FriendBadgeCount::getInstance();
    friendBadge->refresh(); // any answer may bring a new friend
    // Stays 0 while friends are locked, whatever the badge has counted.
    friends = UserData::getInstance()->isFriendUnlocked() ? friendBadge->getTotalFriendBadgeCount() : 0;
    unplayedMusic = UserSettings::getUnplayMusicCount();
}

}
