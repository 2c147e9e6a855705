/*
 * Builds the scenery behind the road from the blocks of a place's Scenery and moves it along with
 * the ride. Each block is a variant: getRequiredAssets visits it to gather the texture files, and
 * init visits it again to turn it into a SceneryPiece. After that, slide hands one shared frame of
 * movement to the pieces, and pausing and resuming are passed on to them in the same way.
 */
#include "game/battle/stages/BikeBackgroundLayer.h"

#include "game/assets/AssetFileUtils.h"
#include "game/battle/stages/field/FieldGeometry.h"
#include "game/battle/stages/scenery/SceneryPiece.h"

namespace korvan {

namespace {

using Files = std::vector<std::string>;

// The files that a block names.
struct FilesOf {
    Files operator()(const scenery::Strip& block) const { return { block.file }; }
    Files operator()(const scenery::Wheels& block) const { return { block.strip.file, block.wheel }; }
    Files operator()(const scenery::Alternating& block) const { return { block.strip.file, block.second }; }
    Files operator()(const scenery::Ring& block) const { return { block.strip.file }; }
    Files operator()(const scenery::Sinking& block) const { return { block.strip.file }; }
    Files operator()(const scenery::Noise& block) const { return { block.strip.file }; }
    Files operator()(const scenery::Rising& block) const { return { block.file }; }
    Files operator()(const scenery::Still& block) const { return { block.file }; }
    Files operator()(const scenery::Specks& block) const { return { block.sheet }; }
    Files operator()(const scenery::Emitter& block) const { return { block.sheet }; }
    Files operator()(const scenery::Train& block) const { return { block.head, block.car, block.tail }; }
    // Names no file, but the overload has to exist: std::visit compiles only if the visitor
    // accepts each alternative of the block.
    Files operator()(const scenery::Swing&) const { return {}; }
    Files operator()(const scenery::Ticks&) const { return {}; }
};

}

void BikeBackgroundLayer::getRequiredAssets(AssetNames& names, const Scenery& scenery)
{
    const auto add = [&](const std::string& file) {
        // An empty name stands for no file, as when a place has no foreground, so no path is made
        // from it.
        if (!file.empty())
            names.insert(AssetFileUtils::resolveCompressedTexturePath(scenery.pathOf(file)));
    };
    for (const scenery::Block& block : scenery.blocks)
        std::ranges::for_each(std::visit(FilesOf(), block), add);
    add(scenery.foreground);
}

BikeBackgroundLayer::BikeBackgroundLayer() = default;
BikeBackgroundLayer::~BikeBackgroundLayer() = default;

bool BikeBackgroundLayer::init(const AssetToken& token, const Scenery& scenery)
{
    setIgnoreAnchorForPosition(false);
    setPosition(getContentSize().center());
    foregroundSprite = scenery.foreground;

    const SceneryPiece::Site site{ token, scenery, *this };
    for (const scenery::Block& block : scenery.blocks) {
        pieces.push_back(std::visit([&](const auto& each) { return makePiece(each, site); }, block));
        // One piece that cannot be made fails the whole layer. The null stays at the end of the
        // list, and slide and the pause methods do not check for it, so a layer whose init failed
        // must not be used.
        if (!pieces.back())
            return false;
    }
    return true;
}

void BikeBackgroundLayer::slide(float dx, float fieldY, float dt)
{
    // Height is counted from the camera's highest position: at HIGHEST_CAMERA it is 0, and 30
    // below that it is -30.
    SceneryPiece::Frame frame{ dx, fieldY - field::HIGHEST_CAMERA, dt, preparingDistanceMode };
    for (const auto& piece : pieces)
        piece->slide(frame);
}

void BikeBackgroundLayer::pauseAction()
{
    for (const auto& piece : pieces)
        piece->setPaused(true);
}

void BikeBackgroundLayer::resumeAction()
{
    for (const auto& piece : pieces)
        piece->setPaused(false);
}

}
