#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <functional>

namespace korvan {

class Envelope;

// The desk on which the post of a draw lies: an envelope for each item, which looks as rare as what is in it, the first
// on top. An arrow asks the player to slide them away.
class EnvelopeDesk : public engine::Node {
public:
    using Items = std::vector<std::shared_ptr<Envelope>>;

    static void getRequiredAssets(AssetNames& files);

    // The callback comes once, when the last envelope has left.
    EnvelopeDesk(AssetToken token, std::function<void()> onCleared);
    void setEnvelopes(const Items& items);

private:
    void swingArrow();
    void listenForSlide();
    void onDragged(float distance);
    void slideAway();
    void putBack();

    AssetToken token;
    std::function<void()> onCleared;
    engine::Ref<LayoutLoaderNode> layout;
    std::vector<engine::Ref<engine::Sprite>> envelopes;
    engine::Point home;
    bool hasSlid = false;
};

}
