#pragma once

#include <memory>

// Which missions a run has fulfilled.
namespace korvan {

class BikeState;
class EventPointMissionMaster;
class QuestMissionMaster;

namespace runMissions {

// False for none.
bool isClear(const BikeState& run, const std::shared_ptr<QuestMissionMaster>& mission);
bool isClear(const BikeState& run, const std::shared_ptr<EventPointMissionMaster>& mission);

// Judges those of the quest, or of the event that gives points for it: for the result, and for the server's report.
void judgeAll(BikeState& run);

}

}
