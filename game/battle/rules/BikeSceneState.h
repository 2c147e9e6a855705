/*
 * Numbers the steps of the battle scene, from the opening novels through the turns of the fight to
 * the win, the loss and the continue.
 */
#pragma once

namespace korvan {

// Where the battle scene stands. It lies with the rules because a saved run holds its number.
enum class BikeSceneState {
    // The numbers follow from the position. A state inserted or moved would shift those after it,
    // and a saved number would then mean another state, so new ones belong at the end.
    Unknown,
    FirstTutorialParts,
    QuestStartNovel,
    SoulNovel,
    BattleSign,
    BossWarning,
    ShowLeaderUnitTutorial,
    ShowEnemy,
    WaitForEnemyNovel,
    WaitForBattle,
    EnemyNovel,
    Idle,
    AnimationPoisonDead,
    AnimationUnit,
    AnimationEnemy,
    ChangingToCloseMode,
    ChangingToDistanceMode_JumpUp,
    ChangingToDistanceMode_MoveDown,
    WinBeforeAnimation,
    WinAnimation,
    WaitForBattleAfterNovel,
    BattleAfterNovel,
    QuestCleared,
    SendingTutorialAPI,
    SendingQuestCleared,
    WaitForRemotePlayerQuestCleared,
    Result,
    RaidTimeUp,
    LoseDialog,
    SendingContinue,
    SendingGaveUp,
    GaveUpWaitingForNextScene,
    GaveUpToNextNovelScene,
    WaitingForStrongSupporterNovelScene,
    StrongSupporterNovelScene,
    GaveUpToNextScene,
    WaitForContinueNovel,
    ContinueNovel,
};

}
