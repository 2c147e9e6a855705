// What the home advertises to this player at a given time.
#pragma once

#include "game/assets/AssetToken.h"
#include "game/screens/home/hub/contents/HomeLayerArgs.h"

namespace korvan {

HomeLayerArgs chooseHomeContents(long time);
void addHomeContentAssets(AssetNames& files, const HomeLayerArgs& contents);

// The first time at which the quest campaign of these contents may have ended; the far future without one.
long findQuestCampaignEnd(const HomeLayerArgs& contents);

bool hasWelcomePeriod(const std::string& gachaId);

}
