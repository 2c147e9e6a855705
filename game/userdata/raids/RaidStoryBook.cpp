/*
 * Answers from the stored rows which raid stories were read, for one story by its id or for any at
 * all.
 */
#include "game/userdata/raids/RaidStoryBook.h"

#include "game/userdata/UserData.h"

#include <algorithm>

namespace korvan {

std::shared_ptr<RaidStoryBook> RaidStoryBook::get(const std::string& raidStoryMasterId)
{
    if (raidStoryMasterId.empty())
        return nullptr;
    return UserData::toRecord<RaidStoryBook>(
        UserData::getInstance()->findByIdentifier(UserData::TYPE_RAID_STORY_BOOK, raidStoryMasterId));
}

bool RaidStoryBook::hasReadStories()
{
    // A row without a story id doesn't count as a read story.
    const auto namesStory = [](const JsonPtr& row) { return !RaidStoryBook(row).getRaidStoryMasterId().empty(); };
    return std::ranges::any_of(UserData::getInstance()->findRows(UserData::TYPE_RAID_STORY_BOOK), namesStory);
}

}
