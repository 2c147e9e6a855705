#pragma once

#include "game/screens/results/missions/ResultMissionPage.h"

namespace korvan {

class BikeQuest;

void addMissionPageAssets(AssetNames& files, const ResultMissionPage::Look& look);

// The missions of a run in pages, in the given order, but those for points by their points. None unless the run has
// newly cleared one.
std::vector<engine::Ref<ResultMissionPage>> makeMissionPages(const AssetToken& token, const BikeQuest& quest,
    ResultMissionPage::Missions missions, const ResultMissionPage::Look& look);

}
