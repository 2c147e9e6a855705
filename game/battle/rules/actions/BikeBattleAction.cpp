/*
 * Builds one step of a battle, such as an attack, a cut-in or a change of form, with its subject
 * and skill, and saves and restores it. The `create` functions set the type and the subject before
 * `setUpUnitAndAfSkill` derives the skill from them; the named factories then add what their type
 * needs. The getters read component, effect and element from that skill. `toJson` writes indexes
 * and ids instead of pointers, and the loading constructor turns them back with the units, afs and
 * enemy of the running battle.
 */
#include "game/battle/rules/actions/BikeBattleAction.h"

#include "game/base/callIfSet.h"
#include "game/base/entryOf.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/room/PhotonRemotePlayer.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/buffs/buffLists.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/rules/run/savedFields.h"
#include "game/master/enemies/EnemySkillMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/userdata/units/Artifact.h"

#include <algorithm>

namespace korvan {

namespace {

using enum BattleActionType;
using Shared = BikeBattleAction::Shared;

// A unit and its transformed form share an index. A `playerNr` above 0 searches that remote
// player's forms, any other number this player's own. Null when the player or the form isn't
// found.
std::shared_ptr<BikeUnit> findTransformedForm(const BikeUnit& unit, int playerNr)
{
    const auto player = playerNr > 0 ? PhotonManager::getInstance()->getRemotePlayer(playerNr) : nullptr;
    if (playerNr > 0 && !player)
        return nullptr;

    const BikeUnits& forms =
        player ? player->afterTransformationUnits : BikeState::getInstance()->getAfterTransformationUnits();
    const auto form = std::ranges::find(forms, unit.getIndex(), &BikeUnit::getIndex);
    return form == forms.end() ? nullptr : *form;
}

// The value of the enemy's last buff of a kind, a rate being one of `whole`.
template <class Kind>
int amountOf(const BikeEnemy& enemy, Kind kind, int whole)
{
    // Only a plain number or a rate can be turned into an amount, so buffs of the kind with
    // another value type are passed over in favour of an earlier one.
    const auto buff = findLast(enemy.getBuffs(), [&](const BikeBuff& carried) {
        const SkillValueType type = carried.getValueType();
        return inForce(kind)(carried) && (type == SkillValueType::REAL_NUMBER || type == SkillValueType::RATE);
    });
    if (!buff)
        return 0;
    // A rate of 0.1 with a whole of 5000 gives 500; a plain 300 stays 300 whatever the whole is.
    return saturatingInt(buff->getValueType() == SkillValueType::RATE ? buff->getValue() * whole : buff->getValue());
}

Element elementOr(const std::shared_ptr<SkillComponentMaster>& component, Element ofSubject)
{
    const bool hasOwn = component && !component->getSkillComponentElement().empty();
    return hasOwn ? component->getSkillComponentElement().front() : ofSubject;
}

}

Shared BikeBattleAction::create(BattleActionType type, Unit unit, bool isTransformation)
{
    auto action = std::make_shared<BikeBattleAction>(type);
    // Has to be set before the subject, because the unit is asked for its skill with this flag.
    action->isTransformation = isTransformation;
    action->replaceSubjectUnitTo(std::move(unit));
    return action;
}

Shared BikeBattleAction::create(BattleActionType type, Af af)
{
    auto action = std::make_shared<BikeBattleAction>(type);
    action->subjectAf = std::move(af);
    action->setUpUnitAndAfSkill();
    return action;
}

Shared BikeBattleAction::create(BattleActionType type, Enemy enemy)
{
    auto action = std::make_shared<BikeBattleAction>(type);
    action->subjectEnemy = std::move(enemy);
    return action;
}

Shared BikeBattleAction::createMiruSummon(Unit unit)
{
    return create(MIRU_SUMMON, std::move(unit));
}

Shared BikeBattleAction::createUnitNormalAttack(Unit unit, int componentIndex)
{
    auto action = create(UNIT_NORMAL_ATTACK, std::move(unit));
    action->skillComponentIndex = componentIndex;
    return action;
}

Shared BikeBattleAction::createCutIn(Unit unit, SkillComponentType voiceType, bool isTransformation)
{
    auto action = create(CUT_IN, std::move(unit), isTransformation);
    action->voiceType = voiceType;
    return action;
}

Shared BikeBattleAction::createCutIn(Af af, SkillComponentType voiceType)
{
    auto action = create(CUT_IN, std::move(af));
    action->voiceType = voiceType;
    return action;
}

// With a `playerNr` above 0 the unit belongs to a remote player, and `restoreSubject` looks for it
// among that player's units.
Shared BikeBattleAction::createMultiSkillCutIn(
    Unit unit, SkillComponentType voiceType, int playerNr, bool isTransformation)
{
    auto action = create(MULTI_SKILL_CUT_IN, std::move(unit), isTransformation);
    action->voiceType = voiceType;
    action->playerNr = playerNr;
    return action;
}

Shared BikeBattleAction::createSkillFailed(Unit unit)
{
    return create(SKILL_FAILED, std::move(unit));
}

Shared BikeBattleAction::createSkillFailed(Af af)
{
    return create(SKILL_FAILED, std::move(af));
}

// A transformed skill is used by the form, so the unit is swapped for its form here and must not
// be null then. When no form is found, the action has neither a subject nor a skill.
Shared BikeBattleAction::createUnitSkillAttack(
    Unit unit, int componentIndex, int playerNr, int fixValue, bool isTransformation)
{
    auto action =
        create(UNIT_SKILL_ATTACK, isTransformation ? findTransformedForm(*unit, playerNr) : unit, isTransformation);
    action->skillComponentIndex = componentIndex;
    action->playerNr = playerNr;
    action->fixValue = fixValue;
    return action;
}

Shared BikeBattleAction::createAfSkill(Af af, int componentIndex)
{
    auto action = create(AF_SKILL, std::move(af));
    action->skillComponentIndex = componentIndex;
    return action;
}

Shared BikeBattleAction::createUnitTransformation(Unit unit)
{
    return create(UNIT_TRANSFORMATION, std::move(unit), true);
}

// Shares its type with the change into the form; `isTransformation` alone tells the way back, and
// picks the untransformed skill.
Shared BikeBattleAction::createUnitFinishTransformation(Unit unit)
{
    return create(UNIT_TRANSFORMATION, std::move(unit), false);
}

// The skill is taken now, so the action keeps it when the enemy's current skill changes. The enemy
// isn't moved into `create`, because it is read again afterwards.
Shared BikeBattleAction::createEnemyAttack(Enemy enemy)
{
    auto action = create(ENEMY_ATTACK, enemy);
    action->enemySkill = enemy->getCurrentSkill();
    return action;
}

Shared BikeBattleAction::createEnemyInterruption(Enemy enemy)
{
    auto action = createEnemyAttack(std::move(enemy));
    action->isInterrupt = true;
    return action;
}

// An attack whose skill is named by its id and not taken from the enemy. The flag makes `toJson`
// save that id, which the enemy's current skill couldn't replace.
Shared BikeBattleAction::createEnemyChangeHpPhase(Enemy enemy, const std::string& enemySkillId)
{
    auto action = create(ENEMY_ATTACK, std::move(enemy));
    action->enemySkill = EnemySkillMaster::get(enemySkillId);
    action->isChangeHpPhase = true;
    return action;
}

Shared BikeBattleAction::createEnemyPoisonDead(Enemy enemy)
{
    return create(ENEMY_POISON_DEAD, std::move(enemy));
}

// The amount is fixed at creation, and is 0 without a fitting debuff. A rate is one of the HP now,
// while regen takes its rate from the maximum: at 2000 of 10000 HP, 0.1 means 200 of damage but
// 1000 of regen.
Shared BikeBattleAction::createEnemyReceivedLightningDamage(const Enemy& enemy)
{
    auto action = std::make_shared<BikeBattleAction>(ENEMY_RECEIVED_LIGHTNING_DAMAGE);
    action->lightningDamage = amountOf(*enemy, SkillComponentType::DEBUFF_LIGHTNING, enemy->getHp());
    return action;
}

Shared BikeBattleAction::createEnemyReceivedRegen(const Enemy& enemy)
{
    auto action = std::make_shared<BikeBattleAction>(ENEMY_RECEIVED_REGEN);
    action->regenValue = amountOf(*enemy, EnemySkillType::REGEN, enemy->getMaxHp());
    return action;
}

Shared BikeBattleAction::createEnemyCounterAttack(Enemy enemy)
{
    auto action = create(ENEMY_COUNTER_ATTACK, enemy);
    action->isCounterAttack = true;
    if (const auto counter = findLast(enemy->getBuffs(), inForce(EnemySkillType::COUNTER_ATTACK))) {
        action->counterDamageType = counter->getValueType();
        action->counterDamageValue = counter->getValue();
    }
    return action;
}

void BikeBattleAction::replaceSubjectUnitTo(Unit unit)
{
    subjectUnit = std::move(unit);
    setUpUnitAndAfSkill();
}

// The unit goes before the af when both are set. Types outside the list have no skill, whatever
// their subject is.
void BikeBattleAction::setUpUnitAndAfSkill()
{
    switch (actionType) {
    case UNIT_NORMAL_ATTACK: skill = subjectUnit ? subjectUnit->getNormalAttack() : nullptr; break;
    case CUT_IN:
    case MULTI_SKILL_CUT_IN:
    case UNIT_SKILL_ATTACK:
    case UNIT_TRANSFORMATION:
    case AF_SKILL:
        skill = subjectUnit ? subjectUnit->getSkill(isTransformation) : subjectAf ? subjectAf->getSkill() : nullptr;
        break;
    default: skill = nullptr;
    }
}

// Only the normal attack is read from the unit again; a skill, a cut-in or a transformation keeps
// what it was created or loaded with.
void BikeBattleAction::refreshUnitAndAfSkill()
{
    if (actionType == UNIT_NORMAL_ATTACK)
        setUpUnitAndAfSkill();
}

bool BikeBattleAction::isEffect() const
{
    return actionType == UNIT_NORMAL_ATTACK || actionType == UNIT_SKILL_ATTACK || actionType == AF_SKILL;
}

// A cut-in may have a skill but gets no component, since it has no effect itself. Callers have to
// take null, which also comes without a skill.
std::shared_ptr<SkillComponentMaster> BikeBattleAction::getSubjectSkillComponentMaster() const
{
    return isEffect() && skill ? entryOf(skill->getSkillComponentMasterList(), skillComponentIndex) : nullptr;
}

SkillEffectType BikeBattleAction::getSkillEffectType() const
{
    if (enemySkill)
        return enemySkill->getEffectType();

    const auto component = getSubjectSkillComponentMaster();
    return component ? component->getEffectType() : SkillEffectType::UNKNOWN;
}

// For a continuous skill of three components, 0 and 1 go on to a next action and 2 ends it;
// `isContinuedFromPreviousAction` is the mirror image, true for 1 and 2. With a single component
// both are false.
bool BikeBattleAction::continuesToNextAction() const
{
    return actionType == UNIT_SKILL_ATTACK && skill && skill->isContinuousSkill()
        && skillComponentIndex != std::ssize(skill->getSkillComponentMasterList()) - 1;
}

bool BikeBattleAction::isContinuedFromPreviousAction() const
{
    return actionType == UNIT_SKILL_ATTACK && skill && skill->isContinuousSkill() && skillComponentIndex != 0;
}

bool BikeBattleAction::isRemoteSkill() const
{
    return (actionType == MULTI_SKILL_CUT_IN || actionType == UNIT_SKILL_ATTACK) && playerNr > 0;
}

void BikeBattleAction::applyChainCount()
{
    chainCount = BikeState::getInstance()->getChain();
}

// The component's own element wins. The weak element is worked out in either case, so
// `subjectUnit` must not be null.
Element BikeBattleAction::getUnitAttackElementForDamageLabel(const Enemy& enemy) const
{
    return elementOr(getSubjectSkillComponentMaster(),
        ElementUtil::getEnemyWeakElement(
            subjectUnit->getElement(), subjectUnit->getSubElements(), enemy->getElement()));
}

Element BikeBattleAction::getAfAttackElementForDamageLabel(const Enemy&) const
{
    return elementOr(getSubjectSkillComponentMaster(), subjectAf->getAf()->getElement());
}

bool BikeBattleAction::isWeakPointForDamageLabel(const Enemy& enemy) const
{
    const auto component = getSubjectSkillComponentMaster();
    if (!component)
        return false;

    // These attacks are never labelled as a weak point, so their elements aren't compared.
    switch (component->getType()) {
    case SkillComponentType::ATTACK_FIX:
    case SkillComponentType::ATTACK_BY_HP:
    case SkillComponentType::ATTACK_BY_DAMAGE:
    case SkillComponentType::ATTACK_BY_CURRENT_HP: return false;
    default: break;
    }
    const Element element =
        subjectUnit ? getUnitAttackElementForDamageLabel(enemy) : getAfAttackElementForDamageLabel(enemy);
    return ElementUtil::getElementRatio(element, enemy->getElement()) > 1;
}

void BikeBattleAction::setActionState(BikeBattleActionState state)
{
    // Stored first, so a callback that asks for the state finds DONE. `restoreProgress` writes the
    // field directly, so loading a finished action doesn't call back.
    actionState = state;
    if (state == BikeBattleActionState::DONE)
        callIfSet(doneCallback);
}

// One list serves both ways: `toJson` passes a writer and the constructor a reader, so a field
// added here is saved and loaded together. The names are part of the saved form; after renaming
// one, runs saved before no longer supply its value.
void BikeBattleAction::visitSavedFields(auto& action, auto visit)
{
    visit("type", action.actionType);
    visit("playerNr", action.playerNr);
    visit("isTransformation", action.isTransformation);
    visit("isInterrupt", action.isInterrupt);
    visit("isExecutedAction", action.isExecutedAction);
    visit("isCheckedCanExecAction", action.isCheckedCanExecAction);
    visit("skillComponentIndex", action.skillComponentIndex);
    visit("lightningDamage", action.lightningDamage);
    visit("regenValue", action.regenValue);
    visit("isCounterAttack", action.isCounterAttack);
    visit("counterDamageType", action.counterDamageType);
    visit("counterDamageValue", action.counterDamageValue);
    visit("isChangeHpPhase", action.isChangeHpPhase);
    visit("isSpeedUp", action.isSpeedUp);
}

JsonPtr BikeBattleAction::toJson() const
{
    // An index of -1 marks an absent subject. The af's index is written only without a unit, and
    // `restoreSubject` relies on the negative unit index to know an af's cut-in.
    JsonPtr saved = json::object({
        { "subjectUnitIndex", subjectUnit ? subjectUnit->getIndex() : -1 },
        { "subjectAfIndex", !subjectUnit && subjectAf ? subjectAf->getIndex() : -1 },
        { "subjectUnitSkillId", skill ? skill->getID() : "" },
        { "done", actionState == BikeBattleActionState::DONE },
    });
    visitSavedFields(*this, FieldWriter{ saved });
    if (const std::string voice = SkillUtil::convertToString(voiceType); !voice.empty())
        json::set(saved, "voiceType", voice);

    // Any other action of the enemy's shows its current skill, which the enemy saves.
    if (isChangeHpPhase && enemySkill)
        json::set(saved, "enemySkillId", enemySkill->getId());
    return saved;
}

BikeBattleAction::BikeBattleAction(json_t* saved, const BikeUnits& units, const BikeAfs& afs, const Enemy& currentEnemy)
{
    const JsonFields fields(saved);
    // Has to come first: `restoreSubject` chooses by the type, the player's number and the
    // transformation flag read here.
    visitSavedFields(*this, FieldReader{ fields });
    skill = getNamed<SkillMaster>(fields.text("subjectUnitSkillId"));

    restoreSubject(saved, units, afs, currentEnemy);
    // An enemy's attack may read its skill from the subject, so progress is restored only when
    // there is one.
    if (hasSubject())
        restoreProgress(saved);
}

void BikeBattleAction::restoreSubject(
    json_t* saved, const BikeUnits& units, const BikeAfs& afs, const Enemy& currentEnemy)
{
    const int unitIndex = JsonFields(saved).integer("subjectUnitIndex");
    const int afIndex = JsonFields(saved).integer("subjectAfIndex");
    const bool isCutIn = actionType == CUT_IN || actionType == MULTI_SKILL_CUT_IN;

    // Tested before the branches for units, because an af's cut-in shares its type with a unit's
    // and only the missing unit index tells them apart.
    if (actionType == AF_SKILL || (isCutIn && unitIndex < 0)) {
        subjectAf = entryOf(afs, afIndex);
    } else if (actionType == MULTI_SKILL_CUT_IN && playerNr > 0) {
        const auto player = PhotonManager::getInstance()->getRemotePlayer(playerNr);
        subjectUnit = player ? player->getBikeUnit(unitIndex) : nullptr;
    } else if (isCutIn || isEffect() || actionType == MIRU_SUMMON || actionType == UNIT_TRANSFORMATION) {
        subjectUnit = entryOf(units, unitIndex);
        // The run may have been saved before the form that uses this skill had taken its seat.
        if (subjectUnit && actionType == UNIT_SKILL_ATTACK && isTransformation)
            subjectUnit = findTransformedForm(*subjectUnit, playerNr);
    } else if (actionType == ENEMY_ATTACK || actionType == ENEMY_POISON_DEAD || actionType == ENEMY_COUNTER_ATTACK) {
        subjectEnemy = currentEnemy;
    }
}

void BikeBattleAction::restoreProgress(json_t* saved)
{
    const JsonFields fields(saved);
    // Only done or not done is saved, so an action that was under way comes back as not started.
    actionState = fields.flag("done") ? BikeBattleActionState::DONE : BikeBattleActionState::NOT_STARTED;
    voiceType = SkillUtil::convertToComponentType(fields.text("voiceType"));

    // Without a saved id the attack takes the skill that the enemy has now, so the enemy has to be
    // restored before its actions.
    if (actionType == ENEMY_ATTACK)
        enemySkill = fields.has("enemySkillId") ? EnemySkillMaster::get(fields.text("enemySkillId"))
                                                : subjectEnemy->getCurrentSkill();
}

}
