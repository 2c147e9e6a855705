#pragma once

#include "game/battle/rules/buffs/BikeBuff.h"

// The ways in which the rules pick from a list of buffs. Each finder gives null when none passes its test.
namespace korvan {

// A test for buffs of a component type or an enemy skill type.
template <class Kind>
auto ofKind(Kind kind)
{
    return [kind](const BikeBuff& buff) { return buff.is(kind); };
}

// The same without those that have expired.
template <class Kind>
auto inForce(Kind kind)
{
    return [kind](const BikeBuff& buff) { return buff.is(kind) && !buff.isExpired(); };
}

template <class Test>
std::shared_ptr<BikeBuff> findFirst(const BikeBuffs& buffs, Test passes)
{
    for (const auto& buff : buffs) {
        if (passes(*buff))
            return buff;
    }
    return nullptr;
}

template <class Test>
std::shared_ptr<BikeBuff> findLast(const BikeBuffs& buffs, Test passes)
{
    for (auto buff = buffs.rbegin(); buff != buffs.rend(); ++buff) {
        if (passes(**buff))
            return *buff;
    }
    return nullptr;
}

// The first of those whose value `isBetter` than every other and than `start`.
template <class Test, class Order>
std::shared_ptr<BikeBuff> findBest(const BikeBuffs& buffs, Test passes, Order isBetter, float start)
{
    std::shared_ptr<BikeBuff> best;
    for (const auto& buff : buffs) {
        if (passes(*buff) && isBetter(buff->getValue(), best ? best->getValue() : start))
            best = buff;
    }
    return best;
}

// The largest value above 0.
template <class Test>
std::shared_ptr<BikeBuff> findStrongest(const BikeBuffs& buffs, Test passes)
{
    return findBest(buffs, passes, std::greater(), 0);
}

// The smallest value below 1.
template <class Test>
std::shared_ptr<BikeBuff> findDeepestCut(const BikeBuffs& buffs, Test passes)
{
    return findBest(buffs, passes, std::less(), 1);
}

template <class Test>
float multiplyValues(const BikeBuffs& buffs, Test passes)
{
    float product = 1;
    for (const auto& buff : buffs) {
        if (passes(*buff))
            product *= buff->getValue();
    }
    return product;
}

inline float multiplyValues(const BikeBuffs& buffs)
{
    return multiplyValues(buffs, [](const BikeBuff&) { return true; });
}

}
