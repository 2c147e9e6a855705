/*
 * Builds the enemies of a run: those in the announced list, the forms that their skills change
 * them into, and those of the quest's HP phases. buildEnemies fills the three containers in that
 * order and gives false at the first enemy that can't be created. Listed enemies and forms get
 * their values overwritten by the ranking and difficulty rows, while phase enemies keep the values
 * they were created with. getAllEnemies joins the three containers again.
 */
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/enemies/EnemyHpPhaseMaster.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/enemies/flow/EnemySkillFlow.h"
#include "game/master/events/rankings/RankingDifficultyDetailRow.h"
#include "game/master/events/rankings/RankingEnemyMaster.h"
#include "game/master/quests/QuestMaster.h"

#include <algorithm>

namespace korvan {

namespace {

// A mode change counts only if it names a target. formsOf relies on this, because it takes front()
// of the list, which must not be empty.
bool changesForm(const EnemySkillMaster& skill)
{
    using enum EnemySkillType;
    const EnemySkillType type = skill.getType();
    return (type == MODE_CHANGE_CUT_IN || type == MODE_CHANGE_STAY || type == MODE_CHANGE_SWITCH)
        && !skill.getSubValueStringList().empty();
}

// The enemy master ids that its skills name, in the order of its flow.
std::vector<std::string> formsOf(const BikeEnemy& enemy)
{
    std::vector<std::string> ids;
    if (const auto& flow = enemy.getEnemySkillFlow())
        for (const EnemySkillFlowGroupComponent& choice : flow->getMaster()->getEverySkill())
            if (choice.skill && changesForm(*choice.skill))
                ids.push_back(choice.skill->getSubValueStringList().front());
    return ids;
}

}

bool BikeQuest::buildEnemies()
{
    for (json_t* listed : json::items(announced.enemyList)) {
        auto enemy = BikeEnemy::createFromResponseJson(listed, setup.isMultiplay);
        if (!enemy)
            return false;
        overWriteEnemyParams(enemy);
        enemies.push_back(std::move(enemy));
    }
    // The forms are searched only once the list is complete, because the search compares each form
    // with the listed enemies. An empty list fails the build, and the && chain skips the later
    // steps after a failure.
    return !enemies.empty()
        && std::ranges::all_of(enemies, [this](const auto& enemy) { return addModeChangeEnemy(enemy); })
        && buildHpPhaseEnemies();
}

void BikeQuest::overWriteEnemyParams(const std::shared_ptr<BikeEnemy>& enemy) const
{
    const std::string id = enemy->getEnemyMasterId();
    if (const auto level = getRankingDifficultyDetail())
        if (auto row = getNamed<RankingEnemyMaster>(level->getRankingEnemyMasterId(id)))
            enemy->overwriteParamsByRankingEnemyMaster(std::move(row));

    // This comes after the ranking row, so it works on values that the ranking may already have
    // changed. With a difficulty detail the multiplay flag goes along with the enhance row. The
    // separate multiplay overwrite is only for quests without a detail.
    if (const auto level = getQuestDifficultyDetail()) {
        if (auto row = level->getEnhanceEnemyMasterByEnemyMasterId(id))
            enemy->overwriteParamsByEnhanceEnemyMaster(std::move(row), setup.isMultiplay);
    } else if (setup.isMultiplay) {
        enemy->overwriteParamsByMultiplay();
    }
}

bool BikeQuest::addModeChangeEnemy(const std::shared_ptr<BikeEnemy>& enemy)
{
    for (const std::string& id : formsOf(*enemy)) {
        if (modeChangeEnemies.contains(id) || std::ranges::count(enemies, id, &BikeEnemy::getEnemyMasterId) > 0)
            break;

        const auto form = BikeEnemy::createModeChangeEnemy(id, enemy);
        if (!form)
            return false;
        overWriteEnemyParams(form);
        // The form is stored before its own skills are searched, which ends the recursion when
        // forms name each other. If B changes into C and C back into B, the search of C finds B
        // already stored and stops.
        modeChangeEnemies[id] = form;
        if (!addModeChangeEnemy(form))
            return false;
    }
    return true;
}

bool BikeQuest::buildHpPhaseEnemies()
{
    for (rows::QuestBattle battle : setup.questMaster->getFbsQuest().quest_battles()) {
        for (const std::string& phaseId : std::vector<std::string>(battle.enemy_hp_phase_ids())) {
            const auto phase = EnemyHpPhaseMaster::get(phaseId);
            const auto enemy = phase ? BikeEnemy::createFromEnemyMasterId(phase->getEnemyId()) : nullptr;
            if (!enemy)
                return false;
            hpPhaseEnemies[phase->getPhaseNum()] = enemy;
            // Added in 64 bits and capped, so 2,000,000,000 plus 500,000,000 gives 2,147,483,647
            // instead of overflowing.
            enemyPhaseTotalHp =
                static_cast<int>(std::min<int64_t>(int64_t(enemyPhaseTotalHp) + enemy->getMaxHp(), INT_MAX));
        }
    }
    return true;
}

BikeQuest::List<BikeEnemy> BikeQuest::getAllEnemies() const
{
    // The list is a copy, but its pointers are shared: a change to an enemy in it shows in the
    // quest too.
    List<BikeEnemy> all = enemies;
    for (const auto& [id, form] : modeChangeEnemies)
        all.push_back(form);
    for (const auto& [number, phase] : hpPhaseEnemies)
        all.push_back(phase);
    return all;
}

}
