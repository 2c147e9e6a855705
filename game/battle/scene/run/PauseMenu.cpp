/*
 * Owns the pause menu of a run, from the check whether pausing is allowed to the menu's removal.
 * show() saves the run, builds the layer, adds it to the scene and holds the HUD faces, background
 * and story. The layer's callbacks then lead to resume(), which releases the hold, or to the
 * onRetired function given by the owner. They capture this object, so it has to outlive the
 * layer's use of them.
 */
#include "game/battle/scene/run/PauseMenu.h"

#include "game/app/SceneBase.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikePauseMenuLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/ride/logRide.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BattleScript.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/battle/scene/BattleRun.h"
#include "game/battle/scene/run/BattleStories.h"
#include "game/battle/scene/run/callForRescue.h"
#include "game/battle/scene/run/saveRun.h"
#include "game/battle/stages/BikeBackgroundLayer.h"
#include "game/master/quests/QuestMaster.h"
#include "game/platform/host/SystemControl.h"
#include "game/platform/sdk/SdkJniHelper.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/story/NovelLayer.h"
#include "game/ui/removeAndForget.h"
#include "game/userdata/UserData.h"

namespace korvan {

PauseMenu::PauseMenu(BattleRun& run, const BattleStories& stories, std::function<void()> onRetired)
    : run(run)
    , stories(stories)
    , onRetired(std::move(onRetired))
{
}

// Defined here because the header only declares BikePauseMenuLayer, and destroying the reference
// to it may need the full type.
PauseMenu::~PauseMenu() = default;

bool PauseMenu::isWaiting() const
{
    // False in two cases: no menu, or one whose countdown has begun. show() may therefore replace
    // a menu that is counting down, but not one that still waits.
    return menu && !menu->getIsResumingStarted();
}

void PauseMenu::answerBackKey()
{
    if (isWaiting())
        menu->startResuming();
    else
        show();
}

// Can be called from outside as well as by the menu's own callback. Only the callback writes the
// log entry.
void PauseMenu::resume()
{
    hold(false);
    remove();
}

bool PauseMenu::mayPause() const
{
    using enum BikeSceneState;
    // Others in the room forbid a pause, and the multiplayer tutorial always counts as having
    // others. In any other quest, a room with nobody else left may be paused.
    const bool hasCompany = !PhotonManager::getInstance()->getRemotePlayers().empty()
        || run.quest->getQuestId() == UserData::MULTIPLAY_TUTORIAL_QUEST_ID;
    const bool isOver =
        run.ride->getEndingMode() || run.state == RaidTimeUp || (run.isLost() && run.state != LoseDialog);
    // All of these have to hold at once; the running script has a say too and can forbid pausing
    // for its whole run or a part of it.
    return !(run.quest->isMultiplay() && hasCompany) && !run.scene.isShowingDialog() && !isOver
        && run.battle.getHp() > 0 && BattleScript::ofRun().canBePaused();
}

void PauseMenu::show()
{
    if (!mayPause() || isWaiting())
        return;
    // Comes before the story check on purpose of order: a story on screen keeps the menu away, but
    // the run has been saved by then.
    saveUnlessRanking(run, Saving::Waited);
    const auto* story = stories.getNovelLayer();
    if (story && !story->getIsDetached())
        return;

    remove();
    MenuSound::play(MenuSound::DECIDE01);
    logRide(BikeLogTag::BATTLE_PAUSE, "SHOW");
    run.layers.hudEffect->updateCountDown(0);
    // The member is set before the layer joins the scene, because the rescue callback reaches the
    // layer through it.
    menu = createPauseMenu();
    run.scene.addChild(menu, BattleLayers::PAUSE_MENU);
    hold(true);
    SdkJniHelper::getInstance()->gamePause();
}

engine::Ref<BikePauseMenuLayer> PauseMenu::createPauseMenu()
{
    const BikeHudLayer& hud = *run.layers.hud;
    const auto layer =
        BikePauseMenuLayer::create(run.token, run.quest->getQuestMaster()->getFbsQuest().character_type());
    layer->setupHudCenter(
        { hud.getCurrentHp(), hud.isShowingDanger(), hud.isShowingEnemyBars(), hud.getCurrentGhostEnemyHpScale(),
            hud.getEnemyDistanceDigit(), run.soulGauge->getSoulGaugeValue(), run.soulGauge->getSoulGaugeMaxValue() });
    layer->setStartCountDownCallback([this] {
        run.layers.hud->updateTimeLimit(0);
        run.layers.hud->updateRaidTimeLimit();
        run.layers.hudEffect->updateCountDown(0);
    });
    layer->setResumeCallback([this] {
        resume();
        logRide(BikeLogTag::BATTLE_PAUSE, "RESUME");
    });
    layer->setRetiredCallback([this] {
        // The owner's function runs while the menu is still up. After it only the faces are shown
        // again; this callback doesn't call hold(false), since the run isn't going on.
        onRetired();
        showFaces(true);
        remove();
    });
    layer->setRescueCallback([this] { callForRescue(*menu, run.token); });
    return layer;
}

// The menu has faces of its own.
void PauseMenu::showFaces(bool visible)
{
    run.layers.hud->setFaceVisible(visible);
    run.layers.hud->setAfVisible(visible);
}

// What moves by the frames' time would go on without this.
void PauseMenu::hold(bool holds)
{
    showFaces(!holds);
    if (holds)
        run.layers.background->pauseAction();
    else
        run.layers.background->resumeAction();
    // The story is asked for again at each call, so one that has gone by the time of the release
    // is simply skipped.
    if (auto* story = stories.getNovelLayer())
        story->recursivePause(holds);
    SystemControl::getInstance()->setPowerSavingMode(holds);
}

void PauseMenu::remove()
{
    removeAndForget(menu);
}

}
