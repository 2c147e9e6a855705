#pragma once

namespace korvan {

struct GachaState;

// Puts the rates of the gacha that a state names into that state.
class GachaProvisionPercentageReducer {
public:
    static void buildNormalSpotProvisions(GachaState& state) { buildProvisions(state, false); }
    // Those of the fixed last draws or, without such, of the usual ones.
    static void buildDecidedSpotProvisions(GachaState& state) { buildProvisions(state, true); }

private:
    static void buildProvisions(GachaState& state, bool isDecidedSpot);
};

}
