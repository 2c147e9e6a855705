#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/screens/story/controls/NovelTouchHandler.h"

namespace engine {
class QAVNode;
class Sprite;
}

namespace korvan {

class NovelAction;
class NovelSandboxView;

// Presents a character: its name card plays over the stage while its picture swings aside, until the reader taps.
class NovelIntroductionLayer : public engine::Layer, public NovelTouchHandler {
public:
    static void getRequiredAssets(AssetNames& files);
    static engine::Ref<NovelIntroductionLayer> create(const AssetToken& token);

    // False, and no call, when the animation or the character is missing. With `isAuto` it ends by itself.
    bool exec(NovelSandboxView& view, const NovelAction& action, const std::string& scenarioId, bool isAuto,
        std::function<void()> onCompleted);
    // Does nothing before the card has arrived.
    void processTap(bool) override;

private:
    void swingAside(engine::Sprite& picture, engine::Point destination, float degrees);

    AssetToken token;
    engine::QAVNode* card = nullptr;
    Node* movedPicture = nullptr;
    std::function<void()> onCompleted;
    bool isTapEnabled = false;
};

}
