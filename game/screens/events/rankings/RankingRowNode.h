#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/userdata/events/RankingDetail.h"

namespace korvan {

// One rider in a list of a ranking. The list reuses its rows, so each `show` sets everything.
class RankingRowNode : public engine::Node {
public:
    enum class Kind { GROUP, TOP };

    static engine::Ref<RankingRowNode> create(const AssetToken& token, Kind kind)
    {
        return engine::create<RankingRowNode>(token, kind);
    }
    static void getRequiredAssets(AssetNames& files);
    static void addLeaderAssets(AssetNames& files, const std::string& leaderUnitMasterId);
    bool init(const AssetToken& token, Kind kind);

    void show(const RankingDetail& entry);
    void show(const RankingTopDetail& entry);

    // Whether a touch is on the mark that leads to the rider's page in the partner's app.
    bool containsPointInDavoziNode(engine::Point point) const;

private:
    template <class Entry>
    void showRider(const Entry& entry);

    AssetToken token;
    LayoutLoaderNode* layout = nullptr;
    LayoutLoaderNode* unitArea = nullptr;
};

}
