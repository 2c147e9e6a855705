#pragma once

#include "game/assets/AssetToken.h"

#include <string>

namespace korvan {

// Rows name their music by a music row, or else by a file. False for one that names neither: the old music goes on.
bool playMusic(const AssetToken& token, const std::string& masterId, const std::string& file);

}
