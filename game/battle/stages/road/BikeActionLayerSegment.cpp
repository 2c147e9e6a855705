/*
 * Works out how each row of a road block looks and which recurring extras it carries, from its own
 * steps and its neighbours. A block is reset with its steps, then given a form, then its traits,
 * because a trait may depend on the form. The form is only for show: hasRoadAt answers from the
 * steps, even where the form at the left end differs.
 */
#include "game/battle/stages/road/BikeActionLayerSegment.h"

namespace korvan {

namespace {

using Segment = BikeActionLayerSegment;

// By whether there is road here, to the left, and to the right.
constexpr Segment::StepType FORMS[2][2][2] = {
    { { Segment::HOLE_NORMAL, Segment::HOLE_RIGHT }, { Segment::HOLE_LEFT, Segment::HOLE_ONE } },
    { { Segment::ROAD_ONE, Segment::ROAD_LEFT }, { Segment::ROAD_RIGHT, Segment::ROAD_NORMAL } },
};

}

void BikeActionLayerSegment::reset(const BikeMapSteps& newSteps)
{
    steps = newSteps;
    form.reset();
    traits = {};
}

bool BikeActionLayerSegment::hasNothingAbove(int row) const
{
    return std::all_of(steps.begin() + row + 1, steps.end(), [](auto step) { return step == BikeMapStepType::NONE; });
}

void BikeActionLayerSegment::establishForm(const Segment* left, const Segment& right)
{
    form.emplace();
    for (int row = 0; row < road::ROWS; ++row) {
        // Steps from PULSAR_ON on map in order to the special forms, so PULSAR_ON itself gives
        // SPECIAL_2. hasRoadAt is false for them, so plain road beside such a step ends as it
        // would at a hole.
        const int special = static_cast<int>(steps[row]) - static_cast<int>(BikeMapStepType::PULSAR_ON);
        if (special >= 0 && SPECIAL_2 + special <= SPECIAL_5)
            (*form)[row] = StepType(SPECIAL_2 + special);
        else if (left)
            (*form)[row] = FORMS[hasRoadAt(row)][left->hasRoadAt(row)][right.hasRoadAt(row)];
        else
            (*form)[row] = formAtTheLeftEnd(row, right);
    }
}

// The neighbour may be drawn already, and then this one joins on to what it shows.
Segment::StepType BikeActionLayerSegment::formAtTheLeftEnd(int row, const Segment& right) const
{
    const auto shows = [&](StepType one, StepType other) {
        return right.form && ((*right.form)[row] == one || (*right.form)[row] == other);
    };
    // If the right neighbour was drawn as the start of a stretch, this block closes with an end
    // piece, though both have road. An undrawn neighbour shows nothing, and the road then seems to
    // come in from further left.
    if (hasRoadAt(row) && right.hasRoadAt(row))
        return shows(ROAD_LEFT, ROAD_ONE) ? ROAD_RIGHT : ROAD_NORMAL;
    if (hasRoadAt(row))
        return shows(HOLE_NORMAL, HOLE_RIGHT) ? HOLE_LEFT : ROAD_RIGHT;
    if (right.hasRoadAt(row))
        return shows(ROAD_NORMAL, ROAD_RIGHT) ? ROAD_LEFT : HOLE_RIGHT;
    return shows(HOLE_LEFT, HOLE_ONE) ? HOLE_RIGHT : HOLE_NORMAL;
}

void BikeActionLayerSegment::updateTraits(Segments laid, size_t index)
{
    for (int row = 0; row < road::ROWS; ++row) {
        for (const Trait& trait : { PILLAR, LAMP })
            traits[row] |= isDue(trait, row, laid, index) ? trait.token : 0;
    }
}

// Looks along the segments that were there before this one, for the end of the stretch or the trait.
bool BikeActionLayerSegment::isDue(const Trait& trait, int row, Segments laid, size_t index) const
{
    if (!hasRoadAt(row) || (trait.forcePlaceOnSingle && getVisualStepTypeAtY(row) == ROAD_ONE))
        return true;

    const int direction = index == 0 ? 1 : -1;
    int passed = 0;
    for (auto at = static_cast<ptrdiff_t>(index) + direction; at >= 0 && at < std::ssize(laid); at += direction) {
        // Rows without road carry every trait, so this test must come before the one for the
        // trait. After a hole, a pillar skips the first block (0 passed) and stands on the second
        // (1 passed); the next, 5 blocks on, stands on the seventh.
        if (!laid[at]->hasRoadAt(row))
            return passed >= trait.edgeDistance;
        ++passed;
        if (laid[at]->hasTrait(trait, row))
            return passed >= trait.traitDistance;
    }
    return true;
}

}
