/*
 * Builds the state that the ride's controllers share and answers whether the fight goes on and
 * whether the road counts as flat; battle voices stay silent outside a fight.
 */
#include "game/battle/ride/BikeRide.h"

#include "game/battle/rules/BikeState.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/platform/sound/BikeSoundController.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"

namespace korvan {

BikeRide::BikeRide(BikeMotion::Owner& owner)
    : battle(*BikeState::getInstance())
    , motion(course, behavior, owner)
{
}

BikeRide::~BikeRide() = default;

bool BikeRide::isInBattle() const
{
    return battle.getHp() > 0 && battle.enemyIsAlive();
}

bool BikeRide::mapIsFlatten() const
{
    // A shared run with no HP left counts as flat until it is cleared.
    return course.isFlatState() || (battle.isSharedRun() && battle.getHp() <= 0 && !battle.isClear());
}

void BikeRide::playBattleVoice(int type) const
{
    if (isInBattle())
        BattleVoiceEngine::getInstance()->play(token, BattleVoiceEngine::Type(type));
}

}
