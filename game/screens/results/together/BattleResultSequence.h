#pragma once

#include "game/assets/AssetToken.h"
#include "game/screens/results/shared/ResultPanel.h"
#include "game/screens/results/together/BattleResultParams.h"

#include <deque>

namespace korvan {

class BattleResultScene;

// The story of a shared result: its panels one after another, each under its title and until a tap, and then the
// farewell. The scene owns it.
class BattleResultSequence {
public:
    using Params = std::shared_ptr<const BattleResultParams>;

    // The whole result's.
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const BattleResultParams& params);

    BattleResultSequence(BattleResultScene& scene, AssetToken token, Params params);

    void start();
    void onTapped();

private:
    using Panel = engine::Ref<ResultPanel>;

    struct Stage {
        std::string name; // in the battle's log; none: it isn't there
        std::string title; // none: the last one stays
        std::function<Panel()> makePanel; // null from it: nothing to show; without it, the stage is only logged
        bool endsByItself = false;
        bool hasNextPage = false; // which takes its place at once
    };

    void addMissions();
    Panel makeScores();
    Panel makeUser();
    Panel makeUnits();
    Panel makeRewards();
    Panel makeMultiRewards();
    Panel makeFriends();
    std::function<void(int hc, int sc1, int sc2)> grant() const;

    void playNext();
    void play(const Panel& panel);
    void leave(ResultPanel& panel);
    void finish();
    void sayGoodBye();
    void enter(const std::string& stateName);

    BattleResultScene& scene;
    AssetToken token;
    Params params;
    std::deque<Stage> stages; // still to come
    Stage stage;
    ResultPanel* resting = nullptr; // the panel that waits for a tap
    std::string state = "SWITCH_SCENE_END"; // the last before the story
};

}
