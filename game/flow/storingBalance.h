#pragma once

#include "game/platform/storvex/Balance.h"

#include <functional>

namespace korvan {

// Stores the gems that the payment service is asked for now. An answer that comes late undoes nothing that has been
// bought or spent meanwhile, and gives nothing to another player.
std::function<void(const storvex::Balance&)> storingBalance();

}
