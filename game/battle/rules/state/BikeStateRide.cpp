// What the road gives the party: spheres, the chain and the combo, and fever.
#include "game/base/entryOf.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/formulas/BikeSphereCalculator.h"
#include "game/battle/rules/formulas/runRules.h"
#include "game/battle/rules/party/BikeLeaderSkillComponent.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/stages/StageFeverMaster.h"

#include <cmath>

namespace korvan {

namespace {

using enum SkillComponentType;
using Spheres = BikeSphereCalculator;

constexpr int CHAIN_PER_FEVER = 10;

// Whether the road has a fever for a chain that is a multiple of ten. One without a fever row has them all.
bool hasFeverAt(const std::shared_ptr<StageFeverMaster>& fever, int chain)
{
    // The parts are indexed from 0, so a chain of 10 asks for index 0 and a chain of 30 for index
    // 2.
    return !fever || fever->hasPartsAvailable(chain / CHAIN_PER_FEVER - 1);
}

// Gauges are kept in whole tenths.
float addToGauge(float gauge, float gain)
{
    // Gain and gauge are cut to tenths separately: 1.5 plus 0.37 is 15 + 3 tenths, or 1.8. A gain
    // below 0.1 adds nothing. The sum is made in 64 bits because either part may already be the
    // largest int.
    return static_cast<float>(int64_t(saturatingInt(gain * 10)) + saturatingInt(gauge * 10)) / 10;
}

// The highest combo that leader skills and buffs allow; none when nothing has started combos.
std::optional<float> findComboLimit(const BikeLeaderSkillComponents& components, const BikeBuffs& buffs)
{
    std::optional<float> limit;
    auto allow = [&](const std::vector<float>& numbers, size_t place) {
        // The limit is the last but one of its numbers.
        limit = std::max(limit.value_or(0), numbers.size() > place + 1 ? std::trunc(numbers[place]) : 0);
    };
    for (const auto& component : components) {
        if (component->getMaster()->getTriggerType() == LeaderSkillTriggerType::COMBO)
            allow(component->getMaster()->getSubValueList(), 2);
    }
    for (const auto& buff : buffs) {
        if (buff->is(BUFF_COMBO_START))
            allow(buff->getSubValueList(), 1);
    }
    return limit;
}

float raiseComboLimit(float limit, const BikeBuff& buff)
{
    switch (buff.getUnitSkillComponentType()) {
    case BUFF_COMBO_LIMIT_VALUE: return limit + buff.getValue();
    case BUFF_COMBO_LIMIT_RATIO: return limit * buff.getValue();
    case BUFF_COMBO_LIMIT_LOCK: return buff.getValue();
    default: return limit;
    }
}

}

// Takes one sphere: healing or damage first, then the gauges of all units, then the tally. A
// sphere that canGetSphere refuses does none of this and isn't counted.
void BikeState::addSphere(Element element, float strength)
{
    if (!Spheres::canGetSphere(vitals.hp))
        return;

    const auto& leaderSkills = party.leaderSkillComponentList;
    // A healing sphere passes both this test and the next, so it heals twice: once by the skills
    // and abilities for its element, and once as a healing sphere.
    if (element != Element::DAMAGE)
        regenerate(
            saturatingInt(Spheres::calcHealValueBySkillAndAbility(leaderSkills, party.units, getStanding(), element)));
    if (element == Element::HEAL)
        regenerate(saturatingInt(
            Spheres::calcHealValueByHealSphere(leaderSkills, party.units, effects.buffs, party.afs, getStanding())));
    // Once the enemy is gone a damage sphere costs no HP, but it still goes on to the gauges and
    // the tally.
    if (element == Element::DAMAGE && enemyIsAlive())
        vitals.hp -= Spheres::calcDamageFromSphere(vitals.maxHp, vitals.hp);

    for (const Unit& unit : party.units) {
        const float gauge =
            addToGauge(unit->getActionGaugeValue(), Spheres::calcAdditionalActionGauge(unit, element, strength));
        // The check is given the new gauge while the unit still holds the old one, so the store
        // stays after it.
        if (Spheres::isActionGaugeOverLimitCount(unit, gauge))
            actionQueue.pushNormalAttack(unit);
        unit->setActionGaugeValue(gauge);
    }
    ++tally.totalSphereCounts[element];
}

float BikeState::getSpherePercentageForElement(Element element) const
{
    // The share for healing is that of the HP, held at 1 when HP is above the maximum.
    if (element == Element::HEAL)
        return std::min(vitals.hp / std::max(vitals.maxHp, 1), 1.f);

    float fullest = 0;
    for (const Unit& unit : party.units) {
        const int size = unit->getUnit()->getUnitMaster()->getAgility();
        // A unit counts by its own element or by having agility for this one. Units of size 0 are
        // left out, as the size is the divisor. The fullest gauge decides, and it isn't capped: 15
        // of 10 gives 1.5.
        if (size > 0 && (unit->getElement() == element || unit->getAgilityByElement(element) > 0))
            fullest = std::max(fullest, unit->getActionGaugeValue() / size);
    }
    return fullest;
}

runFields::SphereStrength BikeState::findSphereStrength(Element element) const
{
    const auto found = party.abilitySphereStrengths.find(element);
    return found == party.abilitySphereStrengths.end() ? runFields::SphereStrength() : found->second;
}

void BikeState::setFixedSphereElement(Element element, int seconds)
{
    effects.sphereChange.element = element;
    effects.sphereChange.seconds = static_cast<float>(seconds);
}

// The maximum only grows here: when a chain breaks, the lower number is stored as the chain and
// the record stays. The score hears of new records alone.
void BikeState::setChain(int chain)
{
    vitals.chain = chain;
    if (chain <= vitals.maxChain)
        return;

    vitals.maxChain = chain;
    if (tally.bikeScore)
        tally.bikeScore->setMaxChain(chain);
}

MaxChainLimitType BikeState::getMaxChainLimitType() const
{
    if (vitals.maxChainLimitCount == runFields::NORMAL_CHAIN_LIMIT)
        return MaxChainLimitType::NORMAL;
    return vitals.maxChainLimitCount > runFields::NORMAL_CHAIN_LIMIT ? MaxChainLimitType::RAISED
                                                                     : MaxChainLimitType::LOWERED;
}

// Counting has a cost: each part that is counted is also used, and one with limited uses may leave
// the party's list. Calling this twice spends two uses.
int BikeState::calcChainGuardCount()
{
    int count = sumAbilities(AbilityFunctionType::CHAIN_GUARD);
    for (const auto& part : runRules::getActivePartsSkills(BikePartsSkillType::CHAIN_GUARD)) {
        count += saturatingInt(part->getBikePartsSkillMaster()->getValue());
        usePartsSkill(part);
    }
    return count;
}

void BikeState::useChainGuard()
{
    if (vitals.chainGuardCount > 0)
        --vitals.chainGuardCount;
}

// Raises the combo by one step at most per call, and not at all when nothing has started combos.
void BikeState::updateCombo()
{
    const auto limit = findComboLimit(party.leaderSkillComponentList, effects.buffs);
    if (!limit)
        return;

    float highest = *limit;
    // Each buff works on the base limit, not on what another has made of it. With a limit of 50,
    // one buff of +20 and one of 1.5 times give 70 and 75, and the highest, 75, holds.
    for (const auto& buff : effects.buffs)
        highest = std::max(highest, raiseComboLimit(*limit, *buff));
    if (highest > vitals.combo)
        ++vitals.combo;
}

std::shared_ptr<StageFeverMaster> BikeState::findStageFever() const
{
    return quest ? entryOf(quest->getStageFeverMasters(), progress.battleCount) : nullptr;
}

// Looks for the first fever beyond `above`, up to and including `upTo`. From 23 to 45 it tries 30
// and 40. From 30 it starts at 40, since a fever at the starting chain itself doesn't count.
std::optional<int> BikeState::findFever(int above, int upTo) const
{
    for (int chain = (above / CHAIN_PER_FEVER + 1) * CHAIN_PER_FEVER; chain <= upTo; chain += CHAIN_PER_FEVER) {
        if (hasFeverAt(findStageFever(), chain))
            return chain;
    }
    return {};
}

int BikeState::getMaxChainForFever() const
{
    if (progress.battleCount < 0)
        return 0;

    // The limit is rounded down to a multiple of ten, 47 to 40, and then lowered by tens until the
    // road has a fever there. If none is found the answer is 0.
    int chain = std::max(vitals.maxChainLimitCount, 0) / CHAIN_PER_FEVER * CHAIN_PER_FEVER;
    while (chain > 0 && !hasFeverAt(findStageFever(), chain))
        chain -= CHAIN_PER_FEVER;
    return chain;
}

int BikeState::getFeverSkillRange() const
{
    constexpr int LAST_RANGE = StagePool::LEVELS - 1;
    const auto fever = findStageFever();
    // The chains from 1 to 10 belong to range 0 and 11 opens range 1, so a chain of 25 gives 24 /
    // 10 = 2. Long chains stay in the last range.
    const int reached = vitals.chain < 1 ? vitals.chain : std::min((vitals.chain - 1) / CHAIN_PER_FEVER, LAST_RANGE);
    // A range without parts passes on to the next higher one. If none up to the last has parts,
    // the answer is -1, which callers must not use as an index.
    for (int range = reached; range <= LAST_RANGE; ++range) {
        if (!fever || fever->hasPartsAvailable(range))
            return range;
    }
    return -1;
}

// Whether a fever that the chain has had, and has since fallen back from, is there to be had again.
bool BikeState::canRestoreFever() const
{
    // If a fever was used at 30 and the chain is now 12, a fever at 20 or 30 will do. At a chain
    // of 30 the search would begin at 40, beyond the threshold, so there is nothing to restore.
    return findFever(vitals.chain, tally.usedFeverThreshold).has_value();
}

int BikeState::getCurrentKnockBackDistance() const
{
    // The quest's distance is read even when an override is set, because value_or evaluates its
    // argument first. A quest must therefore be present either way.
    return ride.knockBackOverride.value_or(quest->getQuestMaster()->getFbsQuest().knock_back_distance());
}

}
