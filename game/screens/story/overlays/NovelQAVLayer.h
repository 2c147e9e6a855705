#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"

namespace engine {
class QAVNode;
}

namespace korvan {

class NovelAction;

// An animation that loops beside a story, such as rain, until a later action sends it away.
class NovelQAVLayer : public engine::Layer {
public:
    static engine::Ref<NovelQAVLayer> create(const AssetToken& token);

    void playQAV(const NovelAction& action);
    // It plays its way out, and goes at its "end".
    void exitLoopQAV(const NovelAction& action);
    void stopQAV(const NovelAction& action);

private:
    void removeQAV();

    AssetToken token;
    engine::QAVNode* animation = nullptr;
};

}
