#pragma once

#include <string>
#include <vector>

// What enhancing a unit costs and gives. It needs only numbers, so that the server asks for what the screens foretell.
namespace korvan::enhancing {

// The factors of the campaigns in force.
struct Weights {
    float sc1 = 1;
    float experience = 1;
    float skillExperience = 1;
};

// What one unit is worth to the unit that it is fed to.
struct Material {
    int experience = 0;
    int skillExperience = 0; // 0 unless the skills match
    bool sharesElement = false;
    bool isSkillSphere = false;
    bool breaksLimit = false; // raises the limit break, and gives no experience then
};

struct Gains {
    int experience = 0;
    int skillExperience = 0;
};

// Every material costs the same, whatever it is.
int getPrice(int level, size_t materialCount, const Weights& weights);

// Half as much again for a shared element, unless the material is a skill sphere.
int getElementBonus(const Material& material, int amount);
Gains getGains(const std::vector<Material>& materials, const Weights& weights);

}
