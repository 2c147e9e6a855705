#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class LeagueData;

// The player's league: its name, the score and the rank in it, and the places that lead to the next leagues.
class LeagueInfoLayer : public engine::Layer {
public:
    static engine::Ref<LeagueInfoLayer> create(const AssetToken& token, const std::shared_ptr<LeagueData>& standing)
    {
        return engine::create<LeagueInfoLayer>(token, standing);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const std::shared_ptr<LeagueData>& standing);

    // Of the rankings of a season, how many have closed by then.
    static int countFinishedRankings(const std::string& leagueSettingId, long time);
};

}
