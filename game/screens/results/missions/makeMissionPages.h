#pragma once

#include "game/screens/results/missions/ResultMissionPage.h"

namespace korvan {

class BikeQuest;

// The missions of a run, page by page: in the given order, but those for points by their points. None unless the run
// has newly cleared one.
std::vector<ResultMissionPage::Missions> splitIntoPages(const BikeQuest& quest, ResultMissionPage::Missions missions);
bool areForPoints(const ResultMissionPage::Missions& missions);

// The two classes are those of one kind of result.
template <class OfQuest, class OfPoints>
std::vector<engine::Ref<ResultMissionPage>> makeMissionPages(
    const AssetToken& token, const BikeQuest& quest, ResultMissionPage::Missions missions)
{
    std::vector<engine::Ref<ResultMissionPage>> pages;
    for (const auto& shown : splitIntoPages(quest, std::move(missions))) {
        if (areForPoints(shown))
            pages.push_back(OfPoints::create(token, shown));
        else
            pages.push_back(OfQuest::create(token, shown));
    }
    return pages;
}

}
