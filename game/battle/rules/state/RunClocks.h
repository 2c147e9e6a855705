#pragma once

namespace korvan {

// What a run has taken, in seconds, and what its time limit leaves.
class RunClocks {
public:
    bool getRecordingTime() const { return recordingTime; }
    void setRecordingTime(bool flag) { recordingTime = flag; }
    float getTotalPlayTime() const { return totalPlayTime; }
    void setTotalPlayTime(float value) { totalPlayTime = value; }
    // For a player who has lost a shared run it is all that goes on.
    void updateRecordingTimerFromLoseMultiplay(float seconds)
    {
        if (recordingTime)
            totalPlayTime += seconds;
    }

    // What counts against the quest's limit, and against a raid's.
    float getTotalPlayLimitTime() const { return totalPlayLimitTime; }
    void setTotalPlayLimitTime(float value) { totalPlayLimitTime = value; }
    float getTotalPlayRaidLimitTime() const { return totalPlayRaidLimitTime; }
    void setTotalPlayRaidLimitTime(float value) { totalPlayRaidLimitTime = value; }
    void updateRaidTime(float seconds) { totalPlayRaidLimitTime += seconds; }

    // The last ten seconds of a time limit, in which the enemy holds still.
    static bool isCountingDown(int timeLimit, float played) { return timeLimit != 0 && timeLimit - played < 10; }

    // The time that is left, as it shows.
    int getTotalRemainMinutes() const { return totalRemainMinutes; }
    void setTotalRemainMinutes(int value) { totalRemainMinutes = value; }
    int getTotalRemainSeconds() const { return totalRemainSeconds; }
    void setTotalRemainSeconds(int value) { totalRemainSeconds = value; }
    int getTotalRemainCentiSeconds() const { return totalRemainCentiSeconds; }
    void setTotalRemainCentiSeconds(int value) { totalRemainCentiSeconds = value; }

    float getAddRemainingFeverTime() const { return addRemainingFeverTime; }
    void setAddRemainingFeverTime(float value) { addRemainingFeverTime = value; }
    // After a continue the enemy holds still for so long.
    float getEnemyWaitCountOnRetry() const { return enemyWaitCountOnRetry; }
    void setEnemyWaitCountOnRetry(float value) { enemyWaitCountOnRetry = value; }

    void visitSavedFields(auto visit)
    {
        visit("addRemainingFeverTime", addRemainingFeverTime);
        visit("totalPlayTime", totalPlayTime);
        visit("totalPlayLimitTime", totalPlayLimitTime);
        visit("enemyWaitCountOnRetry", enemyWaitCountOnRetry);
    }

private:
    bool recordingTime = false;
    float totalPlayTime = 0;
    float totalPlayLimitTime = 0;
    float totalPlayRaidLimitTime = 0;
    int totalRemainMinutes = 0;
    int totalRemainSeconds = 0;
    int totalRemainCentiSeconds = 0;
    float addRemainingFeverTime = 0;
    float enemyWaitCountOnRetry = -1;
};

}
