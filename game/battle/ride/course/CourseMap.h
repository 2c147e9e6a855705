#pragma once

#include "game/battle/ride/BikeMapPartsInstance.h"

#include <optional>

namespace korvan {

class BikeBehavior;

// The course is read a screen and more ahead of the bike, so a change between flat road and stage takes a while to
// arrive. The first word says where the bike is, the rest what has been asked for.
enum class BikeMapState {
    Flat,
    FlatTransitingToStage,
    FlatWantsToBeFlatAgain,
    Stage,
    StageSearchingSafetyZone,
    StageTransitingToFlat,
    StageWantsToBeStageAgain,
};

// What lies where on a course: its pieces of road, and the flat road that cuts into them. BikeMapSequence lays it and
// moves it along; every `x` counts from the left edge of the design area.
struct CourseMap {
    // A block of a part in the list.
    struct Place {
        int part = 0;
        int block = 0;

        auto operator<=>(const Place&) const = default;
    };

    struct SaveTarget {
        const BikeMapPartsInstance* part = nullptr;
        int block = 0;
    };

    int blockAt(float x) const;
    // None on the flat road, and beyond the last part.
    std::optional<Place> locate(int block) const;
    bool isFlatRoadAhead() const;
    bool isOnFlatRoad() const { return state < BikeMapState::Stage; }

    BikeMapSteps getStepData(float x) const;
    bool isOnSafetyZone(float x) const;
    const BikeMapPartsInstance* getCurrentMapPartsInstance(float x) const;
    const BikeMapPartsInstance* getFirstMapPartsInstance() const;
    int getRemainingBlocks(float x) const;
    int getSpeedFromMap(float x, const BikeBehavior& behavior) const;
    int getTrapDamageFromMap(float x) const;
    bool feverTileExists() const;
    bool bikeOnFeverTile(float x) const;
    SaveTarget getSaveTargetStageTile() const;

    int getPartCount() const { return static_cast<int>(parts.size()); }
    // Null when there is no such piece.
    BikeMapPartsInstance* append(
        std::shared_ptr<StagePartsMaster> master, bool isFever = false, std::span<const Element> elements = {});

    std::vector<engine::Ref<BikeMapPartsInstance>> parts;
    BikeMapState state = BikeMapState::Flat;
    double position = 0; // from the start of the first part, or of the flat road while the bike is on it
    int speedRange = 0; // of the pieces that are laid next
    BikeMapSteps flatStep{};
    int flatBlockCount = 0;
    Place flatStart; // where the flat road cuts in
    Place stageStart; // where the stage goes on after it
};

}
