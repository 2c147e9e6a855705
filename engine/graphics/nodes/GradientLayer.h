#pragma once

#include "engine/scene/Layer.h"

namespace engine {

// A layer that passes from one colour at its top to another at its bottom. Its own colour and opacity tint both.
class GradientLayer : public Layer {
public:
    static Ref<GradientLayer> create(Rgba top, Rgba bottom) { return make<GradientLayer>(top, bottom); }

    GradientLayer(Rgba top, Rgba bottom)
        : top(top)
        , bottom(bottom)
    {
    }

    void draw(Renderer& renderer, const Transform& nodeToWorld, bool moved) override;

protected:
    const std::type_info& getRestingType() const override { return typeid(GradientLayer); }

private:
    Rgba top;
    Rgba bottom;
};

}
