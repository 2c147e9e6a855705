// The music of the raids' screens: that of the raid, or else one for them all. A null event asks for the latter.
#pragma once

#include "game/assets/AssetToken.h"

#include <memory>

namespace korvan {

class RaidEventMaster;

void addRaidMusic(AssetNames& files, const RaidEventMaster* event);
void playRaidMusic(const AssetToken& token, const RaidEventMaster* event);

}
