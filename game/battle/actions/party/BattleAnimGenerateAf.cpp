/*
 * Plays the making of an artifact and adds it to the party, all within the subject step. The step
 * waits on the events of the creation animation, which switch the picture of the artifact on and
 * off and finally release the wait. Then the artifact replaces an earlier made one, takes a face
 * if there is one, and its buffs are laid. An effect that names no known artifact skips both parts
 * but still marks the action done and lets the performer leave.
 */
#include "game/battle/actions/party/BattleAnimGenerateAf.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/battle/hud/BikeFaceNode.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/designArea.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/ui/animation/movies.h"
#include "game/userdata/units/Artifact.h"

#include <ranges>

namespace korvan {

using namespace engine;

namespace {

constexpr int ARTIFACT_Z = 10;

// They differ in the face to which the artifact flies.
Resources::QAV chooseCreation()
{
    using enum Resources::QAV;
    // True also when there are no artifacts, and when the only one was itself made, which
    // addArtifact will erase before the new one takes its index.
    const bool isFirstFace = std::ranges::all_of(battle().getAfs(), &BikeAf::getIsGenerateAf);
    if (battle().isMultiplayQuest())
        return isFirstFace ? SkillMakeArtifactMulti0 : SkillMakeArtifactMulti1;
    return isFirstFace ? SkillMakeArtifactSingle0 : SkillMakeArtifactSingle1;
}

std::shared_ptr<Artifact> createArtifact(const SkillComponentMaster& component)
{
    const auto& ids = component.getSubValueStringList();
    const auto artifact = ids.empty() ? nullptr : Artifact::create(ids.front());
    return artifact && artifact->getArtifactMaster() ? artifact : nullptr;
}

}

bool BattleAnimGenerateAf::updateSubject(float seconds)
{
    Step& subject = step(BattleAnimState::SUBJECT);
    if (subject.begin())
        startCreation();
    if (isCreating) {
        if (isArtifactShown && generateNode)
            syncSpriteWithQAVMovie(artifactSprite, generateNode->findMovie("mcArtifact"), getDesignArea().center(),
                { .takesColor = true });
        // The step's time isn't advanced here, so the performer's exit starts from 0 once the
        // creation has ended.
        return true;
    }

    if (!std::exchange(isAdded, true)) {
        if (artifact)
            addArtifact();
        markActionDone();
    }
    return updatePerformerExit(subject.elapsed += seconds);
}

void BattleAnimGenerateAf::startCreation()
{
    actionLayer->runMiruSummonAnimation();
    artifact = createArtifact(*getComponent());
    if (!artifact)
        return;

    isCreating = true;
    playActionSound(Resources::getPath(Resources::Sound::ArdifactCreate));
    generateNode = createEffect(assetToken, chooseCreation());
    hudEffectLayer->playQavAndAddEvent({ 0, getDesignArea().height }, generateNode, false,
        { "show_artifact", "hide_artifact", "end" },
        whileAlive(this, [this](const std::string& event) { onCreationEvent(event); }), 1, true);

    artifactSprite = AssetFileUtils::getSprite(assetToken, artifact->getImagePath());
    artifactSprite->setVisible(false);
    hudEffectLayer->addChild(artifactSprite, ARTIFACT_Z);
    undoWhenDropped([picture = artifactSprite, creation = generateNode] {
        picture->removeFromParent();
        if (creation)
            creation->removeFromParent();
    });
}

// show_artifact lets the picture follow the movie, hide_artifact removes it while the wait goes
// on, and end clears both flags, so the picture goes even if it was never hidden.
void BattleAnimGenerateAf::onCreationEvent(const std::string& event)
{
    isArtifactShown = event == "show_artifact";
    isCreating = event != "end";
    if (!isArtifactShown)
        artifactSprite->removeFromParent();
}

void BattleAnimGenerateAf::addArtifact()
{
    battle().eraseGenerateAf();
    // The erasing comes first because the count gives the index: two artifacts of the deck and one
    // made earlier leave two, so the new one gets index 2.
    const auto af = std::make_shared<BikeAf>(artifact, static_cast<int>(battle().getAfs().size()));
    af->setIsGenerateAf(true);
    showOnFace(af);
    battle().addAfFromGenerateAf(af);

    const int makerIndex = action->getSubjectUnit() ? action->getSubjectUnit()->getIndex() : -1;
    const std::vector<std::string> ids = getComponent()->getSubValueStringList();
    // The first id is the artifact itself; an id unknown to the tables is passed over.
    for (const std::string& id : ids | std::views::drop(1)) {
        if (const auto gift = SkillComponentMaster::get(id))
            battle().addBuff(BikeBuff::createBikeBuffByAf(af->getIndex(), gift, 1, -1, false, true, true, makerIndex));
    }
    playActionSound(Resources::getPath(Resources::Sound::ArdifactAppear));
}

// With three artifacts in the deck there is no face left for it.
void BattleAnimGenerateAf::showOnFace(const std::shared_ptr<BikeAf>& af)
{
    const auto& faces = hudLayer->getAfNodes();
    // Only the picture on the face is skipped; the artifact still joins and brings its buffs.
    if (af->getIndex() >= std::ssize(faces))
        return;

    BikeFaceNode& face = *faces[af->getIndex()];
    face.clearBlinkAf();
    face.setUpAf(af, true);
    face.setIsGenerateAfNode(true);
    face.playGeneratingAf();
    face.setVisible(true);
    const Ref<QAVNode> arrival = createEffect(assetToken, Resources::QAV::SkillMakeArtifactFace);
    hudEffectLayer->playQavAndAddEvent(face.getPosition(), arrival, false, {}, {}, 1, true);
}

}
