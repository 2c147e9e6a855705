#pragma once

#include "game/battle/rules/BattleRecords.h"
#include "game/battle/rules/party/PartyStanding.h"
#include "game/master/elements/Element.h"
#include "game/master/skills/vocabulary/SkillTypes.h"

namespace korvan {

// The formulas of damage, healing and leader skills. They keep nothing and draw nothing; the field, the bike's parts
// and the raid's rules they read from the battle state. All is single precision, in an order that is part of the rules.
class BikeDamageCalculator {
public:
    using Unit = std::shared_ptr<BikeUnit>;
    using Af = std::shared_ptr<BikeAf>;
    using Enemy = std::shared_ptr<BikeEnemy>;
    using Skill = std::shared_ptr<SkillComponentMaster>;
    using Components = BikeLeaderSkillComponents;

    static constexpr float CHAIN_ATTACK_RATIO = 0.02f;
    static constexpr float CRITICAL_RATIO = 2;

    // Leader skills: leaderSkillFormulas.cpp

    static int calcMaxHp(const BikeUnits& units, const BikeAfs& afs, const Components& components);
    static int calcLimitedMaxHpAmount(int maxHp, const std::shared_ptr<BikeBuff>& buff);
    static float calcLeaderSkillBuffAttackRatio(const BikeUnits& units, const Unit& unit, const Components& components,
        const BikeBuffs& partyBuffs, const BikeBuffs& enemyBuffs);
    static float calcLeaderSkillBuffAttackRatablyChainRatio(const Unit& unit, const Components& components, int chain);
    static float calcLeaderSkillBuffAttackRatablyHpRatio(
        const Unit& unit, const Components& components, int maxHp, int hp);
    static float calcLeaderAndAfSkillBuffAttackRatablyComboRatio(
        const Unit& unit, const Components& components, const BikeBuffs& partyBuffs, int combo);
    static float calcLeaderSkillBuffHealRatio(
        const Unit& unit, const Components& components, const PartyStanding& standing);
    static float calcLeaderSkillBuffDamageCutRatio(
        const Enemy& enemy, const Components& components, const PartyStanding& standing);

    // The party's attacks: attackFormulas.cpp

    struct PartyAttack {
        Unit unit; // null when an artifact attacks
        const BikeAfs& afs;
        Enemy enemy;
        Skill skill;
        const Components& components;
        BikeBuffs partyBuffs; // those that take part in this hit
        BikeBuffs enemyBuffs;
        PartyStanding standing;
        bool isMultiplayer = false;
        bool isCritical = false;
        bool ignoresDefense = false;
        const BikeBuffs& conditionPartyBuffs; // all there are, for the conditions of leader skills
        const BikeBuffs& conditionEnemyBuffs;
    };

    // At least 1.
    static int calcUnitAndAfAttackDamage(const PartyAttack& attack);
    static float calcChainAttackRatio(
        const Components& components, const PartyStanding& standing, float perChainRatio, const BikeBuffs& partyBuffs);
    static float calcBikePartsSkillBuffAttackRatio(const Skill& skill);
    static float calcFieldBuffAttackRatio(Element element);
    static float calcAttackByComboFactor(const Skill& skill, int level, int combo);
    static float calcDistanceDamageRatio(const Enemy& enemy, const Skill& skill);
    static int calcRiskAttackSelfDamage(const Unit& unit, const Af& af, const Skill& skill, int hp);

    // The enemy's attacks: enemyAttackFormulas.cpp

    struct EnemyAttack {
        Enemy enemy;
        SharedEnemySkill skill; // none for a counter attack
        const BikeUnits& units;
        const Components& components;
        BikeBuffs attackDownDebuffs; // on the enemy
        BikeBuffs attackUpBuffs;
        BikeBuffs damageCutBuffs; // on the party
        BikeBuffs damageUpDebuffs;
        PartyStanding standing;
        bool isCritical = false;
        bool isCounterAttack = false;
        SkillValueType counterValueType = SkillValueType::UNKNOWN;
        float counterValue = 0;
    };

    static int calcEnemyAttackDamage(const EnemyAttack& attack);
    static float calcAbilityBuffDamageCutRatio(const Enemy& enemy, const BikeUnits& units);
    static float calcBikePartsSkillBuffDamageCutRatio(const Enemy& enemy);

    // Heals: healFormulas.cpp

    // An artifact heals with a null unit. `damage` is what the party has just dealt.
    static int calcSkillRecover(const Unit& unit, const BikeAfs& afs, const Skill& skill, const Components& components,
        const BikeBuffs& healBuffs, const PartyStanding& standing, int damage);
};

}
