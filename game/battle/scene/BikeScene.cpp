#include "game/battle/scene/BikeScene.h"

#include "engine/actions/Actions.h"
#include "game/assets/AssetFileUtils.h"
#include "game/battle/actions/BattleAnimRenderer.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeFieldEffectLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeTypographyLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/hud/SoulGaugeNode.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/ride/TutorialManager.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BattleScript.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeLeaderSkillComponent.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/battle/scene/end/battleCalls.h"
#include "game/battle/scene/run/battleMusic.h"
#include "game/battle/scene/run/saveRun.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeMultiSkillBackgroundLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/platform/host/SystemControl.h"
#include "game/platform/sdk/Analytics.h"
#include "game/platform/sound/playMusic.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/screens/story/NovelLayer.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/opening/OpeningRun.h"

namespace korvan {

namespace {

using enum BikeSceneState;

constexpr float LINE_DELAY_AFTER_A_VOICED_STORY = 1;
constexpr float TOTAL_DAMAGE_SECONDS = 2;

// The others in a room can't wait for a player who keeps leaving.
constexpr int BACKGROUND_LIMIT = 3;

void setUpVoices(const rows::Quest& quest)
{
    auto* voices = BattleVoiceEngine::getInstance();
    voices->setMiruVoiceEnabled(quest.is_miru_voice_enabled());
    voices->setKenroVoiceEnabled(quest.is_kenro_voice_enabled());
    voices->setSpecialBattleVoice(quest.special_voice_battle_master_id());
    if (quest.is_unit_voice_enabled())
        UnitVoiceEngine::getInstance()->enableUnitVoice();
    else
        UnitVoiceEngine::getInstance()->disableUnitVoice();
}

}

engine::Ref<BikeScene> BikeScene::create(const AssetToken& token, bool isResumed)
{
    return engine::create<BikeScene>(token, isResumed);
}

BikeScene::BikeScene()
{
    SystemControl::getInstance()->setPowerSavingMode(false);
}

BikeScene::~BikeScene()
{
    AssetFileUtils::resumeAssetDownload();
    SystemControl::getInstance()->setPowerSavingMode(true);
    if (soulGaugeController)
        soulGaugeController->setSoulGaugeNode(nullptr);
}

bool BikeScene::questIsOpening()
{
    const auto& running = BikeState::getInstance()->getQuest();
    return running && OpeningRun::isOpeningQuest(running->getQuestId());
}

bool BikeScene::questIsFirstTutorial() const
{
    return tutorialContent && tutorialContent->getType() == TutorialType::BIKE;
}

bool BikeScene::init(const AssetToken& token, bool isResumed)
{
    if (!quest || !SceneBase::init())
        return false;
    assetToken = token;
    isResumedProcess = isResumed;
    tutorialContent = TutorialManager::getBikeLesson(quest->getQuestId());
    setSkipReboot(true);
    TutorialManager::getInstance()->reset();
    if (!initGame(false))
        return false;

    logRide(isResumed ? BikeLogTag::BATTLE_RESTART : BikeLogTag::BATTLE_START, Time::getInstance()->getCurrentTime());
    scheduleUpdate();
    openRun();
    execEternalInvincible();
    if (quest->isRaid() && quest->getIsRaidBoostTime()) {
        constexpr auto BOOST = SkillComponentType::ITEM_RAID_BOOST_TIME_FEVER;
        battle.enqueueItemSkill(BOOST, 0, SkillComponentMaster::create(BOOST));
    }

    // These three runs are followed by much that is yet to be downloaded.
    if (BattleScript::ofRun().isSaved() && quest->getQuestId() != UserData::MAIN_SCENARIO_CHAPTER_3_LAST_QUEST_ID)
        AssetFileUtils::pauseAssetDownload();
    return true;
}

bool BikeScene::initGame(bool isRetry)
{
    if (!layers.build(*this, assetToken, *quest))
        return false;

    soulGaugeController = SoulGaugeController::create();
    soulGaugeController->setSoulGaugeNode(layers.hud->getSoulGaugeNode());
    layers.hud->setPauseMenuCallback([this] { showPauseMenu(); });
    layers.hud->setPushTransformationQueueCallback([this] { soulGaugeController->pushTransformationToQueue(); });
    if (!initActionController(isRetry))
        return false;

    events.listenToBattleState();
    applyLeaderSkills();
    setUpVoices(quest->getQuestMaster()->getFbsQuest());
    if (quest->isMultiplay())
        room.listenToRoom();
    firstUpdatePending = ScreenResolution::isSuperWideScreen();
    return true;
}

bool BikeScene::initActionController(bool isRetry)
{
    BikeActionControllerCallbacks callbacks = events.listenToRide();
    callbacks.playTutorialQuestStartNovel = [this] { playTutorialQuestStartNovel(); };

    const BikeActionController::Stage stage{ assetToken, layers.action, layers.background, layers.backgroundSub,
        layers.sound, soulGaugeController };
    actionController = engine::create<BikeActionController>(stage, std::move(callbacks), isResumedProcess, isRetry);
    return actionController != nullptr;
}

void BikeScene::applyLeaderSkills()
{
    run.hasLeaderSkillBgm = false;
    for (const auto& component : battle.getLeaderSkillComponentList()) {
        const auto values = component->getMaster()->getSubValueStringList();
        if (component->getType() == LeaderSkillType::INVINCIBLE) {
            isEternalInvincible = true;
        } else if (component->getType() == LeaderSkillType::CHANGE_BGM && !values.empty()) {
            run.hasLeaderSkillBgm = true;
            playMusic(assetToken, values.front(), "");
        }
    }
}

void BikeScene::execEternalInvincible()
{
    if (isEternalInvincible)
        actionController->startEternalInvincible();
}

// The controller goes first: it holds the ride field, which must be gone before the next one loads its sheets.
void BikeScene::releaseGame()
{
    releaseBattleAnimation();
    stories.remove();
    pause.remove();
    actionController = nullptr;
    std::exchange(soulGaugeController, nullptr)->setSoulGaugeNode(nullptr);
    layers.remove();
    events.releaseRide();
    distance.removeShadow();
}

void BikeScene::openRun()
{
    if (questIsFirstTutorial())
        enter(FirstTutorialParts);
    else if (isResumedProcess)
        openResumedRun();
    else
        playQuestStartNovel();
}

void BikeScene::openResumedRun()
{
    layers.hud->runFadeIn();
    if (battle.enemyIsAlive() && battle.getHp() <= 0) {
        playBattleBgm(run);
        layers.hud->hideMenuButton();
        return defeat.showLoseDialog(true);
    }

    layers.unit->showLeaderUnit();
    if (battle.enemyIsAlive()) {
        isResumedInBattle = true;
        layers.enemy->showEnemy(battle.getCurrentEnemy(), false);
    } else if (battle.getCurrentEnemy() && battle.isLastBattle()) {
        layers.typography->showCongratulationsAnimation();
        layers.hud->hideMenuButton();
        return enter(WinAnimation);
    }
    playBattleStart();
}

void BikeScene::playBattleStart()
{
    if (battle.getIsPlayContinueNovel())
        return enter(WaitForContinueNovel);

    battle.prepareNextBattle(isResumedInBattle);
    if (battle.isLastBattle())
        warnOfBoss();
    else if (isResumedInBattle)
        enter(BattleSign);
    else
        showUnitForBattle();
    stories.fullVoicePlayed = false;

    if (quest->isMultiplay()) {
        layers.hud->visibleTotalDamage(true);
        runAction(engine::actions::after(TOTAL_DAMAGE_SECONDS, [this] { layers.hud->visibleTotalDamage(false); }));
    }
    layers.typography->showBattleStartAnimation();
}

void BikeScene::warnOfBoss()
{
    layers.typography->showWarningAnimation();
    enter(BossWarning);

    const auto& leader = battle.getLeaderUnit();
    if (isResumedInBattle || !leader || !leader->canSayEnemyAppearanceVoice())
        return;
    const auto say = [leader, token = assetToken] { leader->sayEnemyAppearanceVoice(token); };
    if (stories.fullVoicePlayed)
        scheduleOnce("bossLine", LINE_DELAY_AFTER_A_VOICED_STORY, say);
    else
        say();
}

void BikeScene::showUnitForBattle()
{
    playBattleBgm(run);
    if (questIsFirstTutorial() && battle.getBattleCount() == 0) {
        enter(ShowLeaderUnitTutorial);
        layers.unit->showUnitAppearanceAnimation(
            layers.action, layers.enemy, battle.getLeaderUnit()->getUnit()->getUnitMaster(),
            [this] { playEnemyNovel(); }, true);
    } else {
        showEnemy();
    }
}

void BikeScene::showEnemy()
{
    layers.enemy->showEnemy(battle.getCurrentEnemy(), true);
    actionController->requestToReleaseFloating();
    enter(ShowEnemy);
}

void BikeScene::waitForBattle()
{
    if (auto* others = PhotonManager::getInstance(); quest->isMultiplay()) {
        const int count = battle.getBattleCount();
        others->sendReadyForBattle(count);
        if (!others->allRemotePlayersReadyForBattle(count)) {
            const auto isReady = [count](const auto& player) { return player.readyForBattleCount >= count; };
            waiting.begin(*this, isReady, [this] { playInitializeEnemy(); });
            return enter(WaitForBattle);
        }
    }
    playInitializeEnemy();
    TutorialManager::getInstance()->setEnableFlatMode(false);
}

void BikeScene::playInitializeEnemy()
{
    battle.setRecordingTime(true);
    enter(Idle);
    layers.hud->showEnemyBars();
    battle.setCanNotContinueMultiplay(false);
    if (defeat.getIsShownInRoom())
        defeat.showLoseDialogLayer(true);
}

void BikeScene::afterRetryApi(std::optional<int> serverCount, bool playsContinueNovel)
{
    TDCCItem::onPurchase("continue", 1, 1.0);
    battle.retryQuest(serverCount.has_value(), serverCount.value_or(0));
    releaseGame();
    if (!initGame(true)) {
        unscheduleUpdate();
        return abandonRun(BrokenRun::NO_STAGE);
    }

    // A party that fell after its enemy goes on with the next battle. In a room, the others decide when that begins.
    const bool hasEnemy = battle.enemyIsAlive() || quest->isMultiplay();
    isResumedInBattle = hasEnemy || battle.isLastBattle();
    layers.unit->showLeaderUnit();
    if (hasEnemy)
        layers.enemy->showEnemy(battle.getCurrentEnemy(), false);
    if (!isResumedInBattle)
        actionController->loadBattleStage(battle.getBattleCount() + 1);
    layers.hud->runFadeIn();
    battle.setIsPlayContinueNovel(playsContinueNovel);
    playBattleStart();

    quest->setBeforeHc(UserData::getInstance()->getHC());
    battle.setTotalPlayLimitTime(0);
    battle.updateRemainingTime();
    saveBikeState(run);
    BattleVoiceEngine::getInstance()->play(assetToken, BattleVoiceEngine::BATTLE_CONTINUE);
    playBattleBgm(run);
    execEternalInvincible();
}

void BikeScene::onAndroidBackKeyPressed()
{
    if (!getIsAndroidBackKeyEnabled() || run.quest->isMultiplay())
        return;
    if (isShowingDialog())
        SceneBase::onAndroidBackKeyPressed();
    else
        pause.answerBackKey();
}

void BikeScene::willResignActive()
{
    showPauseMenu();
    auto* room = PhotonManager::getInstance();
    if (run.quest->isMultiplay() && ++backGroundCount >= BACKGROUND_LIMIT && !room->getRemotePlayers().empty())
        room->errorReturn(TopInfoType::TOO_OFTEN_IN_BACKGROUND);
}

}
