#pragma once

#include <string>

namespace korvan {

class BattleStories;
class Defeat;
class WaitForOthers;
class WinRoad;
struct BattleRun;

// The way to the next fight: from the run's first story, or from a victory, until the enemy stands.
class Interlude {
public:
    Interlude(BattleRun& run, BattleStories& stories, WaitForOthers& waiting, Defeat& defeat, WinRoad& winRoad);

    void openRun();
    void openContinuedRun(bool playsStory);
    // The first lesson's own start, once its road has been ridden.
    void playTutorialQuestStartNovel();

    // Its states
    void updateBattleSign();
    void updateBossWarning();
    void playEnemyNovel();
    void updateWaitForEnemyNovel();
    void updateWinBeforeAnimationState();
    void updateWinAnimationState();
    void updateWaitForBattleAfterNovel();
    void updateWaitForContinueNovel();

private:
    void openResumedRun();
    bool shouldPlay(const std::string& storyId) const;
    void playQuestStartNovel();
    void playSoulNovel();
    void playBattleStart();
    void warnOfBoss();
    void showUnitForBattle();
    void showEnemy();
    void afterEnemyNovel();
    void waitForBattle();
    void playInitializeEnemy();
    void playBattleAfterNovel();
    void afterBattleNovel();

    BattleRun& run;
    BattleStories& stories;
    WaitForOthers& waiting;
    Defeat& defeat;
    WinRoad& winRoad;
    bool isResumedInBattle = false; // the enemy stands already
};

}
