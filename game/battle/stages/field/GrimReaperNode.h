#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// He comes up behind the bike in the last seconds of a death timer, and reaches it as the timer runs out.
// His file is looked for only then, since few runs have it.
class GrimReaperNode : public engine::Node {
public:
    explicit GrimReaperNode(AssetToken token);

    void updateGrimReaper(float dt, engine::Point bikePoint);

private:
    void chase(engine::Point target, float dt);

    AssetToken token;
    std::optional<engine::Ref<engine::QAVNode>> animation;
    engine::Point step; // points a frame
};

}
