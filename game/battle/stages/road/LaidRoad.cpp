/*
 * Keeps the row of segments without gaps while it scrolls: a push adds a block at one end, and
 * slide moves them all and gives those that have left back to the pool. A push also has the
 * painter draw the block that now has a right neighbour. Glows and strips are not part of a
 * segment, so slide moves them by the same distance to keep them in line.
 */
#include "game/battle/stages/road/LaidRoad.h"

namespace korvan {

using namespace engine;
using road::BLOCK_WIDTH;

namespace {
constexpr float LAID_AHEAD = 1000; // beyond the design area
constexpr float KEPT_AHEAD = 500; // beyond the screen, while the bike is thrown back
constexpr float GARLAND_Y = 137;
constexpr float THICKNESS = 100;
}

LaidRoad::LaidRoad(const AssetToken& token, const RoadStyle& style, Node& segmentContainer, Node& lampLightNode)
    : segmentContainer(segmentContainer)
    , painter(token, style, lampLightNode)
{
    const RoadPainter::Frames& frames = painter.getFrames();
    ground = addStrip(frames.ground, field::GROUND_BOTTOM, Blend::NORMAL, frames.lantern);
    garland = addStrip(frames.garland, GARLAND_Y, Blend::ADDITIVE, nullptr);
}

Ref<BikeRoadLayer> LaidRoad::addStrip(
    const RoadPainter::Frame& frame, float y, Blend blend, const RoadPainter::Frame& lantern)
{
    auto strip = create<BikeRoadLayer>(frame, blend, lantern);
    // Without a frame there is no strip, so ground and garland may be null.
    if (strip) {
        strip->setPositionY(y);
        segmentContainer.addChild(strip, -1);
    }
    return strip;
}

float LaidRoad::getSegmentsEdgeX() const
{
    return segments.empty() ? 0 : segments.back()->getPositionX() + BLOCK_WIDTH;
}

bool LaidRoad::requiresMoreSprites() const
{
    return getSegmentsEdgeX() < ScreenResolution::WIDE_SCREEN_WIDTH + LAID_AHEAD;
}

bool LaidRoad::requiresMoreLeftSprites() const
{
    return !segments.empty() && segments.front()->getPositionX() > field::leftEdge();
}

float LaidRoad::getRemainingSegmentDistance() const
{
    float distance = 0;
    // Counts only what lies to the right of x 0: a segment at -50 adds 150, and one at -300 adds
    // nothing.
    for (const Segment* segment : segments)
        distance += std::clamp(segment->getPositionX() + BLOCK_WIDTH, 0.f, BLOCK_WIDTH);
    return distance;
}

void LaidRoad::pushRight(const BikeMapSteps& steps)
{
    insert(segments.size(), steps, getSegmentsEdgeX());
    if (segments.size() < 2)
        return;

    // The first push puts a segment at 0 and draws nothing; the second puts one at 200 and draws
    // the first.
    draw(segments.size() - 2);
    // The course begins at the edge of the design area, and a wide display shows more.
    if (segments.size() == 2 && requiresMoreLeftSprites())
        pushLeft();
}

void LaidRoad::pushLeft()
{
    insert(0, { BikeMapStepType::NORMAL }, (segments.empty() ? 0 : segments.front()->getPositionX()) - BLOCK_WIDTH);
    if (segments.size() > 1)
        draw(0);
}

void LaidRoad::insert(size_t index, const BikeMapSteps& steps, float x)
{
    const auto segment = spareSegments.take();
    segment->reset(steps);
    segment->setPositionX(x);
    segmentContainer.addChild(segment);
    segments.insert(segments.begin() + static_cast<ptrdiff_t>(index), segment);
}

// After a knock-back, a segment may be drawn for the second time, to fit a new neighbour.
void LaidRoad::draw(size_t index)
{
    Segment& segment = *segments[index];
    const Segment* left = index > 0 ? segments[index - 1] : nullptr;
    // The order matters: clear takes off the pieces of an earlier drawing, the traits read the
    // form, and the painter reads both. There must be a segment at index + 1.
    painter.clear(segment);
    segment.establishForm(left, *segments[index + 1]);
    segment.updateTraits(segments, index);
    painter.pushNewStepSprites(segment, left);
}

void LaidRoad::slide(const field::Slide& slide)
{
    // The predicate also does the moving, which works because erase_if calls it exactly once per
    // segment. Going forward, segments leave only on the left, once their right edge is past it;
    // going back, they leave only on the right, and 500 points late. They are cleared first, so
    // that none takes old pieces into its next use.
    std::erase_if(segments, [&](Segment* segment) {
        const float x = segment->getPositionX() - slide.dx;
        segment->setPositionX(x);
        const bool hasLeft = slide.dx >= 0 ? x + BLOCK_WIDTH < slide.left : x > slide.right + KEPT_AHEAD;
        if (hasLeft) {
            painter.clear(*segment);
            spareSegments.putBack(*segment);
        }
        return hasLeft;
    });
    painter.slideGlows(slide);
    for (BikeRoadLayer* strip : { ground.get(), garland.get() }) {
        if (strip)
            strip->slide(slide.dx);
    }
}

void LaidRoad::update(float dt, float speed, float bikeX, int bikeRow)
{
    painter.updateTapSteps(dt, speed, bikeX, bikeRow);
    // Only the ground is made with lanterns, so the garland has nothing to update.
    if (ground)
        ground->updateRoad(dt);
}

void LaidRoad::setColor(Color color)
{
    for (Segment* segment : segments)
        segment->forEachInSubtree([color](Node& node) { node.setColor(color); });
}

bool LaidRoad::isSolidAt(Point point) const
{
    for (const Segment* segment : segments) {
        const float inside = point.x - segment->getPositionX();
        // A point on a joint belongs to the right-hand segment alone. With a surface at 300, a y
        // of 250 is 50 deep and solid, while 300 and 200 are not. Tap steps don't count, as
        // hasRoadAt is false for them.
        for (int row = 0; row < road::ROWS && inside >= 0 && inside < BLOCK_WIDTH; ++row) {
            const float depth = road::topOf(row) - point.y;
            if (segment->hasRoadAt(row) && depth > 0 && depth < THICKNESS)
                return true;
        }
    }
    return false;
}

}
