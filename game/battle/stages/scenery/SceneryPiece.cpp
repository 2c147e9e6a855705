/*
 * Loads a background's pictures and cuts them down to what is drawn. Both loaders start from one
 * sprite; the one with clusters then uses it as the template for a batch of small sprites.
 * Rectangles count from the top left but nodes from the bottom left, so the batch has to flip
 * heights.
 */
#include "game/battle/stages/scenery/SceneryPiece.h"

#include "engine/graphics/nodes/SpriteBatchNode.h"
#include "game/assets/AssetFileUtils.h"
#include "game/ui/shaders/Shaders.h"

namespace korvan {

using namespace engine;

namespace {

// A part of a sprite's picture, in its texture.
Rect partOf(const Sprite& sprite, Rect part)
{
    const Rect& whole = sprite.getTextureRect();
    // On a picture 100 high, y = -30 with height 0 becomes y = 70 and height 30: its lowest part.
    if (part.origin.y < 0)
        part.origin.y += whole.size.height;
    if (part.size.height <= 0)
        part.size.height += whole.size.height - part.origin.y;
    // The clip keeps a part from reaching beyond the sprite's own area of the texture.
    return whole.intersection({ whole.origin + part.origin, part.size });
}

Ref<Node> createClusteredSprite(const Sprite& whole, std::span<const Rect> clusters)
{
    auto batch = SpriteBatchNode::createWithTexture(whole.getTexture(), clusters.size());
    batch->setContentSize(whole.getContentSize());
    batch->setBlend(whole.getBlend());
    for (const Rect& cluster : clusters) {
        auto sprite = Sprite::createWithTexture(whole.getTexture(), partOf(whole, cluster));
        sprite->setAnchorPoint({});
        // On a height of 100, a cluster with y 10 and height 20 goes to 70. The raw numbers are
        // used, so a cluster can't count from the lower edge as a crop can.
        sprite->setPosition({ cluster.minX(), whole.getContentSize().height - cluster.maxY() });
        batch->addChild(sprite);
    }
    return batch;
}

}

Ref<Sprite> SceneryPiece::Site::loadPicture(const std::string& file, Blend blend, const std::optional<Rect>& crop) const
{
    auto sprite = AssetFileUtils::getSprite(token, scenery.pathOf(file));
    // A missing file shows as a sprite without a texture.
    if (!sprite->getTexture())
        return nullptr;

    if (crop)
        sprite->setTextureRect(partOf(*sprite, *crop));
    sprite->setAnchorPoint({});
    sprite->setBlend(blend);
    sprite->setProgram(getShader(Shader::KRVTextureNoMVPShader));
    return sprite;
}

Ref<Node> SceneryPiece::Site::loadPicture(
    const std::string& file, Blend blend, const std::optional<Rect>& crop, std::span<const Rect> clusters) const
{
    const Ref<Sprite> sprite = loadPicture(file, blend, crop);
    return sprite && !clusters.empty() ? createClusteredSprite(*sprite, clusters) : Ref<Node>(sprite);
}

}
