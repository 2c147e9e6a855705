// The staged moves of the whole enemy: between far and close, its jump, fever, the stage insertion, the tutorial unit.
#include "game/battle/hud/BikeEnemyLayer.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ClippingNode.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/callIfSet.h"
#include "game/battle/hud/designArea.h"
#include "game/battle/hud/distanceLook.h"
#include "game/battle/hud/enemy/EnemyAuras.h"
#include "game/battle/hud/enemy/EnemyBuffMarks.h"
#include "game/battle/hud/units/StagedEntrance.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/master/units/UnitMaster.h"
#include "game/ui/animation/movies.h"
#include "game/ui/removeAndForget.h"
#include "game/ui/shaders/Shaders.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr float FALL_SECONDS = 0.6f; // at full size; a far enemy has further to fall
constexpr float LONGEST_FALL_SECONDS = 1.6f;
constexpr float SHADOW_SECONDS = 0.3f;
constexpr float FEVER_FADE_SECONDS = 0.4f;
constexpr float INSERTION_SECONDS = 0.4f;
constexpr float STENCIL_RADIUS = 125;
constexpr float TUTORIAL_GLIDE_SECONDS = 2;

// The move is relative: 600 to the right and later 600 to the left bring the unit back to where it
// was.
Ref<Action> stepAside(float distance)
{
    return easeIn(moveBy(1, { distance, 0 }), 1.5f);
}

}

// Swaps the far and the close picture of the enemy. Without a second picture it changes nothing,
// not even closeMode.
void BikeEnemyLayer::toggleEnemyMode()
{
    if (!shown.alternateSprite)
        return;

    std::swap(shown.sprite, shown.alternateSprite);
    // Has to come before the shadow, the auras and the buff marks are dealt with, since the shadow
    // and the marks depend on the new mode.
    closeMode = !closeMode;
    shown.alternateSprite->setVisible(false);
    shown.sprite->setVisible(true);
    shown.sprite->setPosition(SPRITE_POSITION);
    releaseShadowActionAndResetShadowSprite();
    auras->moveTo(getAuraPlace());
    buffMarks->moveTo(*shown.sprite, closeMode);
    startFloating(true);
}

// Brings the shadow back to full size and opacity, so that an action cut short leaves no
// half-faded shadow behind. It is seen only in far mode. The jumps and the fever call this before
// they start a shadow action of their own.
void BikeEnemyLayer::releaseShadowActionAndResetShadowSprite()
{
    moves.shadow.clear();
    if (shown.shadow) {
        shown.shadow->setVisible(!closeMode);
        shown.shadow->setScale(1);
        shown.shadow->setOpacity(255);
    }
}

// It dives out of the picture, rushes past the camera as a black shape, and glides in from above.
void BikeEnemyLayer::changeToCloseMode(std::function<void()> onSwitched)
{
    // The swap goes first because it changes which sprite shown.sprite is; the black shape is then
    // made of the new picture. onSwitched runs here, in the middle of the move and not at its end.
    const auto becomeShape = [this, onSwitched] {
        toggleEnemyMode();
        shown.sprite->setProgram(getShader(Shader::KRVTextureFlatColorShader));
        shown.sprite->setColor(Color::BLACK);
        shown.scaler->setScale(1);
        shown.scaler->setPosition({ 1200, -400 });
        callIfSet(onSwitched);
    };
    // Takes back both changes of becomeShape, the shader as well as the colour.
    const auto becomePicture = [this] {
        shown.sprite->setProgram(nullptr);
        shown.sprite->setColor(Color::WHITE);
    };
    const Point end = SCALER_POSITION + CLOSE_MODE_SHIFT;

    // The sequence moves the scaler itself, so following the distance is off until its last step.
    followsDistance = false;
    // The pictures are swapped after 0.9 seconds, the black shape ends at 1.85, the glide at 3.65,
    // and the distance is followed again at 4.85.
    moves.modeChange.start(shown.scaler,
        sequence({
            bezierTo(0.4f, { 800, 130 }, { 900, -70 }, { 1000, -270 }),
            after(0.5f, becomeShape),
            moveTo(0.45f, { 1500, 1000 }),
            after(0.5f, becomePicture),
            easeOut(bezierTo(1.8f, end + Point(-200, -10), end + Point(-100, -80), end), 3),
            after(1.2f, [this] { followsDistance = true; }),
        }));
}

// The first half of a mode change. It leaves followsDistance off, and moveDownForDistanceMode
// turns it on again.
void BikeEnemyLayer::jumpUpForDistanceMode()
{
    followsDistance = false;
    moves.modeChange.start(shown.scaler, sequence({ moveBy(1, { -30, -30 }), moveTo(0.5f, { 1700, 1000 }) }));
}

void BikeEnemyLayer::moveDownForDistanceMode()
{
    if (!shown.alternateSprite)
        return;

    toggleEnemyMode();
    followsDistance = true;
    // Brings the scaler up to date first, because the start position below is worked out from its
    // scale.
    updateEnemyScalerNode();
    // The sprite lies inside the scaler, so the offset is divided by the scale: at 0.5 it becomes
    // { 600, 1400 } and looks the same on the screen.
    shown.sprite->setPosition(Point(300, 700) / getEnemyScale());
    moves.modeChange.start(shown.sprite, easeOut(bezierTo(1.8f, { 100, 209 }, { 40, 230 }, SPRITE_POSITION), 2.5f));
    // toggleEnemyMode has just made the shadow opaque. It is cleared here and is back after 1.2
    // seconds, before the sprite comes to rest at 1.8.
    shown.shadow->setOpacity(0);
    moves.shadow.start(shown.shadow, sequence({ delay(0.8f), fadeIn(0.4f) }));
}

void BikeEnemyLayer::startJumpUpShadowAction()
{
    releaseShadowActionAndResetShadowSprite();
    moves.shadow.start(shown.shadow, easeIn(parallel({ fadeOut(SHADOW_SECONDS), scaleTo(SHADOW_SECONDS, 0) }), 2));
}

// Takes the enemy out of its distance and puts it at full size in its basic place.
// prepareEnemyMovingDown turns following, marks and circle back.
void BikeEnemyLayer::changeToJumpAttackMode()
{
    if (!shown.scaler)
        return;

    shown.scaler->setScale(1);
    shown.scaler->setPosition(SCALER_POSITION);
    followsDistance = false;
    buffMarks->setMirrored(true);
    if (shown.circle)
        shown.circle->setVisible(false); // it would stand where the enemy has been
}

// Lifts the enemy out of view for startMovingDownFromJumpAttacking, which lets it fall from
// wherever the node is. It has to be called before that.
void BikeEnemyLayer::prepareEnemyMovingDown()
{
    if (!shown.sprite)
        return;

    followsDistance = true;
    updateEnemyScalerNode();
    // Measured inside the scaler, so a smaller enemy must be lifted further. With a height of 640,
    // a scale of 0.5 and a sprite 200 high this is 1280 + 100 = 1380.
    const float aboveTheScreen = getDesignArea().height / getEnemyScale() + shown.sprite->getContentSize().height / 2;
    shown.node->setPositionY(getEnemyNodeBasePosition().y + aboveTheScreen);
    buffMarks->setMirrored(closeMode);
    if (shown.circle)
        shown.circle->setVisible(!shown.isCamouflaged);
}

void BikeEnemyLayer::startMovingDownFromJumpAttacking()
{
    releaseShadowActionAndResetShadowSprite();
    // A scale of 1 gives 0.6 seconds and 0.5 gives 1.2; at 0.3 it would be 2 seconds, which is cut
    // to 1.6.
    const float seconds = std::min(FALL_SECONDS / getEnemyScale(), LONGEST_FALL_SECONDS);
    const Point rest = getEnemyNodeBasePosition();
    // It falls 30 below its resting place and springs back in 0.2 seconds.
    const auto fall = sequence({ easeInOut(moveTo(seconds, rest - Point(0, 30)), 3), easeIn(moveTo(0.2f, rest), 2) });
    // Starts SHADOW_SECONDS before the lowest point, so the shadow is largest just as the enemy
    // gets there. Its shrinking from 1.1 to 1 then takes as long as the spring back.
    const auto landShadow = [this] {
        const auto swell = parallel({ fadeIn(SHADOW_SECONDS), scaleTo(SHADOW_SECONDS, 1.1f) });
        moves.shadow.start(shown.shadow, sequence({ easeInOut(swell, 2), easeIn(scaleTo(0.2f, 1), 2) }));
    };
    moves.jumpAttack.start(shown.node, parallel({ fall, after(seconds - SHADOW_SECONDS, landShadow) }));
}

void BikeEnemyLayer::startFeverMode()
{
    // Set before the call, because fadeForFever reads the flag to tell the beginning from the end.
    feverMode = true;
    fadeForFever(fadeOut(FEVER_FADE_SECONDS), Color::BLACK);
}

void BikeEnemyLayer::finishFeverMode()
{
    feverMode = false;
    const auto& enemy = BikeState::getInstance()->getCurrentEnemy();
    // With no current enemy the tint is that of farness 0.
    const float farness = enemy ? getFarness(*enemy->getSrcEnemy(), enemy->getDistance()) : 0;
    fadeForFever(fadeIn(FEVER_FADE_SECONDS), getEnemyContrastColorFromDistance(farness));
}

void BikeEnemyLayer::fadeForFever(Ref<Action> shadowFade, Color farTint)
{
    // The reset leaves the shadow opaque, which suits the fade-out at the beginning of the fever.
    // At its end the shadow must be cleared first, or there would be nothing to fade in.
    releaseShadowActionAndResetShadowSprite();
    if (shown.shadow && !feverMode)
        shown.shadow->setOpacity(0); // from where it fades in
    moves.shadow.start(shown.shadow, std::move(shadowFade));
    // The close picture has no tint for distance, so its colour is left alone.
    if (!closeMode)
        moves.tint.start(shown.sprite, tintTo(FEVER_FADE_SECONDS, farTint));
}

void BikeEnemyLayer::playStageInsertionEffect()
{
    // An insertion may still be showing. Its action runs on a node inside the old clip, so it is
    // cleared before the clip is removed.
    stageInsertionAction.clear();
    removeAndForget(stageInsertionClipNode);
    const auto backdrop = createEffect(token, Resources::QAV::TrapAttackBg);
    if (!backdrop)
        return;

    const Point enemy = getEnemySpriteDefaultPosition();
    const auto stencil = AssetFileUtils::getSprite(token, Resources::getPath(Resources::Image::Circle));
    stencil->setPosition(enemy);
    // The backdrop shows only within the stencil, so it is unseen at first and opens as a growing
    // circle around the enemy.
    stencil->setScale(0);
    const auto clip = ClippingNode::create(stencil);
    clip->setAlphaThreshold(0.5f);
    backdrop->setPosition(getDesignArea().center());
    clip->addChild(backdrop);
    stageInsertionClipNode = add(clip, -1);

    // Reckoned towards the left edge, and to the top or the bottom, whichever is further. An enemy
    // at { 400, 300 } in an area 600 high, with no extra width, is 500 from the corner, so the
    // circle grows to 500 / 125 = 4.
    const Point toFarthestCorner{ enemy.x + ScreenResolution::getOffsetXForSuperWideScreen(),
        std::max(enemy.y, getDesignArea().height - enemy.y) };
    stageInsertionAction.start(stencil, scaleTo(INSERTION_SECONDS, toFarthestCorner.length() / STENCIL_RADIUS));
}

void BikeEnemyLayer::clearStageInsertionEffect()
{
    stageInsertionAction.clear();
    if (!stageInsertionClipNode)
        return;

    const auto remove = [this] { removeAndForget(stageInsertionClipNode); };
    // The backdrop is the only child that the clip was given, so front() finds it. The clip is
    // removed only when the fade is over.
    stageInsertionAction.start(
        stageInsertionClipNode->getChildren().front(), sequence({ fadeOut(INSERTION_SECONDS), call(remove) }));
}

void BikeEnemyLayer::updateStageInsertion(float seconds)
{
    // This step may remove the clip, so the pointer is tested after it and not before. In
    // lightweight mode the backdrop is animated only while it opens or fades.
    stageInsertionAction.step(seconds);
    if (stageInsertionClipNode && (!lightweightMode || stageInsertionAction.isRunning()))
        stageInsertionClipNode->getChildren().front()->update(seconds);
}

// The callback copies the shared pointer, so the unit lives until the entrance is over. The unit
// must not be null, as it is dereferenced there.
void BikeEnemyLayer::showTutorialUnit(
    BikeActionLayer* actionLayer, const std::shared_ptr<UnitMaster>& unit, std::function<void()> onArrived)
{
    entrance = std::make_unique<StagedEntrance>(*this, token,
        StagedEntrance::Script{
            .unit = unit,
            .road = actionLayer,
            .isEnemySide = true,
            .showsIntro = true,
            .onFinish = [=, this](Ref<Sprite> picture) { adoptTutorialUnit(std::move(picture), *unit, onArrived); },
        });
}

void BikeEnemyLayer::adoptTutorialUnit(Ref<Sprite> picture, const UnitMaster& unit, std::function<void()> onArrived)
{
    // Has to be first, since everything below works on the nodes it sets up.
    addEnemyNodes();
    // Lets opacity and colour set on the node reach the picture and the other children.
    shown.node->setCascadeOpacityEnabled(true);
    shown.node->setCascadeColorEnabled(true);
    // The picture now lies inside nested nodes. Taking off their offsets keeps it where the
    // entrance left it, so the glide starts without a jump. The position is read before the
    // picture is moved away below.
    shown.node->setPosition(picture->getPosition() - SCALER_POSITION - SPRITE_POSITION);
    shown.sprite = addPicture(std::move(picture), -1);
    addCircle(unit.getElement(), unit.getRarity());
    startFloating(false);

    const auto glide = easeExponentialOut(moveTo(TUTORIAL_GLIDE_SECONDS, getEnemyNodeBasePosition()));
    // onArrived waits for the end of the glide, and an empty one is allowed.
    actionUpdater.registerAction(shown.node, sequence({ glide, call([onArrived] { callIfSet(onArrived); }) }));
}

void BikeEnemyLayer::moveEnemyTutorialUnitToRightSide()
{
    if (shown.node)
        actionUpdater.registerAction(shown.node, stepAside(600));
}

void BikeEnemyLayer::moveEnemyTutorialUnitToLeftSide()
{
    if (shown.node)
        actionUpdater.registerAction(shown.node, stepAside(-600));
}

}
