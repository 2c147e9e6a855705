// The bikes and parts that clearing a quest gives.
#pragma once

#include "game/userdata/bikes/BikeAssembly.h"

namespace korvan {

// A whole bike as a reward. One JSON object feeds both the assembly and the flag, and toJson()
// passes an object with the flag through withAssembly().
class ClearBike : public BikeAssembly {
public:
    ClearBike() = default;
    explicit ClearBike(json_t* reward)
        : BikeAssembly(JsonFields(reward))
        , isFirstGained(JsonFields(reward).flag("first_gained"))
    {
    }
    static std::shared_ptr<ClearBike> create(json_t* reward) { return std::make_shared<ClearBike>(reward); }

    bool getIsFirstGained() const { return isFirstGained; }
    JsonPtr toJson() const { return withAssembly(json::object({ { "first_gained", isFirstGained } })); }

private:
    bool isFirstGained = false;
};

// One kind of part as a reward, made as a spare and therefore at level 1.
template <class Parts>
class ClearBikeParts {
public:
    explicit ClearBikeParts(json_t* reward)
        : parts(Parts::createSpare(JsonFields(reward)))
        , isFirstGained(JsonFields(reward).flag("first_gained"))
    {
    }
    static std::shared_ptr<ClearBikeParts> create(json_t* reward) { return std::make_shared<ClearBikeParts>(reward); }

    // The part, of either kind.
    const std::shared_ptr<Parts>& getBikeMainParts() const { return parts; }
    bool getIsFirstGained() const { return isFirstGained; }

    JsonPtr toJson() const
    {
        // The spare form has no level, and a count above 999 is written as 999. The flag is added
        // to this object, so that both end up side by side as the constructor reads them.
        JsonPtr reward = parts->toSpareJson();
        json::set(reward, "first_gained", isFirstGained);
        return reward;
    }

private:
    std::shared_ptr<Parts> parts;
    bool isFirstGained;
};

using ClearBikeMainParts = ClearBikeParts<BikeMainParts>;
using ClearBikeSubParts = ClearBikeParts<BikeSubParts>;

}
