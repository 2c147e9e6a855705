#pragma once

#include "game/master/elements/Element.h"

#include <string>
#include <vector>

namespace korvan {

// A unit or an artifact that a pool can give, as the list of rates shows it.
struct GachaProvisionItem {
    enum Type { UNIT, ARTIFACT };

    Type type = UNIT;
    std::string id;
    std::string name;
    Element element = Element::FIRE;
    std::vector<Element> subElements;
    std::string raceShortName;
    int count = 1; // how many rows of its group give it: more than one is a raised rate
    std::string rateText;

    // Its share, with three decimals, of a group's rate in hundredths of a percent that `total` rows divide. Rounded
    // down, so the shares of a group needn't add up.
    std::string generateRateString(int groupRate, int total) const;
};

}
