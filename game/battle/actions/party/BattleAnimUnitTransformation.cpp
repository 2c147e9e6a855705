/*
 * Replaces the picture of a unit by that of its other form and afterwards the unit itself.
 * updateSubject lets a floating leader sink, starts the picture swap and waits for it, while the
 * swap's events bring the shake, the sounds and the new sprite. updateTarget fades the performer
 * out, and then changes the form in the party and on the HUD and marks the action done. Until that
 * point the change is for show, and a renderer dropped early takes back the sprite, the floating
 * and the lowered music.
 */
#include "game/battle/actions/party/BattleAnimUnitTransformation.h"

#include "game/assets/assetPath.h"
#include "game/battle/actions/swap/formChange.h"
#include "game/battle/hud/BikeFaceNode.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/rules/party/changeForm.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitTransformationMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/playEffect.h"
#include "game/platform/sound/playMusic.h"

namespace korvan {

using namespace engine;
using enum BattleAnimState;

namespace {

constexpr float LOWERED_VOLUME = 0.2f;
constexpr float LOWERING_SECONDS = 0.5f;

const UnitMaster& masterOf(const BikeUnit& unit)
{
    return *unit.getUnit()->getUnitMaster();
}

std::vector<std::string> getSwapFiles(bool isReturn)
{
    using enum Resources::QAV;
    return {
        Resources::getPath(isReturn ? TransformationResetBasicEffectBehind : TransformationBasicEffectBehind),
        Resources::getPath(isReturn ? TransformationResetBasicEffectFront : TransformationBasicEffectFront),
        Resources::getPath(isReturn ? TransformationResetBasicMotion : TransformationBasicMotion),
    };
}

// Needs no renderer, so playJingle can leave it behind as a callback that may run after the
// renderer has gone.
void restoreMusicVolume()
{
    BgmEngine::getInstance()->changeVolume(1, 0);
}

}

// Both forms are looked up once and kept, so the later steps still know the old and the new unit
// after changeForm has altered the party.
BattleAnimUnitTransformation::BattleAnimUnitTransformation(AssetToken token, const BattleAnimRendererArgs& args)
    : BattleAnimAttack(std::move(token), args)
    , isReturn(!action->getIsTransformation())
    , subjectUnit(action->getSubjectUnit())
    , targetUnit(findOtherForm(*action))
{
}

BattleAnimUnitTransformation::~BattleAnimUnitTransformation()
{
    // Reached with the flag set when the music was lowered but no jingle has taken over its
    // return. Without this it would stay at LOWERED_VOLUME.
    if (isMusicHeldDown)
        restoreMusicVolume();
}

void BattleAnimUnitTransformation::changeBgm() const
{
    const auto row = subjectUnit->getUnit()->getUnitTransformationMaster();
    // The preferred type changes only if playMusic reports success; a unit without a
    // transformation row leaves both music and type alone.
    if (row && playMusic(assetToken, row->getBgmMasterId(), row->getBgmPath()))
        battle().setPrefferedBgmType(BikeState::PrefferedBgm::TRANSFORMATION);
}

bool BattleAnimUnitTransformation::updateSubject(float)
{
    if (!targetUnit)
        return false;

    if (!isSwapStarted) {
        actionLayer->runMiruSummonAnimation();
        if (step(SUBJECT).begin())
            startSinking();
        // Holds the swap back until the leader has sunk. If no action runs on its sprite, the swap
        // starts in this same update.
        if (actionUpdater.getActionCount(unitLayer->getLeaderUnitSprite()) > 0)
            return true;
        startSwap();
    }
    // A swap that is null ends the step at once, and updateTarget then sees to the new sprite.
    return swap && swap->update();
}

// Only the leader floats.
void BattleAnimUnitTransformation::startSinking()
{
    Sprite* leader = unitLayer->getLeaderUnitSprite();
    if (unitLayer->getUnitSprite() || !leader)
        return;

    // Floating would keep moving the sprite against the sinking. It comes back in updateTarget or,
    // if the renderer is dropped before, through the undo, which holds the layer by itself.
    unitLayer->setEnableFloatAction(false);
    undoWhenDropped([units = Ref(unitLayer)] { units->setEnableFloatAction(true); });
    const Point rest{ leader->getPositionX(), BikeUnitLayer::SPRITE_POSITION.y };
    // Only the height changes. A leader at 112 above a rest height of 100 has a way of 12 to go;
    // one that is at rest already gets no action, and so causes no wait.
    if (const float way = std::abs(leader->getPositionY() - rest.y); way > 0)
        actionUpdater.registerAction(leader, formChange::sinkTo(rest, way));
}

void BattleAnimUnitTransformation::startSwap()
{
    constexpr Point STEP_FORWARD{ UNIT_ATTACK_DX, 0 };
    const auto placeAfter = [&, isBig = masterOf(*targetUnit).getIsBigImage()](Size picture) {
        return BikeUnitLayer::getUnitBasePosition() + BikeUnitLayer::getUnitSpritePosition(picture, isBig)
            + STEP_FORWARD;
    };

    isSwapStarted = true;
    swap = PictureSwap::play(*unitEffectLayer, assetToken,
        {
            .files = getSwapFiles(isReturn),
            .figure = unitLayer->getLeaderOrAttackUnitSprite(),
            .origin = unitLayer->getUnitPosition() + STEP_FORWARD,
            .beforePicture = masterOf(*subjectUnit).getImagePath(),
            .afterPicture = masterOf(*targetUnit).getImagePath(),
            .placeAfter = placeAfter,
            .events = { "showUnitAfter", "shake", "sound1" },
            .onEvent = [this](const std::string& event) { onSwapEvent(event); },
        });
}

void BattleAnimUnitTransformation::onSwapEvent(const std::string& event)
{
    // The final branch stands for "showUnitAfter", the one remaining name among the events that
    // startSwap asks for. A name added there needs a branch of its own here.
    if (event == "shake") {
        hudLayer->shakeBig();
    } else if (event == "sound1") {
        playEffect(assetToken, isReturn ? Resources::Sound::TranceOff : Resources::Sound::TranceOn);
        // The assignment is meant: a transformation lowers the music and notes that it must be
        // brought back, while a return clears the flag and leaves the volume alone.
        if ((isMusicHeldDown = !isReturn))
            BgmEngine::getInstance()->changeVolume(LOWERED_VOLUME, LOWERING_SECONDS);
    } else {
        showTargetUnit();
        if (!isReturn)
            playJingle();
    }
}

void BattleAnimUnitTransformation::showTargetUnit()
{
    // Called by the swap's event and again by updateTarget, in case that event hasn't come. The
    // exchange lets the first call through, so the undo is registered once.
    if (std::exchange(isTargetShown, true))
        return;

    unitLayer->changeUnitSprite(targetUnit);
    // Captures copies instead of this, because it is to run when the renderer is dropped. Once the
    // action is done the new sprite is rightful and stays.
    undoWhenDropped([units = Ref(unitLayer), action = action, unit = subjectUnit] {
        if (action->getActionState() != BikeBattleActionState::DONE)
            units->changeUnitSprite(unit);
    });
}

// The jingle may outlast the renderer.
void BattleAnimUnitTransformation::playJingle()
{
    SoundCore& sounds = *SoundCore::getInstance();
    sounds.playEffect(assetPath(assetToken, Resources::Sound::TranceJingle), SoundCore::TRANSFORMATION);
    // If the jingle plays, its end restores the volume and the destructor must not do so earlier.
    // If it didn't start, the flag stays set and the destructor remains responsible.
    if (!sounds.isEmpty(SoundCore::TRANSFORMATION)) {
        sounds.setRemoveCompletionCallback(SoundCore::TRANSFORMATION, restoreMusicVolume);
        isMusicHeldDown = false;
    }
}

bool BattleAnimUnitTransformation::updateTarget(float seconds)
{
    Step& target = step(TARGET);
    if (target.isDone())
        return false;
    if (target.begin() && targetUnit) {
        swap = nullptr;
        showTargetUnit();
    }

    target.elapsed += seconds;
    // Fading comes before the check, so the update that passes the duration still applies the fade
    // with its full elapsed time before the performer is deleted.
    fadeOutProcess(unitLayer->getUnitNode(), ATTACK_UNIT_OUT_DURATION, target.elapsed);
    if (target.continueWhile(target.elapsed <= ATTACK_UNIT_OUT_DURATION))
        return true;

    unitLayer->deleteAttackUnit();
    unitLayer->setEnableFloatAction(true);
    if (targetUnit) {
        // The form is changed before the HUD shows it, and the action is marked done last. The
        // undo from showTargetUnit looks for that mark to decide whether the old sprite returns.
        changeForm(*action, *soulGaugeController);
        showForm();
    }
    markActionDone();
    return false;
}

void BattleAnimUnitTransformation::showForm() const
{
    hudLayer->setRequiredUpdateHp(true);
    if (battle().isMultiplayQuest())
        hudLayer->updateTopLeaderFace();

    const auto& faces = hudLayer->getFaceNodes();
    // A unit may have an index without a face: with four faces, index 3 is the last that is shown.
    if (targetUnit->getIndex() >= std::ssize(faces))
        return;
    BikeFaceNode& face = *faces[targetUnit->getIndex()];
    face.setUpUnit(targetUnit, false);
    if (isReturn)
        face.stopTransformationKeep();
    else
        face.playTransformationKeep();
}

bool BattleAnimUnitFinishTransformation::updateSwitchSubject(float seconds)
{
    // Clears the layer before the step begins. Later it may hold the unit that the step itself has
    // brought in, which must not be deleted.
    if (step(SWITCH_SUBJECT).phase == Step::NOT_STARTED)
        unitLayer->deleteAttackUnit();
    return BattleAnimUnitTransformation::updateSwitchSubject(seconds);
}

}
