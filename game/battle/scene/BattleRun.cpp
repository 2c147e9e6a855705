/*
 * Ties a scene to the current BikeState and its quest, and restarts the clock with each state
 * entered.
 */
#include "game/battle/scene/BattleRun.h"

#include "game/battle/ride/BikeActionController.h"
#include "game/battle/rules/BikeState.h"

namespace korvan {

BattleRun::BattleRun(SceneBase& scene)
    : scene(scene)
    , battle(*BikeState::getInstance())
    , quest(battle.getQuest())
{
}

BattleRun::~BattleRun() = default;

void BattleRun::enter(BikeSceneState next)
{
    state = next;
    stateTime = 0;
}

bool BattleRun::isLost() const
{
    // Relies on the order of the enumerators: any state declared between these two counts as lost.
    return state >= BikeSceneState::LoseDialog && state <= BikeSceneState::GaveUpToNextScene;
}

}
