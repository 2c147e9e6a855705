/*
 * Plays the marker and the flash on the two tiles of a rhythm step. reset must come first, as it
 * sets the pictures and the starting states; updateStepNode then takes a tile from READY through
 * ACTIVE to DONE by its distance to the bike, and animate shows the frame that is due. A tile that
 * is DONE may still be playing its flash, so the sheet, not the state, decides whether it is
 * animated.
 */
#include "game/battle/stages/road/BikePulsarStepNode.h"

#include "game/assets/BikeAssetFeature.h"
#include "game/ui/animation/loadTexture.h"

namespace korvan {

using namespace engine;

namespace {

using enum Resources::Image;
constexpr Resources::Image PICTURES[2][3] = {
    { PulsarDefault, Pulsar, PulsarTapped },
    { PulsarAltDefault, PulsarAlt, PulsarAltTapped },
};

constexpr Size SIZE{ road::BLOCK_WIDTH, 115 };
constexpr float TILE_WIDTH = 100;
constexpr float TILE_Y = -27;
constexpr int FRAME_SIDE = 116;
constexpr float APPROACH_DISTANCE = 750;
constexpr float FRAMES_TO_THE_BIKE = 15; // of the approach's 24
constexpr float TAPPED_SECONDS_PER_FRAME = 0.01875f;

}

BikePulsarStepNode::Pictures BikePulsarStepNode::Pictures::load(const AssetToken& token, bool isAlt)
{
    const auto load = [&](int which) { return loadTexture(token, PICTURES[isAlt][which]); };
    return { load(0), load(1), load(2) };
}

void BikePulsarStepNode::getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features)
{
    if (!features.getFeatureAvailable(BikeAssetFeature::PULSAR_STEPS))
        return;
    for (const auto& look : PICTURES) {
        for (Resources::Image picture : look)
            names.insert(Resources::getPath(picture));
    }
}

BikePulsarStepNode::BikePulsarStepNode()
{
    setContentSize(SIZE);
    for (size_t index = 0; index < tiles.size(); ++index) {
        auto sprite = tiles[index].sprite = Sprite::create();
        sprite->setAnchorPoint({});
        sprite->setPosition({ TILE_WIDTH * static_cast<float>(index), TILE_Y });
        addChild(sprite);
    }
}

void BikePulsarStepNode::reset(const Pictures& newPictures, BikeActionLayerSegment::StepType type, int row)
{
    const bool isEnabled = type == BikeActionLayerSegment::SPECIAL_2 || type == BikeActionLayerSegment::SPECIAL_4;
    pictures = &newPictures;
    blockPos = row;
    // A step that was used before may still have a sheet, a frame and a tint, so all three are put
    // back. Tiles that start as DONE have no sheet, and updateStepNode leaves them alone.
    for (Tile& tile : tiles) {
        tile.play(isEnabled ? StepState::READY : StepState::DONE, nullptr, 0);
        tile.sprite->showWholeTexture(pictures->still);
        tile.sprite->setColor(Color::WHITE);
    }
}

void BikePulsarStepNode::updateStepNode(float dt, float speed, float bikeX, int bikeRow)
{
    for (Tile& tile : tiles) {
        const float ahead = tile.sprite->getPositionX() + TILE_WIDTH / 2 - bikeX;
        // The time until the bike reaches the tile's middle is spread over the frames: 750 points
        // at a speed of 500 take 1.5 seconds, so a frame lasts 0.1. At a speed of zero there is no
        // such time, and the tile waits. The flash needs the bike on this row and at most 50
        // points past the middle.
        if (tile.state == StepState::READY && ahead <= APPROACH_DISTANCE && speed > 0)
            tile.play(StepState::ACTIVE, pictures->approach, ahead / speed / FRAMES_TO_THE_BIKE);
        else if (tile.state == StepState::ACTIVE && bikeRow == blockPos && ahead >= -TILE_WIDTH / 2 && ahead < 0)
            tile.play(StepState::DONE, pictures->tapped, TAPPED_SECONDS_PER_FRAME);

        if (tile.sheet)
            animate(tile, dt);
    }
}

void BikePulsarStepNode::animate(Tile& tile, float dt) const
{
    // A sheet of 464 by 696 has 4 columns and 6 rows, so 24 frames; frame 15 is then cut out at
    // 348, 348.
    const int columns = static_cast<int>(tile.sheet->getContentSize().width) / FRAME_SIDE;
    const int frameCount = static_cast<int>(tile.sheet->getContentSize().height) / FRAME_SIDE * columns;
    tile.elapsed += dt;
    if (tile.elapsed >= tile.secondsPerFrame * static_cast<float>(frameCount)) {
        tile.play(StepState::DONE, nullptr, 0);
        return tile.sprite->showWholeTexture(pictures->still);
    }

    // Just before the end, rounding in the division could give one frame too many, hence the cap.
    const int frame = std::min(static_cast<int>(tile.elapsed / tile.secondsPerFrame), frameCount - 1);
    tile.sprite->setTexture(tile.sheet);
    tile.sprite->setTextureRect({ frame % columns * FRAME_SIDE, frame / columns * FRAME_SIDE, FRAME_SIDE, FRAME_SIDE });
}

void BikePulsarStepNode::Tile::play(StepState newState, Texture* newSheet, float delay)
{
    state = newState;
    sheet = newSheet;
    secondsPerFrame = delay;
    elapsed = 0;
}

}
