#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/userdata/raids/RaidDataObject.h"

namespace korvan {

class RaidCampaignMaster;
class RaidEnemyMaster;

// One battle in the list: its boss, who takes part, what joining costs, and the time that is left for fighting or for
// collecting. The last row of a list is a hint instead.
class RaidBattleListContentNode : public engine::Node {
public:
    enum State { NOTHING = -1, RUNNING, TIME_OVER, DEFEATED };

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const RaidDataObject& battle);
    // The state is judged by the time at which the list was made.
    static engine::Ref<RaidBattleListContentNode> create(const AssetToken& token, long listTime)
    {
        return engine::create<RaidBattleListContentNode>(token, listTime);
    }
    bool init(const AssetToken& token, long listTime);

    void show(const std::shared_ptr<RaidDataObject>& battle);
    bool getIsRescue() const { return isRescue; }
    State getBattleState() const;

    // By the quest of the boss; -1 when the tables don't tell.
    static float getRaidEnemyMaxHp(const RaidEnemyMaster& boss);

private:
    void showHost();
    void showBoss(const RaidEnemyMaster& boss);
    void showHp(const RaidEnemyMaster& boss);
    void updateTickTack();

    AssetToken token;
    std::shared_ptr<RaidDataObject> battle;
    LayoutLoaderNode* layout = nullptr;
    engine::Node* hint = nullptr;
    long listTime = 0;
    long shownAt = 0;
    bool isRescue = false;
};

}
