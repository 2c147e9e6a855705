/*
 * Plays and applies the enemy's skills that deal no damage. The subject effect is shown on the
 * enemy; the target effect goes over the screen, onto faces, onto the enemy or onto the unit,
 * depending on the skill's effect type first and its own type second. `execSkill` changes the
 * buffs for every skill and then adds what some types need besides: a heal, a shorter chain, lost
 * items or a longer wait. `targetEffect` is what the target step waits for, so each way of showing
 * it has to finish it.
 */
#include "game/battle/actions/enemy/BattleAnimEnemySkill.h"

#include "game/base/saturatingInt.h"
#include "game/battle/hud/BikeColorBlinkLayer.h"
#include "game/battle/hud/BikeEnemyLayer.h"
#include "game/battle/hud/BikeFaceNode.h"
#include "game/battle/hud/BikeHudEffectLayer.h"
#include "game/battle/hud/BikeHudLayer.h"
#include "game/battle/hud/BikeUnitEffectLayer.h"
#include "game/battle/hud/BikeUnitLayer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/battle.h"
#include "game/battle/rules/hits/enemySkillRules.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/master/enemies/EnemySkillMaster.h"

namespace korvan {

using enum EnemySkillType;

namespace {

// The second entry of the skill's sound list; the first one is played with the target effect.
constexpr size_t SUBJECT_SOUND = 1;
constexpr float FACE_EFFECT_SCALE = 0.4f;
constexpr float MAX_HP_LIMIT_WAIT = 0.5f; // for the bar to show it

constexpr EnemySkillType SHOWN_ON_THE_ENEMY[] = { HEAL_FIX, HEAL_BY_MAX_HP, DEF_PLUS, DAMAGE_LIMIT, SHIELD, ATTACK_UP,
    CRITICAL_RATIO_UP, HASTE, COUNTER_ATTACK, REGEN };

bool isShownOnTheEnemy(const EnemySkillMaster& skill)
{
    // These two can be aimed at either side, so their target decides and not their type.
    if (skill.getType() == DESPEL || skill.getType() == ESUNA)
        return skill.getTargetType() == SkillTargetType::ENEMY;
    return std::ranges::count(SHOWN_ON_THE_ENEMY, skill.getType()) > 0;
}

}

void BattleAnimEnemySkill::playSubjectEffect()
{
    playOnEnemy(entryOf(getSkill().getQavSubjectPathList(), 0), subjectEffect);
    playSkillSound(SUBJECT_SOUND);
}

void BattleAnimEnemySkill::playTargetEffect()
{
    const EnemySkillMaster& skill = getSkill();
    const std::string file = entryOf(skill.getQavTargetPathList(), 0);
    // The order matters: a skill without a file finishes at once, and the effect type goes before
    // the skill's type. A `HEAL_FIX` marked as an overlay is therefore shown over the whole screen
    // and not on the enemy.
    if (file.empty())
        targetEffect.isFinished = true;
    else if (skill.getEffectType() == SkillEffectType::ENEMY_SKILL_OVERLAY)
        playOverlay(file, targetEffect);
    else if (skill.getEffectType() == SkillEffectType::ENEMY_SKILL_ON_UNIT)
        playOnLockedFaces(file);
    else if (isShownOnTheEnemy(skill))
        playOnEnemy(file, targetEffect);
    else
        unitEffectLayer->playSkillEffect(
            unitLayer->getUnitPosition(), file, { "end" }, 1, true, finisherOf(targetEffect));
    playFirstActionSound(skill.getSoundPathList());
}

void BattleAnimEnemySkill::playOnLockedFaces(const std::string& file)
{
    // Finished until a face is found, so that a lock that matches nobody doesn't hold up the step.
    // The faces share this one flag, and the first animation to end sets it.
    targetEffect.isFinished = true;
    if (getSkill().getType() != SKILL_LOCK)
        return;

    for (const auto& unit : battle().getUnits()) {
        // The skill names units by their position in the deck, while the face nodes are looked up
        // by the unit's index. With sub-values 1 and 3, the units at deck positions 1 and 3 get
        // the effect, wherever their faces are.
        const auto namesUnit = [&](float position) { return saturatingInt(position) == unit->getDeckPosIndex(); };
        const BikeFaceNode* face = entryOf(hudLayer->getFaceNodes(), unit->getIndex());
        if (face && std::ranges::any_of(getSkill().getSubValueList(), namesUnit)) {
            targetEffect.isFinished = false;
            hudEffectLayer->playOverlayEffect(
                face->getPosition(), file, false, { "end" }, finisherOf(targetEffect), FACE_EFFECT_SCALE);
        }
    }
}

void BattleAnimEnemySkill::execSkill()
{
    const EnemySkillMaster& skill = getSkill();
    enemySkillRules::changeBuffs(*action);
    switch (skill.getType()) {
    case HEAL_FIX:
    case HEAL_BY_MAX_HP: return showHeal(enemySkillRules::healBySkill(*action));
    case CHAIN_DOWN: return actionController->startChainDownFromEnemySkill(saturatingInt(skill.getValue()));
    case CHAIN_DOWN_RATIO:
        // Rounded up, so that a small share of a short chain still counts: a chain of 15 at 0.5
        // gives 7.5 and passes 8, and a chain of 3 at 0.1 passes 1.
        return actionController->startChainDownFromEnemySkill(
            saturatingInt(std::ceil(static_cast<float>(battle().getChain()) * skill.getValue())));
    case DESPEL:
        // The buffs were dealt with above; only a dispel aimed at the party also takes the items
        // of the ride.
        if (skill.getTargetType() == SkillTargetType::PARTY)
            dispelItems();
        return;
    case MAX_HP_LIMIT: extraEndWait = MAX_HP_LIMIT_WAIT; return;
    default: return;
    }
}

void BattleAnimEnemySkill::showHeal(int amount)
{
    colorBlinkLayer->playGreenBlink();
    hudEffectLayer->playRecoverLabel(enemyLayer->getEnemySpriteDefaultPosition(), amount);
}

void BattleAnimEnemySkill::dispelItems()
{
    BikeNode& bike = *actionLayer->getBikeNode();
    if (battle().getMagnet()) {
        bike.getMagnetEffect()->setVisible(false);
        battle().setMagnet(false);
    }
    // Invincibility flagged as eternal is left alone, along with its pictures and the enhanced
    // flag. Otherwise the bike's look and the battle's state are reset together, so that neither
    // outlasts the other.
    if (battle().getInvincible() && !battle().getEternalInvincible()) {
        actionLayer->playItemCircleEffect();
        bike.getInvincibleEffect()->setVisible(false);
        bike.setInvincibleColor(BikeNode::InvincibleColor::Normal);
        bike.getLevitationEffect()->setVisible(false);
        battle().setInvincible(false);
        battle().setIsEnhancedInvisible(false);
    }
    // Either index being set means that a sphere skill is at work. All of its fields are cleared
    // at once, the fixed element included.
    if (battle().getSphereSkillSubjectIndex() >= 0 || battle().getSphereSkillSubjectAfIndex() >= 0) {
        battle().setSphereSkillSubjectIndex(-1);
        battle().setSphereSkillSubjectAfIndex(-1);
        battle().setSphereSkillSubjectPlayerNr(-1);
        battle().setFixedSphereElement(BikeState::NO_ELEMENT, 0);
    }
}

}
