#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Json.h"
#include "game/base/state/EdgeTriggeredState.h"
#include "game/flow/SceneParams.h"

namespace korvan {

// Leads from a finished battle through its stories and results to the place where the player chooses again: the lobby,
// the raid event, the story's map or the home. SceneManager::gameloop steps it, one state a frame. It lives as long as
// the process.
class BattleEndRoad {
public:
    enum class State {
        NONE,
        IDLE,
        START,
        EPILOGUE_NOVEL_START,
        EPILOGUE_NOVEL_END,
        DEATHPARTY_RESULT_START,
        DEATHPARTY_RESULT_END,
        WORLD_MEMORY_START,
        WORLD_MEMORY_END,
        RANKING_RESULT_START,
        RANKING_RESULT_END,
        RAID_RESULT_START,
        RAID_RESULT_REPLACE_SCENE, // the road rests here: the raid result leads on by itself
        RAID_RESULT_END,
        PLAYBACK_NOVEL_START,
        PLAYBACK_NOVEL_END,
        CHECK_LOGGER,
        RESTORE_HOME,
        RESTORE_HOME_START,
        END,
    };

    // Without parameters, it goes straight home.
    void start(std::shared_ptr<SceneParams> battleParams);
    void update();
    void reset();

    State getState() const { return state.lastEntered(); }
    const SceneParams& getParams() const { return *params; }

private:
    using Callback = std::function<void()>;

    void enter(State entered);
    void moveTo(State next) { state.request(next); }
    Callback movingTo(State next);
    void fetch(AssetNames files, Callback onFetched);

    State chooseFirstStop() const;
    State chooseAfterEpilogue() const;
    void playNovel(const std::string& novelId, State next);
    void showRankingResult();
    void askForDuelResult();
    void showDuelResult();
    void fadeToMemoryGained();
    void showMemoryGained();
    void requestRaidRewardEarn();
    void showRaidResult();

    void chooseLastScreen();
    void openLobby();
    void leaveForHomeOrStory();
    void openHome();

    EdgeTriggeredState<State> state;
    std::shared_ptr<SceneParams> params = SceneParams::create();
    AssetToken roadToken; // each step adds its files to these, so that what the earlier ones loaded stays held
    JsonPtr raidRewardAnswer;
    bool reopensQuestList = false; // on the home, as the player left it
};

}
