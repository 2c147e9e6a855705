/*
 * Works out which texels a quad shows, so that callers can name a part of the upright picture even
 * where the sheet holds it turned.
 */
#include "engine/graphics/SpriteFrame.h"

namespace engine {

Quad TextureRegion::quadOf(const Texture* texture, const Rect& part, const Rect& box) const
{
    if (!texture)
        return Quad::covering(box);
    if (!isRotated)
        return Quad::covering(box, texture->shareOf({ rect.origin + part.origin, part.size }));

    // With a 30 by 20 picture at (100, 50), the part at (5, 2) of size 10 by 4 lies at (114, 55),
    // 4 wide and 10 high.
    Rect share = texture->shareOf({ rect.origin.x + rect.size.height - part.maxY(), rect.origin.y + part.minX(),
        part.size.height, part.size.width });
    Quad quad = Quad::covering(box);
    quad.bottomLeft.texturePoint = { share.minX(), share.minY() };
    quad.bottomRight.texturePoint = { share.minX(), share.maxY() };
    quad.topLeft.texturePoint = { share.maxX(), share.minY() };
    quad.topRight.texturePoint = { share.maxX(), share.maxY() };
    return quad;
}

Ref<SpriteFrame> SpriteFrame::create(Ref<Texture> texture, const Rect& rect)
{
    return make<SpriteFrame>(std::move(texture), TextureRegion::of(rect));
}

SpriteFrame::SpriteFrame(Ref<Texture> texture, const TextureRegion& region)
    : texture(std::move(texture))
    , region(region)
{
}

}
