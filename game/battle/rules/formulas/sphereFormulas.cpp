// What a sphere adds to a unit's gauge, and what it can take from the party.
#include "game/battle/rules/buffs/BikeFieldBuff.h"
#include "game/battle/rules/formulas/BikeSphereCalculator.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"

#include <cmath>

namespace korvan {

namespace {

constexpr double MAX_HP_PER_DAMAGE_SPHERE = 0.01;

int64_t inThousandths(float number)
{
    return saturatingInt(number * 1000);
}

float takeFrom(float hp, int damage)
{
    // A damage of 0 still costs 1 HP, and no more is taken than is left.
    return std::min(hp, static_cast<float>(damage == 0 ? 1 : damage));
}

}

float BikeSphereCalculator::calcAdditionalActionGauge(
    const std::shared_ptr<BikeUnit>& unit, Element element, float amount)
{
    const float extra = unit->getUnit()->getAbilityValue(AbilityFunctionType::GET_EXTRA_SPHERE, element);
    const float agility = unit->getAgilityByElement(element);
    if (agility <= 0 && extra <= 0)
        return 0;

    // Two factors in thousandths multiply to millionths, hence the division: an amount of 1.5 at
    // agility 2 gives 1500 * 2000 / 1000 = 3000, a gain of 3 before any extra. The product is
    // formed in 64 bits, as it can pass the range of an int. An agility of 0 or less counts as 1
    // here, so that the extra has something to work on.
    int64_t gain = static_cast<int>(inThousandths(amount) * inThousandths(agility > 0 ? agility : 1) / 1000);
    if (extra > 0)
        gain = (gain * inThousandths(extra) + (agility > 0 ? gain : 0)) / 1000;
    return static_cast<float>(gain) / 1000;
}

bool BikeSphereCalculator::isActionGaugeOverLimitCount(const std::shared_ptr<BikeUnit>& unit, float newGauge)
{
    const int64_t size = unit->getUnit()->getUnitMaster()->getAgility();
    if (size <= 0)
        return false;

    // The highest multiple of the size that the new gauge reaches. With size 100, going from 180
    // to 210 crosses 200 and gives true; going from 210 to 250 gives false.
    const auto multiple = static_cast<float>(saturatingInt(std::floor(newGauge / size)) * size);
    return unit->getActionGaugeValue() < multiple && multiple <= newGauge;
}

float BikeSphereCalculator::calcDamageFromSphere(int maxHp, float hp)
{
    return takeFrom(hp, saturatingInt(std::floor(maxHp * MAX_HP_PER_DAMAGE_SPHERE)));
}

float BikeSphereCalculator::calcSphereDamageByFieldBuff(
    int maxHp, float hp, const std::shared_ptr<BikeFieldBuff>& fieldBuff)
{
    if (!fieldBuff || fieldBuff->getFieldType() != FieldBuffType::SPHERE_DAMAGE)
        return 0;

    const bool isRate = fieldBuff->getValueType() == SkillValueType::RATE;
    // A rate is a share of the maximum, not a percentage: 0.25 of 200 HP takes 50.
    return takeFrom(hp, saturatingInt(isRate ? std::floor(maxHp * fieldBuff->getValue()) : fieldBuff->getValue()));
}

}
