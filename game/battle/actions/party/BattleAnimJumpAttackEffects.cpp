// What a jump attack shows at the events of its motion.
#include "game/battle/actions/party/BattleAnimJumpAttack.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "game/assets/assetPath.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/hud/designArea.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/ui/animation/QAVBindQAVNode.h"
#include "game/ui/animation/movies.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

// Child order in unitEffectLayer, whereas BLACK_Z and WHITE_Z order the backdrops within
// enemyLayer, so the three values don't compete with one another.
constexpr int EFFECT_Z = 1;
constexpr int BLACK_Z = 0;
constexpr int WHITE_Z = 1000;
constexpr float BACKDROP_SCALE = 1.5f;
constexpr float WHITE_SECONDS = 0.3f;
constexpr float HIT_SCALE = 1.2f;
constexpr float PUSHED_BACK_SECONDS = 0.3f;
constexpr float ZOOM_TARGET_OFFSET_X = -170;
constexpr float ZOOM_IN_SCALE = 1.2f;
constexpr float ZOOM_IN_MAX_SCALE = 2.8f;

}

// Darkens the stage: the black fades in while the circles fade out. The undo restores circles and
// road, and holds the layers by Ref so that it needs nothing of this object.
void BattleAnimJumpAttack::prepareBackground()
{
    fadeInBackdrop(blackBackdrop, Color::BLACK, BLACK_Z);
    fadeCircles(0, DURATION_BG_FADE);
    actionLayer->frameOutActionPatrs(DURATION_MAP_FADE);
    undoWhenDropped([units = Ref(unitLayer), enemies = Ref(enemyLayer), road = Ref(actionLayer)] {
        units->fadeToCircle(CIRCLE_OPACITY, DURATION_BG_FADE);
        enemies->fadeToCircle(CIRCLE_OPACITY, DURATION_BG_FADE);
        road->resetFrameOutImmediately();
    });
}

// Starts from alpha 0 so that the fade has its whole way to go, and fills the caller's member,
// through which fadeOutBackdrop later finds the same node.
void BattleAnimJumpAttack::fadeInBackdrop(Ref<Node>& backdrop, Color color, int z)
{
    backdrop = ColorLayer::create({ color.r, color.g, color.b, 0 });
    // The anchor has to count here, so that position and scale work from the centre: at 1.5 the
    // layer reaches a quarter of its own size further out on each side.
    backdrop->setIgnoreAnchorForPosition(false);
    backdrop->setAnchorPoint(ANCHOR_CENTER);
    backdrop->setPosition(getDesignArea().center());
    backdrop->setScale(BACKDROP_SCALE);
    enemyLayer->addChild(backdrop, z);
    actionUpdater.registerAction(backdrop, fadeIn(DURATION_BG_FADE));
    // The undo keeps a reference of its own, so it removes this very node whatever the member
    // holds by then.
    undoWhenDropped([shown = backdrop] { shown->removeFromParent(); });
}

void BattleAnimJumpAttack::fadeOutBackdrop(Node* backdrop, float duration)
{
    if (backdrop)
        actionUpdater.registerAction(backdrop, sequence({ fadeOut(duration), removeSelf() }));
}

// Unit and enemy circles change together, so neither is left brighter than the other.
// CIRCLE_OPACITY, 127.5, is half of 255.
void BattleAnimJumpAttack::fadeCircles(float opacity, float duration)
{
    unitLayer->fadeToCircle(opacity, duration);
    enemyLayer->fadeToCircle(opacity, duration);
}

// An effect that rides on a movie of the motion. Null when its file is missing.
QAVNode* BattleAnimJumpAttack::playBound(const std::string& file, const char* movie)
{
    const std::string path = assetPath(assetToken, file);
    const auto effect = path.empty() ? nullptr : QAVBindQAVNode::create(path, true);
    if (!effect)
        return nullptr;

    effects.play(*unitEffectLayer, effect, {}, EFFECT_Z);
    effect->bind(motionNode, movie);
    // Brings the effect up to the movie's present state within this call, instead of leaving it
    // unplaced until the next frame.
    effect->updateForQAV();
    effect->update(0);
    return effect;
}

// Kept in chargeNode because two later events need it: playBulletShoot moves it on to "shoot", and
// playHit removes it.
void BattleAnimJumpAttack::playCharge()
{
    chargeNode = playBound(Resources::getPath(Resources::QAV::SkillCharge), "leaderUnit");
    stopAtLabel(chargeNode, "chargeAura", getMovieLabelFromElement());
}

void BattleAnimJumpAttack::playBulletPrepare()
{
    QAVNode* muzzle = playBound(Resources::getPath(Resources::QAV::SkillAttackShoot), "skillAttackShoot");
    stopAtLabel(muzzle, "effect", getMovieLabelFromElement());
}

void BattleAnimJumpAttack::playBulletShoot()
{
    const auto component = getComponent();
    playLabel(chargeNode, "chargeAura", "shoot");
    playFirstActionSound(component->getSoundBulletPathList());
    // A bullet whose file is missing comes back null and is left out, so bulletNodes holds real
    // nodes only.
    for (const std::string& file : component->getQavBulletPathList()) {
        if (QAVNode* bullet = playBound(file, "skillBullet"))
            bulletNodes.emplace_back(bullet);
    }
}

// The cut to the enemy is hidden behind the white.
void BattleAnimJumpAttack::startWhiteIn()
{
    fadeInBackdrop(whiteBackdrop, Color::WHITE, WHITE_Z);
    bigPictureExcess = 0;
    // The white is full after DURATION_BG_FADE, 0.2 s, and the cut comes at 0.3 s, so the screen
    // stays white for 0.1 s before anything changes behind it.
    actionUpdater.registerAction(enemyLayer, after(WHITE_SECONDS, [this] {
        fadeCircles(CIRCLE_OPACITY, 0);
        fadeOutBackdrop(whiteBackdrop, DURATION_BG_FADE);
        transitionToTarget();
    }));
}

void BattleAnimJumpAttack::transitionToTarget()
{
    // A motion without this label has no scene at the enemy, so the animation goes straight to its
    // end and the camera stays put.
    if (!playLabel(motionNode, "scene", "skillAttack2WhiteEnd"))
        return prepareAnimEnd();
    // A pass of zero seconds takes up the motion's new place before the camera cuts in.
    update(0);

    // Makes up for the enemy's own scale: at 0.5 the zoom is 2.4, and the enemy appears at 1.2
    // either way. At 0.4 it would be 3, and the limit makes it 2.8.
    const float scale = std::min(ZOOM_IN_SCALE / enemyLayer->getEnemyScale(), ZOOM_IN_MAX_SCALE);
    const bool isFar = isEnemyLongDistance() && BikeState::getInstance()->getCurrentEnemy()->getDistance() != 0;
    // zoomInTo multiplies the offset by scale again, so dividing here puts the enemy 170 to the
    // right of the centre at every zoom.
    zoomInTo(enemyLayer->getEnemySpriteDefaultPosition() + Point(ZOOM_TARGET_OFFSET_X / scale, 0), 0, scale, isFar);
}

void BattleAnimJumpAttack::zoomInTo(Point target, float, float scale, bool isFar)
{
    const auto cutIn = [this](Node* layer, Point offset, float toScale) {
        restoreWhenDropped(layer);
        layer->setPosition(getDesignAreaCenter() + offset);
        layer->setScale(toScale);
    };

    const Point toCenter = getDesignArea().center() - target;
    // A far enemy takes the background along at a reduced zoom, never below its natural size. For
    // a near one the background keeps scale 1 and isn't shifted.
    const float backgroundScale = isFar ? std::max(scale * ZOOM_BACKGROUND_RATIO, 1.f) : 1;
    // Both offsets are kept in members because zoomOut hands them to pullBack.
    zoomOffset = toCenter * scale;
    backgroundZoomOffset = isFar ? toCenter * backgroundScale : Point();
    cutIn(unitLayer, zoomOffset, scale);
    cutIn(enemyLayer, zoomOffset, scale);
    cutIn(backgroundLayer, backgroundZoomOffset, backgroundScale);
}

// Relies on the offsets that zoomInTo stored. The road's parts come back in their own fixed time,
// not in the given duration.
void BattleAnimJumpAttack::zoomOut(float duration)
{
    pullBack(unitLayer, zoomOffset, duration);
    pullBack(enemyLayer, zoomOffset, duration);
    pullBack(backgroundLayer, backgroundZoomOffset, duration);
    actionLayer->frameInActionParts(DURATION_MAP_FADE);
}

void BattleAnimJumpAttack::playHit()
{
    const auto component = getComponent();
    effects.remove(chargeNode);
    playFirstActionSound(component->getSoundTargetPathList());
    for (const std::string& file : component->getQavTargetPathList()) {
        if (Node* burst = effects.play(*unitEffectLayer, createEffect(assetToken, file), enemy.moviePosition, EFFECT_Z))
            burst->setScale(HIT_SCALE);
    }
    hudLayer->shakeBig();
    // From here the push below moves the enemy, so the motion's movie has to let go of it first.
    enemyFollowsMotion = false;
    if (hit.isMiss || isEnemyLongDistance() || !enemyLayer->getEnemyNode())
        return;

    enemyLayer->playEnemyDamagedAnimation();
    // The two moves cancel out, so the enemy ends where it stood, after twice
    // TARGET_EFFECT_DURATION and a 0.3 s rest.
    actionUpdater.registerAction(enemyLayer->getEnemyNode(),
        sequence({ moveBy(TARGET_EFFECT_DURATION, { DAMAGE_DX, 0 }), delay(PUSHED_BACK_SECONDS),
            moveBy(TARGET_EFFECT_DURATION, { -DAMAGE_DX, 0 }) }));
}

// Without a subject unit the element comes from the action's Af. The labels have to stay in the
// order of Element; a value outside the five, such as 7, gives "fire".
const char* BattleAnimJumpAttack::getMovieLabelFromElement() const
{
    static constexpr const char* LABELS[] = { "fire", "water", "forest", "light", "dark" };
    const auto& subject = action->getSubjectUnit();
    const auto index =
        static_cast<size_t>(subject ? subject->getElement() : action->getSubjectAf()->getAf()->getElement());
    return LABELS[index < std::size(LABELS) ? index : 0];
}

}
