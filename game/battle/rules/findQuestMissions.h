#pragma once

#include <memory>
#include <vector>

namespace korvan {

class BikeQuest;
class QuestMissionMaster;

// The quest's missions that counted when its run began.
std::vector<std::shared_ptr<QuestMissionMaster>> findQuestMissions(const BikeQuest& quest);

}
