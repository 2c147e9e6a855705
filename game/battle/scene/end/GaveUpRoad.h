#pragma once

#include "engine/base/Ref.h"
#include "game/base/Json.h"

#include <functional>

namespace korvan {

class BattleStories;
class RaidRescueDialog;
class RaidTime;
struct BattleRun;

// From a run that is given up to the next scene: reports the loss, and tells the stories that follow it.
class GaveUpRoad {
public:
    GaveUpRoad(BattleRun& run, BattleStories& stories, RaidTime& raidTime);
    ~GaveUpRoad();

    // Comes first, while the deck still is as it was ridden: the answer may be lost, and a restart then ends the run
    // once more instead of riding on.
    void noteGivenUp();
    // As the pause menu does.
    void retire();
    // A raid's host may call for help before leaving.
    void giveUp(bool offersRescue);
    void stopAllQav();
    bool getIsStopAllQav() const { return isStopAllQav; }

    // Its states
    void updateGaveUpWaitingForNextScene();
    void updateWaitingForStrongSupporterNovelScene();

private:
    using Callback = std::function<void()>;

    void sendQuestGaveUpRequest(bool offersRescue);
    void offerRaidRescue(const JsonPtr& endAnswer);
    void goToGaveUpNextScene(const JsonPtr& endAnswer);
    void gaveUpTrainingMode();
    void enterGaveUpRoad();

    BattleRun& run;
    BattleStories& stories;
    RaidTime& raidTime;
    engine::Ref<RaidRescueDialog> rescueDialog;
    bool isStopAllQav = false;
};

}
