#pragma once

#include <string>

namespace korvan {

// The dialog with a gacha's rates, over whatever scene runs. Nothing happens for a gacha that doesn't publish them.
void showGachaRates(const std::string& gachaId);

}
