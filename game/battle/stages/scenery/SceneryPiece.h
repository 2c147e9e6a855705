#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"
#include "game/battle/stages/scenery/Scenery.h"

#include <memory>

namespace korvan {

// One block of a background at work.
class SceneryPiece {
public:
    // Handed from piece to piece, back to front. One may change it for those after it.
    struct Frame {
        float dx = 0;
        float lift = 0; // of the camera from its highest place, so never above 0
        float dt = 0;
        bool preparingDistanceMode = false;
    };

    // Where pieces are built. A piece adds its nodes to the layer in front of what is there.
    struct Site {
        const AssetToken& token;
        const Scenery& scenery;
        engine::Node& layer;

        // Anchored at the bottom left, and not yet added. Null when the file is missing.
        engine::Ref<engine::Sprite> loadPicture(const std::string& file, engine::Blend blend = engine::Blend::NORMAL,
            const std::optional<engine::Rect>& crop = {}) const;
        // Likewise, but only the clusters are drawn, if there are any.
        engine::Ref<engine::Node> loadPicture(const std::string& file, engine::Blend blend,
            const std::optional<engine::Rect>& crop, std::span<const engine::Rect> clusters) const;
    };

    virtual ~SceneryPiece() = default;

    virtual void slide(Frame&) {}
    virtual void setPaused(bool) {}
};

// Null when the background can't do without a file that is missing.
using SceneryPiecePtr = std::unique_ptr<SceneryPiece>;

// Strips.cpp
SceneryPiecePtr makePiece(const scenery::Strip& block, const SceneryPiece::Site& site);
SceneryPiecePtr makePiece(const scenery::Wheels& block, const SceneryPiece::Site& site);
SceneryPiecePtr makePiece(const scenery::Alternating& block, const SceneryPiece::Site& site);
SceneryPiecePtr makePiece(const scenery::Ring& block, const SceneryPiece::Site& site);
SceneryPiecePtr makePiece(const scenery::Sinking& block, const SceneryPiece::Site& site);
SceneryPiecePtr makePiece(const scenery::Noise& block, const SceneryPiece::Site& site);
// Pictures.cpp
SceneryPiecePtr makePiece(const scenery::Rising& block, const SceneryPiece::Site& site);
SceneryPiecePtr makePiece(const scenery::Still& block, const SceneryPiece::Site& site);
// Particles.cpp
SceneryPiecePtr makePiece(const scenery::Specks& block, const SceneryPiece::Site& site);
SceneryPiecePtr makePiece(const scenery::Emitter& block, const SceneryPiece::Site& site);
// Train.cpp
SceneryPiecePtr makePiece(const scenery::Train& block, const SceneryPiece::Site& site);
// Paces.cpp
SceneryPiecePtr makePiece(const scenery::Swing& block, const SceneryPiece::Site& site);
SceneryPiecePtr makePiece(const scenery::Ticks& block, const SceneryPiece::Site& site);

}
