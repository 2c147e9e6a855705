#pragma once

#include "engine/graphics/SpriteFrame.h"
#include "engine/scene/Node.h"

namespace engine {

// A node that shows a rectangle of a texture, anchored at its centre.
// Texture, rectangle and content size are three things: only a new rectangle or frame also sets the content size, and
// the content size never stretches the picture. Without a texture the rectangle is white.
class Sprite : public Node {
public:
    // Empty: it shows nothing until it gets a rectangle.
    static Ref<Sprite> create() { return make<Sprite>(); }
    static Ref<Sprite> createWithRect(const Rect& rect);

    // Null when the file, texture or frame isn't there.
    static Ref<Sprite> create(const std::string& path);
    static Ref<Sprite> createWithTexture(Ref<Texture> texture);
    static Ref<Sprite> createWithTexture(Ref<Texture> texture, const Rect& rect);
    static Ref<Sprite> createWithFrame(const Ref<SpriteFrame>& frame);
    static Ref<Sprite> createWithFrameName(const std::string& name);

    Sprite();

    // Shows a whole picture file. False, and no change, when it can't be loaded.
    bool initWithFile(const std::string& path);

    Texture* getTexture() const { return texture; }
    void setTexture(Ref<Texture> newTexture);
    // The texture together with a rectangle of all of it.
    void showWholeTexture(Ref<Texture> newTexture);

    // In pixels from the texture's top left.
    const Rect& getTextureRect() const { return region.rect; }
    bool isTextureRectRotated() const { return region.isRotated; }
    void setTextureRect(const Rect& rect);
    void setTextureRect(const Rect& rect, bool isRotated, Size untrimmedSize);

    Ref<SpriteFrame> getFrame() const { return make<SpriteFrame>(texture, region); }
    // A null frame changes nothing.
    void setFrame(const Ref<SpriteFrame>& frame);

    // Mirrors the picture in place, and not the children.
    bool isFlippedX() const { return flippedX; }
    bool isFlippedY() const { return flippedY; }
    void setFlippedX(bool flip);
    void setFlippedY(bool flip);

    // In the sprite's own points, tinted.
    Quad getQuad() const;

    void draw(Renderer& renderer, const Transform& nodeToWorld, bool moved) override;

protected:
    const std::type_info& getRestingType() const override { return typeid(Sprite); }

private:
    void setRegion(const TextureRegion& newRegion);
    void rebuildQuad();

    Ref<Texture> texture;
    Quad quad; // without the tint
    TextureRegion region;
    bool flippedX = false;
    bool flippedY = false;
};

}
