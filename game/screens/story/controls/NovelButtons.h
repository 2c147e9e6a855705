#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/screens/story/controls/NovelState.h"

namespace engine {
class ControlButton;
}

namespace korvan {

// Skip and the switch for auto speak, in a story's corner. They are seen only while the reader is awake.
class NovelButtons : public engine::Node {
public:
    // A button without a handler isn't offered.
    struct Handlers {
        std::function<void()> onSkip;
        std::function<void(bool isOn)> onAutoSpeak;
    };

    static void getRequiredAssets(AssetNames& files);
    NovelButtons(const AssetToken& token, Handlers handlers);

    void showAutoSpeak(bool isOn);
    // Shows it as on for good, unless no button is offered at all.
    void lockAutoSpeak();
    // While an introduction covers them.
    void setEnabled(bool enable) { setListenersPausedInSubtree(!enable); }

    bool isAwake() const { return state.getVisibleButtons(); }
    // Tells of a touch. False when it was needed to bring them back.
    bool noteTouch();
    bool contains(engine::Point location) const;
    void update(float seconds) override;

private:
    void showState();

    engine::ControlButton* skip = nullptr;
    engine::ControlButton* autoOn = nullptr; // shown while it is on
    engine::ControlButton* autoOff = nullptr;
    NovelState state;
};

}
