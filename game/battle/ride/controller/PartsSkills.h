#pragma once

#include <memory>

namespace korvan {

class BikePartsSkill;
class Chain;
class Magnets;
struct BikeRide;

// The skills of the bike's parts, as far as the ride carries them out.
class PartsSkills {
public:
    PartsSkills(BikeRide& ride, Chain& chain, Magnets& magnets)
        : ride(ride)
        , chain(chain)
        , magnets(magnets)
    {
    }

    // True when this one has taken effect, or is used up without.
    bool execBikePartsSkill(const std::shared_ptr<BikePartsSkill>& skill);
    // The critical boosts that a skill gives for a time.
    void updateBikePartsSkillCritical();

private:
    void execChainUpByBikePartsSkill(int count);

    BikeRide& ride;
    Chain& chain;
    Magnets& magnets;
};

}
