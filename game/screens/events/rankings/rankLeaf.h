#pragma once

#include "game/assets/AssetToken.h"

namespace korvan {

// The leaf that the first ten ranks wear; "" for the others.
std::string getRankLeafPath(int rank);
void addRankLeafAssets(AssetNames& files);

}
