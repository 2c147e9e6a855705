#pragma once

#include "engine/graphics/SpriteFrame.h"
#include "engine/scene/Node.h"

namespace engine {

// A picture that fills its content size by stretching its middle, while its corners keep their size: panels, buttons
// and bars. It is anchored at its centre and starts as large as the picture. Its preferred size is its content size.
class NineSliceSprite : public Node {
public:
    // Empty: it has a size, but shows nothing.
    static Ref<NineSliceSprite> create() { return make<NineSliceSprite>(); }

    // Null when the picture isn't there.
    static Ref<NineSliceSprite> create(const std::string& path, const Rect& capInsets = {});
    static Ref<NineSliceSprite> createWithFrame(Ref<SpriteFrame> frame, const Rect& capInsets = {});

    NineSliceSprite();

    // Changes neither the size nor the insets.
    SpriteFrame* getFrame() const { return frame; }
    void setFrame(Ref<SpriteFrame> newFrame);
    Texture* getTexture() const { return frame ? frame->getTexture() : nullptr; }
    Size getOriginalSize() const { return frame ? frame->getRect().size : Size(); }

    // The part that stretches, from the picture's top left. All zero means the middle third.
    const Rect& getCapInsets() const { return capInsets; }
    void setCapInsets(const Rect& middle);

    Size getPreferredSize() const { return getContentSize(); }
    void setPreferredSize(Size size) { setContentSize(size); }

    void draw(Renderer& renderer, const Transform& nodeToWorld, bool moved) override;

protected:
    const std::type_info& getRestingType() const override { return typeid(NineSliceSprite); }

private:
    Ref<SpriteFrame> frame;
    Rect capInsets;
};

}
