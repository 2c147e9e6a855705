#pragma once

#include "game/battle/rules/BattleRecords.h"
#include "game/battle/rules/party/PartyStanding.h"
#include "game/master/elements/Element.h"

namespace korvan {

// What a collected sphere is worth: charge, HP gained or HP lost.
class BikeSphereCalculator {
public:
    // Charge and damage: sphereFormulas.cpp

    static bool canGetSphere(float hp) { return hp > 0; }
    static float calcAdditionalActionGauge(const std::shared_ptr<BikeUnit>& unit, Element element, float amount);

    // Whether the gauge passes a multiple of its size on the way to the new value, which earns an attack.
    static bool isActionGaugeOverLimitCount(const std::shared_ptr<BikeUnit>& unit, float newGauge);

    // At least 1, and at most what is left.
    static float calcDamageFromSphere(int maxHp, float hp);
    static float calcSphereDamageByFieldBuff(int maxHp, float hp, const std::shared_ptr<BikeFieldBuff>& fieldBuff);

    // Heals: healFormulas.cpp

    static bool canHeal(float hp) { return hp > 0; }

    // What leader skills and abilities make of any sphere.
    static float calcHealValueBySkillAndAbility(const BikeLeaderSkillComponents& components, const BikeUnits& units,
        const PartyStanding& standing, Element element);
    static float calcHealValueByLeaderSkill(
        const std::shared_ptr<BikeLeaderSkillComponent>& component, const PartyStanding& standing, Element element);
    static float calcHealSphereByAbility(const BikeUnits& units, Element element);

    // What the party's heal stats make of a heal sphere.
    static float calcHealValueByHealSphere(const BikeLeaderSkillComponents& components, const BikeUnits& units,
        const BikeBuffs& buffs, const BikeAfs& afs, const PartyStanding& standing);
    static float calcBuffHealRatio(const BikeBuffs& buffs);

    // The share of a heal that counts beyond the maximum.
    static float calcOverHpMaxHealValue(const BikeBuffs& buffs);
};

}
