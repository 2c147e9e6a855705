// The steps of a jump attack, and its hit. What it shows is in BattleAnimJumpAttackEffects.cpp.
#include "game/battle/actions/party/BattleAnimJumpAttack.h"

#include "game/battle/hud/BikeBlackOutLayer.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/hud/designArea.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/platform/sound/playEffect.h"
#include "game/ui/animation/movies.h"

namespace korvan {

using namespace engine;
using enum BattleAnimState;

namespace {

constexpr float RETURN_SECONDS = 0.83f;

// Movies measure y downwards from the top and the screen upwards: at a height of 720 a movie's 100
// becomes 620. A missing movie gives the origin.
Point toScreen(const QAV::Movie* movie)
{
    return movie ? Point(movie->GetX(), getDesignArea().height - movie->GetY()) : Point();
}

// True when it differs from the last one, which it then becomes.
template <class Value>
bool takeIfChanged(Value& last, Value value)
{
    return std::exchange(last, value) != value;
}

}

// The motion's handlers hold this object, so an action dropped midway must take the motion down
// with it.
BattleAnimJumpAttack::~BattleAnimJumpAttack()
{
    effects.clear();
}

bool BattleAnimJumpAttack::updateSwitchSubject(float seconds)
{
    Step& switching = step(SWITCH_SUBJECT);
    if (switching.isDone())
        return false;
    if (switching.begin())
        stepIn();

    // Read afresh on each update; the hit uses the reading from the last one, since the jump step
    // doesn't repeat it.
    hit.isShielded = isEnemyShielded();
    const float elapsed = switching.elapsed += seconds;
    // The performer fades in over its own duration either way; the step's length depends on
    // whether a leader has to leave.
    const float duration = isLeaderActing() ? ATTACK_UNIT_IN_DURATION : ATTACK_UNIT_OUT_DURATION;
    if (!isLeaderActing())
        fadeOutProcess(unitLayer->getLeaderUnitNode(), duration, elapsed);
    fadeInProcess(getPerformer(), ATTACK_UNIT_IN_DURATION, elapsed);
    moveToProcess(getPerformer(), leaderPath, ATTACK_UNIT_IN_DURATION, elapsed);
    moveToProcess(enemyLayer->getEnemyNode(), enemyPath, duration, elapsed);
    return switching.continueWhile(elapsed <= duration);
}

void BattleAnimJumpAttack::stepIn()
{
    // The critical is drawn here but the miss only when the jump begins; both are settled before
    // the motion can hit.
    calcCritical();
    ridePaused = enemyCountPaused = true;
    leaderPath = getLeaderWayHome();
    enemyPath = getEnemyWayHome();
    showPerformer();

    const Ref<Sprite> picture = unitLayer->getLeaderOrAttackUnitSprite();
    // The resting position is recorded before the motion moves the picture, for the return in
    // updateReturn and for the undo.
    unitWayBack.target = picture->getPosition();
    unitLayer->setEnableFloatAction(false);
    enemyLayer->setFloatEnabled(false);
    undoWhenDropped([units = Ref(unitLayer), enemies = Ref(enemyLayer), picture, rest = unitWayBack.target] {
        units->setEnableFloatAction(true);
        enemies->setFloatEnabled(true);
        picture->setPosition(rest);
        picture->setScale(1);
        picture->setOpacity(255);
    });
}

bool BattleAnimJumpAttack::updateJump(float seconds)
{
    Step& jump = step(JUMP);
    if (jump.isDone())
        return false;
    if (jump.begin()) {
        calcMiss();
        blackOutLayer->clearBlackOut(DURATION_BG_FADE);
        // Other categories have no motion or hit here, so the action is wrapped up on the first
        // update.
        if (getComponent()->getCategory() != SkillCategory::ATTACK) {
            finish();
            return jump.continueWhile(false);
        }
        startMotion();
    }

    jump.elapsed += seconds;
    update(seconds);
    // The return begins in the very update in which the motion ends, and the step lasts until it
    // is over.
    return jump.continueWhile(!isEnding || updateReturn(seconds));
}

void BattleAnimJumpAttack::startMotion()
{
    playEffect(assetToken, Resources::Sound::SkillCutin);
    // The movie position is filled in as well because resolveDamage puts the label there, even
    // when no motion can be played.
    enemy.start = enemy.moviePosition = enemyLayer->getEnemySpriteDefaultPosition();
    motionNode = effects.keep(*unitLayer, createEffect(assetToken, Resources::QAV::BattleMotion));
    if (!motionNode)
        return prepareAnimEnd();

    motionNode->setPosition(getDesignArea().center());
    prepareQavEventHandler();
    motionNode->update(0);
    if (!playLabel(motionNode, "scene", "skillAttack2"))
        return prepareAnimEnd();
    // An update by zero seconds applies the label, so that the start positions below are those of
    // its first frame.
    motionNode->update(0);

    unit.start = unitLayer->getUnitPosition();
    unit.movieStart = toScreen(motionNode->findMovie("leaderUnit"));
    enemy.movieStart = toScreen(motionNode->findMovie("enemy"));
    if (const auto& subject = action->getSubjectUnit(); subject && subject->getUnit()->getUnitMaster()->getIsBigImage())
        bigPictureExcess = unitLayer->getLeaderOrAttackUnitSprite()->getContentSize().height
            - BikeUnitLayer::STANDARD_PICTURE_SIZE.height;

    prepareBackground();
    effects.play(*unitEffectLayer, createEffect(assetToken, Resources::QAV::SkillUnitRise), unit.start, 1);
}

// Only this renderer steps the motion, so its handlers can't outlive it.
void BattleAnimJumpAttack::prepareQavEventHandler()
{
    // Damage may be due at showSkillDamage, at a missed skillHit or at the end; resolveDamage lets
    // only the first count.
    const std::pair<const char*, std::function<void()>> reactions[] = {
        { "skillChargeStart", [this] { playCharge(); } },
        { "skillBulletPrepare", [this] { playBulletPrepare(); } },
        { "skillBulletShoot", [this] { playBulletShoot(); } },
        { "startSkillWhiteIn", [this] { startWhiteIn(); } },
        { "skillHit", [this] { onHit(); } },
        { "skillBlackFade", [this] { fadeOutBackdrop(blackBackdrop, DURATION_BLACK_BG_FADE_OUT); } },
        { "showSkillDamage", [this] { resolveDamage(); } },
        { "skillHitZoomOut", [this] { zoomOut(DURATION_ZOOM_OUT); } },
        { "hideSkillDamage", [this] { hudEffectLayer->hideDamageLabel(); } },
        { "skillAttackEnd", [this] { prepareAnimEnd(); } },
    };
    for (const auto& [event, reaction] : reactions)
        motionNode->getAnimation().AddEventHandler(event, reaction);
}

void BattleAnimJumpAttack::update(float seconds)
{
    effects.step(seconds);
    // The step above may run prepareAnimEnd through an event, which removes the motion; isEnding
    // also covers a motion that couldn't be created.
    if (isEnding)
        return;

    if (const QAV::Movie* movie = motionNode->findMovie("leaderUnit"))
        followUnit(*movie);
    if (const QAV::Movie* movie = enemyFollowsMotion ? motionNode->findMovie("enemy") : nullptr)
        followEnemy(*movie);
}

void BattleAnimJumpAttack::followUnit(const QAV::Movie& movie)
{
    // The layer is called only for values that changed since the last update.
    if (takeIfChanged(unit.alpha, movie.GetAlpha()))
        unitLayer->setUnitAlpha(unit.alpha);
    if (takeIfChanged(unit.scaleX, movie.GetScaleX()))
        unitLayer->setUnitScaleX(unit.scaleX);
    if (takeIfChanged(unit.scaleY, movie.GetScaleY()))
        unitLayer->setUnitScaleY(unit.scaleY);

    // A big picture grows about the middle that a standard one would have.
    const Point drop{ 0, (unit.scaleY - 1) * bigPictureExcess / 2 };
    // The unit moves by the movie's offset from its start: from x 300, a movie going from 200 to
    // 260 gives 360. With an excess of 200 and a scaleY of 1.5, drop lowers it by 50.
    if (takeIfChanged(unit.moviePosition, toScreen(&movie)))
        unitLayer->setUnitPosition(unit.start + unit.moviePosition - unit.movieStart - drop);
}

void BattleAnimJumpAttack::followEnemy(const QAV::Movie& movie)
{
    if (takeIfChanged(enemy.alpha, movie.GetAlpha()))
        enemyLayer->setEnemyAlpha(enemy.alpha);
    if (takeIfChanged(enemy.scaleX, movie.GetScaleX()))
        enemyLayer->setEnemyScaleX(enemy.scaleX);
    if (takeIfChanged(enemy.scaleY, movie.GetScaleY()))
        enemyLayer->setEnemyScaleY(enemy.scaleY);
    if (takeIfChanged(enemy.moviePosition, toScreen(&movie)))
        enemyLayer->setEnemyPosition(enemy.start + enemy.moviePosition - enemy.movieStart);
}

void BattleAnimJumpAttack::onHit()
{
    // A miss moves the motion to a label of its own and resolves at once, without waiting for
    // showSkillDamage; playHit follows either way.
    if (hit.isMiss) {
        playLabel(motionNode, "scene", "skillAttack2Miss");
        motionNode->update(0);
        resolveDamage();
    }
    playHit();
}

void BattleAnimJumpAttack::resolveDamage()
{
    if (std::exchange(isResolved, true))
        return;

    landHit(*action, hit, SINGLE_HIT, *soulGaugeController);
    DamageLabelArgs label = describeHit();
    label.position = enemy.moviePosition;
    label.leadTime = 0;
    // At the end the motion is about to be removed and can't send hideSkillDamage, so the label
    // has to fade by itself.
    label.autoFade = isEnding;
    showHitLabel(label);
    undoWhenDropped([labels = Ref(hudEffectLayer)] { labels->hideDamageLabel(); });

    if (hit.isShielded)
        playShieldEffect(label.position, enemyLayer->getEnemyScale());
    markActionDone();
    BikeState::getInstance()->setRequiresSave(true);
}

// Without a motion to say when, the hit comes here.
void BattleAnimJumpAttack::prepareAnimEnd()
{
    // Set before resolveDamage, which reads it to choose how the label goes.
    isEnding = true;
    // The return starts from wherever the motion left the picture.
    unitWayBack.start = unitLayer->getLeaderOrAttackUnitSprite()->getPosition();
    resolveDamage();
    removeBullets();
    effects.remove(motionNode);
}

bool BattleAnimJumpAttack::updateReturn(float seconds)
{
    endElapsed += seconds;
    fadeOutProcess(getPerformer(), RETURN_SECONDS, endElapsed);
    moveToProcess(unitLayer->getLeaderOrAttackUnitSprite(), unitWayBack, RETURN_SECONDS, endElapsed);
    if (endElapsed < RETURN_SECONDS)
        return true;

    finish();
    return false;
}

// Reached from updateReturn and, for other categories, straight from updateJump, where no
// resolveDamage has marked the action done. The unit's floating is left to the undo from stepIn.
void BattleAnimJumpAttack::finish()
{
    ridePaused = enemyCountPaused = false;
    enemyLayer->setFloatEnabled(true);
    unitLayer->deleteAttackUnit();
    markActionDone();
}

}
