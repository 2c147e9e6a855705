/*
 * Decides whether a chapter can be read and whether it has something new. A chapter is open when
 * its schedule runs and its required story has been read, and only then are its sections asked.
 */
#include "game/master/raids/story/RaidStoryChapterMaster.h"

#include "game/master/raids/story/RaidStorySectionMaster.h"
#include "game/master/row/Relations.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/raids/RaidStoryBook.h"

#include <algorithm>

namespace korvan {

std::vector<std::string> RaidStoryChapterMaster::getSectionMasterIdList() const
{
    return RaidStorySectionMaster::getSectionMasterIdList(getSectionGroup());
}

bool RaidStoryChapterMaster::isReadRequiredStory() const
{
    // An empty id means no requirement, and the story book isn't asked then.
    return getRequiredRaidStoryMasterId().empty() || RaidStoryBook::get(getRequiredRaidStoryMasterId());
}

bool RaidStoryChapterMaster::isOpen() const
{
    return Schedule::canPlay(getScheduleMasterId()) && isReadRequiredStory();
}

bool RaidStoryChapterMaster::hasNewSectionStory() const
{
    if (!isOpen())
        return false;

    // `any_of` calls `hasNewStory` through each pointer, so this list must not hold nulls.
    const auto sections = getExisting<RaidStorySectionMaster>(getSectionMasterIdList());
    return std::ranges::any_of(sections, &RaidStorySectionMaster::hasNewStory);
}

std::vector<std::shared_ptr<RaidStoryChapterMaster>> RaidStoryChapterMaster::getAll()
{
    auto chapters = PackedRow::getAll();
    // Stable, so chapters with the same number keep their table order.
    std::ranges::stable_sort(chapters, {}, &RaidStoryChapterMaster::getChapter);
    return chapters;
}

}
