/*
 * Moves the run from one fight to the next by playing stories, showing the enemy, warning of a
 * boss and handling the win. Control alternates between run states and callbacks: a step enters a
 * state or starts a story, and that state's update or the story's callback takes the next step.
 * Every new battle ends in playInitializeEnemy(), which enters Idle and starts the clock. After a
 * win, the path leads through the after-battle story back to playBattleStart(), or to WinRoad
 * after the last battle. The flag isResumedInBattle has to be set before playBattleStart(), which
 * uses it to skip the enemy's entrance.
 */
#include "game/battle/scene/run/Interlude.h"

#include "engine/actions/Actions.h"
#include "game/app/SceneBase.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeTypographyLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/ride/TutorialManager.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BattleScript.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/scene/BattleRun.h"
#include "game/battle/scene/end/Defeat.h"
#include "game/battle/scene/end/WinRoad.h"
#include "game/battle/scene/lessons/storyIds.h"
#include "game/battle/scene/run/BattleStories.h"
#include "game/battle/scene/run/battleMusic.h"
#include "game/battle/scene/run/saveRun.h"
#include "game/battle/scene/shared/WaitForOthers.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/platform/sound/BikeSoundController.h"

namespace korvan {

namespace {

using enum BikeSceneState;

constexpr StoryKind QUEST_START{ QuestStartNovel, true, true };
constexpr StoryKind SCRIPTED_START{ QuestStartNovel };
constexpr StoryKind SOUL{ SoulNovel };
constexpr StoryKind ENEMY_APPEARANCE{ EnemyNovel, true, true };
constexpr StoryKind AFTER_BATTLE{ BattleAfterNovel, true, true };
constexpr StoryKind FREE_CONTINUE{ ContinueNovel };

constexpr float LINE_DELAY_AFTER_A_VOICED_STORY = 1;
constexpr float TOTAL_DAMAGE_SECONDS = 2;
constexpr float NOTICE_DELAY = 0.5f;

// getBikeLesson() may give nothing for a quest, so the lesson is tested before its type is read.
bool isFirstLesson(const BikeQuest& quest)
{
    const auto lesson = TutorialManager::getBikeLesson(quest.getQuestId());
    return lesson && lesson->getType() == TutorialType::BIKE;
}

// A quest without a novel master yields an empty id, which the callers still hand to
// stories.play().
std::string startStoryOf(const BikeQuest& quest)
{
    const auto stories = quest.getQuestMaster()->getQuestNovelMaster();
    return stories ? stories.novel_id_2() : "";
}

}

Interlude::Interlude(BattleRun& run, BattleStories& stories, WaitForOthers& waiting, Defeat& defeat, WinRoad& winRoad)
    : run(run)
    , stories(stories)
    , waiting(waiting)
    , defeat(defeat)
    , winRoad(winRoad)
{
}

// The first lesson is tested before the resumed flag, so it takes its own way in even when the run
// is a resumed one.
void Interlude::openRun()
{
    if (isFirstLesson(*run.quest))
        run.enter(FirstTutorialParts);
    else if (run.isResumed)
        openResumedRun();
    else
        playQuestStartNovel();
}

void Interlude::openResumedRun()
{
    run.layers.hud->runFadeIn();
    // Two cases count as lost: the run was saved while giving up, or the party has no HP left
    // against a living enemy. With no HP but a dead enemy, the run goes on below.
    const bool wasGivenUp = run.battle.getSavedBikeSceneState() == SendingGaveUp;
    if (wasGivenUp || (run.battle.enemyIsAlive() && run.battle.getHp() <= 0)) {
        playBattleBgm(run);
        run.layers.hud->hideMenuButton();
        return defeat.showLoseDialog(true);
    }

    run.layers.unit->showLeaderUnit();
    if (run.battle.enemyIsAlive()) {
        // Set before playBattleStart(), so that the battle is prepared as a resumed one and the
        // enemy, shown here without its entrance, isn't introduced again.
        isResumedInBattle = true;
        run.layers.enemy->showEnemy(run.battle.getCurrentEnemy(), false);
    } else if (run.battle.getCurrentEnemy() && run.battle.isLastBattle()) {
        // The last enemy is already beaten, so only the congratulations remain. The run joins the
        // usual way at WinAnimation, past updateWinBeforeAnimationState() and its saving.
        run.layers.typography->showCongratulationsAnimation();
        run.layers.hud->hideMenuButton();
        return run.enter(WinAnimation);
    }
    playBattleStart();
}

// A party that fell after its enemy goes on with the next battle. In a room, the others decide when that begins.
void Interlude::openContinuedRun(bool playsStory)
{
    // In a room this holds even when the enemy is dead, so the party rejoins the current battle
    // and doesn't load the next stage by itself.
    const bool hasEnemy = run.battle.enemyIsAlive() || run.quest->isMultiplay();
    isResumedInBattle = hasEnemy || run.battle.isLastBattle();
    run.layers.unit->showLeaderUnit();
    if (hasEnemy)
        run.layers.enemy->showEnemy(run.battle.getCurrentEnemy(), false);
    // Only a solo run whose enemy is dead, with battles left, gets here. At battle count 2 it asks
    // for stage 3, as playBattleAfterNovel() does after an ordinary win.
    if (!isResumedInBattle)
        run.ride->loadBattleStage(run.battle.getBattleCount() + 1);
    run.layers.hud->runFadeIn();
    // playBattleStart() reads this flag first, so it has to be set before that call.
    run.battle.setIsPlayContinueNovel(playsStory);
    playBattleStart();
}

bool Interlude::shouldPlay(const std::string& storyId) const
{
    return !storyId.empty() && run.quest->shouldPlayNovel();
}

void Interlude::playQuestStartNovel()
{
    BattleScript& script = BattleScript::ofRun();
    script.onStart(*run.layers.hudEffect);
    run.layers.unit->showLeaderUnit();
    // When the quest plays no novels the id is empty, but the same call is made, so both branches
    // below have a single way on.
    const std::string story = run.quest->shouldPlayNovel() ? startStoryOf(*run.quest) : "";
    if (script.showsEnemyFirst())
        return stories.play(QUEST_START, story, [this] {
            // showEnemy() takes the current enemy, so the battle is prepared first. This way skips
            // playBattleStart(); afterEnemyNovel() catches up on the HUD's fade-in and the start
            // animation.
            run.battle.prepareNextBattle(false);
            showEnemy();
        });
    run.layers.hud->runFadeIn();
    stories.play(QUEST_START, story, [this] { playBattleStart(); });
}

void Interlude::playTutorialQuestStartNovel()
{
    stories.play(SCRIPTED_START, startStoryOf(*run.quest), [this] {
        // The stranger is the quest's first enemy, shown by its unit master. The quest therefore
        // needs at least one enemy.
        const auto stranger = run.quest->getEnemies().front()->getSrcEnemy()->getUnitMaster();
        run.layers.enemy->showTutorialUnit(run.layers.action, stranger, [this] { playSoulNovel(); });
    });
}

void Interlude::playSoulNovel()
{
    stories.play(SOUL, SOUL_STORY_ID, [this] {
        run.layers.hud->runFadeIn();
        playBattleStart();
    });
}

// Called again after a continue story: the first call finds the flag set and only enters
// WaitForContinueNovel, whose update clears the flag, plays the story and returns here. The second
// call then prepares the battle.
void Interlude::playBattleStart()
{
    if (run.battle.getIsPlayContinueNovel())
        return run.enter(WaitForContinueNovel);

    run.battle.prepareNextBattle(isResumedInBattle);
    if (run.battle.isLastBattle())
        warnOfBoss();
    else if (isResumedInBattle)
        run.enter(BattleSign);
    else
        showUnitForBattle();
    // Cleared only after warnOfBoss() has read it, or the boss line would never be held back after
    // a voiced story.
    stories.fullVoicePlayed = false;

    if (run.quest->isMultiplay()) {
        run.layers.hud->visibleTotalDamage(true);
        run.scene.runAction(
            engine::actions::after(TOTAL_DAMAGE_SECONDS, [this] { run.layers.hud->visibleTotalDamage(false); }));
    }
    run.layers.typography->showBattleStartAnimation();
}

// The leader's line is left out when the battle is resumed, when there is no leader, or when that
// leader has no such voice. The warning itself is shown in each case.
void Interlude::warnOfBoss()
{
    run.layers.typography->showWarningAnimation();
    run.enter(BossWarning);

    const auto& leader = run.battle.getLeaderUnit();
    if (isResumedInBattle || !leader || !leader->canSayEnemyAppearanceVoice())
        return;
    // The lambda keeps its own copies of the leader and the token, because it may run a second
    // later, when this method's locals are gone.
    const auto say = [leader, token = run.token] { leader->sayEnemyAppearanceVoice(token); };
    if (stories.fullVoicePlayed)
        run.scene.scheduleOnce("bossLine", LINE_DELAY_AFTER_A_VOICED_STORY, say);
    else
        say();
}

// Used when the enemy is on screen already: no entrance and no enemy story, straight to Idle.
void Interlude::updateBattleSign()
{
    playBattleBgm(run);
    run.ride->requestToReleaseFloating();
    playInitializeEnemy();
}

void Interlude::updateBossWarning()
{
    if (isResumedInBattle)
        updateBattleSign();
    else
        showUnitForBattle();
}

void Interlude::showUnitForBattle()
{
    playBattleBgm(run);
    // Only battle 0 of the first lesson introduces the leader in place of the enemy. Its
    // animation's callback leads to playEnemyNovel().
    if (isFirstLesson(*run.quest) && run.battle.getBattleCount() == 0) {
        run.enter(ShowLeaderUnitTutorial);
        run.layers.unit->showUnitAppearanceAnimation(
            run.layers.action, run.layers.enemy, run.battle.getLeaderUnit()->getUnit()->getUnitMaster(),
            [this] { playEnemyNovel(); }, false);
    } else {
        showEnemy();
    }
}

void Interlude::showEnemy()
{
    run.layers.enemy->showEnemy(run.battle.getCurrentEnemy(), true);
    run.ride->requestToReleaseFloating();
    run.enter(ShowEnemy);
}

// Decides once whether there is a story to tell. Without one it goes on at once and never enters
// WaitForEnemyNovel.
void Interlude::playEnemyNovel()
{
    if (shouldPlay(run.battle.getAfterEnemyAppearanceNovelID()))
        run.enter(WaitForEnemyNovel);
    else
        afterEnemyNovel();
}

void Interlude::updateWaitForEnemyNovel()
{
    stories.play(ENEMY_APPEARANCE, run.battle.getAfterEnemyAppearanceNovelID(), [this] { afterEnemyNovel(); });
}

void Interlude::afterEnemyNovel()
{
    // Such a script came here from playQuestStartNovel() without playBattleStart(), so the music,
    // HUD and start animation follow now.
    if (BattleScript::ofRun().showsEnemyFirst()) {
        playBattleBgm(run);
        run.layers.hud->runFadeIn();
        run.layers.typography->showBattleStartAnimation();
    }
    waitForBattle();
}

void Interlude::waitForBattle()
{
    if (auto* room = PhotonManager::getInstance(); run.quest->isMultiplay()) {
        const int count = run.battle.getBattleCount();
        // Sent before the check below, so the others learn of this player's readiness even when
        // this player has to wait for them.
        room->sendReadyForBattle(count);
        if (!room->allRemotePlayersReadyForBattle(count)) {
            // At least, not exactly: with count 2, a player who reported 1 holds the battle up,
            // while one who reported 2 or 3 doesn't.
            const auto isReady = [count](const auto& player) { return player.readyForBattleCount >= count; };
            waiting.begin(run.scene, isReady, [this] { playInitializeEnemy(); }, NOTICE_DELAY);
            return run.enter(WaitForBattle);
        }
    }
    playInitializeEnemy();
    TutorialManager::getInstance()->setEnableFlatMode(false);
}

// The common end of all ways into a battle. Time is recorded from here until the after-battle step
// or the last win stops it.
void Interlude::playInitializeEnemy()
{
    run.battle.setRecordingTime(true);
    run.enter(Idle);
    run.layers.hud->showEnemyBars();
    run.battle.setCanNotContinueMultiplay(false);
    // The party may have lost while the room went on. Its lose dialog is then brought up again
    // over the new battle.
    if (defeat.getIsShownInRoom())
        defeat.showLoseDialogLayer(true);
}

void Interlude::updateWinBeforeAnimationState()
{
    // In a room, the win waits until a running lose animation is over; the state stays the same
    // and is asked again.
    if (run.quest->isMultiplay() && run.battle.getIsPlayingLoseAnimation())
        return;

    // The next battle is a new one. Left set, this would make playBattleStart() skip the next
    // enemy's entrance.
    isResumedInBattle = false;
    if (run.battle.isLastBattle()) {
        run.layers.sound->setIsQuestClear(true);
        run.battle.setRecordingTime(false);
        run.layers.hud->fadeOutMenuButton();
        run.layers.typography->showCongratulationsAnimation();
        if (BikeScore* score = run.battle.getBikeScore())
            score->freezeScore();
    } else {
        run.layers.typography->showWinAnimation();
    }
    // Also the last win is saved, so that no restart takes it away.
    saveUnlessRanking(run);
    run.enter(WinAnimation);
}

void Interlude::updateWinAnimationState()
{
    // The last battle has no next stage, so it needn't wait for the map to become flat.
    if (run.battle.isLastBattle() || run.ride->mapIsFlatten())
        playBattleAfterNovel();
}

void Interlude::playBattleAfterNovel()
{
    run.battle.setRecordingTime(false);
    // The next stage is asked for before the story is, and not at all after the last battle.
    if (!run.battle.isLastBattle())
        run.ride->loadBattleStage(run.battle.getBattleCount() + 1);
    if (shouldPlay(run.battle.getAfterBattleNovelID()))
        run.enter(WaitForBattleAfterNovel);
    else
        afterBattleNovel();
}

void Interlude::updateWaitForBattleAfterNovel()
{
    stories.play(AFTER_BATTLE, run.battle.getAfterBattleNovelID(), [this] { afterBattleNovel(); });
}

void Interlude::afterBattleNovel()
{
    if (run.battle.isLastBattle())
        winRoad.playQuestCleared();
    else
        playBattleStart();
}

void Interlude::updateWaitForContinueNovel()
{
    const auto free = run.quest->getQuestMaster()->getQuestFreeContinueMaster();
    // Cleared before the story starts, because its callback returns to playBattleStart(), which
    // would otherwise come straight back to this state.
    run.battle.setIsPlayContinueNovel(false);
    // The continue count starts at 1 here, so the first continue takes story 0 and the third takes
    // story 2. A quest without free continues passes an empty id.
    stories.play(FREE_CONTINUE, free ? free->getNovelMasterID(run.battle.getContinueCount() - 1) : "", {},
        [this] { playBattleStart(); });
}

}
