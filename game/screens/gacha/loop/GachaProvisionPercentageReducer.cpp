/*
 * Finds the gacha that the state names, picks the pool of its usual or fixed draws, and puts the
 * rates built from that pool into the state.
 */
#include "game/screens/gacha/loop/GachaProvisionPercentageReducer.h"

#include "game/master/gacha/GachaProvisionItemReducer.h"
#include "game/screens/gacha/loop/GachaState.h"

namespace korvan {

void GachaProvisionPercentageReducer::buildProvisions(GachaState& state, bool isDecidedSpot)
{
    const auto gacha = Gacha2::get(state.providedGachaId);
    // Without a gacha the state keeps the provisions it had.
    if (!gacha)
        return;
    const std::string pool = isDecidedSpot && gacha->hasDecidedSpot() ? gacha->getDecidedSpotGachaContentId()
                                                                      : gacha->getNormalSpotGachaContentId();
    state.provisions = std::make_shared<GachaProvisions>(GachaProvisionItemReducer::build(pool));
}

}
