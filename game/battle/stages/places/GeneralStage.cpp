/*
 * Turns the master rows for one background type into a StageLook, as an alternative to the fixed
 * table in Stages.cpp. readGeneralStage looks the rows up and hands them to readRoad and
 * readBackground, which keep no state. A missing step or background row leaves that half of the
 * look at its defaults.
 */
#include "game/battle/stages/places/Stages.h"

#include "game/base/entryOf.h"
#include "game/master/stages/scenery/StageBackgroundMaster.h"
#include "game/master/stages/scenery/StageParticleMaster.h"
#include "game/master/stages/scenery/StageStepMaster.h"

namespace korvan {

namespace {

RoadStyle readRoad(const StageStepMaster& row)
{
    const std::vector<std::string> steps = row.getStepTextureNames();
    const std::string pillar = entryOf(row.getPillarTextureNames(), 0);
    const std::string shortPillar = entryOf(row.getPillarTextureNames(), 1);
    const bool hasGround = !row.getEarthTextureName().empty();

    // An earth texture brings the ground's layout: the first deck row drops from z 4 to 0 and the
    // left end is widened. Without a second pillar texture the middle row reuses the first one, at
    // z 1 instead of 3.
    RoadStyle road{ .z = { hasGround ? 0 : 4, 4, 2 },
        .widened = hasGround ? RoadStyle::LEFT_END : RoadStyle::NONE,
        .ground = { row.getEarthTextureName() },
        .pillars = { .frames = { pillar, shortPillar.empty() ? pillar : shortPillar, pillar },
            .z = { 1, shortPillar.empty() ? 1 : 3, 1 },
            .lift = 24,
            .needGround = true },
        .drawnForms = static_cast<int>(steps.size()),
        .atlas = row.getPlistPath(),
        .layerName = "BikeGeneralActionLayer" };
    // The step names hold the decks first and then the holes in the same order: with four pieces,
    // names 0 to 3 are decks and 4 to 7 are holes.
    for (size_t index = 0; index < road.decks.size(); ++index) {
        road.decks[index] = entryOf(steps, index);
        road.ground.holes[index] = entryOf(steps, road.decks.size() + index);
    }
    return road;
}

Scenery readBackground(const StageBackgroundMaster& row, const StageParticleMaster* particles)
{
    Scenery background{ .layerName = "BikeGeneralBackgroundLayer" };
    for (const std::string& picture : row.getTexturePaths()) {
        // Taken before the push, so the first picture reads speed 0 and height 0 of the lists.
        // That picture alone is drawn unblended.
        const size_t index = background.blocks.size();
        background.blocks.push_back(scenery::Strip{ .file = picture,
            .speed = entryOf(row.getRatioSpeeds(), index),
            .follows = entryOf(row.getRatioHeights(), index),
            .blend = index == 0 ? engine::Blend::OFF : engine::Blend::NORMAL,
            .start = scenery::Strip::CENTRED });
    }
    if (particles && !particles->getPlistPath().empty()) {
        background.blocks.push_back(scenery::Emitter{ particles->getPlistPath(), particles->getTextureNames(),
            particles->getEmissionRate(), particles->getEmissionDirection(), particles->getEnableRotation() });
    }
    return background;
}

}

StageLook readGeneralStage(const std::string& backgroundType)
{
    StageLook stage;
    if (const auto steps = StageStepMaster::get(backgroundType))
        stage.road = readRoad(*steps);
    // The particle row is held by a temporary, so the pointer is good only during this call.
    if (const auto pictures = StageBackgroundMaster::get(backgroundType))
        stage.background = readBackground(*pictures, StageParticleMaster::get(backgroundType).get());
    return stage;
}

}
