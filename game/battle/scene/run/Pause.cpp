/*
 * Gives the battle scene its pause: the back key and the app's leaving the foreground both lead to
 * showPauseMenu(). That saves the run, puts the menu over the scene and holds what would still
 * move. The menu then answers through callbacks, either resuming, which releases the hold, or
 * retiring, which ends the run. The member pauseMenuLayer is shared by all of these steps and is
 * empty while no menu is up.
 */
#include "game/battle/scene/BikeScene.h"

#include "engine/timeline/QAVNode.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikePauseMenuLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/ride/BikeMapSequence.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeScore.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/battle/scene/run/saveRun.h"
#include "game/battle/stages/BikeBackgroundLayer.h"
#include "game/master/quests/QuestMaster.h"
#include "game/platform/host/SystemControl.h"
#include "game/platform/sdk/SdkJniHelper.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/story/NovelLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/opening/OpeningRun.h"

namespace korvan {

namespace {

using enum BikeSceneState;

// The others in a room can't wait for a player who keeps leaving.
constexpr int BACKGROUND_LIMIT = 3;

// None once it counts down.
BikePauseMenuLayer* waitingMenu(const engine::Ref<engine::Node>& layer)
{
    // The cast is unchecked, so the layer passed in has to be a BikePauseMenuLayer or empty.
    auto* menu = static_cast<BikePauseMenuLayer*>(layer.get());
    return menu && !menu->getIsResumingStarted() ? menu : nullptr;
}

// Pauses the animations below the node, at any depth. The search ends at each animation node and
// doesn't look at that node's own children.
void findQavRecursive(engine::Node& node)
{
    for (const auto& child : node.getChildren()) {
        if (auto* animation = dynamic_cast<engine::QAVNode*>(child.get()))
            animation->getAnimation().SetPaused(true);
        else
            findQavRecursive(*child);
    }
}

}

// Does nothing in a room. Otherwise a dialog comes first, then a waiting menu, which starts its
// countdown. During the countdown waitingMenu() gives none, so another press opens a fresh menu.
void BikeScene::onAndroidBackKeyPressed()
{
    if (!getIsAndroidBackKeyEnabled() || quest->isMultiplay())
        return;
    if (isShowingDialog())
        SceneBase::onAndroidBackKeyPressed();
    else if (auto* menu = waitingMenu(pauseMenuLayer))
        menu->startResuming();
    else
        showPauseMenu();
}

void BikeScene::willResignActive()
{
    showPauseMenu();
    auto* room = PhotonManager::getInstance();
    // The counter goes up only in multiplay, because && stops before it elsewhere. It also counts
    // while nobody else is there. With a limit of 3, the first two departures pass and the third
    // leaves the room if others remain.
    if (quest->isMultiplay() && ++backGroundCount >= BACKGROUND_LIMIT && !room->getRemotePlayers().empty())
        room->errorReturn(TopInfoType::TOO_OFTEN_IN_BACKGROUND);
}

bool BikeScene::mayPause() const
{
    // The multiplayer tutorial counts as company even without remote players, so it can't be
    // paused. Any other room that has emptied may be paused like a solo run.
    const bool hasCompany = !PhotonManager::getInstance()->getRemotePlayers().empty()
        || quest->getQuestId() == UserData::MULTIPLAY_TUTORIAL_QUEST_ID;
    // LoseDialog is the one lose state not counted as over; the checks for an open dialog and for
    // HP above 0 still apply to it.
    const bool isOver = actionController->getEndingMode() || sceneState == RaidTimeUp
        || (sceneIsLoseState() && sceneState != LoseDialog);
    return !(quest->isMultiplay() && hasCompany) && !isShowingDialog() && !isOver && battle.getHp() > 0
        && !OpeningRun::getInstance()->getIsOpeningPlaying();
}

void BikeScene::showPauseMenu()
{
    if (!mayPause() || waitingMenu(pauseMenuLayer))
        return;
    // Saved before the story is looked at, so the run is kept even when a story or the tutorial
    // leaves no room for the menu.
    saveUnlessRanking(run, Saving::Waited);
    const auto* story = stories.getNovelLayer();
    // A detached story doesn't stand in the way; holdForPauseMenu() pauses it along with the rest.
    if ((story && !story->getIsDetached()) || tutorialLayer)
        return;

    // Only a menu already counting down can still be here, since a waiting one returned above. It
    // is taken off before its successor replaces the member.
    removePauseMenu();
    MenuSound::play(MenuSound::DECIDE01);
    logRide(BikeLogTag::BATTLE_PAUSE, "SHOW");
    layers.hudEffect->updateCountDown(0);
    pauseMenuLayer = createPauseMenu();
    addChild(pauseMenuLayer, BattleLayers::PAUSE_MENU);
    holdForPauseMenu(true);
    SdkJniHelper::getInstance()->gamePause();
}

engine::Ref<engine::Node> BikeScene::createPauseMenu()
{
    const BikeHudLayer& hud = *layers.hud;
    const auto menu = BikePauseMenuLayer::create(assetToken, quest->getQuestMaster()->getFbsQuest().character_type());
    // The values are read once, now, so the menu shows the HUD as it stood when the pause began.
    menu->setupHudCenter({ hud.getCurrentHp(), hud.isShowingDanger(), hud.isShowingEnemyBars(),
        hud.getCurrentGhostEnemyHpScale(), hud.getEnemyDistanceDigit(), soulGaugeController->getSoulGaugeValue(),
        soulGaugeController->getSoulGaugeMaxValue() });
    menu->setStartCountDownCallback([this] {
        layers.hud->updateTimeLimit(0);
        layers.hud->updateRaidTimeLimit();
        layers.hudEffect->updateCountDown(0);
    });
    // Undoes the hold before the menu goes, so that faces, background and story all move on
    // together.
    menu->setResumeCallback([this] {
        holdForPauseMenu(false);
        removePauseMenu();
        logRide(BikeLogTag::BATTLE_PAUSE, "RESUME");
    });
    menu->setRetiredCallback([this] {
        retire();
        removePauseMenu();
    });
    return menu;
}

// The menu has faces of its own. What moves by the frames' time would go on without this.
void BikeScene::holdForPauseMenu(bool holds)
{
    layers.hud->setFaceVisible(!holds);
    layers.hud->setAfVisible(!holds);
    if (holds)
        layers.background->pauseAction();
    else
        layers.background->resumeAction();
    if (auto* story = stories.getNovelLayer())
        story->recursivePause(holds);
    SystemControl::getInstance()->setPowerSavingMode(holds);
}

void BikeScene::removePauseMenu()
{
    // The member is emptied first, while the temporary reference keeps the layer alive until it
    // has left its parent.
    if (pauseMenuLayer)
        std::exchange(pauseMenuLayer, nullptr)->removeFromParent();
}

void BikeScene::retire()
{
    battle.setGaveUpFromPauseMenu(true);
    stopAllQav();
    if (BikeScore* score = battle.getBikeScore()) {
        // The score is marked as given up before it is frozen. There may be no score, and then
        // both steps are left out.
        score->setGaveUp(true);
        score->freezeScore();
    }
    battle.resetDeckOnQuestEnd();
    // Training ends locally through its own way; all other runs tell the server that the quest was
    // given up.
    if (battle.getIsTrainingMode())
        gaveUpTrainingMode();
    else
        sendQuestGaveUpRequest(true);
    logRide(BikeLogTag::BATTLE_PAUSE, "RETIRE");
}

void BikeScene::stopAllQav()
{
    isStopAllQav = true;
    findQavRecursive(*this);
}

}
