#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <functional>

namespace korvan {

// One line of the story and the voice tab. The page tells it of the finger.
class UnitProfileDetailItemNode : public engine::Node {
public:
    using Callback = std::function<void()>;

    // What a line shows and does. A locked one is half clear, but takes taps too.
    struct Entry {
        std::string message;
        bool hasVoice = false;
        bool isUnlocked = true;
        Callback onTap = {};
        Callback onLongPress = {}; // set, it takes the place of the tap after half a second
    };

    static engine::Ref<UnitProfileDetailItemNode> create(const AssetToken& token)
    {
        return engine::make<UnitProfileDetailItemNode>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    explicit UnitProfileDetailItemNode(const AssetToken& token);

    void setEntry(const Entry& newEntry);

    void onTouchBegan();
    void onTouchEnd();
    void onTouchCancelled();

private:
    void stretchButton(float scale);

    engine::Ref<LayoutLoaderNode> layout;
    Entry entry;
    bool isLongPressed = false;
};

}
