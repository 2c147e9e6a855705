#pragma once

#include "game/screens/raid/battles/RaidBattleListContentNode.h"
#include "game/screens/raid/shared/RaidListLayer.h"

namespace korvan {

// The battles of one tab, with a hint below them. Of the player's own, those that run come first, the soonest to end at
// the top; then those that wait for their reward, the latest to end first.
class RaidBattleListScrollLayer : public RaidListLayer<RaidBattleListContentNode, RaidDataObject> {
public:
    static void getRequiredAssets(AssetNames& files) { RaidBattleListContentNode::getRequiredAssets(files); }
    static void getRequiredContentAssets(AssetNames& files);

    static engine::Ref<RaidBattleListScrollLayer> create(const AssetToken& token, const Items& battles, long listTime)
    {
        return engine::create<RaidBattleListScrollLayer>(token, battles, listTime);
    }
    bool init(const AssetToken& token, const Items& battles, long listTime);

    static Items sortBattleList(Items battles);
    static Items sortRescueList(Items calls);

private:
    engine::Ref<RaidBattleListContentNode> makeRow() override
    {
        return RaidBattleListContentNode::create(token, listTime);
    }

    long listTime = 0;
};

// Whether its result is waiting.
bool isRaidOver(const RaidDataObject& battle);

}
