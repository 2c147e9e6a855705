#pragma once

#include "game/screens/results/missions/missionLooks.h"

namespace korvan {

// Missions of an event-point campaign. Together they add to the campaign's total, which earns rewards of its own.
class BikeResultEventPointMissionLayer : public ResultMissionPage {
public:
    // They are shown by their points.
    static engine::Ref<BikeResultEventPointMissionLayer> create(const AssetToken& token, Missions missions)
    {
        return engine::create<BikeResultEventPointMissionLayer>(token, std::move(missions), SOLO_MISSIONS);
    }
    static void getRequiredAssets(AssetNames& files, const Look& look = SOLO_MISSIONS);
    bool init(const AssetToken& token, Missions missions, const Look& look);

    std::string getTitle() const override;

private:
    std::string describeReward(const MissionData& mission) const override;
    bool isStamped(const MissionData& mission) const override;
    void announce(const Missions& newlyCleared) override;
};

// That of a shared run.
class BattleResultEventPointMissionLayer : public BikeResultEventPointMissionLayer {
public:
    static engine::Ref<BattleResultEventPointMissionLayer> create(const AssetToken& token, Missions missions)
    {
        return engine::create<BattleResultEventPointMissionLayer>(token, std::move(missions), SHARED_MISSIONS);
    }
    static void getRequiredAssets(AssetNames& files)
    {
        BikeResultEventPointMissionLayer::getRequiredAssets(files, SHARED_MISSIONS);
    }

private:
    float getPauseBeforeCelebration() const override { return 0; }
};

}
