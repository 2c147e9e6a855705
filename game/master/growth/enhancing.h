#pragma once

#include <functional>
#include <string>
#include <vector>

// What enhancing a unit costs and gives. It needs only numbers, so that the server asks for what the screens foretell.
namespace korvan::enhancing {

// The factors of the campaigns in force, or those of a monthly ticket.
struct Weights {
    float sc1 = 1;
    float experience = 1;
    float skillExperience = 1;
};

// What a unit brings for the skills of others.
struct SkillFood {
    std::string skillId; // of its kind, whatever an ability has made of it; "" for none
    bool feedsAll = false;
    std::vector<std::string> alsoFeeds; // the ids of other skills
};
// `skillId` is that of the kind too. Nothing feeds "".
bool feedsSkill(const SkillFood& food, const std::string& skillId);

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

// Where a unit stands.
struct Standing {
    int level = 1;
    int experience = 0; // within the level
    int skillLevel = 1;
    int skillExperience = 0;
    int limitBreakRank = 0;

    bool operator==(const Standing&) const = default;
};

// How far a kind of unit can come, and what each level takes.
struct Reach {
    std::function<int(int level)> nextExperience;
    std::function<int(int level)> nextSkillExperience;
    int maxLevel = 1; // before its limit is broken
    int mostLimitBreaks = 0;
    int maxSkillLevel = 1;

    int getTopLevel(int limitBreakRank) const;
};

// Every material costs the same, whatever it is.
int getPrice(int level, size_t materialCount, const Weights& weights);

// Half as much again for a shared element, unless the material is a skill sphere.
int getElementBonus(const Material& material, int amount);
Gains getGains(const std::vector<Material>& materials, const Weights& weights);

// What a ticket makes of a price, and of gains. It rounds in the player's favour.
int getTicketPrice(int price, const Weights& ticket);
Gains getTicketGains(const Gains& gains, const Weights& ticket);
// What a success makes of them.
Gains multiply(const Gains& gains, float factor);

// Where the gains take a unit, after `copies` have broken its limit. What doesn't fit below a cap is lost, so a unit
// may stay where it is: then nobody may be charged for it.
Standing raise(const Reach& reach, const Standing& from, const Gains& gains, int copies);

}
