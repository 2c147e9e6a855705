#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/ui/animation/QAVBinding.h"

namespace korvan {

// A sprite that follows a movie and its opacity, on an animation that is centred on a wide display. It doesn't turn.
class QAVBindSprite : public engine::Sprite, public QAVBinding {
public:
    // Null when the file can't be loaded.
    static engine::Ref<QAVBindSprite> create(const std::string& path);
    static engine::Ref<QAVBindSprite> create() { return engine::make<QAVBindSprite>(); }

    QAVBindSprite();

    void onEnter() override;

private:
    void copyMore(const engine::QAV::Movie& movie) override;
};

}
