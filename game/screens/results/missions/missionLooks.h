/*
 * Ties the layouts' tags to the parts that ResultMissionPage handles; the numbers of a row follow
 * the order of Row's fields.
 */
#pragma once

#include "game/screens/results/missions/ResultMissionPage.h"

namespace korvan {

// One layout each for both kinds of mission.
inline const ResultMissionPage::Look SOLO_MISSIONS{
    Resources::Layout::BikeResult04,
    {
        { 22, 25, 28, 1, 40, 5, 42, { 32, 33 } },
        { 23, 26, 29, 43, 10, 12, 14, { 34, 35 } },
        { 24, 27, 30, 15, 17, 19, 21, { 36, 37 } },
    },
    44,
    false,
    { 38, 3, 7, 8 },
};

// Must keep another layout than SOLO_MISSIONS, as BikeResultMissionLayer::report() compares them.
inline const ResultMissionPage::Look SHARED_MISSIONS{
    Resources::Layout::MultiResult06,
    {
        { 22, 29, 30, 15, 17, 19, 21, { 36, 37 } },
        { 23, 27, 28, 8, 10, 12, 14, { 34, 35 } },
        { 24, 25, 26, 1, 3, 5, 7, { 32, 33 } },
    },
    44,
    true,
};

}
