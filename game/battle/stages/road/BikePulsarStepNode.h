#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"
#include "game/battle/stages/road/BikeActionLayerSegment.h"

namespace korvan {

class BikeAssetFeature;

// A step of two rhythm tiles. A marker closes in on each so that it meets the bike, and the tile flashes when the bike
// rides over it. The kinds that the bike can't stand on stay still.
class BikePulsarStepNode : public engine::Node {
public:
    enum class StepState { READY, ACTIVE, DONE };

    // Sheets of square frames, row by row.
    struct Pictures {
        engine::Ref<engine::Texture> still;
        engine::Ref<engine::Texture> approach;
        engine::Ref<engine::Texture> tapped;

        static Pictures load(const AssetToken& token, bool isAlt);
        bool areComplete() const { return still && approach && tapped; }
    };

    static void getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features);
    static bool isAlt(BikeActionLayerSegment::StepType type) { return type >= BikeActionLayerSegment::SPECIAL_4; }

    BikePulsarStepNode();

    // The pictures must be complete, and outlive the node's use.
    void reset(const Pictures& newPictures, BikeActionLayerSegment::StepType type, int row);

    // `bikeX` is measured from this node's left edge; `bikeRow` is the row that the bike stands on, or -1.
    void updateStepNode(float dt, float speed, float bikeX, int bikeRow);

    StepState getState(size_t tile) const { return tiles[tile].state; }

private:
    struct Tile {
        engine::Ref<engine::Sprite> sprite;
        StepState state = StepState::DONE;
        engine::Texture* sheet = nullptr; // the one that plays
        float secondsPerFrame = 0;
        float elapsed = 0;

        void play(StepState newState, engine::Texture* newSheet, float delay);
    };

    void animate(Tile& tile, float dt) const;

    const Pictures* pictures = nullptr;
    std::array<Tile, 2> tiles;
    int blockPos = 0;
};

}
