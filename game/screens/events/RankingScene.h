#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class RankingLayer;

// One ranking: who leads it, what the ranks and the scores earn, and the player's league. The server is asked once,
// when the scene has entered.
class RankingScene : public SceneBase {
public:
    // Over the running scene. An unknown id opens nothing.
    static void open(const std::string& rankingId);

    static engine::Ref<RankingScene> create(const AssetToken& token, const std::string& rankingId)
    {
        return engine::create<RankingScene>(token, rankingId);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::string& rankingId);
    bool init(const AssetToken& token, const std::string& rankingId);

    void onEnterTransitionDidFinish() override;

private:
    void addBackground(const AssetToken& token, const std::string& leaguePicture);
    void request();
    void showLists();

    std::string rankingId;
    RankingLayer* lists = nullptr;
    bool isRequested = false;
};

}
