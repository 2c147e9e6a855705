#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class Button;
class LayoutLoaderNode;
class SectionMaster;

// A section on the map: its name on a button that tells how far the player has come, and its campaign. While it waits
// for memories it shows how many, and a tap asks the server to open it.
class MainSectionNode : public engine::Node {
public:
    using Callback = std::function<void()>;
    using Section = std::shared_ptr<SectionMaster>;

    enum class State { OPEN, LOCKED, LOCKED_NEEDS_KIOKU, NEEDS_KIOKU, CLEARED, CLEARED_NEEDS_KIOKU };

    static engine::Ref<MainSectionNode> create(const AssetToken& token, const Section& section)
    {
        return engine::create<MainSectionNode>(token, section);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const SectionMaster& section);
    bool init(const AssetToken& token, const Section& section);

    const Section& getSection() const { return section; }
    std::string getSectionId() const;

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
    void showCampaign();

    AssetToken token;
    Section section;
    LayoutLoaderNode* root = nullptr;
    Button* button = nullptr;
    Callback onButtonSelected;
};

}
