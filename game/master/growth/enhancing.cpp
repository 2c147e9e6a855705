/*
 * Foretells what enhancing a unit costs, what it yields and where it leads, from plain numbers
 * alone. getGains adds up the materials and weighs the sums; getTicketGains and multiply can alter
 * the result, and raise turns gains into a new standing. Products are computed as float and go
 * through saturatingInt on the way back to int.
 */
#include "game/master/growth/enhancing.h"

#include "game/base/saturatingInt.h"
#include "game/master/growth/levelling.h"
#include "game/master/units/StatCurve.h"

#include <algorithm>
#include <cmath>

namespace korvan::enhancing {

namespace {

constexpr float PRICE_PER_LEVEL = 100;
constexpr float ELEMENT_BONUS = 0.5f;

int weigh(int64_t sum, float weight)
{
    return saturatingInt(static_cast<float>(sum) * weight);
}

// Rounds fractions up: a gain of 5 at a weight of 1.5 is 7.5 and gives 8.
int weighUp(int gain, float weight)
{
    return saturatingInt(std::ceil(static_cast<float>(gain) * weight));
}

}

int Reach::getTopLevel(int limitBreakRank) const
{
    return topLevelOfRank(maxLevel, std::clamp(limitBreakRank, 0, mostLimitBreaks));
}

bool feedsSkill(const SkillFood& food, const std::string& skillId)
{
    // Both ids must be there, so even food that feeds all skills needs a skill of its own.
    return !skillId.empty() && !food.skillId.empty()
        && (food.feedsAll || food.skillId == skillId || std::ranges::count(food.alsoFeeds, skillId) > 0);
}

int getPrice(int level, size_t materialCount, const Weights& weights)
{
    // At level 10, 5 materials with a weight of 1 cost 5000.
    return saturatingInt(static_cast<float>(level) * static_cast<float>(materialCount) * PRICE_PER_LEVEL * weights.sc1);
}

int getElementBonus(const Material& material, int amount)
{
    // The cast drops the fraction: an amount of 25 gives a bonus of 12.
    return material.sharesElement && !material.isSkillSphere
        ? static_cast<int>(static_cast<float>(amount) * ELEMENT_BONUS)
        : 0;
}

Gains getGains(const std::vector<Material>& materials, const Weights& weights)
{
    int64_t experience = 0;
    int64_t skillExperience = 0;
    for (const Material& material : materials) {
        // A material that breaks the limit still gives its skill experience below.
        if (!material.breaksLimit)
            experience += material.experience + getElementBonus(material, material.experience);
        skillExperience += material.skillExperience + getElementBonus(material, material.skillExperience);
    }
    return { weigh(experience, weights.experience), weigh(skillExperience, weights.skillExperience) };
}

int getTicketPrice(int price, const Weights& ticket)
{
    return weigh(price, ticket.sc1);
}

Gains getTicketGains(const Gains& gains, const Weights& ticket)
{
    return { weighUp(gains.experience, ticket.experience), weighUp(gains.skillExperience, ticket.skillExperience) };
}

Gains multiply(const Gains& gains, float factor)
{
    return { weigh(gains.experience, factor), weigh(gains.skillExperience, factor) };
}

Standing raise(const Reach& reach, const Standing& from, const Gains& gains, int copies)
{
    // The rank comes first, because it sets the cap for the level. Rank 2 with 3 copies and a most
    // of 4 becomes 4; the outer max keeps a rank already above the most from falling.
    const int rank = std::max(std::min(from.limitBreakRank + copies, reach.mostLimitBreaks), from.limitBreakRank);
    const Growth level =
        climb(reach.nextExperience, { from.level, from.experience }, gains.experience, reach.getTopLevel(rank));
    const Growth skill = climb(reach.nextSkillExperience, { from.skillLevel, from.skillExperience },
        gains.skillExperience, reach.maxSkillLevel);
    return { level.level, level.experience, skill.level, skill.experience, rank };
}

}
