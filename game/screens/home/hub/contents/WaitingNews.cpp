#include "game/screens/home/hub/contents/WaitingNews.h"

#include "game/Openers.h"
#include "game/master/profiles/UnitNovelMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/player/UnitNovelUtil.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

MuseumStories MuseumStories::collect()
{
    MuseumStories stories;
    for (const auto& novel : UnitNovelMaster::getAll()) {
        if (!UnitNovelUtil::isDisplayInMuseumUnitNovelList(novel))
            continue;
        stories.novels.push_back(novel);
        if (UserSettings::getUnitNovelReleaseStatus(novel->getId()) < UnitNovelReleaseStatusType::READ)
            ++stories.unread;
    }
    return stories;
}

void WaitingNews::recount()
{
    mail = UserData::getInstance()->getUnreadMailCount();
    friends = openers::getTotalFriendBadgeCount();
    unplayedMusic = UserSettings::getUnplayMusicCount();
}

}
