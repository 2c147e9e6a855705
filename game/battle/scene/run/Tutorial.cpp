/*
 * Shows the tutorial's hints over a running battle and lets the battle go on afterwards. A hint is
 * handed to the action controller as an event; onTutorialStarted then switches the HUD, loads the
 * files and adds the layer, and onTutorialFinished takes all of it back. isTutorialPaused is set
 * between those two, while isActionHeldByTutorial remembers that an action was put off for the
 * hint and has to be played at its end.
 */
#include "game/battle/scene/BikeScene.h"

#include "game/assets/AssetFileUtils.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeTutorialLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/ride/TutorialManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/tutorial/TutorialEventMaster.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {

// -1 when no unit's skill is ready.
int findReadySkill(const BikeUnits& units)
{
    // A wait below 1 counts as ready, and the first such unit wins: waits of 3, 0 and 0 give index
    // 1. Units without a skill are passed over.
    const auto ready =
        std::ranges::find_if(units, [](const auto& unit) { return unit->getSkill() && unit->getSkillWait() < 1; });
    return ready == units.end() ? -1 : static_cast<int>(ready - units.begin());
}

}

// Each hint comes once in a run. True when it holds the battle now.
bool BikeScene::showHint(const char* id, bool& wasShown)
{
    // The exchange marks the hint as shown and tells whether it was so before, so later calls
    // leave without reaching the controller.
    if (std::exchange(wasShown, true))
        return false;
    const auto event = TutorialEventMaster::get(id);
    event->setId(id);
    return actionController->executeTutorialEvent(event);
}

// When this returns true the caller must not play its action, as onTutorialFinished will do that.
bool BikeScene::holdActionForHint(const char* id, bool& wasShown)
{
    isActionHeldByTutorial = TutorialManager::isTutorialQuest(quest->getQuestId()) && showHint(id, wasShown);
    return isActionHeldByTutorial;
}

void BikeScene::hintAtFirstSkill()
{
    if (TutorialManager::isTutorialQuest(quest->getQuestId()) && battle.enemyIsAlive()
        && findReadySkill(battle.getUnits()) >= 0)
        showHint(TutorialEventMaster::OPENING_TUTORIAL_PLAYER_SKILL, skillTutorialShown);
}

bool BikeScene::hintAtMultiSkill()
{
    if (quest->getQuestId() != UserData::MULTIPLAY_TUTORIAL_QUEST_ID || !battle.enemyIsAlive())
        return false;
    const BikeUnit& leader = *battle.getUnits().front();
    return leader.canUseMultiSkillAtMultiQuest() && leader.getSkillWait() < 1
        && showHint(TutorialEventMaster::MULTI_TUTORIAL_PLAYER_SKILL, skillTutorialShown);
}

void BikeScene::onTutorialStarted(const std::shared_ptr<TutorialEventMaster>& event)
{
    isTutorialPaused = true;
    const bool isSkillLesson = event->getTrigger() == TutorialEventMaster::SKILL;
    if (isSkillLesson)
        layers.hud->setSkillTutorialMode([this] { actionController->finishTutorial(); });
    else
        layers.hud->setTutorialMode();

    AssetNames files;
    BikeTutorialLayer::getRequiredAssets(files);
    BikeTutorialLayer::getRequiredContentAssets(files, event);
    AssetFileUtils::prepareAssets(files, whileAlive(this, [=, this](const AssetToken& token) {
        // Loading takes time, and the hint may have ended or given way to another meanwhile. Its
        // layer would then have nobody to remove it, so it is not created.
        if (actionController->getTutorialEvent() != event.get())
            return;
        const int face = findReadySkill(battle.getUnits());
        tutorialLayer = isSkillLesson
            ? BikeTutorialLayer::create(token, event, layers.hud->getFaceNodeCenterPosition(face))
            : BikeTutorialLayer::create(token, event);
        if (tutorialLayer)
            addChild(tutorialLayer, BattleLayers::TUTORIAL);
        if (isSkillLesson && quest->getQuestId() == UserData::MULTIPLAY_TUTORIAL_QUEST_ID)
            playMultiTutorialNovel();
    }));
}

void BikeScene::onTutorialFinished()
{
    layers.hud->disableTutorialMode();
    if (tutorialLayer)
        std::exchange(tutorialLayer, nullptr)->removeFromParent();
    isTutorialPaused = false;
    // Reads and clears the hold in one step. A hint that held no action back has nothing to
    // replay.
    if (!std::exchange(isActionHeldByTutorial, false))
        return;

    // The action that was held is taken from the queue again, and the scene state tells whether it
    // is a unit's or an enemy's. With nothing left to play, the scene goes to Idle.
    const Action held = battle.getActionQueue().getNextPlayableAction();
    if (sceneState != BikeSceneState::AnimationUnit && sceneState != BikeSceneState::AnimationEnemy)
        return;
    if (!held)
        enter(BikeSceneState::Idle);
    else if (sceneState == BikeSceneState::AnimationUnit)
        playUnitAnimation(held);
    else
        playEnemyAnimation(held);
}

}
