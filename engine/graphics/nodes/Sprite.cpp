/*
 * Keeps one untinted quad ready for drawing, rebuilt when the texture, region or flipping changes.
 * The factories narrow down to createWithFrame, which passes a null on, and setRegion is the one
 * way to a new rectangle: it sets the content size along with it. The tint is applied only when
 * the quad is drawn or handed out, so a change of colour needs no rebuild.
 */
#include "engine/graphics/nodes/Sprite.h"

#include "engine/base/Log.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/SpriteFrameCache.h"
#include "engine/graphics/TextureCache.h"

namespace engine {

Ref<Sprite> Sprite::createWithRect(const Rect& rect)
{
    return createWithFrame(SpriteFrame::create(nullptr, rect));
}

Ref<Sprite> Sprite::create(const std::string& path)
{
    return createWithTexture(TextureCache::getInstance().load(path));
}

Ref<Sprite> Sprite::createWithTexture(Ref<Texture> texture)
{
    // The texture is copied, not moved: arguments have no fixed order, and a move could empty it
    // before its size is read.
    return texture ? createWithTexture(texture, { Point(), texture->getContentSize() }) : nullptr;
}

Ref<Sprite> Sprite::createWithTexture(Ref<Texture> texture, const Rect& rect)
{
    return texture ? createWithFrame(SpriteFrame::create(std::move(texture), rect)) : nullptr;
}

Ref<Sprite> Sprite::createWithFrame(const Ref<SpriteFrame>& frame)
{
    if (!frame)
        return nullptr;
    auto sprite = create();
    sprite->setFrame(frame);
    return sprite;
}

Ref<Sprite> Sprite::createWithFrameName(const std::string& name)
{
    auto frame = SpriteFrameCache::getInstance().find(name);
    // Only warns; the null frame then makes the result null too.
    if (!frame)
        logWarning("No loaded sheet has the frame \"{}\"", name);
    return createWithFrame(frame);
}

Sprite::Sprite()
{
    setAnchorPoint(ANCHOR_CENTER);
}

bool Sprite::initWithFile(const std::string& path)
{
    auto loaded = TextureCache::getInstance().load(path);
    if (loaded)
        showWholeTexture(loaded);
    return loaded;
}

void Sprite::setTexture(Ref<Texture> newTexture)
{
    texture = std::move(newTexture);
    // The region stays, but the quad was worked out for the old texture.
    rebuildQuad();
}

void Sprite::showWholeTexture(Ref<Texture> newTexture)
{
    texture = std::move(newTexture);
    setTextureRect({ Point(), texture ? texture->getContentSize() : Size() });
}

void Sprite::setTextureRect(const Rect& rect)
{
    setRegion(TextureRegion::of(rect));
}

void Sprite::setTextureRect(const Rect& rect, bool isRotated, Size untrimmedSize)
{
    // The offset of the previous region is kept, as the caller gives none.
    setRegion({ rect, isRotated, untrimmedSize, region.offset });
}

void Sprite::setFrame(const Ref<SpriteFrame>& frame)
{
    if (!frame)
        return;
    texture = frame->getTexture();
    setRegion(frame->getRegion());
}

void Sprite::setFlippedX(bool flip)
{
    flippedX = flip;
    rebuildQuad();
}

void Sprite::setFlippedY(bool flip)
{
    flippedY = flip;
    rebuildQuad();
}

void Sprite::setRegion(const TextureRegion& newRegion)
{
    region = newRegion;
    setContentSize(region.untrimmedSize);
    rebuildQuad();
}

void Sprite::rebuildQuad()
{
    Size size = region.rect.size;
    Size whole = region.untrimmedSize;
    // Centres the trimmed picture in its untrimmed size, then shifts it by the offset: 20 x 10 in
    // 40 x 40 with an offset of (3, 0) starts at (13, 15).
    quad = region.quadOf(texture, { Point(), size }, { whole.center() + region.offset - size.center(), size });
    // Mirrors about the middle of the untrimmed size, not of the trimmed picture: in a width of
    // 40, a span from 13 to 33 becomes 7 to 27.
    quad.transform({ flippedX ? -1.f : 1.f, 0, 0, flippedY ? -1.f : 1.f, flippedX ? whole.width : 0,
        flippedY ? whole.height : 0 });
    markChanged();
}

Quad Sprite::getQuad() const
{
    Quad tinted = quad;
    tinted.setColor(getDisplayedTint());
    return tinted;
}

void Sprite::draw(Renderer& renderer, const Transform& nodeToWorld, bool)
{
    if (!region.rect.size.isEmpty())
        renderer.draw({ texture, getProgram(), getBlend() }, quad, getDisplayedTint(), nodeToWorld, getGlobalZOrder());
}

}
