#pragma once

#include "engine/graphics/Quad.h"
#include "engine/graphics/Texture.h"

namespace engine {

// Where a picture lies in a texture, and what a sheet's packer did to it to save room.
struct TextureRegion {
    Rect rect; // in pixels from the texture's top left; its size is the upright picture's
    bool isRotated = false; // it lies turned clockwise by a quarter
    Size untrimmedSize; // with the transparent margin that was cut off
    Point offset; // from the untrimmed picture's centre to the trimmed one's, y up

    static TextureRegion of(const Rect& rect) { return { rect, false, rect.size, {} }; }

    // A quad over `box` that shows `part` of the trimmed picture, measured from its top left as it stands upright.
    Quad quadOf(const Texture* texture, const Rect& part, const Rect& box) const;
};

// One picture of a sheet.
class SpriteFrame : public RefCounted {
public:
    static Ref<SpriteFrame> create(Ref<Texture> texture, const Rect& rect);

    SpriteFrame(Ref<Texture> texture, const TextureRegion& region);

    Texture* getTexture() const { return texture; }
    const TextureRegion& getRegion() const { return region; }
    const Rect& getRect() const { return region.rect; }
    bool isRotated() const { return region.isRotated; }

private:
    Ref<Texture> texture;
    TextureRegion region;
};

}
