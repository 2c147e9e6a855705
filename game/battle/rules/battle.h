#pragma once

#include "game/battle/rules/BikeState.h"

namespace korvan {

// The run that is being played, for those who speak of it in every line.
inline BikeState& battle()
{
    return *BikeState::getInstance();
}

}
