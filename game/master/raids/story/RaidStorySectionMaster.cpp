/*
 * Joins a section's row to the player's own records. The story group yields the story ids, and
 * hasNewStory weighs them against the schedule, the battles fought and the stories read.
 */
#include "game/master/raids/story/RaidStorySectionMaster.h"

#include "game/master/raids/story/GroupMembers.h"
#include "game/master/raids/story/RaidStoryMaster.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/raids/RaidBattleCount.h"
#include "game/userdata/raids/RaidStoryBook.h"

namespace korvan {

std::vector<std::string> RaidStorySectionMaster::getStoryMasterIdList() const
{
    return RaidStoryMaster::getStoryMasterIdList(getStoryGroup());
}

bool RaidStorySectionMaster::hasNewStory() const
{
    const auto isUnread = [](const std::string& storyId) { return !RaidStoryBook::get(storyId); };
    // The checks stop at the first that fails, so story ids are gathered only for an open section.
    return Schedule::canPlay(getScheduleMasterId()) && hasFoughtEnough()
        && std::ranges::any_of(getStoryMasterIdList(), isUnread);
}

std::vector<std::string> RaidStorySectionMaster::getSectionMasterIdList(int sectionGroup)
{
    return getGroupMembers(sectionGroup, &rows::RaidStorySection::section_group, &rows::RaidStorySection::section);
}

bool RaidStorySectionMaster::hasFoughtEnough() const
{
    if (getRequiredRaidEventMasterId().empty() || getRequiredRaidBattleCount() < 1)
        return true;

    const auto battles = RaidBattleCount::get(getRequiredRaidEventMasterId());
    // No record counts as not enough: with 3 battles required, a count of 2 fails too and 3
    // passes.
    return battles && battles->getCount() >= getRequiredRaidBattleCount();
}

}
