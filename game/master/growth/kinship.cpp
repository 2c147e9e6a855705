/*
 * Follows the links between kinds of unit to tell whether one can become another. breaksLimitOf
 * builds on isFormOf, asking it about the kinds themselves and about those that they count as.
 */
#include "game/master/growth/kinship.h"

#include <algorithm>
#include <set>

namespace korvan {

bool isFormOf(const Kinship& kinship, const std::string& earlier, const std::string& later)
{
    if (earlier.empty() || later.empty())
        return false;

    // Two kinds that may choose the same form are related too.
    auto goals = kinship.choosesFrom(later);
    goals.push_back(later);

    std::set<std::string> visited;
    // The visited set ends the walk when the links form a circle.
    for (std::string form = earlier; !form.empty() && visited.insert(form).second; form = kinship.evolvesInto(form)) {
        const auto choices = kinship.choosesFrom(form);
        if (form == later || std::ranges::find_first_of(choices, goals) != choices.end())
            return true;
    }
    return false;
}

bool breaksLimitOf(const Kinship& kinship, const std::string& material, const std::string& base)
{
    const std::string lookalike = kinship.countsAs(material);
    // A kind that counts as no other gives "", which isFormOf answers with false.
    return isFormOf(kinship, material, base) || isFormOf(kinship, lookalike, base)
        || isFormOf(kinship, lookalike.empty() ? material : lookalike, kinship.countsAs(base));
}

}
