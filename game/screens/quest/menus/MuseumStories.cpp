/*
 * Gathers the stories that the museum's list may show, in the order of the master table, and
 * counts those whose status is still below READ. The filter comes first, so a hidden story adds
 * nothing to the unread count.
 */
#include "game/screens/quest/MuseumStories.h"

#include "game/master/profiles/UnitNovelMaster.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/stories/UnitNovelUtil.h"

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

}
