#include "game/screens/home/hub/contents/WaitingNews.h"

#include "game/Openers.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

void WaitingNews::recount()
{
    mail = UserData::getInstance()->getUnreadMailCount();
    friends = openers::getTotalFriendBadgeCount();
    unplayedMusic = UserSettings::getUnplayMusicCount();
}

}
