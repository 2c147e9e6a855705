#pragma once

#include <functional>
#include <string>
#include <vector>

namespace korvan {

// What the tables say about how kinds of unit come from one another. All are ids, and "" is no kind.
struct Kinship {
    using Kind = std::string;

    std::function<Kind(const Kind&)> evolvesInto;
    std::function<std::vector<Kind>(const Kind&)> choosesFrom; // the forms of a unit that can't decide
    std::function<Kind(const Kind&)> countsAs; // another kind, as which it breaks limits too
};

// Whether `later` is `earlier`, or a form that it can evolve into in any number of steps.
bool isFormOf(const Kinship& kinship, const std::string& earlier, const std::string& later);

// Whether a unit of the kind `material` can break the limit of one of the kind `base`.
bool breaksLimitOf(const Kinship& kinship, const std::string& material, const std::string& base);

}
