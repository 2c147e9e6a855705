#pragma once

#include "engine/text/Label.h"
#include "game/assets/AssetToken.h"
#include "game/title/look/LoadingDots.h"

namespace korvan {

// Cycles the dots of a loading text on a label that stands somewhere else.
class OpeningLoaderLabel : public engine::Node {
public:
    static engine::Ref<OpeningLoaderLabel> create(const AssetToken& token)
    {
        return engine::create<OpeningLoaderLabel>(token);
    }
    bool init(const AssetToken& token);

    void setLabel(engine::Label* target) { label = target; }

    // The same text again keeps its dots.
    void setLoadingMessage(const std::string& message);

    // Leaves the text without dots.
    void stopUpdate() { isAnimating = false; }

    void update(float seconds) override;

private:
    void showText();

    AssetToken token;
    engine::WeakRef<engine::Label> label;
    LoadingDots text{ 0.2f };
    bool isAnimating = true;
};

}
