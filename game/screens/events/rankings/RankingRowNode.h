#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/userdata/events/RankingDetail.h"

namespace korvan {

// One rider in a list of a ranking. The list reuses its rows, so each `setupNode` sets everything.
class RankingRowNode : public engine::Node {
public:
    static void getRequiredAssets(AssetNames& files);
    static void addLeaderAssets(AssetNames& files, const std::string& leaderUnitMasterId);
    bool init(const AssetToken& token, Resources::Layout row);

    // Whether a touch is on the mark that leads to the rider's page in the partner's app.
    bool containsPointInDavoziNode(engine::Point point) const;

protected:
    template <class Entry>
    void showRider(const Entry& entry);

    AssetToken token;
    LayoutLoaderNode* layout = nullptr;

private:
    LayoutLoaderNode* unitArea = nullptr;
};

// A rider of the player's group.
class UserRankingNode : public RankingRowNode {
public:
    using Entry = RankingDetail;

    static engine::Ref<UserRankingNode> create(const AssetToken& token)
    {
        return engine::create<UserRankingNode>(token, Resources::Layout::RankingUserInfo);
    }
    void setupNode(const Entry& entry);
};

// One of the best of all, with the badge of their league.
class TopRankingNode : public RankingRowNode {
public:
    using Entry = RankingTopDetail;

    static engine::Ref<TopRankingNode> create(const AssetToken& token)
    {
        return engine::create<TopRankingNode>(token, Resources::Layout::RankingUserInfo440);
    }
    void setupNode(const Entry& entry);
};

}
