#pragma once

#include "game/master/gacha/GachaProvisions.h"

namespace korvan {

// One line of the list of rates, from its top to its end.
struct GachaRateLine {
    enum Kind { GROUPS_HEADER, GROUP, GROUPS_CAUTION, UNITS_HEADER, UNIT, ARTIFACTS_HEADER, ARTIFACT, CAUTION, COUNT };

    Kind kind;
    std::string name = {};
    std::string rate = {};
    const GachaProvisionItem* item = nullptr; // of the provisions that the list was made from
    bool isOdd = false;
    bool beginsPart = false; // it stands apart from the line above
};

// The rates of the groups, and below them each thing: raised rates first, then by group, units before artifacts.
std::vector<GachaRateLine> listRates(const GachaProvisions& provisions);

}
