#pragma once

#include "game/battle/rules/BattleRecords.h"

#include <optional>
#include <string>

namespace korvan {

class BikeQuest;
class QuestMaster;
class RankingMaster;
class StageFeverMaster;

// The quest that is being ridden, and which of its enemies is fought. Before the first run there is no quest, and so no
// enemy, time limit or story.
class QuestProgress {
public:
    using Enemy = std::shared_ptr<BikeEnemy>;

    // Null before the first run.
    const std::shared_ptr<BikeQuest>& getQuest() const { return quest; }
    void loadQuest(std::shared_ptr<BikeQuest> newQuest) { quest = std::move(newQuest); }
    bool isMultiplayQuest() const;
    bool isRaidQuest() const;
    bool isSharedRun() const { return isMultiplayQuest() || isRaidQuest(); }
    bool isDeathParty() const;
    bool isRanking() const;
    bool isBikePartsSkillDisable() const;
    int getTimeLimit() const; // in seconds; 0 for none
    std::shared_ptr<RankingMaster> getRanking() const { return nullptr; } // the quest has the real one

    // Null before the first battle, and after the last.
    Enemy getCurrentEnemy() const;
    Enemy getNextEnemy() const;
    bool enemyIsAlive() const;
    float calcEnemyHpBarValue(float barWidth) const; // in percent; whatever lives fills at least a sliver of its bar
    int getBattleCount() const { return battleCount; }
    int countBattles() const;
    bool isLastBattle() const { return battleCount == countBattles() - 1; }
    bool isClear() const { return isLastBattle() && !enemyIsAlive(); }
    void forceWin() { battleCount = countBattles() - 1; }

    // Brings what a saved run has told within the quest's bounds. False when that leaves a battle without an enemy.
    bool resumeBattle();

    bool getIsModeChangeEnemy() const { return isModeChangeEnemy; }
    void setIsModeChangeEnemy(bool flag) { isModeChangeEnemy = flag; }
    const std::string& getModeChangeEnemyId() const { return modeChangeEnemyId; }
    void setModeChangeEnemyId(std::string value) { modeChangeEnemyId = std::move(value); }
    bool getIsForceEnemyDead() const { return isForceEnemyDead; }
    void setIsForceEnemyDead(bool flag) { isForceEnemyDead = flag; }

    // A boss in phases is one enemy for each, numbered down to 1.
    bool getIsChangeHpPhaseEnemy() const { return isChangeHpPhaseEnemy; }
    void setIsChangeHpPhaseEnemy(bool flag) { isChangeHpPhaseEnemy = flag; }
    int getPhaseNum() const { return phaseNum; }
    void setPhaseNum(int value) { phaseNum = value; }
    Enemy findPhaseEnemy(int number) const;
    bool existsNextHpPhase() const;
    int getEnemyPhaseTotalHp() const;
    int getEnemyPhaseTotalHpScale() const; // in percent, rounded up
    void updateEnemyByHpPhase();
    void dealsHealToEnemy(int heal, int ofPhase);

    // The lowest chain above the one and up to the other at which the road has a fever.
    std::optional<int> findFever(int above, int upTo) const;

    // The stories around a battle; "" for none.
    std::string getAfterEnemyAppearanceNovelID() const;
    std::string getAfterBattleNovelID() const;
    std::string getAfterFailedBattleNovelID() const;
    std::string getStrongSupporterNovelID() const;
    // What plays right after that story of a quest, which may yet have to begin.
    std::string findStoryAfter(const QuestMaster& of, const std::string& novelId) const;

    void visitSavedFields(auto visit)
    {
        visit("battleCount", battleCount);
        visit("isModeChangeEnemy", isModeChangeEnemy);
        visit("modeChangeEnemyId", modeChangeEnemyId);
        visit("isChangeHpPhaseEnemy", isChangeHpPhaseEnemy);
        visit("phaseNum", phaseNum);
    }

protected:
    bool moveToNextEnemy(); // false after the last
    int findHighestFever(int upTo) const;
    int findFeverRange(int chain) const;

private:
    std::shared_ptr<StageFeverMaster> findStageFever() const;

    std::shared_ptr<BikeQuest> quest;
    int battleCount = -1;
    bool isModeChangeEnemy = false;
    std::string modeChangeEnemyId;
    bool isChangeHpPhaseEnemy = false;
    int phaseNum = 0;
    bool isForceEnemyDead = false;
};

}
