#pragma once

#include "game/screens/results/missions/ResultMissionPage.h"

namespace korvan {

// One layout for both kinds of mission.
inline constexpr ResultMissionPage::Look SOLO_MISSIONS{
    Resources::Layout::BikeResult04,
    {
        { 22, 25, 28, 1, 40, 5, 42, { 32, 33 } },
        { 23, 26, 29, 43, 10, 12, 14, { 34, 35 } },
        { 24, 27, 30, 15, 17, 19, 21, { 36, 37 } },
    },
    44,
};

}
