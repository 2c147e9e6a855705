#pragma once

#include "engine/particles/ParticleSystem.h"
#include "game/ui/animation/QAVBinding.h"

namespace korvan {

// A particle emitter that follows a movie.
class QAVBindParticleSystemQuad : public engine::ParticleSystem, public QAVBinding {
public:
    // Null when the file can't be loaded.
    static engine::Ref<QAVBindParticleSystemQuad> create(const std::string& path);

    QAVBindParticleSystemQuad();

    void onEnter() override;
};

}
