#pragma once

#include "game/battle/rules/state/SentReports.h"
#include "game/userdata/raids/RaidScoreInfo.h"

#include <memory>
#include <vector>

namespace korvan {

// A run that other players share. The room's master keeps the enemy's true HP; the reports of a guest wait here until
// the master has confirmed them.
class RunRoom {
public:
    using SentDamageQueue = std::vector<std::shared_ptr<SentDamageInfo>>;
    using SentHealQueue = std::vector<std::shared_ptr<SentHealInfo>>;

    // Every frame: what a master who has left didn't confirm goes to the new one.
    void updateSentDamageRequest();
    void updateSentHealRequest();

    void pushSentDamageRequest(std::shared_ptr<SentDamageInfo> report) { sentDamage.push_back(std::move(report)); }
    void pushSentHealRequest(std::shared_ptr<SentHealInfo> report) { sentHeals.push_back(std::move(report)); }
    void removeSentDamageRequestFront();
    void removeSentHealRequestFront();
    const SentDamageQueue& getSentDamageRequestQueue() const { return sentDamage; }
    void setSentDamageRequestQueue(SentDamageQueue value) { sentDamage = std::move(value); }
    const SentHealQueue& getSentHealRequestQueue() const { return sentHeals; }
    void setSentHealRequestQueue(SentHealQueue value) { sentHeals = std::move(value); }

    bool getCanNotContinueMultiplay() const { return canNotContinueMultiplay; }
    void setCanNotContinueMultiplay(bool flag) { canNotContinueMultiplay = flag; }
    bool getIsWaitingEnemyAttack() const { return isWaitingEnemyAttack; }
    void setIsWaitingEnemyAttack(bool flag) { isWaitingEnemyAttack = flag; }
    float getWaitingEnemyAttackTime() const { return waitingEnemyAttackTime; }
    void setWaitingEnemyAttackTime(float value) { waitingEnemyAttackTime = value; }
    bool getWaitingReconnect() const { return waitingReconnect; }
    void setWaitingReconnect(bool flag) { waitingReconnect = flag; }

    bool getIsRaidHost() const { return isRaidHost; }
    void setIsRaidHost(bool flag) { isRaidHost = flag; }
    bool getIsRescueRaid() const { return isRescueRaid; }
    void setIsRescueRaid(bool flag) { isRescueRaid = flag; }
    bool getIsRaidLastBattle() const { return isRaidLastBattle; }
    void setIsRaidLastBattle(bool flag) { isRaidLastBattle = flag; }
    int getRaidScore() const { return raidScore; }
    void setRaidScore(int value) { raidScore = value; }
    void updateRaidScoreFromRoomProperty();
    const RaidScoreMap& getRaidScoreMap() const { return raidScoreMap; }
    void setRaidScoreMap(RaidScoreMap value) { raidScoreMap = std::move(value); }
    bool getIsSendRaidScoreList() const { return isSendRaidScoreList; }
    void setIsSendRaidScoreList(bool flag) { isSendRaidScoreList = flag; }

protected:
    // The master tells the room, and a guest asks the master and keeps the report. Its master is filled in here.
    void sendAndKeep(SentDamageInfo report);
    void sendAndKeep(SentHealInfo report);

private:
    SentDamageQueue sentDamage;
    SentHealQueue sentHeals;
    bool canNotContinueMultiplay = false;
    bool isWaitingEnemyAttack = false;
    float waitingEnemyAttackTime = 0;
    bool waitingReconnect = false;
    bool isRaidHost = false;
    bool isRescueRaid = false;
    bool isRaidLastBattle = false;
    int raidScore = 0;
    RaidScoreMap raidScoreMap;
    bool isSendRaidScoreList = false;
};

}
