/*
 * Runs a battle as a state machine. init builds the layers, the soul gauge and the ride through
 * initGame, and a retry tears them down with releaseGame and builds them again. update divides a
 * frame into steps, and advance leads each step through the room, whatever holds the frame, the
 * ride, the handler of the current state and the requests left in BikeState. The table in
 * getStateRow links states to handlers, which pass the work to members such as interlude, turns
 * and defeat. The state, its time and the step lie in run.
 */
#include "game/battle/scene/BikeScene.h"

#include "engine/frame/Scheduler.h"
#include "game/assets/AssetFileUtils.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeTypographyLayer.h"
#include "game/battle/hud/SoulGaugeNode.h"
#include "game/battle/hud/SpecialSkillAnimLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/ride/TutorialManager.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BattleScript.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/party/BikeLeaderSkillComponent.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/battle/scene/end/battleCalls.h"
#include "game/battle/scene/run/battleMusic.h"
#include "game/battle/scene/run/saveRun.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/net/telemetry/LoggerManager.h"
#include "game/platform/host/SystemControl.h"
#include "game/platform/sdk/Analytics.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/playMusic.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/ui/ScreenResolution.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/opening/OpeningRun.h"

namespace korvan {

namespace {

using enum BikeSceneState;

// On a wide display the bike would ride in from inside the picture, so the run starts this far on.
constexpr float HEAD_START = 0.5f;
// The others in a room can't wait for a player who keeps leaving.
constexpr int BACKGROUND_LIMIT = 3;

void setUpVoices(const rows::Quest& quest)
{
    auto* voices = BattleVoiceEngine::getInstance();
    voices->setMiruVoiceEnabled(quest.is_miru_voice_enabled());
    voices->setKenroVoiceEnabled(quest.is_kenro_voice_enabled());
    voices->setSpecialBattleVoice(quest.special_voice_battle_master_id());
    // The engine is a singleton that outlives the scene, so both branches set it: otherwise the
    // choice of an earlier quest would remain.
    if (quest.is_unit_voice_enabled())
        UnitVoiceEngine::getInstance()->enableUnitVoice();
    else
        UnitVoiceEngine::getInstance()->disableUnitVoice();
}

}

// Once a state has lasted its wait, its handler runs in every frame. One without a handler is left by a callback.
struct BikeScene::StateRow {
    std::string_view tag;
    void (*handler)(BikeScene&) = nullptr;
    // Compared with the time in the state, which grows by the scaled step. The default of -1 lets
    // the handler run from the first frame on. A wait of 2.5 takes 5 real seconds when the run
    // goes at half speed.
    float wait = -1;
};

// The enum value is the index, so a row must stand in the place of its enumerator. The
// static_assert notices a missing or surplus row, but two swapped rows would still compile.
const BikeScene::StateRow& BikeScene::getStateRow(BikeSceneState state)
{
    using Scene = BikeScene;
    // clang-format off
    static constexpr StateRow STATES[] = {
        { "Unknown" },
        { "FirstTutorialParts" },
        { "QuestStartNovel" },
        { "SoulNovel" },
        { "BattleSign", [](Scene& scene) { scene.interlude.updateBattleSign(); }, 2.5f },
        { "BossWarning", [](Scene& scene) { scene.interlude.updateBossWarning(); }, 3 },
        { "ShowLeaderUnitTutorial" },
        { "ShowEnemy", [](Scene& scene) { scene.interlude.playEnemyNovel(); }, 2.5f },
        { "WaitForEnemyNovel", [](Scene& scene) { scene.interlude.updateWaitForEnemyNovel(); }, 1 },
        { "WaitForBattle", [](Scene& scene) { scene.waiting.update(scene.run.realStep); } },
        { "EnemyNovel" },
        { "Idle", [](Scene& scene) { scene.turns.updateIdleState(); } },
        { "AnimationPoisonDead" },
        { "AnimationUnit", [](Scene& scene) { scene.turns.updateAnimationUnit(); } },
        { "AnimationEnemy" },
        { "ChangingToCloseMode", [](Scene& scene) { scene.distance.updateChange(); } },
        { "ChangingToDistanceMode_JumpUp", [](Scene& scene) { scene.distance.updateJumpUp(); } },
        { "ChangingToDistanceMode_MoveDown", [](Scene& scene) { scene.distance.updateChange(); } },
        { "WinBeforeAnimation", [](Scene& scene) { scene.interlude.updateWinBeforeAnimationState(); }, 0.5f },
        { "WinAnimation", [](Scene& scene) { scene.interlude.updateWinAnimationState(); }, 3 },
        { "WaitForBattleAfterNovel", [](Scene& scene) { scene.interlude.updateWaitForBattleAfterNovel(); }, 1 },
        { "BattleAfterNovel" },
        { "QuestCleared" },
        { "SendingTutorialAPI" },
        { "SendingQuestCleared" },
        { "WaitForRemotePlayerQuestCleared", [](Scene& scene) { scene.waiting.update(scene.run.realStep); } },
        { "Result" },
        { "", [](Scene& scene) { scene.defeat.updateRaidTimeUp(); }, 3 }, // RaidTimeUp
        { "LoseDialog" },
        { "SendingContinue" },
        { "SendingGaveUp" },
        { "GaveUpWaitingForNextScene", [](Scene& scene) { scene.gaveUpRoad.updateGaveUpWaitingForNextScene(); }, 0.5f },
        { "GaveUpToNextNovelScene" },
        { "WaitingForStrongSupporterNovelScene",
            [](Scene& scene) { scene.gaveUpRoad.updateWaitingForStrongSupporterNovelScene(); }, 0.5f },
        { "StrongSupporterNovelScene" },
        { "GaveUpToNextScene" },
        { "", [](Scene& scene) { scene.interlude.updateWaitForContinueNovel(); }, 1 }, // WaitForContinueNovel
        { "" }, // ContinueNovel
    };
    // clang-format on
    static_assert(std::size(STATES) == size_t(ContinueNovel) + 1);
    // A value outside the table gets the last row, which has an empty tag and no handler. A
    // negative one ends up there too, since it becomes huge as size_t.
    return STATES[size_t(state) < std::size(STATES) ? size_t(state) : size_t(ContinueNovel)];
}

std::string_view BikeScene::getStateTag(BikeSceneState state)
{
    return getStateRow(state).tag;
}

engine::Ref<BikeScene> BikeScene::create(const AssetToken& token, bool isResumed)
{
    return engine::create<BikeScene>(token, isResumed);
}

// Done here and not in init, so that the destructor has its counterpart even when init fails.
BikeScene::BikeScene()
{
    SystemControl::getInstance()->setPowerSavingMode(false);
}

BikeScene::~BikeScene()
{
    AssetFileUtils::resumeAssetDownload();
    SystemControl::getInstance()->setPowerSavingMode(true);
    UnitVoiceEngine::getInstance()->enableUnitVoice(); // unless the player has switched it off
    // Null if init failed early or a retry broke off after releaseGame. The node belongs to the
    // HUD, so the controller must not keep pointing to it.
    if (run.soulGauge)
        run.soulGauge->setSoulGaugeNode(nullptr);
}

bool BikeScene::questIsOpening()
{
    const auto& running = BikeState::getInstance()->getQuest();
    return running && OpeningRun::isOpeningQuest(running->getQuestId());
}

bool BikeScene::init(const AssetToken& token, bool isResumed)
{
    if (!run.quest || !SceneBase::init(token))
        return false;
    // Both are read while initGame builds the layers and the ride, so they are stored before it.
    run.token = token;
    run.isResumed = isResumed;
    setSkipReboot(true);
    // The manager is shared between scenes, so what an earlier run left in it is cleared before
    // this ride is built.
    TutorialManager::getInstance()->reset();
    if (!initGame(false))
        return false;

    logRide(isResumed ? BikeLogTag::BATTLE_RESTART : BikeLogTag::BATTLE_START, Time::now());
    scheduleUpdate();
    interlude.openRun();
    // Comes after initGame, in which applyLeaderSkills finds out whether the party has this skill.
    execEternalInvincible();
    if (run.quest->isRaid() && run.quest->getIsRaidBoostTime()) {
        constexpr auto BOOST = SkillComponentType::ITEM_RAID_BOOST_TIME_FEVER;
        run.battle.enqueueItemSkill(BOOST, 0, SkillComponentMaster::create(BOOST));
    }

    // The opening, the first lesson and the end of chapter 3 are followed by much that is yet to be downloaded. The
    // first two are also the only runs whose script doesn't let them be saved.
    if (BattleScript::ofRun().isSaved() && run.quest->getQuestId() != UserData::MAIN_SCENARIO_CHAPTER_3_LAST_QUEST_ID)
        AssetFileUtils::pauseAssetDownload();
    return true;
}

// Used for the first start and for each retry, so what is built here must be undone in
// releaseGame. The order follows the needs: the gauge takes its node from the HUD, and the ride
// takes the layers and the gauge.
bool BikeScene::initGame(bool isRetry)
{
    if (!run.layers.build(*this, run.token, *run.quest))
        return false;

    BikeHudLayer& hud = *run.layers.hud;
    run.soulGauge = SoulGaugeController::create();
    run.soulGauge->setSoulGaugeNode(hud.getSoulGaugeNode());
    hud.setPauseMenuCallback([this] { pause.show(); });
    hud.setPushTransformationQueueCallback([this] { run.soulGauge->pushTransformationToQueue(); });
    if (!initActionController(isRetry))
        return false;

    events.listenToBattleState();
    applyLeaderSkills();
    setUpVoices(run.quest->getQuestMaster()->getFbsQuest());
    if (run.quest->isMultiplay())
        room.listenToRoom();
    // Only marks the first step. onEnter takes it at the start of the battle; after a retry the
    // scene has long been entered, so update does.
    firstUpdatePending = ScreenResolution::isSuperWideScreen();
    return true;
}

bool BikeScene::initActionController(bool isRetry)
{
    // The callbacks come from events. The story at the start of a tutorial quest is the one that
    // the scene adds itself.
    BikeActionControllerCallbacks callbacks = events.listenToRide();
    callbacks.playTutorialQuestStartNovel = [this] { interlude.playTutorialQuestStartNovel(); };

    const BattleLayers& layers = run.layers;
    const BikeActionController::Stage stage{ run.token, layers.action, layers.background, layers.backgroundSub,
        layers.sound, run.soulGauge };
    run.ride = engine::create<BikeActionController>(stage, std::move(callbacks), run.isResumed, isRetry);
    return run.ride != nullptr;
}

void BikeScene::applyLeaderSkills()
{
    // Cleared because a retry comes through here again and must find out anew.
    run.hasLeaderSkillBgm = false;
    for (const auto& component : run.battle.getLeaderSkillComponentList()) {
        const auto values = component->getMaster()->getSubValueStringList();
        if (component->getType() == LeaderSkillType::INVINCIBLE) {
            // Just noted. The ride is told by execEternalInvincible, once the run has been opened.
            isEternalInvincible = true;
        } else if (component->getType() == LeaderSkillType::CHANGE_BGM && !values.empty()) {
            run.hasLeaderSkillBgm = true;
            playMusic(run.token, values.front(), "");
        }
    }
}

// Called after each initGame, since a retry has a new ride that knows nothing of the old one's
// invincibility.
void BikeScene::execEternalInvincible()
{
    if (isEternalInvincible)
        run.ride->startEternalInvincible();
}

// The ride goes first: it holds its field, which must be gone before the next one loads its sheets.
void BikeScene::releaseGame()
{
    actions.release();
    stories.remove();
    pause.remove();
    run.ride = nullptr;
    // The gauge must exist here. It lets go of its node before the next line removes the layers,
    // and with them the HUD that the node came from.
    std::exchange(run.soulGauge, nullptr)->setSoulGaugeNode(nullptr);
    run.layers.remove();
    events.releaseRide();
    distance.removeShadow();
}

// The state is revived before the old game is released and the new one is built, so that layers
// and ride start from the revived values. A serverCount of 2 is passed on as (true, 2), none as
// (false, 0).
void BikeScene::afterRetryApi(std::optional<int> serverCount, bool playsContinueNovel)
{
    TDCCItem::onPurchase("continue", 1, 1.0);
    run.battle.retryQuest(serverCount.has_value(), serverCount.value_or(0));
    releaseGame();
    if (!initGame(true)) {
        // update would otherwise go on with a ride that releaseGame has removed and initGame
        // hasn't replaced.
        unscheduleUpdate();
        return abandonRun(BrokenRun::NO_STAGE);
    }

    interlude.openContinuedRun(playsContinueNovel);
    run.quest->setBeforeHc(UserData::getInstance()->getHC());
    // After a loss by time the total stands at the limit. Left there, updateTimeLimit would end
    // the continued run at once. The save below comes later, so it holds the new time.
    run.battle.setTotalPlayLimitTime(0);
    run.battle.updateRemainingTime();
    saveBikeState(run);
    BattleVoiceEngine::getInstance()->play(run.token, BattleVoiceEngine::BATTLE_CONTINUE);
    playBattleBgm(run);
    execEternalInvincible();
}

void BikeScene::onEnter()
{
    // Before the base class enters, so that the first picture already shows the bike further on.
    if (firstUpdatePending)
        firstUpdate(HEAD_START);
    SceneBase::onEnter();
}

// Moves the ride and the layers, but neither the state time nor the time limit. The flag is
// cleared first, so this happens once for each initGame that sets it.
void BikeScene::firstUpdate(float dt)
{
    firstUpdatePending = false;
    run.ride->updateActionController(dt, run.state);
    run.layers.update(dt);
}

// When one of these changes, the player must see it before the ride goes on. A fight changes its state all the time.
auto BikeScene::getShown() const
{
    // Relies on the order of the enum: the states from Idle to ChangingToDistanceMode_MoveDown
    // count as one. Going from Idle to AnimationUnit is thus no change, while going from Idle to
    // WinBeforeAnimation is.
    const bool isFighting = run.state >= Idle && run.state <= ChangingToDistanceMode_MoveDown;
    return std::tuple(isFighting ? Idle : run.state, stories.getNovelLayer(), run.ride->getTutorialEvent());
}

// Many rules go by the frame, as 60 a second are meant. So a longer one is ridden in as many steps.
void BikeScene::update(float dt)
{
    if (firstUpdatePending)
        return firstUpdate(dt + HEAD_START);

    BikeLoggerManager::getInstance()->checkBikeSceneUpdateDeltaReferenceValue(dt);
    LoggerManager::getInstance()->loggerUpdate(LoggerManager::QUEST_FPS_RATIO, dt);
    const auto shown = getShown();
    // A frame of 1/30 second in 2 steps gives two calls of advance with 1/60 each.
    const int steps = engine::Scheduler::getInstance().getSteps();
    for (int step = 0; step < steps; ++step) {
        advance(dt / static_cast<float>(steps));
        // The rest of the frame is dropped, not made up for later. The second test covers a step
        // that has brought another scene to the front.
        if (getShown() != shown || engine::Director::getInstance().getFrontScene() != this)
            return;
    }
}

// The order matters: the state handler sees the ride as this step has moved it, and saving comes
// last, so that a save holds the whole step.
void BikeScene::advance(float dt)
{
    logState();
    // A rate of 0 is a standstill: even the time in the state doesn't grow.
    if (updateRate == 0)
        return run.ride->stopBikeSound();

    const float rate = getUpdateRate();
    followRateWithMusic(rate);
    // With a dt of 1/60 and a rate of 0.5, step is 1/120 and realStep stays 1/60. Waiting goes by
    // realStep, so a slowed run doesn't wait longer.
    run.realStep = dt;
    run.step = dt * rate;

    // Stands before the holds, so the room is still served while the pause menu or a cut-in stops
    // this player's picture.
    if (run.battle.isSharedRun())
        room.update(pause.isShown());
    if (holdFrame() || !updateRideAndLayers())
        return;
    updateState();
    // The run is being continued, so actions, the time limit and requests such as saving rest
    // until that is done.
    if (run.state == WaitForContinueNovel || run.state == ContinueNovel)
        return;
    if (!run.isLost()) {
        actions.update();
        updateTimeLimit();
    }
    serveRequestsOfBattleState();
}

void BikeScene::logState()
{
    // Compares once in each step, so several changes within one step appear in the log as a single
    // one from the first to the last.
    if (const auto logged = std::exchange(lastLoggedState, run.state); logged != run.state)
        logRide(BikeLogTag::BATTLE_STATE, Time::now(), getStateTag(logged), getStateTag(run.state));
}

float BikeScene::getUpdateRate() const
{
    const auto& field = run.battle.getFieldBuff();
    const bool isSlow = field && field->getFieldType() == FieldBuffType::SLOW;
    // A field of value 0.5 halves the rate. A negative value counts as 0, which gives steps of no
    // length but, unlike an updateRate of 0, still runs the rest of advance.
    return isSlow ? updateRate * std::max(field->getValue(), 0.f) : updateRate;
}

// Whoever slows the run down from outside does so with the music, too.
void BikeScene::followRateWithMusic(float rate) const
{
    auto* music = BgmEngine::getInstance();
    // The comparison keeps changeSpeed from being called in each step, and music at speed 0 is
    // left as it is.
    if (music->getSpeed() > 0 && music->getSpeed() != rate && updateRate == 1)
        music->changeSpeed(rate);
}

// Steps whatever has the frame to itself: a pause, a cut-in or the shock of a hit. False when nothing has.
bool BikeScene::holdFrame()
{
    // The text and the state handler go on here, as its wait of 3 would never pass if the hold
    // stopped them as well. Returning true keeps advance from updating the state a second time.
    if (run.state == RaidTimeUp) {
        run.layers.typography->updateTypographyLayer(run.step);
        updateState();
        return true;
    }
    // The raid is asked first, so raidTime gets its call even while the pause menu is open.
    if ((run.quest->isRaid() && raidTime.holdFrame()) || pause.isShown())
        return true;

    SpecialSkillAnimLayer& cutIns = *run.layers.specialSkill;
    // Read before the update, so the frame in which a cut-in ends is still held and the ride
    // resumes with the next one. A lost run isn't held by it.
    const bool isCutInActive = cutIns.isCutInActive();
    cutIns.updateSpecialSkillLayer(run.step);
    if (isCutInActive && !run.isLost())
        return true;

    run.layers.action->updateTrapHitEffect(run.step);
    return events.holdForHit();
}

// False while a script holds the run.
bool BikeScene::updateRideAndLayers()
{
    // Alone, a lost run stops ride and layers and moves only the HUD. True lets the state handler
    // go on, which the end of the run needs. In a room the others still play, so the scene carries
    // on below.
    if (run.isLost() && !run.quest->isMultiplay()) {
        defeat.updateHud();
        return true;
    }

    if (!run.isLost() && !defeat.getIsShownInRoom()) {
        if (!updateRide())
            return false;
    } else if (run.battle.isClear()) {
        // This player is out but the battle has been won, so the ride moves again, without touches
        // or script.
        run.ride->updateActionController(run.step, run.state);
    }
    distance.updateShadow();
    run.layers.update(run.step);
    return true;
}

bool BikeScene::updateRide()
{
    // Touches are taken in even on a frame that the script then holds or in which an action keeps
    // the ride still.
    run.ride->updateActionControllerTouchState(run.step);
    if (!BattleScript::ofRun().onFrame(run.step))
        return false;

    if (!actions.isRideHeld() && !events.getIsRideStopped()) {
        run.ride->updateActionController(run.step, run.state);
        events.update();
        // A gravitational field can end the run before the ride's step, which then starts the engine again.
        if (run.battle.getHp() <= 0)
            run.ride->stopBikeSound();
    }
    return true;
}

void BikeScene::updateState()
{
    const StateRow& row = getStateRow(run.state);
    run.stateTime += run.step;
    // The wait must be exceeded, not just reached. The handler then runs in each step until the
    // state changes.
    if (row.handler && run.stateTime > row.wait)
        row.handler(*this);
}

void BikeScene::updateTimeLimit()
{
    BikeState& battle = run.battle;
    const auto limit = static_cast<float>(battle.getTimeLimit());
    // A limit of 0 means that the run has none.
    if (limit == 0)
        return;
    if (battle.shouldShowTimeLimitCountDown())
        run.layers.hudEffect->playCountDown();
    if (battle.getTotalPlayLimitTime() < limit)
        return;
    // The last step usually overshoots: with a limit of 180, a total of 180.01 is set back to 180.
    // The loss itself is then handled as one by lost HP.
    battle.setTotalPlayLimitTime(limit);
    battle.setHp(0);
    defeat.showLoseDialogIfKenroIsDead();
}

// The rules leave requests as flags in BikeState, and the scene answers them here, where it has
// the layers and the run at hand.
void BikeScene::serveRequestsOfBattleState()
{
    BikeState& battle = run.battle;
    if (!battle.enemyIsAlive())
        battle.setEnemyWaitCountOnRetry(-1);
    run.layers.hud->updateMiruChan();
    if (battle.getRequireToUpdateBgm())
        playBattleBgm(run);
    if (battle.getRequiresSave()) {
        saveUnlessRanking(run);
        // Cleared after the save, so that one request leads to one save.
        battle.setRequiresSave(false);
    }
}

// A raid goes on without this player, and its room still hears of what the action has dealt.
void BikeScene::retire()
{
    if (run.quest->isRaid())
        actions.drop();
    gaveUpRoad.retire();
}

void BikeScene::onAndroidBackKeyPressed()
{
    // In a shared run the key does nothing, not even for an open dialog.
    if (!getIsAndroidBackKeyEnabled() || run.quest->isMultiplay())
        return;
    if (isShowingDialog())
        SceneBase::onAndroidBackKeyPressed();
    else
        pause.answerBackKey();
}

// A run in a room, a raid or a ranking isn't saved, nor is a new player's first.
bool BikeScene::isLostAtTitle() const
{
    // The run survives a return to the title if the server has already answered its end or if a
    // saved state can be loaded. With neither, it is lost.
    const bool isReported = run.quest->getQuestEndResponse() != nullptr;
    return !isReported && run.battle.load().empty();
}

void BikeScene::willResignActive()
{
    pause.show();
    auto* others = PhotonManager::getInstance();
    // The count goes up only in a shared run, as the tests stop at the first that fails. The third
    // time leads out of the room if others are still in it. If nobody was, a later time can still
    // do so, since the count is compared with >=.
    if (run.quest->isMultiplay() && ++backGroundCount >= BACKGROUND_LIMIT && !others->getRemotePlayers().empty())
        others->errorReturn(TopInfoType::TOO_OFTEN_IN_BACKGROUND);
}

}
