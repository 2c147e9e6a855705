/*
 * Holds the counts, damage, lists and score that build up during a run. Most values are plainly
 * set and read, while falls, collisions and received damage also reach the BikeScore when there is
 * one. Score changes wait in a queue until getScoreChanges takes them. visitSavedFields names the
 * fields that go through a save, and the score is restored separately by restoreScore.
 */
#pragma once

#include "game/base/Json.h"
#include "game/master/elements/Element.h"

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace korvan {

class BikeScore;
class BikeState;
class GameServerRequest;
class QuestDifficultyScoreMaster;
class RankingMaster;

// What the results, the missions and the server want to know of a run.
class RunTally {
public:
    // These setters store what they get, without a check. To count one up, the caller reads, adds
    // and sets, as in setContinueCount(getContinueCount() + 1).
    int getSc1() const { return sc1; }
    void setSc1(int value) { sc1 = value; }
    int getUnitNum() const { return unitNum; }
    void setUnitNum(int value) { unitNum = value; }
    int getTreasureNum() const { return treasureNum; }
    void setTreasureNum(int value) { treasureNum = value; }
    int getContinueCount() const { return continueCount; }
    void setContinueCount(int value) { continueCount = value; }
    int getModeChangeCount() const { return modeChangeCount; }
    void setModeChangeCount(int value) { modeChangeCount = value; }
    int getItemFlightCount() const { return itemFlightCount; }
    void setItemFlightCount(int value) { itemFlightCount = value; }
    int getItemFlightMiniCount() const { return itemFlightMiniCount; }
    void setItemFlightMiniCount(int value) { itemFlightMiniCount = value; }
    int getItemMagnetCount() const { return itemMagnetCount; }
    void setItemMagnetCount(int value) { itemMagnetCount = value; }
    int getItemInvincibleCount() const { return itemInvincibleCount; }
    void setItemInvincibleCount(int value) { itemInvincibleCount = value; }
    int getUsedFeverThreshold() const { return usedFeverThreshold; }
    void setUsedFeverThreshold(int value) { usedFeverThreshold = value; }
    int getMultiSkillCount() const { return multiSkillCount; }
    void setMultiSkillCount(int value) { multiSkillCount = value; }

    int getMaxDamage() const { return maxDamage; }
    // Does not compare: a smaller value replaces a larger one, so the caller has to test which is
    // the maximum.
    void setMaxDamage(int value) { maxDamage = value; }
    int getTotalDamage() const { return totalDamage; }
    // Replaces the sum, while addTotalDamage adds to it within the limits of an int.
    void setTotalDamage(int value) { totalDamage = value; }
    void addTotalDamage(int damage);
    float getBeforeEnemyDamage() const { return beforeEnemyDamage; } // of the last hit, for heals by damage
    void setBeforeEnemyDamage(float value) { beforeEnemyDamage = value; }

    // The party's mistakes, which the score hears of too.
    int getFallCount() const { return fallCount; }
    int getCollisionCount() const { return collisionCount; }
    bool getDamageRecieved() const { return damageRecieved; }
    // Changes the tally's own flag only. noteDamageReceived is the one that tells the score as
    // well.
    void setDamageRecieved(bool flag) { damageRecieved = flag; }
    void noteDamageReceived();

    const std::map<Element, int>& getTotalSphereCounts() const { return totalSphereCounts; }
    int getTotalSphereCount(Element element) const;
    // The first count for an element starts from 0, as operator[] creates the entry: 3 and then 2
    // give 5.
    void countSpheres(Element element, int count) { totalSphereCounts[element] += count; }
    const std::vector<std::string>& getUsedSkillList() const { return usedSkillList; }
    void pushUsedSkillList(const std::string& skillId);
    const std::vector<int>& getDefeatEnemyLapTimeList() const { return defeatEnemyLapTimeList; }
    // Replaces the whole list; taken by value and moved, so a caller that moves its own list in
    // pays for no copy.
    void setDefeatEnemyLapTimeList(std::vector<int> value) { defeatEnemyLapTimeList = std::move(value); }

    // In a duel, the rival's.
    const std::vector<int>& getDeathPartyLapTimes() const { return deathPartyLapTimes; }
    // Call it once the duel's data is there: it copies the times as they are at that moment and
    // does not follow later changes.
    void loadDeathPartyLapTimes();

    // Null unless the quest is scored.
    BikeScore* getBikeScore() const { return bikeScore.get(); }
    // Replaces the score with one built from its saved JSON, and queues its total for
    // getScoreChanges.
    void restoreScore(json_t* saved, const BikeState& run);
    // Those since the last call: by how much, and to what.
    std::vector<std::pair<int64_t, int64_t>> getScoreChanges() { return std::exchange(scoreChanges, {}); }
    // Each adds to the report of the run's end.
    void setRankingParameter(
        const std::shared_ptr<GameServerRequest>& request, const std::shared_ptr<RankingMaster>& ranking) const;
    void setScoreParameter(
        const std::shared_ptr<GameServerRequest>& request, const std::shared_ptr<QuestDifficultyScoreMaster>&) const;

    // Hands each field to the visitor under its key. The fields go as they are, not as copies, so
    // a visitor that takes them by reference can fill them as well as read them; hence the method
    // is not const.
    void visitSavedFields(auto visit)
    {
        visit("sc1", sc1);
        visit("unitNum", unitNum);
        visit("treasureNum", treasureNum);
        visit("usedFeverThreshold", usedFeverThreshold);
        // The keys belong to the saved data and follow no single style. Renaming a field is
        // harmless, but a changed key, even in its spelling, no longer matches runs saved before.
        visit("damage_recieved", damageRecieved);
        visit("max_damage", maxDamage);
        visit("beforeEnemyDamage", beforeEnemyDamage);
        visit("usedSkillIds", usedSkillList);
        visit("fall_count", fallCount);
        visit("collision_count", collisionCount);
        visit("continue_count", continueCount);
        visit("mode_change_count", modeChangeCount);
        visit("item_flight_count", itemFlightCount);
        visit("item_flight_mini_count", itemFlightMiniCount);
        visit("item_magnet_count", itemMagnetCount);
        visit("item_invincible_count", itemInvincibleCount);
        // Saved because a resumed run goes through restoreScore, which does not look the group up
        // again as startScore does.
        visit("ranking_group", rankingGroup);
    }

protected:
    // These three are for derived classes: none of the tally's own methods calls them.
    void countFall();
    void countCollision();
    void startScore(const BikeState& run);

private:
    void noteMistake();
    std::function<void(float, float)> listenToScore();

    int sc1 = 0;
    int unitNum = 0;
    int treasureNum = 0;
    int continueCount = 0;
    int modeChangeCount = 0;
    int itemFlightCount = 0;
    int itemFlightMiniCount = 0;
    int itemMagnetCount = 0;
    int itemInvincibleCount = 0;
    int usedFeverThreshold = 0;
    int multiSkillCount = 0;
    int maxDamage = 0;
    int totalDamage = 0;
    float beforeEnemyDamage = 0;
    int fallCount = 0;
    int collisionCount = 0;
    bool damageRecieved = false;
    // Holds only elements that were counted, so a reader of the whole map must expect gaps.
    std::map<Element, int> totalSphereCounts;
    std::vector<std::string> usedSkillList;
    std::vector<int> defeatEnemyLapTimeList;
    std::vector<int> deathPartyLapTimes;
    std::string rankingGroup; // the player's as the run began: at its end the ranking's rows may be gone
    // Null until startScore or restoreScore makes one. getBikeScore gives out a bare pointer,
    // which must not be kept beyond a call that replaces the score. A shared_ptr also lets this
    // header do with a declaration of BikeScore.
    std::shared_ptr<BikeScore> bikeScore;
    // In order of arrival. The score's listener and restoreScore add to it, and getScoreChanges
    // empties it.
    std::vector<std::pair<int64_t, int64_t>> scoreChanges;
};

}
