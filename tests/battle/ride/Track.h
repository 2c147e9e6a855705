#pragma once

#include "game/battle/ride/BikeMapSequence.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/master/quests/QuestMaster.h"
#include "tests/support/Device.h"
#include "tests/support/Masters.h"

#include <fmt/ranges.h>

#include <deque>

// A course without a stage, and the blocks that it has handed out, kept as a ride field would keep them.
class Track {
public:
    static constexpr float READ_AHEAD = 2136;

    Track()
    {
        support::Masters::loadSample();
        device.signIn();
    }

    // A quest on a stage of the sample.
    bool start(const std::string& stageId, bool isResumed = false)
    {
        using namespace korvan;
        support::Masters::put("quest",
            fmt::format(R"([{{"id": "1", "sphere_master_id": "1", "trap_damage": 30,
            "quest_battles": [{{"enemy_group_master_id": "1", "stage_master_id": "{}"}}]}}])",
                stageId));
        const auto answer = json::parse(R"({"enemy_list": [{"enemy_master_id": "1"}]})");
        const auto quest = BikeQuest::create({ .questMaster = QuestMaster::get("1") }, answer.get());
        quest->preloadStageMasters();
        state.loadQuest(quest);

        course = {};
        blocks.clear();
        left = 0;
        const bool hasRoad = course.init(isResumed, false);
        slide(0);
        return hasRoad;
    }

    // A stage of one piece. Each row is drawn a sign a block, the bottom one first: '=' is a step, 's' a safe one.
    bool draw(const std::vector<std::string>& rows, const std::string& more = "")
    {
        std::vector<std::string> steps, zones;
        for (size_t level = 0; level < rows.size(); ++level) {
            for (size_t block = 0; block < rows[level].size(); ++block) {
                if (rows[level][block] != ' ')
                    steps.push_back(fmt::format(R"({{"column": {}, "level": {}, "width": 1}})", block, level));
                if (rows[level][block] == 's')
                    zones.push_back(fmt::format(R"({{"column": {}, "width": 1}})", block));
            }
        }
        support::Masters::put("stage_parts",
            fmt::format(R"([{{"id": "drawn", "parts_length": {}, "steps": [{}], "safety_zones": [{}] {}}}])",
                rows[0].size(), fmt::join(steps, ","), fmt::join(zones, ","), more));
        const std::vector<std::string> groups(10, R"({"stage_parts_master_ids": ["drawn"]})");
        support::Masters::put("stage", fmt::format(R"([{{"id": "drawn", "groups": [{}]}}])", fmt::join(groups, ",")));
        return start("drawn");
    }

    void slide(float distance)
    {
        course.slideMapData(distance);
        for (left -= distance; left <= -korvan::road::BLOCK_WIDTH && !blocks.empty(); left += korvan::road::BLOCK_WIDTH)
            blocks.pop_front();
        while (left + blocks.size() * korvan::road::BLOCK_WIDTH < READ_AHEAD)
            course.readNextMapData(blocks.emplace_back());
    }

    // Until the left edge of the screen is just inside the stage's first block.
    void reachStage()
    {
        course.setFlatGroundMode(false);
        while (course.getState() != korvan::BikeMapState::Stage)
            slide(1);
    }

    const korvan::BikeReadMapData& shownAt(float x) const
    {
        return blocks.at(size_t((x - left) / korvan::road::BLOCK_WIDTH));
    }

    support::Device device;
    korvan::BikeState& state = *korvan::BikeState::getInstance();
    korvan::BikeMapSequence course;
    std::deque<korvan::BikeReadMapData> blocks;
    double left = 0; // of the first of them
};
