/*
 * Holds the steps that the party's animations share: cut-ins, the change of the figure on stage,
 * effects on the party's own side, and what an attack shows of a hit. A step's update returns true
 * while it needs more time, and does its one-off work on the first call, when begin() is true.
 * Effects that run elsewhere are counted in awaitedEnds, and the steps that started them wait for
 * it to reach zero. Damage gathers in unreportedDamage until sendReport hands it on.
 */
#include "game/battle/actions/party/BattleAnimUnitBase.h"

#include "game/base/Resources.h"
#include "game/base/callIfSet.h"
#include "game/base/saturatingInt.h"
#include "game/battle/hud/BikeBlackOutLayer.h"
#include "game/battle/hud/BikeColorBlinkLayer.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeRemoteUnitLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/hud/SpecialSkillAnimLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/formulas/BikeDamageCalculator.h"
#include "game/battle/rules/hits/skillRules.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/rules/party/SoulGaugeController.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/platform/sound/playEffect.h"

namespace korvan {

namespace {

// Reports once, at the latest when nobody is left to do it.
class AwaitedEnd {
public:
    explicit AwaitedEnd(std::function<void()> onEnd)
        : onEnd(std::move(onEnd))
    {
    }
    // A copy would report from its own destructor too, and one wait would be counted down twice.
    AwaitedEnd(const AwaitedEnd&) = delete;
    AwaitedEnd& operator=(const AwaitedEnd&) = delete;
    ~AwaitedEnd() { report(); }

    // onEnd is emptied before it is called, so a second report, even one made from within the
    // first, finds nothing to call.
    void report() { callIfSet(std::exchange(onEnd, nullptr)); }

private:
    std::function<void()> onEnd;
};

// Gives -1 when there is no subject of that kind.
int indexOf(const auto& subject)
{
    return subject ? subject->getIndex() : -1;
}

}

using enum BattleAnimState;

bool BattleAnimUnitBase::updateCutInSpecial(float seconds)
{
    Step& cutIn = step(CUT_IN_SPECIAL);
    // Without this a further call would run the closing part again and fill the soul gauge twice.
    if (cutIn.isDone())
        return false;

    if (cutIn.begin()) {
        if (Node* enemy = enemyLayer->getEnemyNode()) {
            enemy->setOpacity(255);
            enemy->setVisible(true);
        }
        openTurn();
        actionLayer->runMiruSummonAnimation();
        specialSkillAnimLayer->startSkillCutIn(action, awaitEnd());
    }
    cutIn.elapsed += seconds;
    if (cutIn.continueWhile(awaitedEnds > 0))
        return true;

    markActionDone();
    // An action without a subject unit adds nothing to the gauge.
    if (action->getSubjectUnit())
        soulGaugeController->addCountByPlayerSkill(action->getSubjectUnit());
    return false;
}

// The action is marked done as the cut-in starts, not when it ends as in updateCutInSpecial.
// Without a subject unit nothing is awaited, so the step ends in its first call.
bool BattleAnimUnitBase::updateCutInMultiSkill(float)
{
    if (step(CUT_IN_ENTIRE_SKILL).begin()) {
        markActionDone();
        actionController->startMultiSkillBackground(action->getIsTransformation());
        if (action->getSubjectUnit())
            startMultiCutIn();
    }

    unitLayer->syncMultiSkillCutinQav();
    if (remoteUnitLayer)
        remoteUnitLayer->syncMultiSkillCutinQav();
    return awaitedEnds > 0;
}

// Each layer gets an end of its own to report: two in all, or three with a remote unit layer. The
// step lasts until the slowest has reported.
void BattleAnimUnitBase::startMultiCutIn()
{
    const auto& unit = action->getSubjectUnit();
    const bool transforms = action->getIsTransformation();
    hudLayer->createMultiSkillCutinQav(unit, awaitEnd(), transforms, skillRules::getSkillName(*action));
    if (remoteUnitLayer)
        remoteUnitLayer->createMultiCutinQav(unit, awaitEnd(), transforms);
    unitLayer->createMultiCutinQav(awaitEnd(), transforms);
    playEffect(assetToken, transforms ? Resources::Sound::TranceMulticutin : Resources::Sound::SkillCutinMulti);
}

// Waits for the HUD's effect on the unit or the Af. If the action has neither, nothing is awaited
// and the step ends at once.
bool BattleAnimUnitBase::updateFailedSkill(float)
{
    if (step(FAILED_SKILL).begin()) {
        markActionDone();
        if (const auto& unit = action->getSubjectUnit())
            hudLayer->playFailedSkillEffect(unit->getIndex(), awaitEnd());
        else if (const auto& af = action->getSubjectAf())
            hudLayer->playFailedSkillEffectAf(af->getIndex(), awaitEnd());
    }
    return awaitedEnds > 0;
}

bool BattleAnimUnitBase::updateMiruSummon(float)
{
    if (step(MIRU_SUMMON).begin()) {
        openTurn();
        markActionDone();
    }
    return false;
}

bool BattleAnimUnitBase::updateSwitchSubject(float seconds)
{
    Step& switching = step(SWITCH_SUBJECT);
    // Asked anew on each call, so the step's pace follows the buff even if that changes on the
    // way.
    const bool isHasty = action->getActionType() == BattleActionType::UNIT_NORMAL_ATTACK
        && battle().haveBuff(SkillComponentType::BUFF_NORMAL_ATTACK_SPEED);
    if (isHasty)
        action->setIsSpeedUp(true);
    if (switching.begin())
        beginSwitchSubject();

    const float elapsed = switching.elapsed += isHasty ? sped(seconds) : seconds;
    // Runs on the animation's total time, not this step's, so the enemy's way home goes on across
    // steps.
    moveToProcess(enemyLayer->getEnemyNode(), enemyPath, getKnockbackTime(), getTotalElapsedTime());
    // An acting leader only has to ride in, and the step takes the time of that. Otherwise the
    // leader fades out while the performer fades in and moves up, and the leader's exit sets the
    // length.
    if (isLeaderActing()) {
        bringLeaderIn(elapsed);
        return switching.continueWhile(elapsed <= ATTACK_UNIT_IN_DURATION);
    }

    fadeOutProcess(unitLayer->getLeaderUnitNode(), ATTACK_UNIT_OUT_DURATION, elapsed);
    fadeInProcess(unitLayer->getUnitNode(), ATTACK_UNIT_IN_DURATION, elapsed);
    moveToProcess(unitLayer->getUnitNode(), attackUnitPath, ATTACK_UNIT_IN_DURATION, elapsed);
    return switching.continueWhile(elapsed <= ATTACK_UNIT_OUT_DURATION);
}

// The paths are measured once, so that later calls move the figures between fixed points and don't
// add shift upon shift. Leader and performer share one target; the performer starts half of
// UNIT_ATTACK_DX behind the leader's start, so 30 if that were 60.
void BattleAnimUnitBase::beginSwitchSubject()
{
    leaderPath = getLeaderWayHome();
    leaderPath.target.x += UNIT_ATTACK_DX;
    attackUnitPath = { leaderPath.start - Point(UNIT_ATTACK_DX / 2, 0), leaderPath.target };
    enemyPath = getEnemyWayHome();
    raiseSubjectFace();
    showPerformer();
    attackSpritePosition = unitLayer->getUnitPosition() - BikeUnitLayer::getUnitBasePosition();
    blackOutLayer->playBlackOut(PREPARE_ANIMATION_DURATION);
}

bool BattleAnimUnitBase::updateSwitchLeader(float seconds)
{
    Step& switching = step(SWITCH_LEADER);
    if (switching.begin())
        leaderPath = getLeaderWayHome();
    bringLeaderIn(switching.elapsed += seconds);
    return switching.continueWhile(switching.elapsed <= ATTACK_UNIT_IN_DURATION);
}

// Carries the skill out with no step time of its own.
bool BattleAnimUnitBase::updateNoneEffect(float)
{
    if (step(NONE_EFFECT).begin())
        execEffect();
    return false;
}

std::shared_ptr<SkillComponentMaster> BattleAnimUnitBase::getComponent() const
{
    return action->getSubjectSkillComponentMaster();
}

// Another player's leader doesn't count: it is shown as an attack unit, like any other unit.
bool BattleAnimUnitBase::isLeaderActing() const
{
    const auto& unit = action->getSubjectUnit();
    return unit && unit->isLeader() && unit->isOwn();
}

engine::Node* BattleAnimUnitBase::getPerformer() const
{
    return isLeaderActing() ? unitLayer->getLeaderUnitNode() : unitLayer->getUnitNode();
}

// The leader has a node of its own, so an attack unit still on the layer is removed. In the other
// cases one is made from the unit or the Af.
void BattleAnimUnitBase::showPerformer() const
{
    if (isLeaderActing())
        unitLayer->deleteAttackUnit();
    else if (action->getSubjectUnit())
        unitLayer->createAttackUnit(action->getSubjectUnit());
    else
        unitLayer->createAttackAf(action->getSubjectAf());
}

// An elapsed time of zero or less is allowed: the performer stays as it is and the result is true,
// so a caller can subtract a waiting time first. Once the fade is over the attack unit is deleted.
bool BattleAnimUnitBase::updatePerformerExit(float elapsed)
{
    if (elapsed > 0)
        fadeOutProcess(getPerformer(), ATTACK_UNIT_OUT_DURATION, elapsed);
    if (elapsed <= ATTACK_UNIT_OUT_DURATION)
        return true;

    unitLayer->deleteAttackUnit();
    return false;
}

// Counts the wait at once and returns the callback that ends it. All copies of the callback share
// one AwaitedEnd, so whichever is called first ends the wait, and if none ever is, the loss of the
// last copy does, so a step can't hang on a dropped callback. whileAlive keeps a late report from
// touching an animation that is gone.
std::function<void()> BattleAnimUnitBase::awaitEnd()
{
    ++awaitedEnds;
    const auto end = std::make_shared<AwaitedEnd>(engine::whileAlive(this, [this] { --awaitedEnds; }));
    return [end] { end->report(); };
}

// A summon or a cut-in opens a turn of effects, of which a later one may go by the damage of an earlier one.
void BattleAnimUnitBase::openTurn() const
{
    battle().setBeforeEnemyDamage(0);
    raiseSubjectFace();
}

// For another player's unit the faces all go down and none is raised, unless the action has an Af
// as well.
void BattleAnimUnitBase::raiseSubjectFace() const
{
    hudLayer->moveDownAllFace();
    if (const auto& unit = action->getSubjectUnit(); unit && unit->isOwn())
        hudLayer->moveUpFace(unit->getIndex());
    else if (const auto& af = action->getSubjectAf())
        hudLayer->moveUpAf(af->getIndex());
}

// The effects that stay on the party's side

void BattleAnimUnitBase::execEffect()
{
    switch (getComponent()->getCategory()) {
    case SkillCategory::HEAL: execHeal(); break;
    case SkillCategory::BUFF: execBuff(); break;
    case SkillCategory::ITEM: execItem(); break;
    case SkillCategory::SPHERE_CHANGE: execSphere(); break;
    case SkillCategory::RISK: execRiskDamage(); break;
    case SkillCategory::COUNTERACT: execCounteract(); break;
    // Other categories have no effect here, but the action is still marked done below.
    default: break;
    }
    markActionDone();
}

void BattleAnimUnitBase::execItem()
{
    actionController->startItem(getComponent(), skillRules::getPower(*action).getValue());
}

void BattleAnimUnitBase::execSphere()
{
    const auto component = getComponent();
    // Has to come before front(), which needs a non-empty list. With no element named, neither the
    // spheres nor the recorded subject change.
    if (component->getTargetElementList().empty())
        return;

    BikeState& run = battle();
    const Element element = component->getTargetElementList().front();
    run.setFixedSphereElement(element, skillRules::getPower(*action).getPeriod());
    actionLayer->changeSpheresElement(element);
    if (action->getSubjectUnit())
        run.setSphereSkillSubjectIndex(action->getSubjectUnit()->getIndex());
    else
        run.setSphereSkillSubjectAfIndex(action->getSubjectAf()->getIndex());
    run.setSphereSkillSubjectPlayerNr(action->getPlayerNr());
}

void BattleAnimUnitBase::execHeal()
{
    // healParty does the healing as well as returning the amount, so it may be called just once
    // per action.
    const int amount = skillRules::healParty(*action);
    colorBlinkLayer->playGreenBlink();

    const Point place = unitLayer->getUnitPosition();
    // For another player's unit the label also gets the skill's name, the player and the unit.
    if (const auto& unit = action->getSubjectUnit(); unit && !unit->isOwn())
        hudEffectLayer->playRecoverLabel(
            place, amount, skillRules::getSkillName(*action), unit->getPlayerNr(), unit->getIndex());
    else
        hudEffectLayer->playRecoverLabel(place, amount);
}

void BattleAnimUnitBase::execBuff()
{
    skillRules::layBuffOnParty(*action);

    const auto component = getComponent();
    // Other buffs are finished once laid on the party; these two also change the spheres, for each
    // element the component names.
    if (component->getType() != SkillComponentType::BUFF_AGILITY
        && component->getType() != SkillComponentType::BUFF_AGILITY_FEVER)
        return;
    for (Element element : component->getTargetElementList())
        actionLayer->changeSpheresAgility(element, *component, skillRules::getPower(*action).getValue());
}

void BattleAnimUnitBase::execRiskDamage()
{
    // Takes the HP and returns how much, which the label then shows as damage.
    const int price = skillRules::payWithHp(*action);
    colorBlinkLayer->playRedBlink();
    hudLayer->shake();
    showDamageLabel({ .position = unitLayer->getUnitPosition(), .damage = price });
    blinkLeader();
}

void BattleAnimUnitBase::execCounteract()
{
    skillRules::counteract(*getComponent());
}

// What an attack shows of a hit on the enemy

float BattleAnimUnitBase::calcDistanceRatio() const
{
    return BikeDamageCalculator::calcDistanceDamageRatio(battle().getCurrentEnemy(), getComponent());
}

// Needs a current enemy, as does isEnemyLongDistance: a caller that may run without one has to
// check first, as the triple attack's TARGET step does.
bool BattleAnimUnitBase::isEnemyShielded() const
{
    return battle().getCurrentEnemy()->haveBuff(EnemySkillType::SHIELD);
}

bool BattleAnimUnitBase::isEnemyLongDistance() const
{
    return battle().getCurrentEnemy()->getSrcEnemy()->getIsLongDistance();
}

Element BattleAnimUnitBase::getAttackElement() const
{
    const auto enemy = battle().getCurrentEnemy();
    return action->getSubjectUnit() ? action->getUnitAttackElementForDamageLabel(enemy)
                                    : action->getAfAttackElementForDamageLabel(enemy);
}

DamageLabelArgs BattleAnimUnitBase::describeHit() const
{
    const bool isSkill = skillRules::isSkillAttack(*action);
    return {
        .position = battle().isMultiplayQuest() ? hudLayer->getMultiplayDamagePoint()
                                                : enemyLayer->getEnemySpriteDefaultPosition(),
        .damage = hit.damage,
        .type = DamageLabelArgs::weakPointIf(action->isWeakPointForDamageLabel(battle().getCurrentEnemy())),
        .element = getAttackElement(),
        .isMiss = hit.isMiss,
        .isCritical = hit.isCritical,
        .rate = saturatingInt(calcDistanceRatio() * 100),
        .isSkill = isSkill,
        .skillName = isSkill ? skillRules::getSkillName(*action) : "",
        .unitIndex = indexOf(action->getSubjectUnit()),
        .afIndex = indexOf(action->getSubjectAf()),
        .isShield = hit.isShielded,
    };
}

// A miss gets its label too, but doesn't add to the combo.
void BattleAnimUnitBase::showHitLabel(const DamageLabelArgs& label)
{
    showDamageLabel(label);
    if (!hit.isMiss)
        hudLayer->playCombo();
}

void BattleAnimUnitBase::playShieldEffect(Point place, float scale) const
{
    // Asks for the shield as it is now, so the hit has to be applied first: a shield still up
    // shows as damaged, one that is gone as broken.
    const auto effect = isEnemyShielded() ? Resources::QAV::ShieldDamage : Resources::QAV::ShieldBreak;
    unitEffectLayer->playSkillEffect(place, { Resources::getPath(effect) }, scale);
}

// Sends the damage gathered so far when the animation stops early. After a report the sum is zero,
// so nothing is sent twice.
void BattleAnimUnitBase::cutShort()
{
    if (unreportedDamage > 0)
        sendReport();
}

void BattleAnimUnitBase::addToReport(int damage)
{
    // Added up as double, since two ints can exceed the range of int: 2,000,000,000 and
    // 500,000,000 make 2,500,000,000, which saturatingInt then brings down to the largest int.
    unreportedDamage = saturatingInt(static_cast<double>(unreportedDamage) + damage);
}

void BattleAnimUnitBase::sendReport()
{
    // The sum is set back to zero as it is handed over, so the next report starts afresh.
    reportHits(*action, std::exchange(unreportedDamage, 0));
}

}
