/*
 * Takes the missions from the quest memory table if the scenario is a quest memory, and from the
 * quest's own master otherwise, both as of the last quest start.
 */
#include "game/battle/rules/findQuestMissions.h"

#include "game/battle/rules/BikeQuest.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/quests/QuestMemoryMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/userdata/UserData.h"

namespace korvan {

std::vector<std::shared_ptr<QuestMissionMaster>> findQuestMissions(const BikeQuest& quest)
{
    const long startedAt = UserData::getInstance()->getLastQuestStartedAt();
    if (!quest.getScenarioMaster() || !quest.getScenarioMaster()->isQuestMemory())
        return quest.getQuestMaster()->getQuestMissionMasterList(startedAt);
    if (const auto memory = QuestMemoryMaster::get(quest.getQuestId()))
        return memory->getQuestMissionMasterList(startedAt);
    // A quest memory without a row has no missions.
    return {};
}

}
