// The enemy's hits, its defeat and its circle.
#include "game/battle/hud/BikeEnemyLayer.h"

#include "engine/actions/Actions.h"
#include "game/base/saturatingInt.h"
#include "game/battle/hud/BikeBattleAnimation.h"
#include "game/battle/hud/enemy/EnemyAuras.h"
#include "game/ui/animation/movies.h"
#include "game/ui/shaders/Shaders.h"
#include "game/ui/units/circles.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr float HIT_SECONDS = BikeBattleAnimation::TARGET_EFFECT_DURATION;
constexpr float DEATH_SECONDS = BikeBattleAnimation::ENEMY_DEAD_DURATION;
constexpr int HIT_BLINKS = 3;
constexpr Color SILHOUETTE_COLOR{ 102, 255, 255 };

// Shared by the defeat and by the hiding of the circle. The move is relative, so it sinks 180 from
// wherever the circle stands.
Ref<Action> sinkCircle()
{
    return easeExponentialIn(parallel({ scaleTo(DEATH_SECONDS, 0), moveBy(DEATH_SECONDS, { 0, -180 }) }));
}

}

void BikeEnemyLayer::playEnemyDamagedAnimation()
{
    // A blink can stop on its hidden half, so show() closes the sequence. A camouflaged enemy does
    // not blink: its picture and circle flash, with an effect on top.
    if (!shown.isCamouflaged)
        return moves.damageBlink.start(shown.node, sequence({ blink(HIT_SECONDS, HIT_BLINKS), show() }));

    moves.camouflageFlash.start(*shown.sprite, shown.circle);
    camouflageDamage.play(
        *this, createEffect(token, Resources::QAV::CamouflageDamage), getEnemySpriteDefaultPosition());
}

void BikeEnemyLayer::updateEnemyDamagedActions(float seconds)
{
    moves.damageBlink.step(seconds);
    moves.camouflageFlash.step(seconds);
    camouflageDamage.step(seconds);
}

void BikeEnemyLayer::playEnemyDeadAnimation()
{
    if (!shown.sprite)
        return;

    // Done first, so that no action still running works against the changes below.
    releaseEnemyActions();
    // A flat-coloured copy with the same frame, scale and place takes over from the picture and
    // does the fading. The picture itself is only hidden.
    const auto silhouette = Sprite::createWithFrame(shown.sprite->getFrame());
    silhouette->setProgram(getShader(Shader::KRVTextureFlatColorShader));
    silhouette->setColor(SILHOUETTE_COLOR);
    silhouette->setScale(shown.sprite->getScaleX(), shown.sprite->getScaleY());
    silhouette->setPosition(shown.sprite->getPosition());
    shown.node->addChild(silhouette, UNIT_Z);
    shown.node->setVisible(true); // a hit's blink may have been cut short
    shown.sprite->setVisible(false);

    // The first strand has no target of its own and runs on the silhouette that the action is
    // started with; the others name theirs through on(). All last DEATH_SECONDS, so everything is
    // gone at the same moment.
    std::vector<Ref<Action>> strands{ fadeOut(DEATH_SECONDS) };
    if (shown.circle) {
        // Camouflage or a jump attack may have hidden the circle, and then its sinking would not
        // be seen.
        shown.circle->setVisible(true);
        strands.push_back(on(shown.circle, sinkCircle()));
    }
    if (shown.shadow)
        strands.push_back(on(shown.shadow, fadeOut(DEATH_SECONDS)));
    auras->forEachVisible([&](Node& aura) { strands.push_back(on(&aura, fadeOut(DEATH_SECONDS))); });
    moves.death.start(silhouette, parallel(std::move(strands)));
}

void BikeEnemyLayer::playEnemyCircleShowAnimation(Element element)
{
    if (lightweightMode)
        return;
    setCircleElement(shown.circle, element);
    // Undoes sinkCircle, but with fixed targets, so the circle ends at full size in its place
    // wherever it was when the rise began.
    const auto rise = parallel({ scaleTo(DEATH_SECONDS, 1), moveTo(DEATH_SECONDS, SPRITE_POSITION) });
    moves.circleShow.start(shown.circle, easeExponentialOut(rise));
}

void BikeEnemyLayer::playEnemyCircleHideAnimation()
{
    if (!lightweightMode)
        moves.circleHide.start(shown.circle, sinkCircle());
}

void BikeEnemyLayer::fadeToCircle(float toOpacity, float duration)
{
    // Runs in the general updater and not in one of the slots of moves, so updateCircles does not
    // step it.
    if (shown.circle)
        actionUpdater.registerAction(shown.circle, fadeTo(duration, saturatingInt(toOpacity)));
}

void BikeEnemyLayer::updateCircles(float seconds)
{
    if (shown.circle)
        shown.circle->update(seconds);
    // Hiding and showing both set the scale and the position. Showing is stepped last, so its
    // values stand if the two overlap.
    moves.circleHide.step(seconds);
    moves.circleShow.step(seconds);
}

}
