#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <functional>
#include <map>
#include <span>

namespace korvan {

class FastScrollView;
class LeagueData;
class Ranking;
class RankingMaster;

enum class RANKING_LIST_TYPE { USER_RANKING, RANKING_REWARDS, SCORE_REWARDS, TOP_RANKING, LEAGUE_INFO };

// The tabs of a ranking's scene. Each list is built when it is first opened; a tap on the open tab leads back to the
// player's own row.
class RankingLayer : public engine::Layer {
public:
    using Event = std::shared_ptr<RankingMaster>;

    static engine::Ref<RankingLayer> create(const AssetToken& token, const Event& ranking)
    {
        return engine::create<RankingLayer>(token, ranking);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const RankingMaster& ranking);
    bool init(const AssetToken& token, const Event& ranking);

    // What the device has now. Until then the layer is a frame, with the first tab open and bare.
    void showLists(const AssetToken& token);
    void show(RANKING_LIST_TYPE type);

private:
    struct Tab;
    static const Tab TABS[];
    using ScrollHome = std::function<void(bool isAnimated)>;

    std::span<const Tab> getTabs() const;
    engine::Node* getFrame(const Tab& tab) const;
    FastScrollView* getScroll(const Tab& tab) const;
    bool selectTab(engine::Point location);
    void updateFrame(const Tab& open);
    void showHeadline(RANKING_LIST_TYPE type);

    ScrollHome build(const Tab& tab);
    template <class List>
    ScrollHome buildRiders(const Tab& tab, typename List::Entries entries);
    ScrollHome buildRankRewards(const Tab& tab);
    ScrollHome buildScoreRewards(const Tab& tab);
    ScrollHome buildLeagueInfo(const Tab& tab);
    long long getOwnScore() const;
    void openLeagueNews() const;
    void openDeck(const std::string& userId, bool isInDavozi) const;

    AssetToken token;
    Event ranking;
    std::shared_ptr<LeagueData> league; // null for a ranking without leagues
    std::shared_ptr<Ranking> group;
    std::shared_ptr<Ranking> top;
    LayoutLoaderNode* root = nullptr;
    LayoutLoaderNode* invitation = nullptr; // while nobody is listed
    std::map<RANKING_LIST_TYPE, ScrollHome> scrollHomes; // of the lists that are built
    const Tab* openTab = nullptr;
};

}
