#pragma once

#include "game/battle/stages/road/RoadStyle.h"
#include "game/battle/stages/scenery/Scenery.h"

namespace korvan {

// All that sets one stage apart from another. A part that master rows should give, but don't, is absent.
struct StageLook {
    std::optional<RoadStyle> road;
    std::optional<Scenery> background;
    std::optional<Scenery> subLayer;
};

// The places that the code knows.
std::vector<int> getPlaceIds();
std::optional<StageLook> findPlace(int stageId);

// The stage that the master rows of that background type describe.
StageLook readGeneralStage(const std::string& backgroundType);

}
