/*
 * Finds the first help row that lists a quest, is open now and has the target its link type needs.
 */
#include "game/master/campaigns/WalkthroughInformationMaster.h"

#include "game/userdata/clock/Schedule.h"

namespace korvan {

bool WalkthroughInformationMaster::isContainQuestIdList(
    const std::vector<std::string>& questIds, const std::string& questId)
{
    return std::ranges::count(questIds, questId) > 0;
}

bool WalkthroughInformationMaster::hasWalkthroughInfoByQuestMasterId(
    const std::string& questId, std::string* path, std::string* link, std::string* newsId)
{
    for (const auto& help : getAll()) {
        if (!isContainQuestIdList(help->getQuestIdList(), questId) || !Schedule::canPlay(help->getScheduleIds()))
            continue;

        // A row whose target is empty, or whose link type is neither of these, is skipped and the
        // search goes on. The link is written only after a target, so a false result leaves all
        // three outputs untouched.
        if (help->getLink() == WALKTHROUGH_LINK_TYPE_ASSETSWEB && !help->getPath().empty())
            *path = help->getPath();
        else if (help->getLink() == WALKTHROUGH_LINK_TYPE_NEWS && !help->getNewsId().empty())
            *newsId = help->getNewsId();
        else
            continue;
        *link = help->getLink();
        return true;
    }
    return false;
}

}
