/*
 * Plays the stories of a battle run and carries the run on after each of them. Each one goes to
 * stories.play with its kind, an id and a callback, and the callback takes the next step, such as
 * showing the enemy or starting a battle. The stories after an enemy's appearance and after a
 * battle wait in scene states of their own, which are entered only if there is something to play.
 * The story inside an action instead stops the recording of time and hands control back to the
 * renderer.
 */
#include "game/battle/scene/BikeScene.h"

#include "game/base/callIfSet.h"
#include "game/battle/actions/BattleAnimRenderer.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeTypographyLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BattleScript.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/scene/lessons/storyIds.h"
#include "game/battle/scene/run/battleMusic.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/story/NovelSheet.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using enum BikeSceneState;

namespace {

constexpr StoryKind QUEST_START{ QuestStartNovel, true, true };
constexpr StoryKind SCRIPTED_START{ QuestStartNovel };
constexpr StoryKind SOUL{ SoulNovel };
constexpr StoryKind ENEMY_APPEARANCE{ EnemyNovel, true, true };
constexpr StoryKind IN_AN_ACTION{ .tellsTheRoom = true };
constexpr StoryKind AFTER_BATTLE{ BattleAfterNovel, true, true };
constexpr StoryKind FREE_CONTINUE{ ContinueNovel };

// Empty when the quest has no row of stories, so callers need no check of their own.
std::string startStoryOf(const BikeQuest& quest)
{
    const auto stories = quest.getQuestMaster()->getQuestNovelMaster();
    return stories ? stories.novel_id_2() : "";
}

}

bool BikeScene::shouldPlay(const std::string& storyId) const
{
    return !storyId.empty() && quest->shouldPlayNovel();
}

void BikeScene::playQuestStartNovel()
{
    BattleScript& script = BattleScript::ofRun();
    script.onStart(*layers.hudEffect);
    layers.unit->showLeaderUnit();
    // Where stories are not to be played the id is empty, but stories.play is still called,
    // because its callback is what moves the run on.
    const std::string story = quest->shouldPlayNovel() ? startStoryOf(*quest) : "";
    // With the enemy first, the fade-in of the HUD is left to afterEnemyNovel, which tests the
    // same condition.
    if (script.showsEnemyFirst())
        return stories.play(QUEST_START, story, [this] {
            battle.prepareNextBattle(false);
            showEnemy();
        });
    layers.hud->runFadeIn();
    stories.play(QUEST_START, story, [this] { playBattleStart(); });
}

void BikeScene::playTutorialQuestStartNovel()
{
    stories.play(SCRIPTED_START, startStoryOf(*quest), [this] {
        const auto stranger = quest->getEnemies().front()->getSrcEnemy()->getUnitMaster();
        layers.enemy->showTutorialUnit(layers.action, stranger, [this] { playSoulNovel(); });
    });
}

void BikeScene::playSoulNovel()
{
    stories.play(SOUL, SOUL_STORY_ID, [this] {
        layers.hud->runFadeIn();
        playBattleStart();
    });
}

// The state is entered only for a story that will play; otherwise the run goes on at once, without
// a stop in between.
void BikeScene::playEnemyNovel()
{
    if (shouldPlay(battle.getAfterEnemyAppearanceNovelID()))
        enter(WaitForEnemyNovel);
    else
        afterEnemyNovel();
}

void BikeScene::updateWaitForEnemyNovel()
{
    stories.play(ENEMY_APPEARANCE, battle.getAfterEnemyAppearanceNovelID(), [this] { afterEnemyNovel(); });
}

void BikeScene::afterEnemyNovel()
{
    if (BattleScript::ofRun().showsEnemyFirst()) {
        playBattleBgm(run);
        layers.hud->runFadeIn();
        layers.typography->showBattleStartAnimation();
    }
    waitForBattle();
}

void BikeScene::playRendererNovel()
{
    // The flag and the halt of the recorded time belong together, and the callback undoes both
    // when the story ends.
    playing.isNovelPlaying = true;
    battle.setRecordingTime(false);
    stories.play(IN_AN_ACTION, playing.renderer->getNovelID(), [this] {
        playing.isNovelPlaying = false;
        // The renderer is looked up again, as it may be gone by the time the story ends.
        if (playing.renderer)
            playing.renderer->setNovelRequest(BattleAnimRenderer::NovelRequest::Played);
        battle.setRecordingTime(true);
        BattleScript::ofRun().onEnemyStoryTold();
    });
}

void BikeScene::playBattleAfterNovel()
{
    battle.setRecordingTime(false);
    // The next stage is asked for before the story begins. With a battle count of 0 this is stage
    // 1; after the last battle there is none to load.
    if (!battle.isLastBattle())
        actionController->loadBattleStage(battle.getBattleCount() + 1);
    if (shouldPlay(battle.getAfterBattleNovelID()))
        enter(WaitForBattleAfterNovel);
    else
        afterBattleNovel();
}

void BikeScene::updateWaitForBattleAfterNovel()
{
    stories.play(AFTER_BATTLE, battle.getAfterBattleNovelID(), [this] { afterBattleNovel(); });
}

void BikeScene::afterBattleNovel()
{
    if (battle.isLastBattle())
        winRoad.playQuestCleared();
    else
        playBattleStart();
}

void BikeScene::updateWaitForContinueNovel()
{
    // The count is one ahead of the index: the first continue, with a count of 1, takes story 0.
    // Without a row for free continues the id is empty.
    const auto free = quest->getQuestMaster()->getQuestFreeContinueMaster();
    battle.setIsPlayContinueNovel(false);
    stories.play(FREE_CONTINUE, free ? free->getNovelMasterID(battle.getContinueCount() - 1) : "", {},
        [this] { playBattleStart(); });
}

}
