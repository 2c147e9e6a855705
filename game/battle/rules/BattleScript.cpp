/*
 * Picks the running quest's script, else one shared base instance, so callers needn't check for
 * null.
 */
#include "game/battle/rules/BattleScript.h"

#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"

namespace korvan {

BattleScript& BattleScript::ofRun()
{
    static BattleScript ordinary;
    const auto& quest = BikeState::getInstance()->getQuest();
    return quest && quest->getScript() ? *quest->getScript() : ordinary;
}

}
