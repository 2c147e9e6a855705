// The calls on which a run depends. None may be lost, so a failure always ends in the choice between another try and
// the title, from where a saved run is resumed. A shared run isn't saved, and the choice says so.
#pragma once

#include "engine/scene/Scene.h"

namespace korvan {

class GameServerRequest;

struct BattleCall {
    std::function<std::shared_ptr<GameServerRequest>()> build; // anew for each try
    std::function<void(GameServerRequest&)> onSuccess;
    std::function<bool(const GameServerRequest&)> takeRefusal; // true: it has been dealt with
    std::function<void()> onLeaving;
};

// Behind a loading layer. Nothing is called once the scene is gone.
void sendBattleCall(engine::Scene* scene, const BattleCall& call);

// The win or the loss. With its answer the saved run is deleted.
void sendQuestEndApiRequest(engine::Scene* scene, bool isWin, std::function<void(GameServerRequest&)> onSuccess);

// Why a run can't go on. The dialog shows the number.
enum class BrokenRun { UNREADABLE = 1, NO_PARTY, NO_STAGE, CONTINUE_MISMATCH };

// Deletes the saved run, says so, and returns to the title.
void abandonRun(BrokenRun reason);

}
