#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class Button;
class LayoutLoaderNode;
class SectionMaster;

// A section in the list of memories. A tap on a closed one opens it with the player's memories, and goes on into it.
class KiokuSectionNode : public engine::Node {
public:
    using Callback = std::function<void()>;
    using Section = std::shared_ptr<SectionMaster>;

    static engine::Ref<KiokuSectionNode> create(
        const AssetToken& token, const Section& section, const Callback& onSelected)
    {
        return engine::create<KiokuSectionNode>(token, section, onSelected);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const Section& section, const Callback& onSelected);

private:
    void showLock();
    bool isOpened() const;
    void press();

    AssetToken token;
    Section section;
    Callback onSelected;
    LayoutLoaderNode* root = nullptr;
    Button* button = nullptr;
    bool isUnlocking = false;
};

}
