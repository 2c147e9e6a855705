#include "game/master/growth/enhancing.h"

#include "game/base/saturatingInt.h"

namespace korvan::enhancing {

namespace {

constexpr float PRICE_PER_LEVEL = 100;
constexpr float ELEMENT_BONUS = 0.5f;

int weigh(int64_t sum, float weight)
{
    return saturatingInt(static_cast<float>(sum) * weight);
}

}

int getPrice(int level, size_t materialCount, const Weights& weights)
{
    return saturatingInt(static_cast<float>(level) * static_cast<float>(materialCount) * PRICE_PER_LEVEL * weights.sc1);
}

int getElementBonus(const Material& material, int amount)
{
    return material.sharesElement && !material.isSkillSphere
        ? static_cast<int>(static_cast<float>(amount) * ELEMENT_BONUS)
        : 0;
}

Gains getGains(const std::vector<Material>& materials, const Weights& weights)
{
    int64_t experience = 0;
    int64_t skillExperience = 0;
    for (const Material& material : materials) {
        if (!material.breaksLimit)
            experience += material.experience + getElementBonus(material, material.experience);
        skillExperience += material.skillExperience + getElementBonus(material, material.skillExperience);
    }
    return { weigh(experience, weights.experience), weigh(skillExperience, weights.skillExperience) };
}

}
