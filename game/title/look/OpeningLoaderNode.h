#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/title/look/LoadingDots.h"

namespace engine {
class Label;
}

namespace korvan {

class ProgressBarNode;

// The title's loading text, with its cycling dots, above a progress bar. Both are hidden until they are asked for.
class OpeningLoaderNode : public engine::Node {
public:
    static engine::Ref<OpeningLoaderNode> create(const AssetToken& token)
    {
        return engine::create<OpeningLoaderNode>(token);
    }
    bool init(const AssetToken& token);

    void setLoadingMessage(const std::string& message);
    void setFontColor(engine::Color color);
    void setEnableLoadingProgress(bool enable);
    void setLoadingProgress(float ratio);
    void disableLayout();
    void reset();

    void update(float seconds) override;
    void updateLabel();

private:
    AssetToken token;
    engine::Label* messageLabel = nullptr;
    ProgressBarNode* progressBar = nullptr;
    engine::Node* progressFrame = nullptr;
    LoadingDots text{ 0.5f };
    bool isAnimating = false;
};

}
