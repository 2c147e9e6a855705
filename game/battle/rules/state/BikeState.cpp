/*
 * Holds the one shared state of a run, built on first use and kept for the life of the process.
 * Resetting it blanks the groups of run data and restarts the random source, while the quest
 * stays, as the quest queries here depend on it.
 */
#include "game/battle/rules/BikeState.h"

#include "game/battle/rules/BikeQuest.h"
#include "game/master/quests/QuestMaster.h"

#include <random>

namespace korvan {

BikeState* BikeState::getInstance()
{
    static auto* instance = new BikeState;
    return instance;
}

void BikeState::resetRun()
{
    party = {};
    vitals = {};
    effects = {};
    soul = {};
    progress = {};
    clocks = {};
    ride = {};
    savedParts = {};
    tally = {};
    room = {};
    flow = {};
    actionQueue.initialize();
    // A fixed seed gives each reset the same random sequence again.
    random = BattleRandom(fixedSeed ? *fixedSeed : std::random_device()());
}

void BikeState::fixRandomSeed(uint32_t seed)
{
    fixedSeed = seed;
    random = BattleRandom(seed);
}

bool BikeState::isMultiplayQuest() const
{
    return quest && quest->isMultiplay();
}

bool BikeState::isRaidQuest() const
{
    return quest && quest->isRaid();
}

int BikeState::getTimeLimit() const
{
    return quest ? quest->getQuestMaster()->getTimeLimit() : 0;
}

void BikeState::addTotalDamage(int damage)
{
    // Summed as a double, since two ints could overflow before they are clamped.
    tally.totalDamage = saturatingInt(static_cast<double>(tally.totalDamage) + damage);
}

int BikeState::getTotalSphereCount(Element element) const
{
    const auto found = tally.totalSphereCounts.find(element);
    return found == tally.totalSphereCounts.end() ? 0 : found->second;
}

}
