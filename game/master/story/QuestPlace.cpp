#include "game/master/story/QuestPlace.h"

#include "game/master/duels/DeathPartyMaster.h"
#include "game/master/story/ScenarioMaster.h"

namespace korvan {

// Among the special quests, a duel is a section that leads to its own scenario.
bool QuestPlace::allowsRoom(const QuestMaster& quest) const
{
    const bool isDuel = scenario->getID() == ScenarioMaster::DEATH_PARTY_SCENARIO_ID || section->getDeathPartyMaster();
    return !isDuel && quest.getPlayType() != QuestMaster::PlayType::SINGLE;
}

}
