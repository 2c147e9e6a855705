#pragma once

#include "game/battle/stages/road/BikeRoadLayer.h"
#include "game/battle/stages/road/RoadPainter.h"

namespace korvan {

// The row of segments under the bike: laid just ahead of the screen and taken up behind it. A segment is drawn once
// its right neighbour is known, so the last one never shows.
class LaidRoad {
public:
    using Segment = BikeActionLayerSegment;

    // Segments and ground go into the first layer, the glows of lamps into the second.
    LaidRoad(
        const AssetToken& token, const RoadStyle& style, engine::Node& segmentContainer, engine::Node& lampLightNode);

    // False when the style's ground isn't in the atlas.
    bool isSound() const { return getStyle().ground.strip.empty() || ground; }
    const RoadStyle& getStyle() const { return painter.getStyle(); }
    Segment::Segments getSegments() const { return segments; }

    float getSegmentsEdgeX() const;
    bool requiresMoreSprites() const;
    bool requiresMoreLeftSprites() const;
    float getRemainingSegmentDistance() const;

    void pushRight(const BikeMapSteps& steps);
    // Plain road on the lowest row.
    void pushLeft();

    void slide(const field::Slide& slide);
    void update(float dt, float speed, float bikeX, int bikeRow);
    void setColor(engine::Color color);

    // Whether the point lies inside the road, just under a surface.
    bool isSolidAt(engine::Point point) const;

private:
    engine::Ref<BikeRoadLayer> addStrip(
        const RoadPainter::Frame& frame, float y, engine::Blend blend, const RoadPainter::Frame& lantern);
    void insert(size_t index, const BikeMapSteps& steps, float x);
    void draw(size_t index);

    engine::Node& segmentContainer;
    RoadPainter painter;
    engine::Ref<BikeRoadLayer> ground;
    engine::Ref<BikeRoadLayer> garland;
    std::vector<Segment*> segments; // from left to right
    NodePool<Segment> spareSegments;
};

}
