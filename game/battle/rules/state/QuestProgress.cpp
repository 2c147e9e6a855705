/*
 * Follows a run through its quest: which battle is on, which enemy stands for it, which phase a
 * boss has reached, and which fevers and stories belong there. battleCount indexes the quest's
 * lists, and -1 stands for the time before the first battle. The current enemy is the listed one
 * unless a mode change or an HP phase puts another in its place. moveToNextEnemy sets the phase
 * for a battle, and updateEnemyByHpPhase counts it down. Without a quest, the queries fall back to
 * null, 0, false or blank values.
 */
#include "game/battle/rules/state/QuestProgress.h"

#include "game/base/entryOf.h"
#include "game/base/saturatingInt.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/formulas/hpBarPercent.h"
#include "game/master/MasterData.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/stages/StageFeverMaster.h"
#include "game/master/story/ScenarioMaster.h"

#include <cmath>

namespace korvan {

namespace {

using Enemy = QuestProgress::Enemy;

constexpr int CHAIN_PER_FEVER = 10;

Enemy findEnemyOfBattle(const std::shared_ptr<BikeQuest>& quest, int battle)
{
    return quest ? entryOf(quest->getEnemies(), battle) : nullptr;
}

// Looks up without adding a key; a missing one gives null.
template <class Key>
Enemy findIn(const std::map<Key, Enemy>& enemies, const Key& key)
{
    const auto found = enemies.find(key);
    return found == enemies.end() ? nullptr : found->second;
}

// Whether the road has a fever for a chain that is a multiple of ten. One without a fever row has them all.
bool hasFeverAt(const std::shared_ptr<StageFeverMaster>& fever, int chain)
{
    // Fevers are numbered from 0: a chain of 10 asks for number 0, one of 30 for number 2. A chain
    // below 10 has no number, so callers pass multiples from 10 up.
    return !fever || fever->hasPartsAvailable(chain / CHAIN_PER_FEVER - 1);
}

// Without a quest this is a blank row, so the methods that read an id from it need no check of
// their own.
rows::BattleValue findStories(const QuestProgress& progress)
{
    const auto& quest = progress.getQuest();
    return quest ? quest->getQuestMaster()->getStoriesAround(progress.getBattleCount()) : rows::BattleValue();
}

}

bool QuestProgress::isMultiplayQuest() const
{
    return quest && quest->isMultiplay();
}

bool QuestProgress::isRaidQuest() const
{
    return quest && quest->isRaid();
}

bool QuestProgress::isDeathParty() const
{
    return quest && quest->getScenarioId() == ScenarioMaster::DEATH_PARTY_SCENARIO_ID;
}

// The section is looked up only for a quest of the special scenario.
bool QuestProgress::isRanking() const
{
    return quest && quest->getScenarioId() == ScenarioMaster::SPECIAL_SCENARIO_ID
        && SectionMaster::get(quest->getSectionId())->getRanking();
}

bool QuestProgress::isBikePartsSkillDisable() const
{
    // Asks the quest for its ranking, because getRanking() here gives null.
    return quest && (isDeathParty() || quest->getRankingMaster());
}

int QuestProgress::getTimeLimit() const
{
    return quest ? quest->getQuestMaster()->getTimeLimit() : 0;
}

// A mode change goes before an HP phase. If its id isn't found, the listed enemy fights on, but a
// phase number that isn't found gives null.
Enemy QuestProgress::getCurrentEnemy() const
{
    Enemy listed = findEnemyOfBattle(quest, battleCount);
    if (!listed)
        return nullptr;

    if (isModeChangeEnemy) {
        Enemy changed = findIn(quest->getModeChangeEnemies(), modeChangeEnemyId);
        return changed ? changed : listed;
    }
    return isChangeHpPhaseEnemy ? findPhaseEnemy(phaseNum) : listed;
}

Enemy QuestProgress::getNextEnemy() const
{
    return findEnemyOfBattle(quest, battleCount + 1);
}

bool QuestProgress::enemyIsAlive() const
{
    // While another phase is to come, the HP of all that remain decides, so a boss whose present
    // phase is at 0 still lives. The forced death isn't looked at until the last phase.
    if (existsNextHpPhase())
        return getEnemyPhaseTotalHp() > 0;

    const Enemy enemy = getCurrentEnemy();
    // A forced death counts only in a multiplayer or raid run; in others the flag has no effect.
    return enemy && enemy->getHp() > 0 && !(isForceEnemyDead && isSharedRun());
}

float QuestProgress::calcEnemyHpBarValue(float barWidth) const
{
    const Enemy enemy = getCurrentEnemy();
    return enemy ? hpBarPercent(enemy->getHp(), enemy->getMaxHp(), SLIVER, barWidth) : 0;
}

int QuestProgress::countBattles() const
{
    return quest ? static_cast<int>(quest->getEnemies().size()) : 0;
}

bool QuestProgress::moveToNextEnemy()
{
    // Cleared even when no battle follows.
    isForceEnemyDead = false;
    const int next = std::max(battleCount + 1, 0);
    // Without a quest there are 0 battles, so this also guards the uses of quest below.
    if (next >= countBattles())
        return false;

    // A raid that is joined late has set its phase already.
    const int phase = phaseNum != 0 ? phaseNum : static_cast<int>(quest->getHpPhaseEnemies().size());
    // Changed only after the phase has been read and the end ruled out, so a call that returns
    // false leaves the battle as it was.
    battleCount = next;
    isModeChangeEnemy = false;
    modeChangeEnemyId.clear();
    isChangeHpPhaseEnemy = quest->getQuestMaster()->haveEnemyHpPhase(next);
    // Phases count down from the number of phase enemies: with three of them and no phase set yet,
    // the boss begins at 3. A battle without phases puts the number back to 0.
    phaseNum = isChangeHpPhaseEnemy ? phase : 0;
    return true;
}

bool QuestProgress::resumeBattle()
{
    // Read before the clamp, which can turn a begun battle into -1 when the quest has no enemies.
    // That case must give false, while a run that hadn't begun gives true.
    const bool hadBegun = battleCount >= 0;
    // A saved battle 7 in a quest of five becomes 4, the last. With no battles both bounds are -1,
    // so the range stays valid.
    battleCount = std::clamp(battleCount, -1, countBattles() - 1);
    return !hadBegun || getCurrentEnemy();
}

Enemy QuestProgress::findPhaseEnemy(int number) const
{
    return quest ? findIn(quest->getHpPhaseEnemies(), number) : nullptr;
}

bool QuestProgress::existsNextHpPhase() const
{
    // The order matters: a phase enemy can only be found when there is a quest, so the last test
    // may use it.
    return phaseNum > 1 && findPhaseEnemy(phaseNum - 1) && quest->getQuestMaster()->haveEnemyHpPhase(battleCount);
}

// Phases above phaseNum are over and don't count. At phase 2 of 3, the HP of phases 2 and 1 is
// added up.
int QuestProgress::getEnemyPhaseTotalHp() const
{
    if (!quest)
        return 0;

    // Added up as a double, since several large int values could overflow; the result is held
    // within int.
    double total = 0;
    for (const auto& [number, enemy] : quest->getHpPhaseEnemies()) {
        if (number >= 1 && number <= phaseNum)
            total += enemy->getHp();
    }
    return saturatingInt(total);
}

int QuestProgress::getEnemyPhaseTotalHpScale() const
{
    // Also keeps the division below from having 0 as its divisor.
    if (!quest || quest->getEnemyPhaseTotalHp() == 0)
        return 0;

    // A share that only its rounding has lifted above a whole percent stays at that percent.
    const float share = static_cast<float>(getEnemyPhaseTotalHp()) / quest->getEnemyPhaseTotalHp();
    const float percent = share * 100;
    const float justBelow = (share - 0x1p-23f) * 100;
    // Just under half, at 49.6 percent, gives 50. When the tiny step down crosses a whole percent,
    // the lower value is rounded up instead, so a share of 0.5 gives 50 and one a hair above it
    // doesn't become 51.
    return saturatingInt(std::ceil(std::floor(percent) == std::floor(justBelow) ? percent : justBelow));
}

void QuestProgress::updateEnemyByHpPhase()
{
    // Both enemies are fetched before phaseNum changes, since getCurrentEnemy depends on it. If
    // either is missing, the phase stays.
    const Enemy previous = getCurrentEnemy();
    const Enemy next = findPhaseEnemy(phaseNum - 1);
    if (!previous || !next)
        return;

    --phaseNum;
    // The next phase drops its own buffs and takes over those of the previous one, so what was put
    // on the boss carries on.
    next->removeAllBuff();
    for (const auto& buff : previous->getBuffs())
        next->addBuff(buff);
    if (isRaidQuest())
        next->setDebuffHitCountMap(previous->getDebuffHitCountMap());
}

// In a battle without phases, ofPhase is ignored. Another phase than the current one is healed
// only while it has HP, so a beaten phase doesn't come back.
void QuestProgress::dealsHealToEnemy(int heal, int ofPhase)
{
    const bool isCurrent = !isChangeHpPhaseEnemy || ofPhase == phaseNum;
    const Enemy enemy = isCurrent ? getCurrentEnemy() : findPhaseEnemy(ofPhase);
    // The sum is made as a double so that a large heal can't overflow, and is then capped: 90 of
    // 100 HP healed by 30 gives 100.
    if (enemy && (isCurrent || enemy->getHp() > 0))
        enemy->setHp(std::min(saturatingInt(static_cast<double>(enemy->getHp()) + heal), enemy->getMaxHp()));
}

std::shared_ptr<StageFeverMaster> QuestProgress::findStageFever() const
{
    return quest ? entryOf(quest->getStageFeverMasters(), battleCount) : nullptr;
}

std::optional<int> QuestProgress::findFever(int above, int upTo) const
{
    // Begins at the first multiple of ten above the lower bound: from 14 or from 10 that is 20.
    // With an upper bound of 35, the chains 20 and 30 are tried.
    for (int chain = (above / CHAIN_PER_FEVER + 1) * CHAIN_PER_FEVER; chain <= upTo; chain += CHAIN_PER_FEVER) {
        if (hasFeverAt(findStageFever(), chain))
            return chain;
    }
    return {};
}

int QuestProgress::findHighestFever(int upTo) const
{
    if (battleCount < 0)
        return 0;

    // Rounds down to a multiple of ten and goes down from there: 37 tries 30, 20 and 10, and gives
    // 0 if none has a fever.
    int chain = std::max(upTo, 0) / CHAIN_PER_FEVER * CHAIN_PER_FEVER;
    while (chain > 0 && !hasFeverAt(findStageFever(), chain))
        chain -= CHAIN_PER_FEVER;
    return chain;
}

int QuestProgress::findFeverRange(int chain) const
{
    constexpr int LAST_RANGE = StagePool::LEVELS - 1;
    const auto fever = findStageFever();
    // Chains 1 to 10 belong to range 0 and 11 to 20 to range 1, so a chain of exactly 10 is still
    // in the lower one. Long chains stay in the last range.
    const int reached = chain < 1 ? chain : std::min((chain - 1) / CHAIN_PER_FEVER, LAST_RANGE);
    // Looks upward from there for a range with parts; -1 means that neither this one nor a higher
    // one has them.
    for (int range = reached; range <= LAST_RANGE; ++range) {
        if (!fever || fever->hasPartsAvailable(range))
            return range;
    }
    return -1;
}

std::string QuestProgress::getAfterEnemyAppearanceNovelID() const
{
    return findStories(*this).after_enemy_appearance_novel_id();
}

std::string QuestProgress::getAfterBattleNovelID() const
{
    return findStories(*this).after_battle_novel_id();
}

std::string QuestProgress::getAfterFailedBattleNovelID() const
{
    return findStories(*this).after_failed_battle_novel_id();
}

// Follows the order of play: the opening story, the second one, the appearance of an enemy, and
// after a won battle the appearance of the next. The quest passed in needn't be the one that is
// ridden, so its own rows are read.
std::string QuestProgress::findStoryAfter(const QuestMaster& of, const std::string& novelId) const
{
    const auto stories = of.getQuestNovelMaster();
    const auto appearanceIn = [&](int battle) {
        return std::string(of.getStoriesAround(battle).after_enemy_appearance_novel_id());
    };
    // Before the first battle, the stories of battle 0 are the ones to come.
    const int battle = std::max(battleCount, 0);
    if (novelId == stories.before_novel_id()) {
        const std::string first = appearanceIn(0);
        // The second story follows the opening at once only when the first enemy has no appearance
        // story.
        return first.empty() ? stories.novel_id_2() : first;
    }
    if (novelId == stories.novel_id_2())
        return appearanceIn(battle);
    // The story after a battle is known only from the ridden quest, and nothing follows it in the
    // last battle.
    return quest && novelId == getAfterBattleNovelID() && !isLastBattle() ? appearanceIn(battle + 1) : "";
}

std::string QuestProgress::getStrongSupporterNovelID() const
{
    const std::string id = quest ? quest->getQuestMaster()->getStrongSupporterNovelMasterId() : "";
    // An id without a row in the novel table counts as no story.
    return rows::Novel::find(id) ? id : "";
}

}
