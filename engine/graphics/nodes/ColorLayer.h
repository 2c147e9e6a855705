#pragma once

#include "engine/scene/Layer.h"

namespace engine {

// A layer filled with its colour at its opacity: for dimming, flashes and plain backgrounds.
class ColorLayer : public Layer {
public:
    // As large as the screen, unless a size is given.
    static Ref<ColorLayer> create(Rgba fill = { 0, 0, 0, 0 }) { return make<ColorLayer>(fill); }
    static Ref<ColorLayer> create(Rgba fill, Size size);

    explicit ColorLayer(Rgba fill = { 0, 0, 0, 0 });

    void draw(Renderer& renderer, const Transform& nodeToWorld, bool moved) override;

protected:
    const std::type_info& getRestingType() const override { return typeid(ColorLayer); }
};

}
