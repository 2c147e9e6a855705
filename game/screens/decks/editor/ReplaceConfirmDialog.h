#pragma once

#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

// Asks whether something may take a slot, and shows it beside what it would replace. A subclass fills the two panels.
class ReplaceConfirmDialog : public AbsDialog {
public:
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& assets);

protected:
    // The window: with room for two, or for a slot that is empty with room for one.
    LayoutLoaderNode& openWindow(bool replaces);
    // The next panel, from left to right. All have rows for HP, attack, heal and a skill.
    struct Worth {
        int hp;
        int attack;
        int heal;
        std::string skillName;
    };
    LayoutLoaderNode& addPanel(engine::Ref<engine::Node> thumbnail, const Worth& worth);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    LayoutLoaderNode* window = nullptr;
    bool isFirstPanel = false;
};

}
