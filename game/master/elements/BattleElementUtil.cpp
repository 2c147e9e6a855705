/*
 * Combines the plain element ratios with a unit's abilities, and draws a random element for
 * spheres.
 */
#include "game/master/elements/BattleElementUtil.h"

#include "game/base/Random.h"
#include "game/master/owned/Unit2.h"
#include "game/master/stages/SphereMaster.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"

#include <fmt/format.h>

namespace korvan::ElementUtil {

namespace {

constexpr std::string_view LOGGED_NAME = "getElementRatioWithAbility";

// An ability value of 100 doubles the ratio: 2 becomes 4, and 0.5 becomes 1.
float raiseByAbilities(const Unit2& unit, float ratio)
{
    // The exact comparison works because a neutral pair returns the literal 1; abilities leave
    // such a pair alone.
    if (ratio == 1)
        return ratio;

    const auto type = ratio > 1 ? AbilityFunctionType::ENHANCE_WEAKNESS : AbilityFunctionType::ENHANCE_RESISTANCE;
    return ratio * (1 + unit.getAbilityValue(type) / 100);
}

}

float getElementRatioWithAbility(const Unit2& unit, Element attacker, Element defender)
{
    const float ratio = raiseByAbilities(unit, getElementRatio(attacker, defender));
    if (auto* log = BikeLoggerManager::getInstance(); log->isEnable())
        log->pushBDCH(LOGGED_NAME, LOGGED_NAME, Operator::SET, ValueType::DECIMAL, fmt::format("{0}", ratio), "0");
    return ratio;
}

float getElementRatioWithAbility(
    const Unit2& unit, Element main, const std::vector<Element>& subElements, Element defender)
{
    // The element is chosen by plain ratio, then abilities apply once. Fire with a water
    // sub-element against fire starts from water's 2.
    return raiseByAbilities(unit, getElementRatio(getEnemyWeakElement(main, subElements, defender), defender));
}

Element getRandomElement(const SphereMaster& spheres)
{
    // The drawn position is cast to Element, so the weights must keep that enum's order, from fire
    // at 0 to heal at 5.
    const auto drawn = Random::getInstance()->drawByWeight({ spheres.getFire(), spheres.getWater(), spheres.getForest(),
        spheres.getLight(), spheres.getDark(), spheres.getHeal() });
    return static_cast<Element>(drawn.value_or(0));
}

}
