#pragma once

#include "game/screens/results/missions/ResultMissionPage.h"

namespace korvan {

class QuestMissionMaster;

// Missions of the quest. Each newly cleared one tells of its reward.
class BikeResultMissionLayer : public ResultMissionPage {
public:
    static engine::Ref<BikeResultMissionLayer> create(const AssetToken& token, Missions missions, const Look& look)
    {
        return engine::create<BikeResultMissionLayer>(token, std::move(missions), look);
    }

    std::string getTitle() const override;

    // One line, about the first kind of good that the mission gives.
    static std::string getRewardMessage(const QuestMissionMaster& mission);

private:
    std::string describeReward(const MissionData& mission) const override;
    bool isStamped(const MissionData& mission) const override;
    void announce(const Missions& newlyCleared) override;
    void announceFrom(const Missions& newlyCleared, size_t index);
};

}
