#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"

namespace korvan {

// Short animations that the ride plays over and over. One hides at its "end" event, and waits for its file's next turn.
class OneShotEffects : public engine::Node {
public:
    explicit OneShotEffects(AssetToken token)
        : token(std::move(token))
    {
    }

    // Null when the file is missing.
    engine::QAVNode* play(Resources::QAV file, engine::Point position);
    void stopAll();

    void update(float dt) override;
    void slide(float dx);
    void moveAllTo(engine::Point position);

private:
    struct Effect {
        Resources::QAV file;
        engine::QAVNode* node;
    };

    engine::QAVNode* findOrLoad(Resources::QAV file);

    AssetToken token;
    std::vector<Effect> effects;
};

}
