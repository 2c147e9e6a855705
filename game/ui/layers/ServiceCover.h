#pragma once

#include "game/base/callIfSet.h"
#include "game/ui/layers/LoadingLayer.h"

namespace korvan {

// Keeps the player from tapping on while the payment service works: one loading layer at most, gone with its owner.
// A service that doesn't answer at all lets the player go on after a minute.
class ServiceCover {
public:
    ServiceCover() = default;
    ServiceCover(const ServiceCover&) = delete;
    ServiceCover& operator=(const ServiceCover&) = delete;
    ~ServiceCover() { hide(); }

    void show(std::function<void()> onSilence = nullptr)
    {
        hide();
        layer = LoadingLayer::create();
        layer->show();
        layer->scheduleOnce(SILENCE, LONGEST_WAIT, [this, onSilence] {
            hide();
            callIfSet(onSilence);
        });
    }

    bool isShown() const { return layer; }

    void hide()
    {
        if (const auto shown = std::exchange(layer, nullptr)) {
            shown->unschedule(SILENCE);
            shown->dismiss();
        }
    }

private:
    static constexpr char SILENCE[] = "silence";
    static constexpr float LONGEST_WAIT = 60;

    engine::Ref<LoadingLayer> layer;
};

}
