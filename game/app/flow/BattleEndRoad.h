#pragma once

#include "game/app/flow/RoadRecords.h"
#include "game/assets/AssetToken.h"
#include "game/base/Json.h"
#include "game/base/state/EdgeTriggeredState.h"

namespace korvan {

class SceneBase;

// Leads from a finished battle through its novels and results to the lobby, the raid event, the story or the home.
// It enters one state a frame. A scene that nothing opens is passed over. It lives as long as the process.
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
    AssetNames getHeldFiles() const;
    template <class Maker, class Details>
    void fetch(const Maker& maker, const Details& details, Callback onFetched);
    template <class Maker, class Details>
    void visit(const Maker& maker, Details details, State next, void (*putOnStage)(SceneBase*));

    State chooseFirstStop() const;
    State chooseAfterEpilogue() const;
    void playNovel(const std::string& novelId, State next);
    void showRankingResult();
    void requestDuelResult();
    void showDuelResult(DuelResult result);
    void fadeToMemoryGained();
    void requestRaidRewardEarn();
    void showRaidResult();

    void chooseLastScreen();
    void openLobby();
    void leaveForHomeOrStory();
    bool isFromSpecificSection() const;
    HomeArrival describeArrival();
    void openHome();

    EdgeTriggeredState<State> state;
    std::shared_ptr<SceneParams> params = SceneParams::create();
    BattleSummary battle;
    AssetToken roadToken; // each step adds its files to these, so that what the earlier ones loaded stays held
    JsonPtr raidRewardAnswer;
    bool showLimitedQuestMenu = false;
};

}
