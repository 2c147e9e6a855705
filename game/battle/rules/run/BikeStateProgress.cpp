// How a run goes on: from enemy to enemy, after a continue, and through changes of form.
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/decks/DeckInfoUtil.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/formulas/BikeDamageCalculator.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/MasterData.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"

#include <algorithm>

namespace korvan {

namespace {

constexpr float SECONDS_OF_GRACE_AFTER_A_CONTINUE = 10;

// The types whose buffs retryQuest removes; another ailment that a continue should cure has to be
// added here.
constexpr EnemySkillType CURED_BY_A_CONTINUE[] = { EnemySkillType::BLIND, EnemySkillType::POISON,
    EnemySkillType::DEATH_TIMER, EnemySkillType::CHAIN_LOCK, EnemySkillType::DEBUFF_ATTACK,
    EnemySkillType::DEBUFF_DAMAGE_UP, EnemySkillType::DEBUFF_HEAL, EnemySkillType::MAX_HP_LIMIT,
    EnemySkillType::SKILL_LOCK };

// Blank when the battle has none.
rows::BattleValue findStories(const BikeState& state)
{
    if (state.getQuest())
        for (rows::BattleValue stories : state.getQuest()->getQuestMaster()->getQuestNovelMaster().battle_values())
            if (stories.battle_number() == state.getBattleCount())
                return stories;
    return {};
}

}

// Moves on to the next enemy and returns true. It returns false, with the battle count unchanged,
// while the present enemy stands, when a multiplayer quest is re-entered with an enemy there, or
// when no battle is left.
bool BikeState::prepareNextBattle(bool isReentry)
{
    if (const Enemy enemy = getCurrentEnemy()) {
        // An enemy without HP still stands while it has another phase to come. Only in a shared
        // run can the forced death overrule this.
        const bool stands = enemy->getHp() >= 1 || existsNextHpPhase();
        if ((stands && !(isSharedRun() && progress.isForceEnemyDead)) || (isReentry && isMultiplayQuest()))
            return false;
        actionQueue.clearAllEnemyActions();
    }

    progress.isForceEnemyDead = false;
    const int next = std::max(progress.battleCount + 1, 0);
    if (next >= countBattles())
        return false;

    // A raid that is joined late has set its phase already.
    const int phase = progress.phaseNum != 0 ? progress.phaseNum : static_cast<int>(quest->getHpPhaseEnemies().size());
    const bool hasPhases = quest->getQuestMaster()->haveEnemyHpPhase(next);
    // Fields of progress that aren't named here fall back to their defaults, so the old phase has
    // to be read before this line.
    progress = { .battleCount = next, .isChangeHpPhaseEnemy = hasPhases, .phaseNum = hasPhases ? phase : 0 };

    // Both tallies are counted anew from the beaten enemies, not added to, so no battle counts
    // twice. With next at 2, enemies 0 and 1 are summed. The sum is 64 bits wide and capped at
    // INT_MAX before it goes into an int.
    int64_t coins = 0;
    tally.unitNum = 0;
    for (const Enemy& beaten : std::span(quest->getEnemies()).first(next)) {
        coins += beaten->getSc1();
        tally.unitNum += beaten->getDropUnitMasterId().empty() ? 0 : 1;
    }
    tally.sc1 = static_cast<int>(std::min<int64_t>(coins, INT_MAX));
    return true;
}

int BikeState::countBattles() const
{
    return quest ? static_cast<int>(quest->getEnemies().size()) : 0;
}

void BikeState::forceWin()
{
    progress.battleCount = countBattles() - 1;
}

bool BikeState::isLastBattle() const
{
    return progress.battleCount == countBattles() - 1;
}

bool BikeState::isClear() const
{
    return isLastBattle() && !enemyIsAlive();
}

void BikeState::retryQuest(bool countGiven, int continueCount)
{
    tally.continueCount = countGiven ? continueCount : tally.continueCount + 1;
    vitals.hp = static_cast<float>(vitals.maxHp);
    vitals.maxHpLimitedAmount = 0;
    // The chain comes back at the run's best, up to the limit: a best of 80 under a limit of 50
    // gives 50.
    vitals.chain = std::min(vitals.maxChainLimitCount, vitals.maxChain);
    vitals.combo = 0;

    // The enemy starts its wait again, scaled by its ratio: a ratio of 0.5 and a skill wait of 8
    // give 4. An immediate skill gets 0 and no grace.
    if (const Enemy enemy = getCurrentEnemy()) {
        const bool waits = !enemy->getIsCurrentSkillImmediate();
        const auto& skill = enemy->getCurrentSkill();
        enemy->setIsExecutingSkill(false);
        enemy->setWait(waits && skill ? enemy->getWaitRatio() * static_cast<float>(skill->getWait()) : 0);
        if (waits)
            clocks.enemyWaitCountOnRetry = SECONDS_OF_GRACE_AFTER_A_CONTINUE;
    }

    actionQueue.clearAllEnemyActions();
    effects.prohibitedSkills.clear();
    ride = {};
    for (EnemySkillType type : CURED_BY_A_CONTINUE)
        removeBuff(type);
}

// One unit can be supporter or leader and have a seat as well, so each place is checked on its
// own. An index that no member has leaves the seats as they are.
void BikeState::seatUnit(Unit unit)
{
    if (unit->getIsSupporter())
        party.supporterUnit = unit;
    if (unit->isLeader())
        party.leaderUnit = unit;
    if (auto seat = std::ranges::find(party.units, unit->getIndex(), &BikeUnit::getIndex); seat != party.units.end())
        *seat = std::move(unit);
}

void BikeState::replaceUnit(Unit unit)
{
    seatUnit(std::move(unit));
    setUpLeaderSkillList();
    setupMaxChainLimitCount();
    // Max HP depends on the seated units and the leader skill components, so it comes after both
    // are renewed.
    vitals.maxHp = BikeDamageCalculator::calcMaxHp(party.units, party.afs, party.leaderSkillComponentList);
}

void BikeState::resetDeckOnQuestEnd()
{
    // Goes over a copy, as seatUnit overwrites entries of party.units on the way.
    for (const Unit& unit : BikeUnits(party.units))
        if (unit->getBeforeTransformationUnit())
            seatUnit(unit->getBeforeTransformationUnit());
}

int BikeState::getUnitPosition(const Unit& unit) const
{
    if (unit->getPlayerNr() >= 0)
        return -1;
    if (unit->getIsSupporter())
        return DeckInfoUtil::SUPPORTER_POSITION;

    // Compares the IDs of the owned units, so a different object with the same ID finds the same
    // seat.
    const auto found = std::ranges::find_if(
        party.units, [&](const Unit& member) { return member->getUnit()->getID() == unit->getUnit()->getID(); });
    return found == party.units.end() ? -1 : static_cast<int>(found - party.units.begin());
}

std::string BikeState::getAfterEnemyAppearanceNovelID() const
{
    return findStories(*this).after_enemy_appearance_novel_id();
}

std::string BikeState::getAfterBattleNovelID() const
{
    return findStories(*this).after_battle_novel_id();
}

std::string BikeState::getAfterFailedBattleNovelID() const
{
    return findStories(*this).after_failed_battle_novel_id();
}

std::string BikeState::getStrongSupporterNovelID() const
{
    const std::string id = quest ? quest->getQuestMaster()->getStrongSupporterNovelMasterId() : "";
    return rows::Novel::find(id) ? id : "";
}

}
