/*
 * Stops the run to explain it, and lets it go on once the prompt is over. A prompt comes from the
 * road or from a hint given here, and either way it arrives in onPrompt, which alone sets the
 * current one. While one is set, onFrame holds the ride; its layer appears later, when its assets
 * are ready. The end arrives as a null prompt, which clears the display and plays an action that a
 * hint had held back.
 */
#include "game/battle/scene/lessons/BattleLesson.h"

#include "game/assets/AssetFileUtils.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeTutorialLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/ride/TutorialManager.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/scene/BikeScene.h"
#include "game/battle/scene/lessons/storyIds.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/master/tutorial/TutorialEventMaster.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {

// As its face shows it: one that is charged may be used up or barred.
bool isSkillReady(const std::shared_ptr<BikeUnit>& unit)
{
    return unit->getSkillState() == SkillState::READY || unit->getSkillState() == SkillState::TRANSFORMATION_READY;
}

// -1 when no unit's skill is ready.
int findReadySkill(const BikeUnits& units)
{
    // Counts from the front: if the second and third of four units are ready, the result is 1.
    const auto ready = std::ranges::find_if(units, isSkillReady);
    return ready == units.end() ? -1 : static_cast<int>(ready - units.begin());
}

// A road can't know whether a skill is ready, and an artifact's may bar the last one meanwhile. Nobody could obey.
bool asksInVain(const TutorialEventMaster& prompt)
{
    return prompt.getTrigger() == TutorialEventMaster::SKILL && findReadySkill(battle().getUnits()) < 0;
}

}

std::shared_ptr<BattleLesson> BattleLesson::createFor(const std::string& questId)
{
    // The multiplayer tutorial may have no lesson entry and still gets an object; it then isn't a
    // first lesson, so its run is saved.
    const auto lesson = TutorialManager::getBikeLesson(questId);
    if (!lesson && questId != UserData::MULTIPLAY_TUTORIAL_QUEST_ID)
        return nullptr;
    return std::make_shared<BattleLesson>(questId, lesson && lesson->getType() == TutorialType::BIKE);
}

BattleLesson::BattleLesson(std::string questId, bool isFirstLesson)
    : questId(std::move(questId))
    , isFirstLesson(isFirstLesson)
{
}

bool BattleLesson::onFrame(float seconds)
{
    // The held frame skips the update of the layers, so the hud is stepped here to keep the skill
    // faces current. If the last ready skill is lost meanwhile, the prompt is ended, since no tap
    // could satisfy it.
    if (explained && explained->getTrigger() == TutorialEventMaster::SKILL) {
        const BikeScene& scene = *BikeScene::getRunning();
        scene.getLayers().hud->updateHudLayer(seconds);
        if (asksInVain(*explained))
            scene.getActionController().finishTutorial();
    }
    return !explained;
}

// Points at the first skill that is ready.
void BattleLesson::onRidden(engine::Node&, float)
{
    const auto* scene = BikeScene::getRunning();
    if (!scene || !battle().enemyIsAlive())
        return;
    if (TutorialManager::isTutorialQuest(questId)) {
        if (scene->getSceneState() == BikeSceneState::Idle && findReadySkill(battle().getUnits()) >= 0)
            giveHint(TutorialEventMaster::OPENING_TUTORIAL_PLAYER_SKILL);
    } else if (questId == UserData::MULTIPLAY_TUTORIAL_QUEST_ID) {
        // The leader is the front unit, so there must be at least one. When its skill is ready,
        // findReadySkill gives 0 and the prompt points at its face.
        const auto& leader = battle().getUnits().front();
        const bool isActing = scene->getBattleAnimState() != BattleAnimState::NONE && !scene->getNovelLayer();
        if (isActing && leader->canUseMultiSkillAtMultiQuest() && isSkillReady(leader))
            giveHint(TutorialEventMaster::MULTI_TUTORIAL_PLAYER_SKILL);
    }
}

bool BattleLesson::onAction(const BikeBattleAction& action)
{
    // The flag is set only after giveHint returns. A prompt that ends within that call therefore
    // finds it still false and doesn't play the action; the true returned below lets the caller do
    // so.
    holdsAction = TutorialManager::isTutorialQuest(questId)
        && giveHint(action.getSubjectEnemy() ? TutorialEventMaster::OPENING_TUTORIAL_ENEMY_ATTACK
                                             : TutorialEventMaster::OPENING_TUTORIAL_PLAYER_ATTACK);
    return !holdsAction;
}

// True when it holds the run now.
bool BattleLesson::giveHint(const char* id)
{
    // The id counts as given even if the event then fails to start. The set keeps a view, not a
    // copy, so the characters behind the id must outlive the lesson.
    if (!givenHints.insert(id).second)
        return false;
    const auto event = TutorialEventMaster::get(id);
    event->setId(id);
    // A started event isn't enough: explain may have ended the prompt at once, and then nothing is
    // held.
    return BikeScene::getRunning()->getActionController().executeTutorialEvent(event) && explained;
}

void BattleLesson::onPrompt(const std::shared_ptr<TutorialEventMaster>& event)
{
    BikeScene& scene = *BikeScene::getRunning();
    explained = event;
    if (event)
        return explain(scene);

    scene.getLayers().hud->disableTutorialMode();
    if (const auto shown = layer.lock())
        shown->removeFromParent();
    // The flag is cleared as it is read, so the end of a later prompt can't play the same action
    // again.
    if (std::exchange(holdsAction, false))
        scene.playHeldAction();
}

void BattleLesson::explain(BikeScene& scene)
{
    if (asksInVain(*explained))
        return scene.getActionController().finishTutorial();

    BikeHudLayer& hud = *scene.getLayers().hud;
    if (explained->getTrigger() == TutorialEventMaster::SKILL)
        hud.setSkillTutorialMode([&scene] { scene.getActionController().finishTutorial(); });
    else
        hud.setTutorialMode();

    AssetNames files;
    BikeTutorialLayer::getRequiredAssets(files);
    BikeTutorialLayer::getRequiredContentAssets(files, explained);
    // The assets may arrive after the prompt has ended or another has replaced it. Comparing with
    // the captured event keeps an outdated layer off the screen.
    AssetFileUtils::prepareAssets(files, whileAlive(&scene, [this, &scene, event = explained](const AssetToken& token) {
        if (explained == event)
            showLayer(scene, token);
    }));
}

void BattleLesson::showLayer(BikeScene& scene, const AssetToken& token)
{
    const bool isOfSkill = explained->getTrigger() == TutorialEventMaster::SKILL;
    // May be -1 for other prompts, so it is used only for one about a skill.
    const int face = findReadySkill(battle().getUnits());
    const auto shown = isOfSkill
        ? BikeTutorialLayer::create(token, explained, scene.getLayers().hud->getFaceNodeCenterPosition(face))
        : BikeTutorialLayer::create(token, explained);
    // Must be stored before tellOfSharedSkills, which finds the layer here to hide it.
    layer = shown;
    if (shown)
        scene.addChild(shown, BattleLayers::TUTORIAL);
    if (isOfSkill && questId == UserData::MULTIPLAY_TUTORIAL_QUEST_ID)
        tellOfSharedSkills(scene);
}

// The explanation waits for the story.
void BattleLesson::tellOfSharedSkills(BikeScene& scene)
{
    // Hides the layer and locks the skill button together, so the skill can't be tapped during the
    // story. The copy held by the story's callback undoes both at its end.
    const auto allowSkill = [this, &scene](bool isAllowed) {
        if (const auto shown = layer.lock())
            shown->setVisible(isAllowed);
        scene.getLayers().hud->setSkillButtonEnabled(isAllowed);
    };
    allowSkill(false);
    scene.tellStory(MULTI_SKILL_STORY_ID, [allowSkill] { allowSkill(true); });
}

}
