#pragma once

#include "engine/scene/Node.h"
#include "game/battle/stages/field/FieldGeometry.h"

#include <array>
#include <optional>
#include <span>

namespace korvan {

// One block of the road, 200 points wide, and the parent of its pieces. It knows what the bike can stand on and, once
// its neighbours are there, which form each row takes and where pillars and lamps belong.
class BikeActionLayerSegment : public engine::Node {
public:
    enum StepType {
        ROAD_LEFT,
        ROAD_NORMAL,
        ROAD_RIGHT,
        ROAD_ONE,
        HOLE_LEFT,
        HOLE_NORMAL,
        HOLE_RIGHT,
        HOLE_ONE,
        SPECIAL_2,
        SPECIAL_3,
        SPECIAL_4,
        SPECIAL_5,
    };

    // Something that recurs along a stretch of road, so many segments from its end and from the last one.
    struct Trait {
        int token;
        int edgeDistance;
        int traitDistance;
        bool forcePlaceOnSingle;
    };
    static constexpr Trait PILLAR{ 1, 1, 5, true };
    static constexpr Trait LAMP{ 2, 2, 7, false };

    using Segments = std::span<BikeActionLayerSegment* const>;

    // Starts afresh, without a form.
    void reset(const BikeMapSteps& newSteps);

    bool hasRoadAt(int row) const { return steps[row] == BikeMapStepType::NORMAL; }
    bool hasNothingAbove(int row) const;
    StepType getVisualStepTypeAtY(int row) const { return form ? (*form)[row] : HOLE_NORMAL; }
    bool isFormEstablished() const { return form.has_value(); }
    bool hasTrait(const Trait& trait, int row) const { return traits[row] & trait.token; }

    void establishForm(const BikeActionLayerSegment* left, const BikeActionLayerSegment& right);

    // `laid` holds this segment at `index`. A row without road gets every trait.
    void updateTraits(Segments laid, size_t index);

protected:
    const std::type_info& getRestingType() const override { return typeid(BikeActionLayerSegment); }

private:
    StepType formAtTheLeftEnd(int row, const BikeActionLayerSegment& right) const;
    bool isDue(const Trait& trait, int row, Segments laid, size_t index) const;

    BikeMapSteps steps{};
    std::optional<std::array<StepType, road::ROWS>> form;
    std::array<int, road::ROWS> traits{};
};

}
