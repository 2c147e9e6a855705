#include "game/screens/results/missions/makeMissionPages.h"

#include "game/battle/rules/BikeQuest.h"
#include "game/screens/results/missions/BikeResultEventPointMissionLayer.h"
#include "game/screens/results/missions/BikeResultMissionLayer.h"
#include "game/userdata/quests/MissionData.h"

namespace korvan {

namespace {

// Gives each mission its state. False when none is newly cleared.
bool judge(const BikeQuest& quest, const ResultMissionPage::Missions& missions)
{
    const auto& cleared = quest.getClearedMissionIdList();
    for (const auto& mission : missions) {
        if (mission->getEventPointMission())
            continue;
        if (std::ranges::count(cleared, mission->getMissionId()) > 0)
            mission->setMissionState(MissionData::EVENT_POINT_MISSION_ACHIEVED);
        else if (mission->getMissionState() == MissionData::QUEST_MISSION_ACHIEVED)
            mission->setMissionState(MissionData::ACHIEVED_BEFORE);
    }
    return std::ranges::any_of(missions, [](const auto& mission) {
        return mission->getMissionState() == MissionData::EVENT_POINT_MISSION_ACHIEVED;
    });
}

}

void addMissionPageAssets(AssetNames& files, const ResultMissionPage::Look& look)
{
    BikeResultEventPointMissionLayer::getRequiredAssets(files, look); // the other kind needs no more
}

std::vector<engine::Ref<ResultMissionPage>> makeMissionPages(const AssetToken& token, const BikeQuest& quest,
    ResultMissionPage::Missions missions, const ResultMissionPage::Look& look)
{
    if (!judge(quest, missions))
        return {};
    std::ranges::stable_sort(missions, {}, [](const auto& mission) {
        return mission->getEventPointMission() ? mission->getEventPointMission()->getPointValue() : 0;
    });

    std::vector<engine::Ref<ResultMissionPage>> pages;
    for (size_t first = 0; first < missions.size(); first += ResultMissionPage::ROWS) {
        const size_t end = std::min(first + ResultMissionPage::ROWS, missions.size());
        ResultMissionPage::Missions shown(missions.begin() + first, missions.begin() + end);
        if (shown.front()->getEventPointMission())
            pages.push_back(BikeResultEventPointMissionLayer::create(token, std::move(shown), look));
        else
            pages.push_back(BikeResultMissionLayer::create(token, std::move(shown), look));
    }
    return pages;
}

}
