#pragma once

#include "game/ui/widgets/LineMessageNode.h"

#include <functional>
#include <string>
#include <vector>

namespace korvan {

// One-line messages in the middle of a scene. Each stays until the player taps.
class TapThroughMessages {
public:
    // Whether a tap may come as soon as a message appears, or only when it has stood for half a second.
    enum class Taps { AT_ONCE, WHEN_READ };

    explicit TapThroughMessages(Taps taps = Taps::WHEN_READ, bool hasSound = true)
        : taps(taps)
        , hasSound(hasSound)
    {
    }

    // The holder keeps their time, and must outlive them. `onPlayed` comes once, at once without any text.
    void play(const AssetToken& assetToken, engine::Node& sceneToFill, std::vector<std::string> lines,
        std::function<void()> onPlayed);
    void tap();
    bool isShown() const { return message != nullptr; }

private:
    void showNext();

    const Taps taps;
    const bool hasSound;
    AssetToken token;
    engine::Node* holder = nullptr;
    std::vector<std::string> texts;
    size_t next = 0;
    std::function<void()> onEnd;
    engine::Ref<LineMessageNode> message;
    bool isDismissable = false;
};

}
