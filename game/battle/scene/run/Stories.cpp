#include "game/battle/scene/BikeScene.h"

#include "game/base/callIfSet.h"
#include "game/battle/actions/BattleAnimRenderer.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/scene/run/storyIds.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/story/NovelSheet.h"
#include "game/title/OpeningManager.h"
#include "game/userdata/UserData.h"
#include "game/userdata/quests/SpecificQuestTriggerHelper.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using enum BikeSceneState;

// How a story lies in the run.
struct StoryKind {
    std::optional<BikeSceneState> state; // while it plays
    bool tellsTheRoom = false; // the others wait for this reader
    bool notesFullVoice = false;
    bool endsTheRun = false; // it plays over a dark and silent battle
};

namespace {

constexpr StoryKind QUEST_START{ QuestStartNovel, true, true };
constexpr StoryKind SCRIPTED_START{ QuestStartNovel };
constexpr StoryKind SOUL{ SoulNovel };
constexpr StoryKind LESSON{};
constexpr StoryKind ENEMY_APPEARANCE{ EnemyNovel, true, true };
constexpr StoryKind IN_AN_ACTION{ .tellsTheRoom = true };
constexpr StoryKind AFTER_BATTLE{ BattleAfterNovel, true, true };
constexpr StoryKind FREE_CONTINUE{ ContinueNovel };
constexpr StoryKind AFTER_FAILURE{ .state = GaveUpToNextNovelScene, .endsTheRun = true };
constexpr StoryKind STRONG_SUPPORTER{ .state = StrongSupporterNovelScene, .endsTheRun = true };

std::string startStoryOf(const BikeQuest& quest)
{
    const auto stories = quest.getQuestMaster()->getQuestNovelMaster();
    return stories ? stories.novel_id_2() : "";
}

}

// A story that can't be made takes the road of its end at once.
void BikeScene::playStory(const StoryKind& kind, const std::string& id, Callback onFinished, Callback onClosed)
{
    removeStory();
    const auto onStatus = [=, this, story = storyCount](NovelLayer::StatusCommand status) {
        if (story != storyCount)
            return;
        if (status == NovelLayer::FINISHED) {
            removeStory();
            return callIfSet(onClosed);
        }
        if (kind.notesFullVoice)
            fullVoiceNovelPlayed = UserSettings::isStoryFullVoiceEnabled() && NovelLayer::hasFullVoice(id);
        callIfSet(onFinished);
    };

    novelLayer = id.empty() ? nullptr : NovelLayer::create(assetToken, id, whileAlive(this, onStatus));
    if (!novelLayer) {
        callIfSet(onFinished);
        return callIfSet(onClosed);
    }

    if (kind.state)
        enter(*kind.state);
    if ((isRoomToldOfStory = kind.tellsTheRoom))
        PhotonManager::getInstance()->sendReadingNovel(true);
    if (kind.endsTheRun) {
        actionController->stopBikeSound();
        BgmEngine::getInstance()->stop(BgmEngine::USUAL_FADE_OUT);
        addBlackOverlay();
    }
    novelLayer->setEnableBGMChange(!hasLeaderSkillBgm);
    novelLayer->setBikeSoundController(layers.sound);
    addChild(novelLayer, kind.endsTheRun ? BattleLayers::LAST_STORY : BattleLayers::STORY);
    novelLayer->playNovel();
}

// What it would still report leads nowhere.
void BikeScene::removeStory()
{
    ++storyCount;
    if (std::exchange(isRoomToldOfStory, false))
        PhotonManager::getInstance()->sendReadingNovel(false);
    if (novelLayer)
        std::exchange(novelLayer, nullptr)->removeFromParent();
}

void BikeScene::addBlackOverlay()
{
    if (blackOverlay)
        return;
    blackOverlay = NovelSheet(assetToken).createOverlay();
    addChild(blackOverlay, BattleLayers::BLACK_OVERLAY);
}

bool BikeScene::shouldPlay(const std::string& storyId) const
{
    return !storyId.empty() && quest->shouldPlayNovel();
}

void BikeScene::playQuestStartNovel()
{
    layers.unit->showLeaderUnit();
    layers.hud->runFadeIn();
    playStory(QUEST_START, quest->shouldPlayNovel() ? startStoryOf(*quest) : "", [this] { playBattleStart(); });
}

void BikeScene::playOpeningQuestStartNovel()
{
    OpeningManager::getInstance()->playBattleInAnimation(*layers.hudEffect);
    layers.unit->showLeaderUnit();
    playStory(SCRIPTED_START, quest->shouldPlayNovel() ? startStoryOf(*quest) : "", [this] {
        battle.prepareNextBattle(false);
        showEnemy();
    });
}

void BikeScene::playTutorialQuestStartNovel()
{
    playStory(SCRIPTED_START, startStoryOf(*quest), [this] {
        const auto stranger = quest->getEnemies().front()->getSrcEnemy()->getUnitMaster();
        layers.enemy->showTutorialUnit(layers.action, stranger, [this] { playSoulNovel(); });
    });
}

void BikeScene::playSoulNovel()
{
    playStory(SOUL, SOUL_STORY_ID, [this] {
        layers.hud->runFadeIn();
        playBattleStart();
    });
}

void BikeScene::playMultiTutorialNovel()
{
    const auto allowLesson = [this](bool isAllowed) {
        if (tutorialLayer)
            tutorialLayer->setVisible(isAllowed);
        layers.hud->setSkillButtonEnabled(isAllowed);
    };
    allowLesson(false);
    playStory(LESSON, MULTI_SKILL_STORY_ID, {}, [allowLesson] { allowLesson(true); });
}

void BikeScene::playEnemyNovel()
{
    if (shouldPlay(battle.getAfterEnemyAppearanceNovelID()))
        enter(WaitForEnemyNovel);
    else
        afterEnemyNovel();
}

void BikeScene::updateWaitForEnemyNovel()
{
    playStory(ENEMY_APPEARANCE, battle.getAfterEnemyAppearanceNovelID(), [this] { afterEnemyNovel(); });
}

void BikeScene::afterEnemyNovel()
{
    if (questIsOpening())
        playBattleStart();
    else
        waitForBattle();
}

void BikeScene::playRendererNovel()
{
    playing.isNovelPlaying = true;
    battle.setRecordingTime(false);
    playStory(IN_AN_ACTION, playing.renderer->getNovelID(), [this] {
        playing.isNovelPlaying = false;
        if (playing.renderer)
            playing.renderer->setNovelRequest(BattleAnimRenderer::NovelRequest::Played);
        battle.setRecordingTime(true);
        if (questIsOpening())
            OpeningManager::getInstance()->enemyNovelFinish();
    });
}

void BikeScene::playBattleAfterNovel()
{
    battle.setRecordingTime(false);
    if (!battle.isLastBattle())
        actionController->loadBattleStage(battle.getBattleCount() + 1);
    if (shouldPlay(battle.getAfterBattleNovelID()))
        enter(WaitForBattleAfterNovel);
    else
        afterBattleNovel();
}

void BikeScene::updateWaitForBattleAfterNovel()
{
    playStory(AFTER_BATTLE, battle.getAfterBattleNovelID(), [this] { afterBattleNovel(); });
}

void BikeScene::afterBattleNovel()
{
    if (battle.isLastBattle())
        playQuestCleared();
    else
        playBattleStart();
}

void BikeScene::updateWaitForContinueNovel()
{
    const auto free = quest->getQuestMaster()->getQuestFreeContinueMaster();
    battle.setIsPlayContinueNovel(false);
    playStory(FREE_CONTINUE, free ? free->getNovelMasterID(battle.getContinueCount() - 1) : "", {},
        [this] { playBattleStart(); });
}

// Where a loss opens another quest, only a true loss is told.
void BikeScene::updateGaveUpWaitingForNextScene()
{
    const bool isTrueLoss = !battle.getIsTrainingMode() && !battle.getGaveUpFromPauseMenu();
    const bool mayPlay = quest->shouldPlayNovel()
        && (isTrueLoss || !SpecificQuestTriggerHelper::isQuestToOpenAfterLose(quest->getQuestId()));
    playStory(AFTER_FAILURE, mayPlay ? battle.getAfterFailedBattleNovelID() : "",
        [this] { enter(WaitingForStrongSupporterNovelScene); });
}

void BikeScene::updateWaitingForStrongSupporterNovelScene()
{
    const auto book = QuestBook::get(quest->getQuestId());
    const bool isFirstLoss = quest->getBeforeQuestBookStatus() == QuestBook::STATUS_NOT_PLAYED && book
        && book->getStatus() == QuestBook::STATUS_PLAYED;
    const bool isDue = isFirstLoss && UserData::getInstance()->isSupporterAndSpecialQuestUnlocked();
    playStory(STRONG_SUPPORTER, isDue ? battle.getStrongSupporterNovelID() : "", [this] {
        enter(GaveUpToNextScene);
        goToNextScene(false);
    });
}

}
