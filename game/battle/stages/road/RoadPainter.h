#pragma once

#include "game/battle/stages/field/NodePool.h"
#include "game/battle/stages/road/BikePulsarStepNode.h"
#include "game/battle/stages/road/RoadStyle.h"

namespace korvan {

// Dresses segments in a place's pieces, and takes those back when they have passed. It keeps its frames itself, since
// atlases share frame names and two ride fields may live at once.
class RoadPainter {
public:
    using Segment = BikeActionLayerSegment;
    using Frame = engine::Ref<engine::SpriteFrame>;

    struct Frames {
        std::array<Frame, 8> pieces; // by form: decks, then holes
        std::array<Frame, road::ROWS> pillars;
        Frame bent, plate, pillarOverHole, fence, lamp;
        Frame ground, garland, lantern;
        std::vector<Frame> glows;
    };

    // The lamps' glows become children of `glowLayer`, since they lie over all segments.
    RoadPainter(const AssetToken& token, const RoadStyle& style, engine::Node& glowLayer);

    const RoadStyle& getStyle() const { return style; }
    const Frames& getFrames() const { return frames; }

    // For a segment with its form and traits.
    void pushNewStepSprites(Segment& segment, const Segment* left);
    void clear(Segment& segment);

    void slideGlows(const field::Slide& slide);
    void updateTapSteps(float dt, float speed, float bikeX, int bikeRow);

private:
    engine::Node* addPiece(Segment& segment, int row);
    engine::Node* addDeck(Segment& segment, int row);
    engine::Node* addTapStep(Segment& segment, int row);
    void addPillarSprite(Segment& segment, const Segment* left, int row, float y);
    void addLightSprite(Segment& segment, int row);
    engine::Sprite* addSprite(
        engine::Node& parent, const Frame& frame, engine::Point anchor, engine::Point place, int z);
    bool isOnTheGround(int row) const { return row == 0 && !style.ground.strip.empty(); }

    AssetToken token;
    RoadStyle style;
    Frames frames;
    std::array<std::optional<BikePulsarStepNode::Pictures>, 2> tapStepPictures; // loaded at the first need
    engine::Node& glowLayer;

    std::vector<BikePulsarStepNode*> tapSteps;
    NodePool<BikePulsarStepNode> spareTapSteps;
    NodePool<engine::Sprite> spareSprites;
};

}
