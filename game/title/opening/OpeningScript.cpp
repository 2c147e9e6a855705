/*
 * Passes the events of the opening's battle on to the OpeningManager and puts the effect it
 * answers with into the HUD.
 */
#include "game/title/opening/OpeningScript.h"

#include "engine/scene/Node.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/title/OpeningManager.h"

namespace korvan {

namespace {

constexpr int BEHIND_THE_HUD = -1;

OpeningManager& opening()
{
    return *OpeningManager::getInstance();
}

}

void OpeningScript::onStart(engine::Node& hudEffects)
{
    opening().playBattleInAnimation(hudEffects);
}

void OpeningScript::onRidden(engine::Node& background, float distance)
{
    opening().showBackground(background, distance);
}

bool OpeningScript::onAction(const BikeBattleAction& action)
{
    // Other kinds of action go by unreported, and the answer is true for every kind.
    if (action.getActionType() == BattleActionType::ENEMY_ATTACK)
        opening().enemyAttack();
    return true;
}

void OpeningScript::onEnemyChanged(engine::Node& hud)
{
    // The manager hears of the change before it is asked for an effect, so that the effect can fit
    // the new state. It may give none, and then nothing is added.
    opening().enemyModeChange();
    if (const auto frost = opening().getScreenEffect())
        hud.addChild(frost, BEHIND_THE_HUD);
}

void OpeningScript::onEnemyStoryTold()
{
    opening().enemyNovelFinish();
}

}
