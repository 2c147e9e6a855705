/*
 * Starts the movements and effects of a face; the node's update methods then carry them forward.
 * One-off effects go through decorate, which refuses to start one over another in the same slot,
 * while looping ones are shown directly. Effects that hang on a group's node move with it when the
 * group is raised. Most of the decoration is left out in lightweight mode, and each method or
 * decorate checks for that.
 */
#include "game/battle/hud/BikeFaceNode.h"

#include "engine/actions/Actions.h"
#include "game/battle/hud/effects/vanish.h"
#include "game/platform/sound/playEffect.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {
using Effect = Resources::QAV;

constexpr float RAISED_HEIGHT = 25;
constexpr float MOVE_SECONDS = 0.2f;
constexpr Point ROTATE_OFFSET{ 0, -8 };
// Below the default depth of 0, so the effect is drawn before the picture's ordinary children.
constexpr int BEHIND_THE_PICTURE = -4;
}

void BikeFaceNode::raise(Group& group, int auraZ)
{
    moveTo(group, RAISED_HEIGHT);
    decorate(auraEffect, Effect::ThumbnailAttack, *group.node, auraZ);
}

void BikeFaceNode::moveTo(Group& group, float height)
{
    // The goal is counted from the rest position, not from where the group is now, so repeated
    // calls don't add up: 25 raises it, and 0 brings it back from any height.
    group.move.start(group.node, actions::moveTo(MOVE_SECONDS, group.restPosition + Point(0, height)));
}

Point BikeFaceNode::getActionBarEndPosition() const
{
    const Rect bar = actionBar->getBoundingBox();
    return { bar.maxX(), bar.center().y };
}

Point BikeFaceNode::getActionBarEndInParent() const
{
    // The bar's end is found in this node's own space, and the transform takes the node's position
    // and scale into account for callers that draw beside it.
    return getNodeToParentTransform().apply(getActionBarEndPosition());
}

// In the middle of the parent. Null in lightweight mode, and while the slot's last one plays.
QAVNode* BikeFaceNode::decorate(EffectSlot& slot, Effect effect, Node& parent, int z)
{
    if (slot.isPlaying() || UserSettings::isBattleLightweightMode())
        return nullptr;
    return slot.play(parent, createEffect(token, effect), parent.getContentSize().center(), z);
}

void BikeFaceNode::playSphere()
{
    decorate(sphereEffect, Effect::ThumbnailSphere, *unitGroup.node, 0);
}

void BikeFaceNode::playTransformationReadyEffect()
{
    playLabel(decorate(readyEffect, Effect::TransformationReady, *unitGroup.node, -2), "effect", "show");
}

void BikeFaceNode::playInterruptBeginEffect()
{
    // The sound depends on the effect having started, so it is neither doubled while one plays nor
    // heard in lightweight mode.
    if (decorate(interruptEffect, Effect::InterruptPrepare, *this, 0))
        playEffect(token, Resources::Sound::InterruptOn);
}

void BikeFaceNode::playLockVanishEffect()
{
    if (!vanishEffect.isPlaying())
        playVanish(vanishEffect, token, *this, unitGroup.restPosition + lockMarks.getPosition());
}

void BikeFaceNode::playRotate()
{
    // playRotateAf uses the same rotateEffect on the other group. Neither of them asks about
    // lightweight mode here, unlike the two methods below.
    rotateEffect.show(token, Effect::ThumbnailSkill, *unitGroup.node, unitGroup.getCenter() + ROTATE_OFFSET, -1);
}

void BikeFaceNode::playRotateAf()
{
    rotateEffect.show(token, Effect::ThumbnailArtifactSkill, *afGroup.node, afGroup.getCenter(), 0);
}

void BikeFaceNode::playTransformationKeep()
{
    if (!UserSettings::isBattleLightweightMode())
        keepEffect.show(token, Effect::TransformationKeep, *unitGroup.node, unitGroup.getCenter(), BEHIND_THE_PICTURE);
}

void BikeFaceNode::playGeneratingAf()
{
    if (!UserSettings::isBattleLightweightMode())
        generatingEffect.show(token, Effect::ActiveArtifact, *afGroup.node, afGroup.getCenter(), BEHIND_THE_PICTURE);
}

}
