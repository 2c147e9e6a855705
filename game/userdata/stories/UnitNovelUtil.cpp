/*
 * Lists a story once the settings have it as released, until the book has it as read.
 */
#include "game/userdata/stories/UnitNovelUtil.h"

#include "game/master/profiles/UnitNovelMaster.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/stories/UnitNovelBook.h"

namespace korvan {

bool UnitNovelUtil::isDisplayInMuseumUnitNovelList(const std::shared_ptr<UnitNovelMaster>& story)
{
    return !UnitNovelBook::isRead(story->getId()) && UserSettings::isReleasedUnitNovel(story->getId());
}

}
