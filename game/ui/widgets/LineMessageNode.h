#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace engine {
class Label;
}

namespace korvan {

// A band across the screen with one line of news, which slides in from the right and out to the left.
// It is placed by its centre. Callbacks may be empty.
class LineMessageNode : public engine::Node {
public:
    using Callback = std::function<void()>;

    static engine::Ref<LineMessageNode> create(const AssetToken& token)
    {
        return engine::create<LineMessageNode>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    // Plays the texts one after another in the middle of `holder`, or else in front of all in `runner`, whose actions
    // keep the time. `onEach` runs as each text comes.
    static void playEach(const AssetToken& token, engine::Node* runner, engine::Node* holder,
        const std::vector<std::string>& texts, Callback onPlayed, float staySeconds, const Callback& onEach = {});

    void playShowAnimation(const std::string& text, float seconds, Callback onShown);
    void playHideAnimation(float delay, float seconds, Callback onHidden);
    void playShowAndHideAnimation(
        const std::string& text, float showSeconds, float staySeconds, float hideSeconds, Callback onHidden);

private:
    AssetToken token;
    engine::Ref<LayoutLoaderNode> layoutRoot;
    engine::Label* label = nullptr;
    engine::Node* band = nullptr;
};

}
