#pragma once

#include "game/ui/animation/QAVBinding.h"

namespace korvan {

// An animation that follows a movie of another one, also in opacity and rotation.
class QAVBindQAVNode : public engine::QAVNode, public QAVBinding {
public:
    // Null when the file can't be loaded.
    static engine::Ref<QAVBindQAVNode> create(const std::string& path, bool isSteppedByOwner = false);

    QAVBindQAVNode();

    void onEnter() override;

private:
    void copyMore(const engine::QAV::Movie& movie) override;
};

}
