/*
 * Lists the story ids of a group through the shared, cached group walk.
 */
#include "game/master/raids/story/RaidStoryMaster.h"

#include "game/master/raids/story/GroupMembers.h"

namespace korvan {

std::vector<std::string> RaidStoryMaster::getStoryMasterIdList(int storyGroup)
{
    // The cache is shared by row type and keyed by group alone, so another call for
    // `rows::RaidStory` with different getters could receive this list.
    return getGroupMembers(storyGroup, &rows::RaidStory::story_group, &rows::RaidStory::story);
}

}
