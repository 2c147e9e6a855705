#pragma once

#include "game/ui/layers/LoadingLayer.h"

namespace korvan {

// Keeps the player from tapping on while the payment service works: one loading layer at most, gone with its owner.
class ServiceCover {
public:
    ServiceCover() = default;
    ServiceCover(const ServiceCover&) = delete;
    ServiceCover& operator=(const ServiceCover&) = delete;
    ~ServiceCover() { hide(); }

    void show()
    {
        hide();
        layer = LoadingLayer::create();
        layer->show();
    }

    void hide()
    {
        if (const auto shown = std::exchange(layer, nullptr))
            shown->dismiss();
    }

private:
    engine::Ref<LoadingLayer> layer;
};

}
