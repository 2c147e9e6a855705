/*
 * Settles what state a run's missions have and cuts them into pages of up to ROWS. Without a newly
 * cleared mission there are no pages at all.
 */
#include "game/screens/results/missions/makeMissionPages.h"

#include "game/battle/rules/BikeQuest.h"
#include "game/master/events/points/EventPointMissionMaster.h"
#include "game/userdata/quests/MissionData.h"

namespace korvan {

namespace {

// Gives each mission its state. False when none is newly cleared.
bool judge(const BikeQuest& quest, const ResultMissionPage::Missions& missions)
{
    // The missions are shared, so the states set here are seen by whoever else holds them.
    // Missions for points keep the state they came with, but count for the result.
    const auto& cleared = quest.getClearedMissionIdList();
    for (const auto& mission : missions) {
        if (mission->getEventPointMission())
            continue;
        if (std::ranges::count(cleared, mission->getMissionId()) > 0)
            mission->setMissionState(MissionData::EVENT_POINT_MISSION_ACHIEVED);
        else if (mission->getMissionState() == MissionData::QUEST_MISSION_ACHIEVED)
            mission->setMissionState(MissionData::ACHIEVED_BEFORE);
    }
    return std::ranges::any_of(missions,
        [](const auto& mission) { return mission->getMissionState() == MissionData::EVENT_POINT_MISSION_ACHIEVED; });
}

}

std::vector<ResultMissionPage::Missions> splitIntoPages(const BikeQuest& quest, ResultMissionPage::Missions missions)
{
    if (!judge(quest, missions))
        return {};
    // Missions of the quest sort as 0, which puts them before those with positive points and keeps
    // their given order.
    std::ranges::stable_sort(missions, {}, [](const auto& mission) {
        return mission->getEventPointMission() ? mission->getEventPointMission()->getPointValue() : 0;
    });

    std::vector<ResultMissionPage::Missions> pages;
    for (size_t first = 0; first < missions.size(); first += ResultMissionPage::ROWS) {
        // Seven missions make pages of 3, 3 and 1.
        const size_t end = std::min(first + ResultMissionPage::ROWS, missions.size());
        pages.emplace_back(missions.begin() + first, missions.begin() + end);
    }
    return pages;
}

bool areForPoints(const ResultMissionPage::Missions& missions)
{
    // The page must not be empty; splitIntoPages() makes no empty ones.
    return missions.front()->getEventPointMission() != nullptr;
}

}
