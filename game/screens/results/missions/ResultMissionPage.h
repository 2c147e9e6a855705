#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/screens/results/shared/ResultPanel.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class MissionData;

// Up to three missions of a run, and the celebration of those that it has newly cleared. What they have earned is
// announced by the kind of mission.
class ResultMissionPage : public ResultPanel {
public:
    static constexpr size_t ROWS = 3;

    using RewardCallback = std::function<void(int hc, int sc1, int sc2)>;
    using Missions = std::vector<std::shared_ptr<MissionData>>;

    // The layout, and the tags of its parts.
    struct Row {
        int clearAnimation;
        int stamp; // achieved
        int missed; // not achieved
        int name;
        int caption;
        int reward;
        int frame;
        int decorations[2];
    };
    struct Look {
        Resources::Layout layout;
        Row rows[ROWS];
        int banner; // over a page with a newly cleared mission
        bool stampsOnlyNewPoints = false; // a mission for points has no stamp before its celebration
        std::vector<int> unused = {};
    };

    static void getRequiredAssets(AssetNames& files, const Look& look);
    bool init(const AssetToken& token, Missions missions, const Look& look);

    virtual std::string getTitle() const = 0;
    void setUpdateMissionRewardCallback(RewardCallback callback) { updateReward = std::move(callback); }
    void startAnimation(Callback onEnd) override;
    void playEndAnimation(Callback onHidden) override;

protected:
    static constexpr int MESSAGES = 31; // where a layout has its one-line messages

    virtual std::string describeReward(const MissionData& mission) const = 0;
    // Whether the mission has its stamp before any celebration.
    virtual bool isStamped(const MissionData& mission) const = 0;
    // In seconds, from when the last row stands.
    virtual float getPauseBeforeCelebration() const;
    // As their celebration begins.
    virtual void report(const Missions&) const {}
    virtual void announce(const Missions& newlyCleared) = 0;

    AssetToken token;
    Look look{};
    engine::Ref<LayoutLoaderNode> layout;
    RewardCallback updateReward;
    Callback onEnded;

    engine::Sprite* sprite(int tag) const { return layout->child<engine::Sprite>(tag); }

private:
    void fillRow(const Row& row, const MissionData& mission) const;
    void celebrate();
    void playWhiteOutAndClearQAV(const Row& row) const;

    Missions missions;
};

}
