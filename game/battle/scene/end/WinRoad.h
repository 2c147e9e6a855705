#pragma once

#include "engine/base/Ref.h"

#include <functional>

namespace korvan {

class BikeBattleResultLayer;
class GameServerRequest;
class WaitForOthers;
struct BattleRun;

// From the last victory to the next scene: reports the quest as cleared, shows the result and closes the black bars.
class WinRoad {
public:
    // In a shared run, the result waits for the others.
    WinRoad(BattleRun& run, WaitForOthers& waiting);
    ~WinRoad();

    void playQuestCleared();

private:
    using Callback = std::function<void()>;

    void onBattleClearShown();
    void sendQuestClearedRequest();
    void afterSendQuestClearedRequest(GameServerRequest& request);
    void clearedTrainingMode();
    void showResultScreen();
    void showSoloResult();
    void closeWithBlackBars(const Callback& onClosed);

    BattleRun& run;
    WaitForOthers& waiting;
    engine::Ref<BikeBattleResultLayer> result;
};

}
