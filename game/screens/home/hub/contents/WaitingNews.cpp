#include "game/screens/home/hub/contents/WaitingNews.h"

#include "game/screens/social/FriendBadgeCount.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

void WaitingNews::recount()
{
    mail = UserData::getInstance()->getUnreadMailCount();
    friends = FriendBadgeCount::getInstance()->getTotalFriendBadgeCount();
    unplayedMusic = UserSettings::getUnplayMusicCount();
}

}
