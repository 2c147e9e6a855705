#pragma once

#include "game/master/gacha/GachaProvisions.h"

namespace korvan {

// Works out how likely each thing of a pool is.
class GachaProvisionItemReducer {
public:
    static GachaProvisions build(const std::string& gachaContentId);
};

}
