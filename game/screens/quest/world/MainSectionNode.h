#pragma once

#include "game/screens/quest/world/SectionBaseNode.h"

namespace korvan {

class Button;

// A section on the map, whose button tells how far the player has come. While it waits for memories it shows how many,
// and a tap asks the server to open it.
class MainSectionNode : public SectionBaseNode {
public:
    enum class State { OPEN, LOCKED, LOCKED_NEEDS_KIOKU, NEEDS_KIOKU, CLEARED, CLEARED_NEEDS_KIOKU };

    static engine::Ref<MainSectionNode> create(const AssetToken& token, const Section& section)
    {
        return engine::create<MainSectionNode>(token, section);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const SectionMaster& section);
    bool init(const AssetToken& token, const Section& section);

    // By the player's data of this moment.
    State getState() const;
    bool isLocked() const;
    bool isLockedByKioku() const;

    void setOnButtonSelected(Callback callback) { onButtonSelected = std::move(callback); }

    // For a section that waits for memories. `onEnded` comes once, however it ends.
    void unlockKiokuSection(const Callback& onEnded);

    void onEnter() override;

private:
    void setupLayout();
    void chooseButton(bool isCleared);

    Button* button = nullptr;
    Callback onButtonSelected;
};

}
