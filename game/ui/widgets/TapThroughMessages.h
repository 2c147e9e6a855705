#pragma once

#include "game/ui/widgets/LineMessageNode.h"

#include <functional>
#include <string>
#include <vector>

namespace korvan {

// One-line messages in the middle of a scene. Each stays for at least half a second, and then until the player taps.
class TapThroughMessages {
public:
    // The holder keeps their time, and must outlive them. `onPlayed` comes once, at once without any text.
    void play(const AssetToken& assetToken, engine::Node& sceneToFill, std::vector<std::string> lines,
        std::function<void()> onPlayed);
    void tap();

private:
    void showNext();

    AssetToken token;
    engine::Node* holder = nullptr;
    std::vector<std::string> texts;
    size_t next = 0;
    std::function<void()> onEnd;
    engine::Ref<LineMessageNode> message;
    bool isDismissable = false;
};

}
