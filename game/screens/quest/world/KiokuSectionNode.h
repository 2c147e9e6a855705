#pragma once

#include "game/base/Lock.h"
#include "game/screens/quest/world/SectionBaseNode.h"

namespace korvan {

// A section in the list of memories. A tap on a closed one opens it with the player's memories, and goes on into it.
class KiokuSectionNode : public SectionBaseNode {
public:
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

    Callback onSelected;
    Lock unlocking;
};

}
