#pragma once

#include "game/screens/results/missions/missionLooks.h"

namespace korvan {

class QuestMissionMaster;

// Missions of the quest. Each newly cleared one tells of its reward.
class BikeResultMissionLayer : public ResultMissionPage {
public:
    static engine::Ref<BikeResultMissionLayer> create(const AssetToken& token, Missions missions)
    {
        return engine::create<BikeResultMissionLayer>(token, std::move(missions), SOLO_MISSIONS);
    }
    static void getRequiredAssets(AssetNames& files) { ResultMissionPage::getRequiredAssets(files, SOLO_MISSIONS); }

    std::string getTitle() const override;

    // One line, about the first kind of good that the mission gives.
    static std::string getRewardMessage(const QuestMissionMaster& mission);

private:
    std::string describeReward(const MissionData& mission) const override;
    bool isStamped(const MissionData& mission) const override;
    void report(const Missions& newlyCleared) const override;
    void announce(const Missions& newlyCleared) override;
    void announceFrom(const Missions& newlyCleared, size_t index);
};

// That of a shared run.
class BattleResultMissonLayer : public BikeResultMissionLayer {
public:
    static engine::Ref<BattleResultMissonLayer> create(const AssetToken& token, Missions missions)
    {
        return engine::create<BattleResultMissonLayer>(token, std::move(missions), SHARED_MISSIONS);
    }
    static void getRequiredAssets(AssetNames& files) { ResultMissionPage::getRequiredAssets(files, SHARED_MISSIONS); }
};

}
